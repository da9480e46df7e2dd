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

    /// <summary>Where the player's eyes are and look. The camera below them is thrown about by blows, and gives way to whoever comes too near.</summary>
    public static SceneObject? cameraTransform;
    public static Camera? ActiveCamera;

    /// <summary>The camera that looks at the player from outside.</summary>
    public static OrbitCamera? RpgCamera => instance.OrNull()?.RpgCameraRef.OrNull();

    public static bool thirdPersonCameraModeEnabled = true, currentlyShowingThirdPersonCam;

    public SceneObject? cameraRig, cameraObject;
    public OrbitCamera? RpgCameraRef;

    static CameraRigs() => World.Renews(typeof(CameraRigs));

    protected override void OnCreated()
    {
        instance = this;
        thirdPersonCameraModeEnabled = GameGlobeData.getSpectatorCameraOn();
        GameGlobeData.deviceType = DeviceType.quest;
        trackingBase = cameraRig;
        cameraTransform = cameraObject;
        ActiveCamera = cameraObject?.GetBelow<Camera>();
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

    // The colour over the picture, with which every fade, flash and tint of the game is made. Its alpha is its strength.

    private static readonly Vector4 Black = new(0, 0, 0, 1), Transparent = new(1, 1, 1, 0), Red = new(1, 0, 0, 1),
        Spark = new(0.85f, 0.8f, 1, 0.8f);
    private const float Visible = 0.01f;

    public ScreenTint? colorOverlay;
    public bool isFading;

    private Vector4 fadeStartColor, fadeEndColor;
    private Vector4 lasting = Transparent; // what a flash returns to, even from the middle of a tint
    private float fadeTime, fadeHangTime;
    private float curveTimePosition;

    public bool IsFading => isFading;
    public void FadeToBlack(float time) => fadeOverlayTo(Black, time, false, 0);
    public void FadeToTransparent(float time) => fadeOverlayTo(Transparent, time, false, 0);
    public void KODamageFade() => Flash(0.8f);
    public void FakeDamageFade() => Flash(0.2f);

    /// <summary>Current goes through the player: white, not red as from a blow.</summary>
    public void ShockFade()
    {
        if (!isFading) fadeOverlayTo(Spark, 0.15f, true, 0.05f);
    }

    /// <summary>Changes the colour at once and for good.</summary>
    public void SetOverlayColor(Vector4 color)
    {
        lasting = color;
        Show(color);
    }

    /// <param name="fadeOut">Goes back after the hang time.</param>
    public void fadeOverlayTo(Vector4 endColor, float time, bool fadeOut, float hangTime)
    {
        StopAll();
        Tween.StopAll(Object);
        isFading = true;
        (fadeStartColor, fadeEndColor, fadeTime, fadeHangTime) = (fadeOut ? lasting : Colour, endColor, time, hangTime);
        if (!fadeOut) lasting = endColor;
        Tween.Value(Object, 0, 1, time, fadeOverlayUpdate).Ended = fadeOut ? fadeOverlayReverse : fadeOverlayEnd;
        if (time <= 0) fadeOverlayUpdate(1);
    }

    /// <summary>A tint that comes and goes, a second each way; the curve shapes both.</summary>
    public void CallLerpColorRoutine(Vector4 color, Ease curve)
    {
        curveTimePosition = 0;
        Run(LerpColor(color, curve));
    }

    private IEnumerator<Wait> LerpColor(Vector4 toColor, Ease curve)
    {
        foreach (bool comes in (bool[])[true, false])
        {
            for (curveTimePosition = 0; curveTimePosition < 1;)
            {
                curveTimePosition += Time.Delta;
                float way = curve(Math.Min(curveTimePosition, 1));
                Show(Vector4.Lerp(lasting, toColor, comes ? way : 1 - way));
                yield return Wait.Frame;
            }
        }
    }

    private Vector4 Colour => colorOverlay.OrNull()?.Colour ?? Transparent;

    private void Flash(float seconds)
    {
        if (!isFading) fadeOverlayTo(Red, 0, true, seconds);
    }

    private void fadeOverlayUpdate(float v) => Show(Vector4.Lerp(fadeStartColor, fadeEndColor, v));

    private void fadeOverlayReverse() => Run(ZUPUtils.MethodAfter(
        // a flash is as short as ever when time is slow
        () => Tween.Value(Object, 1, 0, fadeTime, fadeOverlayUpdate).Ended = fadeOverlayEnd, Wait.RealSeconds(fadeHangTime)));

    private void fadeOverlayEnd() => isFading = false;

    private void Show(Vector4 color)
    {
        if (!colorOverlay.Exists()) return;
        colorOverlay.Colour = color;
        colorOverlay.Enabled = color.W > Visible;
    }
}
