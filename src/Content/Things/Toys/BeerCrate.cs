using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Whoever reaches into it has a bottle in his hand, and with that in one hand he lifts the crate with the other. So he does once it is empty.</summary>
    public static readonly Template BeerCrate = new Thing("BeerCrate", 20, Stuff.Plastic)
    {
        Parts = static it =>
        [
            new SpawnItemComponent
            {
                activationEventList = [OnGrab], deactivationEventList = [OnDrop], objectSpawner = Supply(it),
                oneEach = ("ID_HINT_CRATE", "Your other hand lifts the whole crate."),
                stock = 12, stockParts = [.. it.Children.Where(static part => part.Name.StartsWith("part.row.", StringComparison.Ordinal))],
            },
            // whoever bumps into it hears that it is full
            new ObjectMovementShakeSounds
            {
                soundCondition = ObjectMovementShakeSounds.SoundCondition.shake, shakeSensitivity = 0.6f, sounds = Sounds.GlassClinks,
            },
        ],
    };

    private static ObjectSpawner Supply(SceneObject crate) =>
        crate.Child("marker.out")!.Add(new ObjectSpawner
        {
            spawnPrefabs = [.. Barware.Bottles.Distinct().Select(static b => new ObjectSpawner.SpawnPrefab(b))], spawnOnStart = false,
        });
}
