namespace LastOrders.Content;

/// <summary>
/// A game of the fair. To add one: an entry in <see cref="All"/>, and in art/places/carnival a stall of that name with its markers
/// <c>target</c>, <c>tool</c>, <c>bulb</c>, <c>board</c> and <c>stand</c>.
/// </summary>
/// <param name="Wins">Points that win its prize.</param>
/// <param name="Invites">What its board says while nobody plays.</param>
internal sealed record FairGame(string Stall, MinigameID Id, int Wins, float Seconds, string Invites)
{
    public static readonly FairGame[] All =
    [
        new("striker", MinigameID.highStriker, Wins: 4, Seconds: 16, "EACH HIT AS IT LANDS GOES HIGHER. RING IT 4 TIMES")
        {
            Target = FairTargets.Pad, Tool = Fair.Mallet, Prize = Toys.Trophy, PrizeAt = new(2.3f, 2.36f, 3.9f),
        },
        new("darts", MinigameID.baloonDart, Wins: 10, Seconds: 18, "POP 10 BALLOONS")
        {
            Target = FairTargets.Balloon, Tool = Thrown.Dart, Prize = Fair.PrizeBear, PrizeAt = new(-1.75f, 3.4f, 2.1f), ToolsAside = 0.9f,
        },
        new("hoops", MinigameID.basketballStand, Wins: 7, Seconds: 18, "SINK 7 BALLS")
        {
            Target = FairTargets.Hoop, Tool = Fair.Basketball, Prize = Thrown.BowlingBall, PrizeAt = new(-0.79f, 4.9f, 2.1f),
        },
        new("ducks", MinigameID.shootingRange, Wins: 20, Seconds: 20, "SHOOT 20 DUCKS")
        {
            Target = FairTargets.Duck, Tool = Fair.CorkRifle, Prize = Toys.CapGun, PrizeAt = new(0, 4.6f, 2.1f),
        },
        new("water", MinigameID.waterGun, Wins: 8, Seconds: 16, "BURST 8 HATS")
        {
            Target = FairTargets.Clown, Tool = Fair.WaterPistol, Prize = Toys.FishBowl, PrizeAt = new(0, 3.03f, 2.1f),
        },
        new("teeth", MinigameID.bigTeeth, Wins: 7, Seconds: 18, "FEED HIM 7 BALLS")
        {
            Target = FairTargets.Mouth, Tool = Fair.Ball, Prize = Toys.ChatteringTeeth, PrizeAt = new(0, 4.6f, 2.1f),
        },
        new("archery", MinigameID.archeryRange, Wins: 30, Seconds: 20, "30 POINTS")
        {
            Target = FairTargets.Butt, Worth = static _ => FairTargets.WorthOfRings, Tool = Toys.ToyBow, Arrow = Toys.ToyArrow,
            Prize = Thrown.Boomerang, PrizeAt = new(-1.8f, 4.9f, 2.1f),
        },
        new("whack", MinigameID.whackAMole, Wins: 15, Seconds: 20, "HIT ONE")
        {
            Target = FairTargets.Regular, Worth = FairTargets.WorthOfRegular, Show = FairTargets.Regulars, Tool = Fair.Mallet,
            Prize = Fair.PrizeRabbit, PrizeAt = new(-1.95f, 3.3f, 2.95f), Rule = "ONLY THE MEN", RuleAt = new(0, 2.79f, 1.27f),
        },
    ];

    /// <summary>What stands at each of its places; the figure is the place's number.</summary>
    public required Func<Markers, int, SceneObject> Target { get; init; }

    /// <summary>What a hit on it counts; several, where it matters how good it was.</summary>
    public Func<int, int[]> Worth { get; init; } = static _ => [1];

    public required Template Tool { get; init; }
    public Template? Arrow { get; init; }
    public required Template Prize { get; init; }

    /// <summary>Where it falls from, as a winner sees it from where he stands: to his right, up, ahead. Nothing that one plays with lies there.</summary>
    public required Vector3 PrizeAt { get; init; }

    /// <summary>What one plays with makes room for a large prize, so far to the right.</summary>
    public float ToolsAside { get; init; }

    /// <summary>What else one has to know while one plays, and where it is written for whoever doesn't look up at the board.</summary>
    public string Rule { get; init; } = "";

    /// <inheritdoc cref="PrizeAt"/>
    public Vector3 RuleAt { get; init; }

    /// <summary>For games whose targets come and go by a plan of their own.</summary>
    public Func<MinigameControlComponent, SceneObject[], Component>? Show { get; init; }
}
