namespace LastOrders;

/// <summary>A small dot where the player looks, and no more; what he reads is left alone.</summary>
public sealed class Crosshair : Component
{
    private const float Distance = 0.5f; // metres of the player's space
    private PictureView? dot;

    protected override void OnCreated()
    {
        Object.LocalPosition = new Vector3(0, 0, Distance);
        dot = Object.Add(new PictureView { size = new(0.006f, 0.006f), rounding = 0.003f, colour = new(1, 1, 1, 0.75f), onTop = true });
    }

    protected override void OnFrame()
    {
        if (dot.Exists())
            dot.Enabled = Input.CursorLocked && !GameGlobeData.isLoading && PlayerBip.Local is { isFallDown: false }
            && ScoreManager.instance.OrNull() is not { IsRead: true };
    }
}
