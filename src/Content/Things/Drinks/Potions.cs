namespace LastOrders.Content;

/// <summary>
/// Six bottles that don't belong in any bar. One of them glows: whoever drinks that one has half a minute of its magic. The others are
/// simply strong.
/// </summary>
public static class Potions
{
    private static readonly List<MagicBase> magics = [];

    public static readonly Template Freeze = Potion("FreezePotion", new(0.1f, 0.62f, 1), new FreezeMagic { stunt = DiscoveryID.Powerupz });
    public static readonly Template Slow = Potion("SlowPotion", new(0.42f, 0.06f, 1), new BulletTimeMagic { stunt = DiscoveryID.Powerupz });
    public static readonly Template Strong =
        Potion("StrongPotion", new(1, 0.035f, 0.02f), new StrongMagic { strenghtIncrease = 2, stunt = DiscoveryID.Powerupz });
    public static readonly Template Mini = Potion("MiniPotion", new(0.08f, 1, 0.1f), new MinimizeMagic { stunt = DiscoveryID.Powerupz });
    public static readonly Template Giant = Potion("GiantPotion", new(1, 0.5f, 0.01f), new GiantMagic { stunt = DiscoveryID.Giantz });

    /// <summary>One of the five, and nobody knows which.</summary>
    public static readonly Template Surprise = Bottle("SurprisePotion", new(1, 0.1f, 0.55f), [.. magics]);

    /// <summary>What they do, in the order above.</summary>
    public static IReadOnlyList<MagicBase> Magics => magics;

    /// <summary>For other things with a magic in them.</summary>
    public static readonly Template Glitter = new("glitter", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Star, glows = true, rate = 46, life = (0.3f, 0.8f), speed = (0.1f, 0.45f), size = (0.05f, 0.14f), spread = 180, radius = 0.25f,
        startColour = new(1, 0.85f, 0.45f, 1), endColour = new(1, 0.5f, 0.9f, 0),
    }));

    private static readonly Template[] all = [Freeze, Slow, Strong, Mini, Giant, Surprise];

    /// <summary>Its light ends above the floor under a table: it goes through the top, and there it would be a stain.</summary>
    private static readonly Template Aura =
        new("aura", static () => new SceneObject("", new LightCone { angle = 360, haze = 0, strength = 2.4f, reach = 2.1f },
            new GlowCard { radius = 1.1f, strength = 0.85f, before = 2.2f }, new ParticleSystem
            {
                shape = ParticleShape.Star, glows = true, rate = 24, life = (0.9f, 1.8f), speed = (0.2f, 0.7f), size = (0.06f, 0.16f), spread = 180,
                radius = 0.3f, gravity = -0.06f,
            })
        { LocalPosition = new(0, 0.3f, 0) });

    /// <summary>One of each, and a bottle that looks like any other.</summary>
    public static int Kinds => all.Length + 1;

    /// <param name="places">Room for them, as far as there is room.</param>
    public static SceneObject Among(Vector3[] places)
    {
        var manager = new SceneObject("Magic", new MagicManager());
        foreach (var (potion, place) in all.Zip(places))
            manager.Add(new SceneObject("spawner", new ObjectSpawner { spawnPrefabs = [new(potion)] }) { LocalPosition = place });
        if (places.Length > all.Length)
            manager.Add(new SceneObject("spawner", new ObjectSpawner { spawnPrefabs = [new(Barware.WhiskeyBottle)], drinkMagic = Chance.Pick(magics) })
            {
                LocalPosition = places[all.Length],
            });
        return manager;
    }

    private static Thing Potion(string name, Vector3 colour, MagicBase magic)
    {
        (magic.hasTimer, magic.color) = (true, new(colour, 0.6f));
        magics.Add(magic);
        return Bottle(name, colour, magic);
    }

    private static Thing Bottle(string name, Vector3 colour, params MagicBase[] holds) => new(name, 0.7f, Stuff.Glass)
    {
        BreaksAt = 6, Punch = 10, Hurt = 15, Drink = 5, Juice = new((Vector3.One - colour) * 8, colour, 14),
        SecretTonight = static () => MagicManager.IsAllowed ? ("ID_HINT_MAGIC", "If a flask glows, drink it: that one is magic.") : MagicClock.WhyNone,
        Parts = it =>
            [new MagicComponent(holds) { randomMagic = holds.Length > 1, glow = colour, meshRenderer = it.Child("liquid")!.Get<View>(), aura = Aura },
                new Uncork()],
    };
}
