namespace LastOrders;

/// <summary>The player as others see him, in the upper corner of his own view.</summary>
public sealed class SpectatorView : Component
{
    private const float High = 0.56f, Border = 0.06f, Frame = 0.014f;

    private SceneObject? screen;

    protected override void OnLateFrame()
    {
        bool isWanted = CameraRigs.currentlyShowingThirdPersonCam && !GameGlobeData.isLoading;
        if (isWanted) screen ??= Make();
        screen.OrNull()?.SetActive(isWanted);
        if (!isWanted || Get<Glass>() is not { } glass) return;
        screen!.LocalPosition = new(glass.Edge - Border - High * 8 / 9, 1 - Border - High / 2, 0);
    }

    private SceneObject? Make()
    {
        if (CameraRigs.RpgCamera is not { } outside || Get<Glass>() is not { } glass) return null;
        var size = new Vector2(High * 16 / 9, High);
        var made = glass.Hang(new SceneObject("spectator", new PictureView { size = size + new Vector2(Frame * 2), colour = new(0.02f, 0.015f, 0.01f, 1), rounding = Frame, onTop = true }));
        made.Add(new SceneObject("picture", new PictureView { size = size, picture = outside.picture, onTop = true }) { LocalPosition = new(0, 0, -0.01f) });
        return made;
    }
}
