namespace LastOrders;

/// <summary>What the player sees. While there is no camera everything counts as seen, so that nothing vanishes.</summary>
public static partial class ZUPUtils
{
    public static bool IsVisibleFrom(View? view, Camera? camera) => !camera.Exists() || (view.Exists() && camera.Sees(view.Bounds));

    /// <summary>The point lies in the player's picture; what stands before it doesn't matter.</summary>
    public static bool IsInView(Vector3 point) =>
        CameraRigs.ActiveCamera.OrNull()?.ToPicture(point) is not { } at || (at.X is > 0 and < 1 && at.Y is > 0 and < 1 && at.Z > 0);
}
