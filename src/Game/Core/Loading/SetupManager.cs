namespace LastOrders;

/// <summary>Shows the pages of the start-up one after the other; a press turns them.</summary>
public sealed class SetupManager : Component
{
    public SceneObject[] pages = [];
    public SceneObject? playerPosition;

    protected override void OnStart()
    {
        foreach (var page in pages) page.SetActive(false);
        Run(ShowPages());
    }

    private IEnumerator<Wait> ShowPages()
    {
        if (playerPosition is not null) CameraRigs.SetCameraTfm(playerPosition);
        CameraRigs.instance.OrNull()?.FadeToTransparent(0.5f);
        foreach (var page in pages)
        {
            page.SetActive(true);
            yield return Wait.Frame; // one press turns one page
            yield return Wait.Until(IsTurned);
            page.SetActive(false);
        }
        GameGlobeData.setupDone = true;
        GameEventPublisher.PublishSetupComplete();
    }

    /// <summary>A new player doesn't know yet that his mouse buttons are fists.</summary>
    private static bool IsTurned() => InputManager.AnyTriggerPressed() || InputManager.AnyMenuPressed()
        || Input.WentDown(Key.MouseLeft) || Input.WentDown(Key.PadSouth);
}
