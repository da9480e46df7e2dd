namespace LastOrders;

/// <summary>
/// The player as others see him, in the upper corner of his own view; not where it would hide a board that he reads, or while he lies there and sees
/// himself anyway.
/// </summary>
public sealed class SpectatorView : Component
{
    private const float WideEnough = 1.6f; // beside a board
    private const float High = 0.52f, Border = 0.06f, Frame = 0.014f;

    private SceneObject? screen;

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass) return;
        bool isWanted = CameraRigs.currentlyShowingThirdPersonCam && !GameGlobeData.isLoading && PlayerBip.Local is not { isFallDown: true }
            && (glass.Edge > WideEnough || ScoreManager.instance.OrNull() is not { IsRead: true });
        if (isWanted) screen ??= Make();
        screen.OrNull()?.SetActive(isWanted);
        if (!isWanted) return;
        var (half, corner) = (new Vector2(High * 8 / 9, High / 2), new Vector2(glass.Edge, 1) - new Vector2(Border));
        screen!.LocalPosition = new(corner - half, 0);
        glass.Take(corner - half, half);
    }

    private SceneObject? Make()
    {
        if (CameraRigs.RpgCamera is not { } outside || Get<Glass>() is not { } glass) return null;
        var size = new Vector2(High * 16 / 9, High);
        var made = glass.Hang(new SceneObject("spectator",
            new PictureView { size = size + new Vector2(Frame * 2), colour = new(0.02f, 0.015f, 0.01f, 1), rounding = Frame, onTop = true }));
        made.Add(new SceneObject("picture", new PictureView { size = size, picture = outside.picture, onTop = true }) { LocalPosition = new(0, 0, -0.01f) });
        return made;
    }
}
