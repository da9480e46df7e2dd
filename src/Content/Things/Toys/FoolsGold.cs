namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly Material Gold = new("gold") { Colour = new(0.85f, 0.52f, 0.13f, 1), Roughness = 0.2f, Metal = 1 };

    /// <summary>A stone, until somebody takes it.</summary>
    public static readonly Template FoolsGold = new Thing("FoolsGold", 1, Stuff.Metal)
    {
        Punch = 6, Hurt = 14, Parts = static _ => [new ChangeMaterialOnGrab { material = "stone", newMaterial = Gold }],
    };
}
