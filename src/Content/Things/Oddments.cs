namespace LastOrders.Content;

/// <summary>Toys that lie about in the town until somebody finds them: where, and for whom. They come back while nobody looks.</summary>
internal static class Oddments
{
    private const float Shelf = 3.39f, Rack = -0.85f;   // the store's leisure shelf: its top, and how far in

    /// <summary>One a line. A little above what they lie on.</summary>
    private static readonly (GameScene Place, Template Thing, Vector3 At, float Degrees, int Victories)[] all =
    [
        (GameScene.WallMart, Toys.Candle, new(13.4f, Shelf, Rack), 0, 0),
        (GameScene.WallMart, Toys.Candle, new(13.8f, Shelf, Rack), 40, 0),
        (GameScene.WallMart, Toys.Candle, new(14.2f, Shelf, Rack), 80, 0),
        (GameScene.WallMart, Toys.JackInTheBox, new(14.9f, Shelf, Rack), 15, 0),
        (GameScene.WallMart, Toys.MooBox, new(15.6f, Shelf, Rack), 0, 0),
        (GameScene.WallMart, Toys.RainStick, new(16.2f, Shelf, Rack), 0, 0),
        (GameScene.WallMart, Toys.Sparkler, new(16.7f, Shelf, Rack), 0, 0),
        (GameScene.WallMart, Toys.BottleBank, new(-16.9f, 0, 3.2f), -90, 0),
        (GameScene.SaloonBar, Toys.Horseshoe, new(-5.2f, 3.27f, -10.6f), 30, 0),
        (GameScene.SaloonBar, Toys.Horseshoe, new(0.9f, 0.02f, 12.7f), 60, 0),
        (GameScene.SaloonBar, Toys.Horseshoe, new(1.2f, 0.02f, 13.5f), 200, 0),
        (GameScene.SaloonBar, Toys.FoolsGold, new(7.2f, 3.4f, -10.7f), 0, 0),
        (GameScene.SaloonBar, Toys.ThreeCups, new(18.6f, 2.29f, -7.4f), 74, 0),
        (GameScene.SaloonBar, Toys.MusicBox, new(21.2f, 4, 3.4f), 90, 0),
        (GameScene.Carnival, Toys.ClownNose, new(-17.5f, 3.25f, -29.5f), 0, 0),
        (GameScene.Carnival, Toys.PufferFish, new(-10.7f, 3.35f, -29.6f), 200, 0),
        (GameScene.Carnival, Toys.MarbleBag, new(17.5f, 2.3f, -15.3f), 0, 0),
        (GameScene.Airport, Toys.LaserPointer, new(-17.95f, 2.36f, 4.9f), 70, 0),
        (GameScene.Airport, Toys.Magnet, new(-17.9f, 2.5f, 5.45f), 0, 0),
        (GameScene.Airport, Toys.PaperPlane, new(-17.15f, 2.5f, 4.7f), 200, 0),
        (GameScene.Airport, Toys.Strongbox, new(24.9f, 1.1f, -8.5f), 90, 0),                // goes round with the luggage, out of the magnet's reach
        (GameScene.AlleyBar, Toys.Spider, new(-48.2f, 5.6f, 3.3f), 0, 0),
        (GameScene.AlleyBar, Toys.StinkBomb, new(-25.4f, 2.12f, -5.75f), 0, 0),
        (GameScene.AlleyBar, Toys.PortableHole, new(-64, 0.03f, -6.5f), 20, 12),
        (GameScene.SaloonBar, Worn.CowboyHat, new(10.9f, 3.3f, -10.4f), 160, 0),
        (GameScene.Carnival, Worn.PigMask, new(-2, 0.97f, -4.1f), 90, 0),
        (GameScene.AlleyBar, Toys.BeerCrate, new(-69.1f, 0.05f, -10.9f), 10, 0),
        (GameScene.MainMenu, Toys.BeerCrate, new(-11.85f, 0.05f, 23.25f), 100, 0),            // beside the first door
        (GameScene.ModernBar, Toys.BeerCrate, new(-14.3f, 0.05f, 6.2f), 84, 0),              // and inside, below its window
        (GameScene.AlleyBar, Worn.DevilMask, new(-69.1f, 1.4f, -10.9f), 0, 0),
        (GameScene.RooftopBar, Worn.TopHat, new(-20.2f, 2.34f, -6.2f), 0, 0),
        (GameScene.RooftopBar, Toys.Lifebuoy, new(-48.4f, 0.03f, -18.4f), 0, 0),
        (GameScene.RooftopBar, Toys.Saucer, new(-45.6f, 2.33f, -25.2f), 0, 18),
        (GameScene.RooftopBar, Toys.SkyHook, new(-20.3f, 4.4f, -22.4f), 0, 0),
        (GameScene.RooftopBar, Toys.PartyLamp, new(-15, 3.27f, -26.5f), 0, 0),
        (GameScene.RooftopBar, Toys.PartyLamp, new(-14.9f, 3.27f, -23.4f), 0, 0),
        (GameScene.RooftopBar, Toys.PartyLamp, new(-14.9f, 3.27f, -20.4f), 0, 0),
        (GameScene.RooftopBar, Toys.PartyLamp, new(-14.9f, 3.27f, -18.4f), 0, 0),
        (GameScene.RooftopBar, Wedding.Cassette, new(-15, 3.28f, -25), 60, 0),
        (GameScene.AlleyBar, Wedding.Cassette, new(-25, 2.13f, -5.75f), 20, 0),
        (GameScene.Airport, Wedding.Cassette, new(-17.93f, 2.37f, 4.5f), 100, 0),
        (GameScene.WallMart, Wedding.Cassette, new(14.55f, Shelf, Rack), 90, 0),
        (GameScene.AlleyBar, Toys.FlyPaper, new(-24.3f, 2.2f, -5.75f), 0, 0),
        (GameScene.Airport, Wedding.Boombox, new(-15.4f, 0.02f, 9.4f), 160, 0),
        (GameScene.WallMart, Wedding.Boombox, new(12.6f, 0.02f, -3.4f), 190, 0),
        (GameScene.Carnival, Fair.PopcornMachine, new(8.4f, 0.02f, -27.6f), 60, 0),
        (GameScene.ModernBar, Thrown.StickyNote, new(7.35f, 4.15f, 7.98f), 0, 0),           // on the cash register
        (GameScene.PoliceStation, Thrown.StickyNote, new(-8.58f, 4.05f, 6), -90, 0),        // on a monitor
        (GameScene.Airport, Thrown.StickyNote, new(-19.1f, 1.25f, 8.85f), 250, 0),          // on a suitcase
        (GameScene.WallMart, Thrown.StickyNote, new(-5.33f, 3.97f, 14.33f), 0, 0),          // on the telephone
        (GameScene.RooftopBar, Toys.BubbleGun, new(-14.95f, 3.5f, -21.9f), 70, 0),
        (GameScene.AlleyBar, HeadLamps.HeadLamp, new(-26.2f, 2.2f, -5.75f), 140, 0),
        (GameScene.PoliceStation, Worn.Glasses, new(-9.75f, 3.25f, 7.5f), 110, 0),
    ];

