namespace LastOrders.Content;

/// <summary>What was hired for the happiest day of somebody's life.</summary>
public static class Wedding
{
    /// <summary>Four letters full of bulbs, where the parapet should be.</summary>
    public static readonly Template LetterL = Letter("LetterL"), LetterO = Letter("LetterO"), LetterV = Letter("LetterV"), LetterE = Letter("LetterE");

    /// <summary>It holds roses, not people.</summary>
    public static readonly Template Trellis =
        new Thing("Trellis", 5, Stuff.Wood)
        {
            BreaksAt = 6, Punch = 3, Hurt = 10, Logic = static () => new GivesWay { looseAt = 2.5f, leans = 3, letsThrough = 0.6f },
        };

    public static readonly Template WeddingCake =
        new Thing("WeddingCake", 6, Stuff.Soft)
        {
            Use = ItemUse.Carry, BreaksAt = 4, Punch = 3, Hurt = 12, Grip = 12,
            Parts = static _ => [new Frosting
            {
                splat = Bangs.Splat, colours = [new(0.92f, 0.87f, 0.76f, 1), new(0.85f, 0.3f, 0.45f, 1)], bursts = [Splashes.Cream, Splashes.Sponge],
            }],
        };

    /// <summary>It takes over what the last one played, wherever it is carried, until somebody has had enough.</summary>
    public static readonly Template Boombox =
        new Thing("Boombox", 2.5f, Stuff.Plastic) { BreaksAt = 7, Knocks = 2, Punch = 6, Hurt = 40, Parts = Radios.Boombox };

    /// <summary>Somebody has left one in four places; on each is another song.</summary>
    public static readonly Template Cassette = new Thing("Cassette", 0.2f, Stuff.Plastic)
    {
        Use = ItemUse.Touch, BreaksAt = 9, Knocks = 2, Hurt = 4,
        Parts = static _ =>
            [new SnappableGrabbableItem(), new IgnoreCollisionComponentReference { id = CassetteSlot.Cassettes },
                new Cassette { station = GameGlobeData.currentScene switch
                {
                    GameScene.RooftopBar => Stations.Strut, GameScene.AlleyBar => Stations.Harbour, GameScene.Airport => Stations.Island,
                    _ => Stations.Arcade,
                } }],
    };

    public static readonly Template ScaffoldFoot = Storey("ScaffoldFoot"), ScaffoldTop = Storey("ScaffoldTop");

    private static Template Letter(string name) =>
        new Thing(name, 9, Stuff.Wood)
        {
            IsFrame = true, BreaksAt = 7, Punch = 4, Hurt = 22, Logic = static () => new GivesWay { looseAt = 2.5f, leans = 2.5f, letsThrough = 0.6f },
            Parts = static _ => [new NavObstacle { Radius = 0, HalfSize = new(1.83f, 0.65f), Holds = true }], // or a player's head would be in it
        };

    private static Template Storey(string name) =>
        new Thing(name, 22, Stuff.Metal)
        {
            IsFrame = true, BreaksAt = 9, Knocks = 3, Punch = 4, Hurt = 40, Logic = static () => new GivesWay { looseAt = 3.5f, leans = 0, clear = 0.8f },
        };
}
