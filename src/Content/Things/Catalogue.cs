namespace LastOrders.Content;

/// <summary>Everything that can be made by name. What lists, shelves and spawners offer begins here.</summary>
public static class Catalogue
{
    /// <summary>
    /// Written out, one a line: a static field in C# exists only once somebody touches it, so things can't register themselves.
    /// Peers name a thing by its place in the list: new ones come at the end.
    /// </summary>
    public static readonly Template[] All =
    [
        Barware.BeerBottle,
        Barware.WineBottle,
        Barware.WhiskeyBottle,
        Barware.VodkaBottle,
        Barware.RumBottle,
        Barware.BeerGlass,
        Barware.Pint,
        Barware.Plate,
        Barware.Ashtray,
        Barware.NapkinBox,
        Barware.CashRegister,
        Furniture.Chair,
        Furniture.BarStool,
        Furniture.RoundTable,
        Furniture.PoolCue,
        Furniture.BaseballBat,
        Furniture.StoolLeg,
        Furniture.Jukebox,
        Frontier.CardTable,
        Frontier.SaloonChair,
        Frontier.Spittoon,
        Frontier.Lantern,
        Toys.AlarmClock,
        Toys.BeerCrate,
        Toys.Cactus,
        Toys.Candle,
        Toys.FoamBall,
        Toys.CapGun,
        Toys.ClownNose,
        Toys.FloatingTray,
        Toys.FoolsGold,
        Toys.FortuneBall,
        Toys.Horseshoe,
        Toys.JackInTheBox,
        Toys.JoyBuzzer,
        Toys.LaserPointer,
        Toys.Magnet,
        Toys.MooBox,
        Toys.PartyLamp,
        Toys.PartyPopper,
        Toys.Coin,
        Toys.PiggyBank,
        Toys.Sweet,
        Toys.Pinata,
        Toys.Plunger,
        Toys.PortableHole,
        Toys.PufferFish,
        Toys.RubberDuck,
        Toys.Saucer,
        Toys.Sparkler,
        Toys.Spider,
        Toys.ThreeCups,
        Toys.TinRobot,
        Toys.ToyArrow,
        Toys.ToyBow,
        Toys.WhoopeeCushion,
        PickledEgg.Jar,
        Frontier.Cards,
        Guns.Revolver,
        Guns.AutoPistol,
        Guns.Shotgun,
        Guns.AirsoftGun,
        Guns.PaintballGun,
        Guns.NailGun,
        Guns.Nail,
        Guns.FlashGun,
        Guns.FlareGun,
        Thrown.Dart,
        Thrown.NinjaStar,
        Thrown.Boomerang,
        Thrown.BouncyBall,
        Thrown.BowlingBall,
        Fireworks.Firecracker,
        Fireworks.BottleRocket,
        Fireworks.RomanCandle,
        Fireworks.Grenade,
        Fireworks.StormLighter,
        Fireworks.Flashlight,
    ];

    private static readonly Dictionary<string, Template> byName = All.ToDictionary(static t => t.Name);

    public static Template Named(string name) => byName.TryGetValue(name, out var found)
        ? found
        : throw new ArgumentException($"The catalogue has no '{name}'. It has: {string.Join(", ", byName.Keys)}.");
}
