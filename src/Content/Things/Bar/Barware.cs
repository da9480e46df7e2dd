namespace LastOrders.Content;

/// <summary>What stands on counters and tables.</summary>
public static class Barware
{
    private static readonly Liquid RedWine = new(new(2, 16, 12), new(0.3f, 0.008f, 0.03f), 14);

    public static readonly Template BeerBottle = new Thing("BeerBottle", 0.5f, Stuff.Glass) { BreaksAt = 6, Punch = 10, Hurt = 36, Drink = 5 };
    public static readonly Template WineBottle =
        new Thing("WineBottle", 0.8f, Stuff.Glass) { BreaksAt = 6, Punch = 10, Hurt = 30, Drink = 8, IsShelved = true, Juice = RedWine };
    public static readonly Template WhiskeyBottle =
        new Thing("WhiskeyBottle", 0.9f, Stuff.Glass) { BreaksAt = 7, Punch = 10, Hurt = 30, Drink = 8, IsShelved = true };
    public static readonly Template VodkaBottle =
        new Thing("VodkaBottle", 0.8f, Stuff.Glass) { BreaksAt = 7, Punch = 10, Hurt = 30, Drink = 8, IsShelved = true, Juice = Liquid.Water };
    public static readonly Template RumBottle = new Thing("RumBottle", 0.8f, Stuff.Glass) { BreaksAt = 7, Punch = 10, Hurt = 30, Drink = 8, IsShelved = true };
    public static readonly Template BeerGlass = new Thing("BeerGlass", 0.5f, Stuff.Glass) { BreaksAt = 5, Punch = 10, Hurt = 28, Drink = 5 };
    public static readonly Template Tray = new Thing("ServingTray", 0.9f, Stuff.Metal)
    {
        Serves = true, Grip = 4, Punch = 6, Hurt = 20, Parts = static it =>
        {
            foreach (var (grip, side) in ((string, int)[])[(GrabbableEntity.GrabPointLeft, 1), (GrabbableEntity.GrabPointRight, -1)])
            {
                var hand = it.Child(grip)!; // it carries from below
                (hand.LocalPosition, hand.LocalRotation) = (new(side * -0.52f, -0.15f, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, side * MathF.PI / 2));
            }
            return [];
        },
    };

    public static readonly Template Pint = new Thing("Pint", 0.5f, Stuff.Glass) { BreaksAt = 5, Punch = 10, Hurt = 28, Drink = 6 };
    public static readonly Template Plate = new Thing("Plate", 0.4f, Stuff.Glass) { BreaksAt = 4, Punch = 6, Hurt = 40 };
    public static readonly Template Ashtray = new Thing("Ashtray", 0.8f, Stuff.Glass) { BreaksAt = 9, Punch = 8, Hurt = 28 };
    public static readonly Template NapkinBox = new Thing("NapkinBox", 0.6f, Stuff.Metal) { BreaksAt = 8, Knocks = 2, Punch = 5, Hurt = 14 };
    public static readonly Template CashRegister = new Thing("CashRegister", 9, Stuff.Metal)
    {
        Use = ItemUse.Carry, BreaksAt = 8, Knocks = 2, Punch = 4, Hurt = 60, Grip = 12,
        Parts = static _ => [new ObjectHitSounds { sounds = Sounds.Change, hitSoundVolume = 0.6f }],
    };

    /// <summary>One of each, as they come.</summary>
    public static readonly Template[] Bottles =
        [BeerBottle, WineBottle, BeerBottle, WhiskeyBottle, BeerBottle, VodkaBottle, BeerBottle, RumBottle, Champagne.Bottle];
}
