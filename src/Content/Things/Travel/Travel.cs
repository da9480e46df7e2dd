namespace LastOrders.Content;

/// <summary>What stands about in airports, and hurts.</summary>
public static class Travel
{
    public static readonly Template Suitcase = Packed("Suitcase"), SuitcaseTeal = Packed("SuitcaseTeal"), SuitcaseRed = Packed("SuitcaseRed");
    public static readonly Template[] Cases = [Suitcase, SuitcaseTeal, SuitcaseRed];

    public static readonly Template BarrierPost =
        new Thing("BarrierPost", 3.5f, Stuff.Metal) { Punch = 6, Hurt = 30, Grip = 40, Parts = static _ => [new NavObstacle { Radius = 0.5f }] };

    private const float Upright = -0.4f; // a tray is no bin: on its edge it holds nothing any more

    /// <summary>Tipped, it gives back what people had to take off.</summary>
    public static readonly Template SecurityTray = new Thing("SecurityTray", 0.7f, Stuff.Plastic)
    {
        Punch = 6, Hurt = 8,
        Parts = static it =>
        [
            new ActivatePhysicsLookingAt
            {
                dotProductBetweenLocalUpAndGlobalDownRequired = Upright,
                objects = [.. it.Children.Where(static part => part.Name.StartsWith("loose.", StringComparison.Ordinal))],
            },
        ],
    };

    /// <summary>Bursts, and everybody sees what he wears at night.</summary>
    private static Thing Packed(string name) =>
        new(name, 3, Stuff.Plastic)
        {
            BreaksAt = 7, Knocks = 2, Punch = 5, Hurt = 24, Grip = 25, HasHandles = true, Parts = static _ => [new NavObstacle { Radius = 0.8f }],
        };
}
