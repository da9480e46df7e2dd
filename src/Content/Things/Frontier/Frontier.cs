namespace LastOrders.Content;

/// <summary>What a saloon is furnished with, and beaten up with.</summary>
public static class Frontier
{
    public static readonly Template CardTable = new Thing("CardTable", 14, Stuff.Wood)
    {
        Use = ItemUse.Carry, BreaksAt = 7, Knocks = 3, Punch = 3, Hurt = 54, Grip = 10,
        Parts = static _ => [new NavObstacle { Radius = 1.35f }, new LooseGame()],
    };
    public static readonly Template SaloonChair = new Thing("SaloonChair", 4, Stuff.Wood)
    {
        BreaksAt = 5, Knocks = 2, Punch = 4, Hurt = 32, Grip = 20, Parts = static _ => [new Perch(), new NavObstacle { Radius = 0.65f }],
    };
    public static readonly Template Cards = new Thing("Cards", 0.2f, Stuff.Soft);
    public static readonly Template Spittoon = new Thing("Spittoon", 1.5f, Stuff.Metal) { Punch = 6, Hurt = 12 };

    /// <summary>Burns, also where it is thrown, until its glass breaks.</summary>
    public static readonly Template Lantern = new Thing("Lantern", 0.8f, Stuff.Glass) { BreaksAt = 6, Punch = 8, Hurt = 24, Parts = Burning };

    /// <summary>Hangs by its ring, and hurts whoever it falls on. The place hangs it up.</summary>
    public static readonly Template Chandelier = new Thing("Chandelier", 40, Stuff.Wood)
    {
        BreaksAt = 14, Knocks = 8, Punch = 3, Hurt = 45, Logic = static () => new ChandelierController(), // it lies there for all to see
    };

    /// <summary>A stretch of banister. What strikes it sends it down on whoever stands below.</summary>
    public static readonly Template Railing = new Thing("Railing", 9, Stuff.Wood)
    {
        BreaksAt = 5, Punch = 4, Hurt = 25, Logic = static () => new GivesWay(),
    };

    private static Component[] Burning(SceneObject lantern)
    {
        var flame = lantern.Child("marker.lamp.0")!;
        flame.Add(new ParticleSystem
        {
            glows = true, rate = 7, most = 8, life = (0.5f, 0.9f), speed = (0.05f, 0.15f), size = (0.02f, 0.04f), gravity = -0.02f,
            startColour = new(1, 0.6f, 0.2f, 0.7f), endColour = new(1, 0.2f, 0, 0),
        });
        flame.Add(new SceneObject("flame", new SphereCollider { Radius = 0.12f, IsTrigger = true }, new Flame()));
        return [new OilLamp { litheObj = flame, Active = true }];
    }
}
