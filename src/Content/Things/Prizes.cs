namespace LastOrders.Content;

/// <summary>What lies about in a bar only for those who have won often enough. It comes back while nobody looks.</summary>
internal static class Prizes
{
    /// <summary>Victories until its case hangs on the wall.</summary>
    public const int Defibrillator = 25;

    private static readonly (Template Thing, int Victories)[] all =
    [
        (Thrown.Dart, 1),
        (Ropes.Nunchaku, 4),
        (Blades.StickBat, 7),
        (Ropes.Mace, 10),
        (Fireworks.BottleRocket, 16),
        (Fireworks.Firecracker, 25),
        (Sparks.Taser, 26),
        (Fireworks.RomanCandle, 28),
        (Guns.AirsoftGun, 34),
        (Guns.PaintballGun, 39),
        (Ropes.Slingshot, 13),
    ];

    /// <param name="places">Where bottles stand: one thing lies beside each, and the rest on their other side.</param>
    /// <param name="aside">Where there is room.</param>
    public static IEnumerable<SceneObject> Beside(SceneObject[] places, Vector3 aside) => all.Select((prize, i) =>
        new SceneObject("prize", new ObjectSpawner { spawnPrefabs = [new(prize.Thing)], UnlockCondition = prize.Victories, respawn = true, respawnOnlyInFreeSpace = true })
        {
            LocalPosition = places[i % places.Length].Position + (i < places.Length ? aside : aside with { X = -aside.X }), LocalRotation = Yaw.Turn(1),
        });
}
