namespace LastOrders.Rehearsals;

/// <summary>Where a player looks, and how he turns there: with the mouse, at the speed that he has set.</summary>
internal static class Gaze
{
    /// <summary>Radians that a place lies beside and above the middle of the view.</summary>
    public static (float Aside, float Up) To(Vector3 place)
    {
        var eye = CameraRigs.cameraTransform!;
        var way = place - eye.Position;
        return (MathF.IEEERemainder(Yaw.Of(way) - Yaw.Of(eye.Forward), MathF.Tau),
            MathF.Asin(way.Y / way.Length()) - MathF.Asin(Math.Clamp(eye.Forward.Y, -1, 1)));
    }

    /// <summary>At once, as far as the mouse goes; seen two frames later.</summary>
    public static void LookAt(Vector3 place)
    {
        var (aside, up) = To(place);
        Turn(aside, up);
    }

    public static void Turn(float aside, float up)
    {
        float speed = CameraRigs.instance!.Get<DesktopDevice>()!.Keys.MouseSpeed;
        Input.MoveMouse(aside / speed, -up / speed);
    }
}
