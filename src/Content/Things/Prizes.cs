namespace LastOrders.Content;

/// <summary>What lies about in a bar only for those who have won often enough. It comes back while nobody looks.</summary>
internal static class Prizes
{
    /// <summary>Victories until they hang on the wall: its case, and what sticks in the board.</summary>
    public const int Defibrillator = 25, Darts = 1;

    private static readonly (Template Thing, int Victories)[] all =
    [
        (Thrown.Dart, Darts),
        (Ropes.Nunchaku, 4),
        (Blades.StickBat, 7),
        (Gadgets.PepperSpray, 9),
        (Ropes.Mace, 10),
        (Fireworks.BottleRocket, 16),
        (Toys.CharityBox, 22),
        (Fireworks.Firecracker, 25),
        (Sparks.Taser, 26),
        (Fireworks.RomanCandle, 28),
        (PeeJar.Jar, 32),
        (Guns.AirsoftGun, 34),
        (Thrown.Syringe, 36),
        (Guns.PaintballGun, 39),
        (Ropes.Slingshot, 13),
        (Guns.GrapplingHook, 19),
    ];

    private const int Few = 4;

    /// <summary>What other bars than the first have of it: whatever was won last, and of the rest each another part.</summary>
    /// <param name="bar">Its number in the street.</param>
    public static (Template Thing, int Victories)[] For(int bar)
    {
        var won = all.Where(static prize => PlayerProgressionManager.instance.OrNull()?.checkUnlockCondition(prize.Victories) == true)
            .OrderByDescending(static prize => prize.Victories).ToArray();
        int others = won.Length - 1;
        return [.. won.Take(1), .. Enumerable.Range(0, Math.Clamp(others, 0, Few - 1)).Select(i => won[1 + (bar * (Few - 1) + i) % others])];
    }

    /// <summary>What is too large for a counter has a place of its own.</summary>
    /// <param name="thing">Comes with so many victories.</param>
    public static SceneObject At(Vector3 place, Template thing, int victories) =>
        new("prize", new ObjectSpawner { spawnPrefabs = [new(thing)], UnlockCondition = victories, respawn = true, respawnOnlyInFreeSpace = true })
        {
            LocalPosition = place, LocalRotation = Yaw.Turn(1),
        };

    /// <param name="places">Where bottles stand: one thing lies beside each, and the rest on their other side.</param>
    /// <param name="aside">Where there is room.</param>
    public static IEnumerable<SceneObject> Beside(SceneObject[] places, Vector3 aside) =>
        all.Select((prize, i) =>
            At(places[i % places.Length].Position + (i < places.Length ? aside : aside with { X = -aside.X }), prize.Thing, prize.Victories));
}
