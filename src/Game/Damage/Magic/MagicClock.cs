namespace LastOrders;

/// <summary>
/// On the level manager: the magics at work in this place, and how long each still lasts. Where they came from doesn't matter any more:
/// a bottle may break, and the world still comes back.
/// </summary>
public sealed class MagicClock : Component
{
    private readonly Dictionary<MagicBase, Routine?> running = [];

    public void Start(MagicBase magic)
    {
        foreach (var other in running.Keys.Where(other => other.Turns == magic.Turns).ToArray()) End(other);
        running[magic] = null;
        magic.ConsumeMagic();
        if (magic.hasTimer) running[magic] = After(magic.magicDuration, () => End(magic));
    }

    public void End(MagicBase magic)
    {
        if (!running.Remove(magic, out var clock)) return;
        clock?.Stop();
        magic.ClearMagic();
    }
}
