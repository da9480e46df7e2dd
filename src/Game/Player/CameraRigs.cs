namespace LastOrders;

/// <summary>The player's eyes: the tracked play area with the head's camera in it, and the colour that lies over the picture.</summary>
public sealed class CameraRigs : Component
{
    public static CameraRigs? instance;
    public static SceneObject? trackingBase, cameraTransform;
    public static bool thirdPersonCameraModeEnabled, currentlyShowingThirdPersonCam;
    public static Component? RpgCamera => null;

    public void FadeToBlack(float time) { }
    public void FadeToTransparent(float time) { }
    public void KODamageFade() { }
    public void setSpectatorCameraMode(bool val) { }
    public static void setRPGCameraEnabled(bool val) { }
    public static void SetCameraTfm(Vector3 position, Quaternion rotation) { }
    public static void SetCameraTfm(SceneObject place) => SetCameraTfm(place.Position, place.Rotation);
}
