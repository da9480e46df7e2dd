namespace LastOrders.Rehearsals;

/// <summary>Keys, mouse and hands of somebody who plays a <see cref="Night"/> without a window.</summary>
public static class Keyboard
{
    public static void Hold(this Night night, double seconds, params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys) Input.Press(key);
        night.Run(seconds);
        foreach (var key in keys) Input.Release(key);
    }

    /// <summary>As short as a click gets.</summary>
    public static void Tap(this Night night, Key key, double then = 0)
    {
        Input.Tap(key);
        if (then > 0) night.Run(then);
    }

    /// <summary>Puts a new thing into one of his hands, the right one unless another is named.</summary>
    /// <param name="then">Seconds until it is held firmly.</param>
    public static SceneObject Give(this Night night, Template kind, EntityGrabber? into = null, double then = 0.5)
    {
        var hand = into ?? night.Manager.playerBip!.rightEntityGrabber!;
        var thing = kind.Make(hand.Object.Position, hand.Object.Rotation);
        hand.StartGrab(thing.Get<GrabbableEntity>()!);
        if (then > 0) night.Run(then);
        return thing;
    }

    /// <summary>Turns the player until he looks at this place.</summary>
    public static void LookAt(this Night night, Vector3 place)
    {
        Gaze.LookAt(place);
        night.World.RunFrames(2);
    }
}
