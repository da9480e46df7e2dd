namespace LastOrders.Rehearsals;

/// <summary>Flies through the place without a body: for looking at things and for pictures. WASD, Q and E, the mouse with its right button.</summary>
public sealed class FreeCamera : Component
{
    public float yaw, pitch;

    /// <summary>Units over the floor from which it looks down at the player, wherever he goes.</summary>
    public float? above;

    public static FreeCamera Place(Vector3 position, float yaw, float pitch)
    {
        Leave();
        var eye = new FreeCamera { yaw = yaw, pitch = pitch };
        Scenes.KeepAcrossScenes(new SceneObject("free camera", new Camera { rank = 1000, fieldOfView = 62 }.WithPlayerWhole(), eye)
        {
            LocalPosition = position,
        });
        eye.Turn();
        return eye;
    }

    /// <summary>The player sees with his own eyes again.</summary>
    public static void Leave() => Scenes.Find<FreeCamera>()?.Object.DestroyNow();

    protected override void OnFrame()
    {
        if (above is { } height && PlayerBip.Local is { } player)
            Object.LocalPosition = player.GetRootPosition() with { Y = height } - Object.Forward with { Y = 0 } * height;
        if (Scenes.Find<Rehearsal>() is not null || Scenes.Find<Script>() is not null) return;    // the keys are somebody else's
        if (Input.IsHeld(Key.MouseRight))
        {
            yaw += Input.MouseMove.X * 0.15f;
            pitch = Math.Clamp(pitch + Input.MouseMove.Y * 0.15f, -89, 89);
            Turn();
        }
        float speed = (Input.IsHeld(Key.LeftShift) ? 20 : 6) * Time.RealDelta;
        Object.LocalPosition += Object.Forward * (Way(Key.W, Key.S) * speed) + Object.Right * (Way(Key.D, Key.A) * speed)
            + Vector3.UnitY * (Way(Key.E, Key.Q) * speed);
    }

    private void Turn() => Object.LocalRotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), 0);

    private static float Way(Key forward, Key back) => (Input.IsHeld(forward) ? 1 : 0) - (Input.IsHeld(back) ? 1 : 0);
}
