namespace LastOrders.Rehearsals;

/// <summary>Keys and mouse of somebody who plays a <see cref="Night"/> without a window.</summary>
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
        Input.Press(key);
        Input.Release(key);
        if (then > 0) night.Run(then);
    }

    /// <summary>Turns the player until he looks at this place.</summary>
    public static void LookAt(this Night night, Vector3 place)
    {
        var (aside, up) = Gaze.To(place);
        Gaze.Turn(aside, up);
        night.World.RunFrames(2);
    }
}
