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
        if (GameGlobeData.isNetwork || magicItems.Count == 0 || !GameGlobeData.GetMagicModeOn()) return;
        currentMagicItem.OrNull()?.RemoveGlow();
        currentMagicItem = Chance.Pick(magicItems);
        currentMagicItem.AddGlow();
    }
}
