namespace LastOrders.Content;

/// <summary>
/// A game of the fair. To add one: an entry in <see cref="All"/>, and in art/places/carnival a stall of that name with its markers
/// <c>target</c>, <c>tool</c>, <c>bulb</c>, <c>board</c>, <c>stand</c> and <c>prize</c>.
/// </summary>
/// <param name="Wins">Points that win its prize.</param>
/// <param name="Invites">What its board says while nobody plays.</param>
internal sealed record FairGame(string Stall, MinigameID Id, int Wins, float Seconds, string Invites)
{
    public static readonly FairGame[] All =
    [
        new("striker", MinigameID.highStriker, Wins: 4, Seconds: 16, "RING THE BELL 4 TIMES. HIT IT AS IT LANDS")
        {
            Target = FairTargets.Pad, Tool = Fair.Mallet, Prize = Toys.Trophy,
        },
        new("darts", MinigameID.baloonDart, Wins: 10, Seconds: 18, "POP 10 BALLOONS")
        {
            Target = FairTargets.Balloon, Tool = Thrown.Dart, Prize = Fair.PrizeBear,
        },
        new("hoops", MinigameID.basketballStand, Wins: 7, Seconds: 18, "SINK 7 BALLS")
        {
            Target = FairTargets.Hoop, Tool = Fair.Basketball, Prize = Thrown.BowlingBall,
        },
        new("ducks", MinigameID.shootingRange, Wins: 20, Seconds: 20, "SHOOT 20 DUCKS")
        {
            Target = FairTargets.Duck, Tool = Fair.CorkRifle, Prize = Toys.CapGun,
        },
        new("water", MinigameID.waterGun, Wins: 8, Seconds: 16, "BURST 8 HATS")
        {
            Target = FairTargets.Clown, Tool = Fair.WaterPistol, Prize = Toys.FishBowl,
        },
        new("teeth", MinigameID.bigTeeth, Wins: 7, Seconds: 18, "FEED HIM 7 BALLS")
        {
            Target = FairTargets.Mouth, Tool = Fair.Ball, Prize = Toys.ChatteringTeeth,
        },
        new("archery", MinigameID.archeryRange, Wins: 30, Seconds: 20, "30 POINTS")
        {
            Target = FairTargets.Butt, Worth = static _ => FairTargets.WorthOfRings, Tool = Toys.ToyBow, Arrow = Toys.ToyArrow, Prize = Thrown.Boomerang,
        },
        new("whack", MinigameID.whackAMole, Wins: 15, Seconds: 20, "HIT ONE")
        {
            Target = FairTargets.Regular, Worth = FairTargets.WorthOfRegular, Show = FairTargets.Regulars, Tool = Fair.Mallet, Prize = Fair.PrizeRabbit,
        },
    ];

    /// <summary>What stands at each of its places; the figure is the place's number.</summary>
    public required Func<Markers, int, SceneObject> Target { get; init; }

    /// <summary>What a hit on it counts; several, where it matters how good it was.</summary>
    public Func<int, int[]> Worth { get; init; } = static _ => [1];

    public required Template Tool { get; init; }
    public Template? Arrow { get; init; }
    public required Template Prize { get; init; }

    /// <summary>For games whose targets come and go by a plan of their own.</summary>
    public Func<MinigameControlComponent, SceneObject[], Component>? Show { get; init; }
}
