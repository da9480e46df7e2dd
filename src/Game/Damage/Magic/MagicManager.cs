namespace LastOrders;

/// <summary>
/// Chooses which of a place's magic drinks glows. Below it stand the spawners that bring them; when one has been drunk, or is lost, it is
/// another's turn.
/// </summary>
public sealed class MagicManager : Component
{
    private const float Patience = 3; // seconds for a drink to appear

    public static MagicManager? instance;

    private readonly List<MagicComponent> magicItems = [];

    static MagicManager() => World.Renews(typeof(MagicManager));

    public MagicComponent? currentMagicItem { get; private set; }

    /// <summary>Only for whoever plays alone, and wants it.</summary>
    public static bool IsAllowed => !GameGlobeData.isNetwork && GameGlobeData.GetMagicModeOn();

    protected override void OnCreated()
    {
        if (instance.Exists()) Destroy();
        else instance = this;
    }

    protected override void OnStart() => Run(Collect());

    /// <summary>Its magic is at work.</summary>
    public void ConsumeMagic(MagicComponent drink) => Lose(drink);

    /// <summary>It can't be drunk any more.</summary>
    public void Lose(MagicComponent drink)
    {
        magicItems.Remove(drink);
        if (drink != currentMagicItem) return;
        currentMagicItem = null;
        if (this.Exists() && Object.IsActive) After(0, Choose); // not while a place is taken down
    }

    /// <summary>The player wants magic in his bars, or no more.</summary>
    public void EnableCurrentMagic() => Choose();

    /// <inheritdoc cref="EnableCurrentMagic"/>
    public void DisableCurrentMagic() => currentMagicItem.OrNull()?.RemoveGlow();

    private IEnumerator<Wait> Collect()
    {
        var spawners = Object.Children.Select(static c => c.Get<ObjectSpawner>()).OfType<ObjectSpawner>()
            .Where(static s => s.Object.IsActive && (!GameGlobeData.isNetwork || s.SpawnOnMultiplayer)).ToArray();
        float until = Time.Now + Patience;
        while (Time.Now < until && Array.Exists(spawners, static s => s.GetSpawnedObject() is null)) yield return Wait.Frame;
        magicItems.AddRange(spawners.Select(static s => s.GetSpawnedObject()?.Get<MagicComponent>()).OfType<MagicComponent>());
        Choose();
    }

    private void Choose()
    {
        magicItems.RemoveAll(static drink => !drink.Exists());
        if (magicItems.Count == 0 || !IsAllowed) return;
        currentMagicItem.OrNull()?.RemoveGlow();
        currentMagicItem = Chance.Pick(magicItems);
        currentMagicItem.AddGlow();
    }
}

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

    /// <summary>What the player is told of it: a text's number, and the text. Nothing if it has done nothing.</summary>
    public abstract (string Id, string English)? News { get; }

    public abstract void ConsumeMagic();
    public abstract void ClearMagic();

    /// <summary>Takes hold of the player; once more, it lasts from now on.</summary>
    public void Begin()
    {
        if (Level is not { } level) return;
        level.Object.GetOrAdd<MagicClock>().Start(this);
        if (stunt is { } id) DiscoveryManager.DiscoveryFound(id, whose: Player);
    }

    /// <summary>Ends before its time, if it is at work.</summary>
    public void End() => Level?.Get<MagicClock>()?.End(this);

    protected void Tint() => CameraRigs.instance.OrNull()?.CallLerpColorRoutine(color, colorCurve);

    protected static void PlaySoundAtHead(SoundManager.SoundType type)
    {
        if (Player is { } player) SoundManager.instance.OrNull()?.PlaySound(type, player.getPlayerHeadPosition());
    }
}

/// <summary>
/// On the level manager: the magics at work in this place, and how long each still lasts. Where they came from doesn't matter any more:
/// a bottle may break, and the world still comes back.
/// </summary>
public sealed class MagicClock : Component
{
    private const float ToRead = 5, Over = 3; // seconds

    private readonly Dictionary<MagicBase, Routine?> running = [];

    public void Start(MagicBase magic)
    {
        foreach (var other in running.Keys.Where(other => other.Turns == magic.Turns).ToArray()) End(other);
        running[magic] = null;
        magic.ConsumeMagic();
        if (magic.hasTimer) running[magic] = After(magic.magicDuration, () => WearOff(magic));
        if (magic.News is { } news) Tell(news, ToRead);
    }

    private void WearOff(MagicBase magic)
    {
        bool isNews = magic.News is not null;
        End(magic);
        if (isNews) Tell(EndOf(magic.Turns), Over);
    }

    /// <summary>Another magic may still be at work, so it says which one is over.</summary>
    private static (string Id, string English) EndOf(MagicBase.Sense sense) => sense switch
    {
        MagicBase.Sense.Time => ("ID_MAGIC_OVER_TIME", "Everybody moves as usual again."),
        MagicBase.Sense.Strength => ("ID_MAGIC_OVER_STRENGTH", "You're only as strong as usual again."),
        _ => ("ID_MAGIC_OVER_SIZE", "You're your usual size again."),
    };

    /// <summary>In company no drink glows, whatever the player has switched on.</summary>
    public static (string Id, string English)? WhyNone => GameGlobeData.isNetwork && GameGlobeData.GetMagicModeOn()
        ? ("ID_MAGIC_ALONE", "Just a drink. Magic only works while you play alone.") : null;

    /// <summary>The player has drunk one that doesn't glow.</summary>
    public static void TellItWasDull()
    {
        if (WhyNone is { } reason) Tell(reason, ToRead);
        else if (MagicManager.instance.OrNull()?.currentMagicItem is { MagicActive: true })
            Tell(("ID_MAGIC_DULL", "Just a drink. The one that glows is magic."), ToRead);
    }

    private static void Tell((string Id, string English) news, float seconds) =>
        UseHint.Current?.Tell(YOX_LanguageSystem.GetText(news.Id, news.English), seconds);

    public void End(MagicBase magic)
    {
        if (!running.Remove(magic, out var clock)) return;
        clock?.Stop();
        magic.ClearMagic();
    }
}
