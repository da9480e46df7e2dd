/*
 * Throws each named thing at a lone patron once per seed and prints a row of averages. Throw plays
 * one such night through the input keys, from grab to release, and returns what the patron lost
 * and how long he lay; Run sums up the nights. The mass comes from the first night, so at least
 * one is needed.
 */
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What each thing does to whom it is thrown at, by the usual keys: life, how often he lies down, how far he is moved.</summary>
internal static class Throws
{
    private static readonly string[] Usual =
    [
        "BeerGlass", "Pint", "BeerBottle", "WineBottle", "PoolCue", "BaseballBat", "Lantern", "CashRegister", "BarStool", "Chair", "TrashCan", "RoundTable",
    ];

    public static void Run(int nights, string[] names)
    {
        Console.WriteLine($"{"",16}{"kg",6}{"met",6}{"life",8}{"least",7}{"fell",6}{"down s",8}{"moved",7}");
        foreach (string name in names.Length > 0 ? names : Usual)
        {
            // The distance goes round with the seed: 2.5 for seed 1, 3 for seed 2, 2 for seed 3.
            // Throw triples it before it places the patron.
            var blows = Enumerable.Range(1, nights).Select(seed => Throw(name, 2 + seed % 3 * 0.5f, seed)).ToArray();
            // Only throws that cost life enter the averages. If none did, a single entry of zeros
            // stands in, as Average and Min throw on an empty sequence.
            var met = blows.Where(static b => b.Life > 0).DefaultIfEmpty().ToArray();
            Console.WriteLine($"{name,-16}{blows[0].Mass,6:0.0}{blows.Count(static b => b.Life > 0),6}{met.Average(static b => b.Life),8:0.0}"
                + $"{met.Min(static b => b.Life),7:0.0}{met.Count(static b => b.Lay > 0),6}{met.Average(static b => b.Lay),8:0.0}{met.Average(static b => b.Moved),7:0.0}");
        }
    }

    private static (float Mass, float Life, double Lay, float Moved) Throw(string name, float distance, int seed)
    {
        using var night = Night.In(GameScene.SaloonBar, seed);
        night.Run(2.5);
        var patron = night.Manager.currentAliveEnemies[0];
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        var fights = night.Manager.boundFightArea!;
        night.Manager.transferPlayerPosition(fights.Position with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.3);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var thing = Catalogue.Named(name).Make(hand.Object.Position, hand.Object.Rotation);
        float mass = thing.Get<RigidBody>()!.Mass;
        night.Run(0.05);
        hand.StartGrab(thing.Get<GrabbableEntity>()!);
        night.Run(1.2);
        Sparring.Face(patron, distance * 3, fights: seed % 2 == 0);
        var torso = patron.getBodyByName("torso")!.Object;
        Input.Press(Key.E);
        // The key is held for half a second while the view follows his torso, which may move.
        for (int i = 0; i < 10; i++)
        {
            night.Run(0.05);
            night.LookAt(torso.Position);
        }
        (float before, var stood) = (patron.life, patron.GetRootPosition());
        Input.Release(Key.E);
        double lay = 0;
        float moved = 0, least = before;
        // Life and lying down are followed for six seconds, the distance only for the first two,
        // so that his later walking doesn't count as being moved.
        for (int i = 0; i < 6 * World.FramesPerSecond; i++)
        {
            night.World.RunFrames();
            least = Math.Min(least, patron.life);
            if (patron.isFallDown) lay += 1.0 / World.FramesPerSecond;
            if (i < 2 * World.FramesPerSecond) moved = Math.Max(moved, Vector3.Distance(stood, patron.GetRootPosition()));
        }
        return (mass, before - least, lay, moved);
    }
}
