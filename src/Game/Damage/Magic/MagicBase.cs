namespace LastOrders;

/// <summary>
/// What a potion, or a thing that one wears, makes of the world for the player who has it. Shared by all that carry it; how long it
/// still lasts is known to the level's <see cref="MagicClock"/>.
/// </summary>
public abstract class MagicBase
{
    /// <summary>It wears off by itself after so many seconds; else it stays until somebody clears it.</summary>
    public bool hasTimer;
    public float magicDuration = 30;

    /// <summary>Over the whole picture for a moment; what carries it glows like this.</summary>
    public Vector4 color = Vector4.One;
    public Ease colorCurve = Eases.Linear;

    /// <summary>Worth telling.</summary>
    public DiscoveryID? stunt;

    /// <summary>What it changes. Of two that change the same, the new one ends the old one.</summary>
    public abstract Sense Turns { get; }

    public enum Sense { Time, Strength, Size }

    protected static GameManager? Level => GameManager.instance.OrNull();
    protected static PlayerBip? Player => Level?.playerBip.OrNull();

    public abstract void ConsumeMagic();
    public abstract void ClearMagic();

    /// <summary>Takes hold of the player; once more, it lasts from now on.</summary>
    public void Begin()
    {
        if (Level is not { } level) return;
        level.Object.GetOrAdd<MagicClock>().Start(this);
        if (stunt is { } id) DiscoveryManager.DiscoveryFound(id);
    }

    /// <summary>Ends before its time, if it is at work.</summary>
    public void End() => Level?.Get<MagicClock>()?.End(this);

    protected void Tint() => CameraRigs.instance.OrNull()?.CallLerpColorRoutine(color, colorCurve);

    protected static void PlaySoundAtHead(SoundManager.SoundType type)
    {
        if (Player is { } player) SoundManager.instance.OrNull()?.PlaySound(type, player.getPlayerHeadPosition());
    }
}
