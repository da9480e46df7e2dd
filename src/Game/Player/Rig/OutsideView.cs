namespace LastOrders;

/// <summary>For cameras that aren't the player's eyes.</summary>
public static class OutsideView
{
    /// <summary>In its pictures the player has the head that he doesn't see himself.</summary>
    public static Camera WithPlayerWhole(this Camera lens)
    {
        PlayerBip? headless = null;
        lens.BeforeDraw += () =>
        {
            headless = GameManager.instance.OrNull()?.playerBip.OrNull() is { headIsShow: false } player ? player : null;
            headless?.ShowHead(true);
        };
        lens.AfterDraw += () => headless.OrNull()?.HideHead(true);
        return lens;
    }
}
