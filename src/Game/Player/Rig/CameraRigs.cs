namespace LastOrders;

/// <summary>
/// The player's eyes: the play area, in it the tracked head with the camera, and the colours that lie over the picture.
/// There is one for the whole program.
/// </summary>
[Order(-200)]
public sealed partial class CameraRigs : Component
{
    public static CameraRigs? instance;

    /// <summary>Origin of the tracked space; walking moves it, and its scale is the size of the world to the player.</summary>
    public static SceneObject? trackingBase;

    public static SceneObject? cameraTransform;
    public static Camera? ActiveCamera;

    /// <summary>The camera that looks at the player from outside.</summary>
    public static Component? RpgCamera => instance.OrNull()?.RpgCameraRef.OrNull();

    public static bool thirdPersonCameraModeEnabled = true, currentlyShowingThirdPersonCam;

    public SceneObject? cameraRig, cameraObject;
    public Component? RpgCameraRef;

    static CameraRigs() => World.Renews(typeof(CameraRigs));

    protected override void OnCreated()
    {
        instance = this;
        thirdPersonCameraModeEnabled = GameGlobeData.getSpectatorCameraOn();
        GameGlobeData.deviceType = DeviceType.quest;
        trackingBase = cameraRig;
        cameraTransform = cameraObject;
        ActiveCamera = cameraObject?.Get<Camera>();
        SetOverlayColor(Black);
    }

    /// <summary>Carries the camera; null where nobody sees through one.</summary>
    public static DrunkEffect? GetDrunkEffect() => cameraTransform.OrNull()?.GetAbove<DrunkEffect>();

    public static void SetCameraTfm(SceneObject place) => SetCameraTfm(place.Position, place.Rotation);

    /// <summary>Puts the play area somewhere and the player into its middle. Its height belongs to the height setting.</summary>
    public static void SetCameraTfm(Vector3 position, Quaternion rotation)
    {
        if (!trackingBase.Exists()) return;
        if (trackingBase.Parent is { } parent) parent.Position = position with { Y = parent.Position.Y };
        trackingBase.Position = position with { Y = trackingBase.Position.Y };
        trackingBase.Rotation = rotation;
        TrackedDevice.Current.Recentre();
    }

    public static void setRPGCameraEnabled(bool val)
    {
        if (!instance.Exists()) return;
        currentlyShowingThirdPersonCam = val;
        instance.RpgCameraRef.OrNull()?.Object.SetActive(val);
    }

    public void setSpectatorCameraMode(bool val)
    {
        thirdPersonCameraModeEnabled = val;
        setRPGCameraEnabled(val);
    }
}
