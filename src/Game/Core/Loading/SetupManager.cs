namespace LastOrders;

/// <summary>Shows the pages of the start-up one after the other; a trigger or the menu button turns them.</summary>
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
            yield return Wait.Until(static () => InputManager.AnyTriggerPressed() || InputManager.AnyMenuPressed());
            page.SetActive(false);
        }
        GameGlobeData.setupDone = true;
        GameEventPublisher.PublishSetupComplete();
    }
}
