namespace LastOrders.Content;

/// <summary>What the corner store has on offer, besides what its shelves were built with: tools, toys, and things no shop should sell.</summary>
internal static class Wares
{
    private const float Top = 3.37f;    // of the low shelves

    private static readonly Vector2[] shelves = [new(0, 3), new(0, -5.1f), new(12.9f, -1.05f)],
        gaps = [new(0.75f, 1.5f), new(2.1f, 0.6f), new(3.6f, 1.5f), new(5, 0.55f), new(6.2f, 1.5f)];

    /// <summary>Five on each shelf, between what lies there already: office, do-it-yourself, leisure.</summary>
    private static readonly Template[] onShelves =
    [
        Thrown.StickyNote, Guns.FlashGun, Fireworks.Flashlight, Fireworks.StormLighter, Guns.MistSpray,
        Guns.NailGun, Guns.GraffitiSpray, Guns.Flamethrower, Gadgets.PepperSpray, Guns.FlareGun,
        Thrown.Boomerang, Thrown.NinjaStar, Gadgets.PaintBomb, Ropes.Slingshot, Fireworks.Grenade,
    ];

    /// <summary>On the floor and at the tills.</summary>
    private static readonly (Template Thing, Vector3 At, float Degrees)[] elsewhere =
    [
        (Gadgets.Extinguisher, new(-17.2f, 0, 13.6f), 90), (Thrown.BowlingBall, new(20.2f, 0.35f, -13), 0),
        (Guns.AutoPistol, new(16.2f, Top + 0.08f, 0.75f), 200),
        (Toys.Marble, new(17.6f, Top + 0.08f, -0.1f), 0), (Toys.Marble, new(18.1f, Top + 0.08f, -0.15f), 0), (Toys.Marble, new(18.3f, Top + 0.08f, -0.75f), 0),
        (Cords.BalloonDog, new(12.5f, 0.05f, -7.6f), 150), (Bees.Hive, new(11.5f, 0.02f, -9.6f), 0), (Balloons.Balloon, new(13.4f, 0.06f, -8.6f), 0),
        (Balloons.Balloon, new(14, 0.06f, -8.2f), 0),
        (Balloons.Balloon, new(14.7f, 0.06f, -8.5f), 0), (Balloons.Balloon, new(14.1f, 0.06f, -9.1f), 0),
        (Gadgets.ShoppingCart, new(-14.5f, 0, 10.6f), 75), (Gadgets.ShoppingCart, new(18.4f, 0, 9.4f), 160), (Gadgets.TrashCan, new(-17.1f, 0, -10.8f), 0),
        (Gadgets.Pencil, new(1.42f, Top + 0.05f, 4.05f), 60), (Gadgets.SuperGlue, new(2.85f, Top, 4.05f), 200), (Gadgets.Megaphone, new(4.3f, Top, 4.05f), 150),
        (Food.Jelly, new(5.6f, Top + 0.02f, 4.05f), 0),
        (Gadgets.Alligator, new(16, 0.05f, -8), 200), (Gadgets.Skateboard, new(9.6f, 0.05f, -8.2f), 30),
    ];

    public static IEnumerable<SceneObject> All()
    {
        for (int i = 0; i < onShelves.Length; i++)
        {
            var at = shelves[i / gaps.Length] + gaps[i % gaps.Length];
            var turn = Yaw.Turn(float.DegreesToRadians(i * 67));
            if (onShelves[i] == Thrown.Boomerang) turn *= Desks.OnItsSide; // on one end it wouldn't stand
            foreach (var part in Furniture.Laid(onShelves[i], new(at.X, Top, at.Y), turn)) yield return part;
        }
        foreach (var (thing, at, degrees) in elsewhere)
            foreach (var part in Furniture.Laid(thing, at, degrees)) yield return part;
        foreach (float x in (float[])[-12.5f, -12.7f]) // at the till, for whoever has to wait
            foreach (var part in Furniture.Laid(Cords.Liquorice, new(x, 2.83f, -4.65f), Desks.OnItsBack)) yield return part;
    }
}
