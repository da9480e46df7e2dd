using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// Somebody walks along walls, posts and people and strikes at every step: how long his arms get in the picture, and for how long what he holds
/// stays behind.
/// </summary>
internal static class Sleeves
{
    private const float Long = 1.15f;                 // times a bone's own length, as it is seen
    private const float Away = 0.8f, Waits = 0.6f;    // units from the hand, seconds
    private const int Together = 20;                  // walks in one night
    private static readonly string[] Held = ["", "", "", "Chair", "PoolCue", "BaseballBat"];

    private readonly record struct Walk(int Number, Vector3 From, float Heading, string Thing, float Stretch, string Bone, float Stretched, float Behind);

    public static void Run(int walks, string only)
    {
        Log.Lowest = LogLevel.Error;
        foreach (var place in Venues.All.Where(static venue => venue.Patrons.Length > 0).Select(static venue => venue.Scene))
        {
            if (only != "" && place.ToString() != only) continue;
            List<Walk> all = [];
            for (int first = 0; first < walks; first += Together) all.AddRange(InOneNight(place, first));
            Console.WriteLine($"{place,-16}{all.Count,5} walks{all.Count(static w => w.Stretch > Long),5} stretched"
                + $"{all.Count(static w => w.Behind > Waits),5} left behind");
            foreach (var walk in all.Where(static w => w.Stretch > Long || w.Behind > Waits).OrderByDescending(static w => w.Stretch + w.Behind).Take(8))
                Console.WriteLine($"    {walk.Number,4} {walk.Stretch:0.00} {walk.Bone} {walk.Stretched:0.00} s, {walk.Behind:0.0} s behind, {walk.Thing} "
                    + $"from {walk.From.X:0.0} {walk.From.Z:0.0} {float.RadiansToDegrees(walk.Heading):0}");
        }
    }

    /// <summary>He may be knocked out in the middle of it.</summary>
    private static IEnumerable<Walk> InOneNight(GameScene place, int first)
    {
        using var night = Night.In(place, first + 1);
        night.Run(2);
        var patron = night.Manager.currentAliveEnemies.First(static e => !e.isFemale);
        foreach (var other in night.Manager.currentSceneEnemies.ToArray())
            if (other != patron) other.Object.Root.DestroyNow();
        for (int i = first; i < first + Together && !night.Manager.playerBip!.isFallDown; i++)
            if (Go(night, patron, i) is { } walk) yield return walk;
    }

    private static Walk? Go(Night night, EnemyBip patron, int number)
    {
        var chance = new Random(number);
        float Range(float least, float most) => least + (most - least) * chance.NextSingle();
        var (player, area) = (night.Manager.playerBip!, night.Manager.boundFightArea!);
        var half = area.Get<BoxCollider>()!.Size / 2;
        Vector3 spot = default, wall = default;
        for (int tries = 0; wall == default; tries++)
        {
            if (tries > 200) return null;
            var wanted = area.ToWorld(new(Range(-half.X, half.X), 0, Range(-half.Z, half.Z))) with { Y = GameGlobeData.planeLevel };
            if (!NavMesh.Nearest(wanted, 1, out spot, NavMesh.Walkable)) continue;
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(Range(0, MathF.Tau)));
            if (Physics.Ray(spot + Vector3.UnitY * 4, way, 1.6f, out var hit, Layers.Mask(Layers.Scene))) wall = hit.Point;
        }
        float heading = Yaw.Of(wall - spot) + Range(0.5f, 1.6f) * (chance.Next(2) * 2 - 1);
        var back = spot - Vector3.Transform(Vector3.UnitZ, Yaw.Turn(heading)) * 2;
        if (NavMesh.Nearest(back, 0.5f, out var begins, NavMesh.Walkable)) spot = begins;

        foreach (var hand in (ReadOnlySpan<EntityGrabber?>)[player.leftTEntityGrabber, player.rightEntityGrabber])
            if (hand!.GetCurrentGrabbableEntity() is { } old) old.Object.Root.DestroyNow();
        player.setLife(player.maxLife, false);
        night.Manager.transferPlayerPosition(spot, Yaw.Turn(heading), true);
        night.Run(0.3);
        if (chance.Next(2) == 0) Sparring.Face(patron, Range(1.5f, 3));
        string thing = Held[chance.Next(Held.Length)];
        if (thing != "") night.Give(Catalogue.Named(thing), then: 1);

        var (longest, bone, stretched, behind, most, at) = (0f, "", 0f, 0f, 0f, 0);
        Key[] fists = [Key.MouseLeft, Key.MouseRight];
        Key[] ways = [Key.W, Key.W, Key.A, Key.D];
        var (walks, strikes, since) = (ways[chance.Next(4)], fists[1], 0f);
        Input.Press(walks);
        for (int frame = 0; frame < 150 && !player.isFallDown; frame++)
        {
            if (frame % 20 == 0)
            {
                strikes = thing == "" ? fists[chance.Next(2)] : fists[1];
                Input.Press(strikes);
                since = Range(1, 18);
            }
            if (since > 0 && (since -= 1) <= 0) Input.Release(strikes);
            if (frame % 50 == 49)
            {
                Input.Release(walks);
                Input.Press(walks = ways[chance.Next(4)]);
            }
            player.setLife(player.maxLife, false);
            Input.MoveMouse(Range(-30, 30), 0);
            night.World.RunFrames();
            float now = 0;
            var eye = Camera.Main!;
            foreach (string name in (ReadOnlySpan<string>)["lLowerArm", "lHand", "rLowerArm", "rHand"])
            {
                var part = player.animator!.Bone(name);
                Vector3 end = part.Position, start = part.Parent!.Position, middle = (start + end) / 2;
                if (eye.ToPicture(middle) is not { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 }) continue;
                var sight = Vector3.Normalize(middle - eye.Object.Position);
                float across = (end - start - sight * Vector3.Dot(end - start, sight)).Length()
                    / (player.animator.Skeleton.Places[player.animator.Skeleton[name]].Length() * player.animator.Object.Scale.X);
                now = Math.Max(now, across);
                if (across > longest) (longest, bone, at) = (across, name, frame);
            }
            if (now > Long) stretched += Time.Delta;
            behind = player.rightEntityGrabber!.GetCurrentGrabbableEntity() is { } held
                && held.GetClosestGrabPoint(player.rightEntityGrabber.Object, PlayerHand.RightHand) is { } grip
                && Vector3.Distance(grip.Position, player.rightEntityGrabber.GetAttachSocket().Position) > Away ? behind + Time.Delta : 0;
            most = Math.Max(most, behind);
        }
        Input.Release(walks);
        Input.Release(strikes);
        return new Walk(number, spot, heading, thing, longest, $"{bone} frame {at}", stretched, most);
    }
}
