using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What one stroke with each weapon does to a patron: life, speed, how often he lies down, and how far he flies.</summary>
internal static class Weapons
{
    private static readonly string[] Usual =
        ["", "BeerGlass", "Pint", "BeerBottle", "WineBottle", "PoolCue", "BaseballBat", "BarStool", "Chair", "RoundTable", "CashRegister"];

    public static void Run(int nights, string[] names)
    {
        Console.WriteLine($"{"",14}{"tap",8}{"fell",6}{"after s",9}{"moved",7}{"swing",8}{"fell",6}{"after s",9}{"moved",7}");
        foreach (string name in names.Length > 0 ? names : Usual)
        {
            Console.Write($"{(name == "" ? "fist" : name),-14}");
            foreach (double held in new[] { 0.02, 1.8 })
            {
                var blows = Enumerable.Range(1, nights).Select(seed => Strike(name, held, seed)).ToArray();
                var met = blows.Where(static b => b.Life > 0).DefaultIfEmpty().ToArray();
                Console.Write($"{blows.Average(static b => b.Life),8:0.0}{blows.Count(static b => b.Fell),6}{met.Average(static b => b.After),9:0.00}"
                    + $"{met.Average(static b => b.Moved),7:0.0}");
            }
            Console.WriteLine();
        }
    }

    private static (float Life, bool Fell, double After, float Moved) Strike(string name, double held, int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(2.5);
        var patron = night.Manager.getEnemyWithID(1)!; // who stands
        foreach (var other in night.Manager.currentAliveEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
        night.Run(0.3);
        Sparring.Face(patron, 2.8f, fights: false);
        night.Run(0.3);
        if (name != "")
        {
            var hand = night.Manager.playerBip!.rightEntityGrabber!;
            var thing = Catalogue.Named(name).Make(hand.Object.Position, hand.Object.Rotation);
            night.Run(0.05);
            hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.Run(1.2);
        }
        Sparring.Face(patron, 2.8f, fights: false); // he was about to go back to his place
        var head = patron.getBodyByName("head")!.Object;
        bool isSwing = held > 0.1;
        night.LookAt(isSwing ? head.Position + Vector3.UnitY * 6 : head.Position); // the jab on the press goes over him
        Input.Press(Key.MouseRight);
        if (isSwing)
        {
            night.Run(held);
            Sparring.Face(patron, 2.8f, fights: false); // he was about to go back to his place
            night.LookAt(head.Position);
            night.Run(0.2); // or the turn of the view would choose the side
        }
        (float before, var stood) = (patron.life, patron.GetRootPosition());
        Input.Release(Key.MouseRight);
        double after = 0;
        bool fell = false;
        float moved = 0;
        for (int i = 0; i < World.FramesPerSecond; i++)
        {
            night.World.RunFrames();
            if (after == 0 && patron.life < before) after = (i + 1) / (double)World.FramesPerSecond;
            fell |= patron.isFallDown;
            moved = Math.Max(moved, Vector3.Distance(stood, patron.GetRootPosition()));
        }
        return (before - patron.life, fell, after, moved);
    }
}
