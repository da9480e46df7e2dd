using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>How a blow arrives, by distance: how often, how soon after the key, how hard.</summary>
internal static class Strokes
{
    private static readonly float[] Distances = [2.2f, 2.6f, 3, 3.45f, 4, 4.4f];

    public static void Run(int nights, string? thing)
    {
        Console.WriteLine($"{thing ?? "fist"}: hits, ms from the key, N·s, speed of the hand");
        foreach (double held in new[] { 0.02, 0.14, 0.75, 1.2 })
        {
            Console.Write($"{(held < 0.1 ? "jab" : held < 1 ? "half charged" : "fully charged"),-14}");
            foreach (float distance in Distances)
            {
                var blows = Enumerable.Range(1, nights).Select(seed => Strike(thing, held, distance, seed)).OfType<(double After, float Force, float Speed)>()
                    .ToArray();
                Console.Write(blows.Length == 0 ? $"  {distance}: none" :
                    $"  {distance}: {blows.Length}/{nights} {blows.Average(static b => b.After) * 1000:0} {blows.Average(static b => b.Force):0} "
                        + $"{blows.Average(static b => b.Speed):0.0}");
            }
            Console.WriteLine();
        }
    }

    private static (double After, float Force, float Speed)? Strike(string? name, double held, float distance, int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(1);
        var fight = night.Manager;
        // farther ahead, whoever stands at the end would walk back to the fight
        fight.transferPlayerPosition(new Vector3(-2, 0, -1.5f), Quaternion.Identity, true);
        night.Run(1);
        var hand = fight.playerBip!.rightEntityGrabber!;
        if (name is not null)
        {
            hand.StartGrab(Catalogue.Named(name).Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!);
            night.Run(1.2);
        }
        var patron = Sparring.Face(fight.getEnemyWithID(0)!, distance, fights: false);
        night.Run(0.25);
        var head = patron.getBodyByName("head")!.Object;
        bool isSwing = held > 0.15;
        night.LookAt(isSwing ? head.Position + Vector3.UnitY * 6 : head.Position); // the jab on the press goes over him
        (double, float, float)? landed = null;
        double since = isSwing ? 0 : held; // a jab is quick from the press on
        hand.handPoint!.Landed += (_, blow) => landed ??= (since, blow.force.Length(), hand.handPoint.handVelocity.Length());
        Input.Press(Key.MouseRight);
        if (isSwing)
        {
            night.Run(held - 0.2);
            Sparring.Face(patron, distance, fights: false); // he was about to go back to his place
            night.LookAt(head.Position);
            night.Run(0.2); // or the turn of the view would choose the side
        }
        else night.Run(held);
        Input.Release(Key.MouseRight);
        landed = null;
        for (int i = 0; i < 40 && landed is null; i++)
        {
            night.World.RunFrames();
            since += 1.0 / World.FramesPerSecond;
        }
        return landed;
    }
}
