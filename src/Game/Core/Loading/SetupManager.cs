namespace LastOrders;

/// <summary>Shows the pages of the start-up one after the other; a trigger or the menu button turns them.</summary>
public sealed class SetupManager : Component
{
    private const float Distance = 4;

    public SceneObject[] pages = [];

    protected override void OnStart()
    {
        foreach (var page in pages) page.SetActive(false);
        Run(ShowPages());
    }

    private IEnumerator<Wait> ShowPages()
    {
        CameraRigs.instance.OrNull()?.FadeToTransparent(0.5f);
        foreach (var page in pages)
        {
            PutBeforeTheEyes(page);
            yield return Wait.Frame; // one press turns one page
            yield return Wait.Until(static () => InputManager.AnyTriggerPressed() || InputManager.AnyMenuPressed());
            page.SetActive(false);
        }
        GameGlobeData.setupDone = true;
        GameEventPublisher.PublishSetupComplete();
    }

    private static void PutBeforeTheEyes(SceneObject page)
    {
        if (CameraRigs.cameraTransform.OrNull() is { } eyes) page.SetPose(eyes.Position + eyes.Forward * Distance, eyes.Rotation);
        page.SetActive(true);
    }
}
