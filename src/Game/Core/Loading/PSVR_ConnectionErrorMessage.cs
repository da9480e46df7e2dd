namespace LastOrders;

/// <summary>Tells that the others are gone, until a trigger is pressed.</summary>
public sealed class PSVR_ConnectionErrorMessage : Component
{
    private const float Distance = 5;

    private static PSVR_ConnectionErrorMessage? instance;

    static PSVR_ConnectionErrorMessage() => World.Renews(typeof(PSVR_ConnectionErrorMessage));

    public static bool IsShown => instance.OrNull() is { Object.ActiveSelf: true };

    public static void setConnectionErrorVisible(bool val)
    {
        OnScreenLog.Add($"Set connection error visible {val}");
        instance.OrNull()?.Object.SetActive(val);
    }

    protected override void OnStart()
    {
        instance = this;
        Object.SetActive(false);
    }

    protected override void OnEnabled()
    {
        if (CameraRigs.cameraTransform.OrNull() is { } eyes) Object.SetPose(eyes.Position + eyes.Forward * Distance, eyes.Rotation);
    }

    protected override void OnFrame()
    {
        if (GameGlobeData.isLoading || !InputManager.AnyTriggerPressed()) return;
        Object.SetActive(false);
        SceneLoader.Instance.ReturnFromConnectionError();
    }
}
