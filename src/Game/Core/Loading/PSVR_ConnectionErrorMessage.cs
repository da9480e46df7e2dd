namespace LastOrders;

/// <summary>Tells that the others are gone, until a trigger is pressed.</summary>
public sealed class PSVR_ConnectionErrorMessage : Component
{
    private static PSVR_ConnectionErrorMessage? instance;

    static PSVR_ConnectionErrorMessage() => World.Renews(typeof(PSVR_ConnectionErrorMessage));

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

    protected override void OnFrame()
    {
        if (GameGlobeData.isLoading || !InputManager.AnyTriggerPressed()) return;
        Object.SetActive(false);
        SceneLoader.Instance.ReturnFromConnectionError();
    }
}