    /// <summary>What is screwed to a wall or a floor stays there.</summary>
    private static readonly (GameScene Place, Template Thing, Vector3 At, float Degrees)[] screwed =
    [
        (GameScene.ModernBar, Toys.CoatHook, new(16.77f, 5.5f, -2), 90),
        (GameScene.SaloonBar, Toys.CoatHook, new(11.7f, 5.5f, 11.22f), 0),
        (GameScene.PoliceStation, Toys.CoatHook, new(9.6f, 5.5f, 10.32f), 0),
        (GameScene.SaloonBar, Toys.HorseshoePeg, new(-0.6f, 0, 13.2f), -90),
    ];

    public static IEnumerable<SceneObject> In(GameScene place)
    {
        foreach (var (_, thing, at, degrees) in screwed.Where(part => part.Place == place))
        {
            var made = thing.Build();
            made.SetPose(at, Yaw.Turn(float.DegreesToRadians(degrees)));
            yield return made;
        }
        foreach (var (_, thing, at, degrees, victories) in all.Where(toy => toy.Place == place))
            foreach (var part in Furniture.Laid(thing, at, degrees, victories)) yield return part;
        if (place == GameScene.RooftopBar) yield return Toys.LightShow();
        if (place != GameScene.WallMart) yield break;
        yield return Toys.Impatience();
        var loop = new Vector3(4, 6.7f, 0);
        foreach (var part in Furniture.Hung(Toys.FlyPaper, loop, Quaternion.Identity)) yield return part;
        var twine = new LineView { startWidth = 0.025f, endWidth = 0.025f, startColour = new(0.2f, 0.16f, 0.1f, 1), endColour = new(0.2f, 0.16f, 0.1f, 1) };
        twine.Points.AddRange([loop.AddY(0.15f), loop.AddY(2.9f)]); // stays on the ceiling when somebody takes the paper
        yield return new SceneObject("twine", twine);
    }
}
