namespace LastOrders.Bench;

/// <summary>
/// How much of what lights up is really had: everything loose in a place, tried at the first press from several spots by
/// somebody who looks at its middle, or roughly there, and takes what lights up with either hand; also while he is struck, walks or ducks.
/// </summary>
internal static class ReachShare
{
    private static readonly float[] Distances = [1.4f, 1.8f, 2.2f, 2.6f, 3f, 3.4f, 3.8f, 4.4f];

    private static readonly (string Name, Action<HeightAdjust> Grow)[] Players =
    [
        ("the smallest player", static body => body.UpdateOffsetAndResizePuppet(0)),
        ("the usual one", static body => body.UpdateOffsetAndResizePuppet(50)),
        ("the tallest", static body => body.UpdateOffsetAndResizePuppet(100)),
        ("a giant", static body =>
        {
            body.UpdateOffsetAndResizePuppet(50);
            body.SetWorldScaleGiant();
        }),
    ];

    private sealed class Tally
    {
        public int Tries, Lit, Had, Others;
        public float Sinks; // the eyes, for what stands on a table
    }

    private static readonly Key[] Ways = [Key.W, Key.A, Key.S, Key.D];

    /// <param name="manner">Of somebody who takes things: "roughly" is how he looks, "floor" where they lie.</param>
    /// <param name="most">Things that are tried: a fair has hundreds.</param>
    /// <param name="only">What their names have in common.</param>
    /// <returns>False if less than 95 of 100 were had, whoever plays.</returns>
    public static bool Run(int seed, string manner, string venue, int most, string only) =>
        Players.Count(player => Had(player.Name, player.Grow, seed, manner, venue, most, only) >= 0.95f) == Players.Length;

    private static float Had(string name, Action<HeightAdjust> grow, int seed, string manner, string venue, int most, string only)
    {
        using var night = Night.In(Enum.Parse<GameScene>(venue), seed);
        grow(night.Manager.playerBip!.heightController!);
        night.Run(2);
        bool isBrawl = manner == "brawl"; // for nobody likes a thief
        if (isBrawl) WearAHelmet(night.Manager.playerBip!);
        else night.SendEverybodyHome();
        foreach (var exit in Scenes.FindAll<BarLoader>()) exit.Object.SetActive(false);
        foreach (var pile in Scenes.FindAll<ToyPileLogic>()) pile.fallPile();
        night.Run(4);
        var things = GrabbableEntity.Known.Where(static t => t is { GrabType: GrabbableEntity.GrabbableType.Object, isEnabled: true }
            && t.rigidbody.Exists() && t.GetPhysicalColliders().Any() && !t.Object.Has<PushButton>() && !t.Object.Has<TabletInTheStreet>())
            .Distinct().ToArray();
        var tried = things.ToArray();
        new Random(seed).Shuffle(tried);
        foreach (var thing in things)
            if (thing.objectController.OrNull() is { } prop) (prop.breakable, prop.isNeeded) = (false, true);
        if (manner == "floor") Scatter(things);
        night.Run(1);
        var homes = things.ToDictionary(static t => t, static t => (t.Object.Position, t.Object.Rotation));

        var tallies = new SortedDictionary<string, Tally>();
        int number = 0;
        var chance = manner is "" or "floor" ? null : new Random(seed);
        foreach (var thing in tried.Where(thing => only == "" || thing.Object.Name.Contains(only)).Take(most))
        {
            if (!isBrawl) night.SendEverybodyHome(); // whoever comes in would strike a thief down
            if (!tallies.TryGetValue(thing.Object.Name, out var tally)) tallies[thing.Object.Name] = tally = new Tally();
            foreach (float distance in Distances)
                if (thing.Exists() && Stand(night, homes[thing].Position, distance, number++))
                    Try(night, thing, things, tally, distance, homes, chance, manner);
        }
        Console.WriteLine($"{"",16}{"tries",7}{"lit",7}{"had",7}{"another lit",13}{"eyes sink by",14}");
        foreach (var (thing, t) in tallies) Console.WriteLine($"{thing,-16}{t.Tries,7}{t.Lit,7}{t.Had,7}{t.Others,13}{t.Sinks,14:0.00}");
        int lit = tallies.Values.Sum(static t => t.Lit), had = tallies.Values.Sum(static t => t.Had);
        Console.WriteLine($"{name}: of {lit} that lit up, {had} were had: {100f * had / lit:0.0} %");
        return (float)had / lit;
    }

    /// <summary>One that never breaks.</summary>
    private static void WearAHelmet(PlayerBip player)
    {
        float ready = 0;
        player.CanPlayerBeHurt += () =>
        {
            if (Time.Now > ready) player.ComeOffLightly(more: 2);
            ready = Time.Now + 0.3f;
            return false;
        };
    }

    private static void Try(Night night, GrabbableEntity thing, GrabbableEntity[] all, Tally tally, float distance,
        Dictionary<GrabbableEntity, (Vector3, Quaternion)> homes, Random? chance, string manner)
    {
        const float Beside = 0.45f; // units
        var (eye, player) = (CameraRigs.cameraTransform!, night.Manager.playerBip!);
        if (thing.IsDestroyed || thing.GetPhysicalColliders().FirstOrDefault() is not { } solid) return; // it burst, or was eaten
        bool isLeft = chance?.Next(2) == 1;
        var hand = (isLeft ? player.leftTEntityGrabber : player.rightEntityGrabber)!;
        var off = chance is null ? default : new Vector3(chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f, chance.NextSingle() - 0.5f);
        night.LookAt(solid.Bounds.Center + MathLib.Direction(off) * Beside);
        var way = manner == "walking" ? Ways[chance!.Next(4)] : manner == "ducking" ? Key.LeftControl : Key.None;
        bool comesUp = manner == "ducking" && chance!.Next(2) == 0;
        if (comesUp || manner == "walking") Input.Press(way);
        night.Run(comesUp ? 0.5 : 0.1);
        if (chance is not null && all.FirstOrDefault(IsLit) is { } meant) thing = meant;
        tally.Tries++;
        bool isLit = IsLit(thing), isHigh = thing.Object.Position.Y > 2;
        if (!isLit && all.Any(IsLit)) tally.Others++;
        float height = eye.Position.Y, least = height;
        if (manner == "late")
        {
            Scenes.Find<DesktopDevice>()!.Reel(Vector3.Transform(Vector3.UnitZ * 100, Yaw.Turn(chance!.NextSingle() * MathF.Tau)));
            night.Run(0.05 + 0.25 * chance!.NextDouble());
        }
        night.Tap(isLeft ? Key.Q : Key.E);
        int struckAfter = manner == "pushed" ? chance!.Next(15) : -1;
        if (comesUp) Input.Release(way);
        else if (manner == "ducking") Input.Press(way);
        for (int i = 0; i < 60 && hand.GetCurrentGrabbableEntity() is null; i++)
        {
            if (i == struckAfter) Scenes.Find<DesktopDevice>()!.Reel(Vector3.Transform(Vector3.UnitZ * 100, Yaw.Turn(chance!.NextSingle() * MathF.Tau)));
            night.World.RunFrames();
            least = Math.Min(least, eye.Position.Y);
        }
        if (way != Key.None) Input.Release(way);
        var held = hand.GetCurrentGrabbableEntity();
        if (isLit) tally.Lit++;
        if (isLit && (held == thing || manner == "late" && held is not null)) // thrown back, he may look at its neighbour
        {
            tally.Had++;
            if (isHigh) tally.Sinks = Math.Max(tally.Sinks, height - least);
        }
        else if (isLit) Console.WriteLine($"   {thing.Object.Name} at {thing.Object.Position:0.0} from {distance}: {held?.Object.Name ?? "nothing"}");
        night.Run(0.3);
        hand.OpenHand(ForceDropObject.force, true);
        for (int i = 0; i < 2; i++)
        {
            PutBack(homes);
            night.Run(0.3);
        }
    }

    /// <summary>A thin line is round what is too far away.</summary>
    private static bool IsLit(GrabbableEntity thing) => thing.highlightViews.Any(static view => view.Exists() && view.Highlight.W > 0.5f);

    private static void PutBack(Dictionary<GrabbableEntity, (Vector3, Quaternion)> homes)
    {
        foreach (var (thing, (place, turn)) in homes)
        {
            if (!thing.Exists() || Vector3.Distance(thing.Object.Position, place) < 0.02f) continue;
            thing.rigidbody!.Teleport(place, turn);
            (thing.rigidbody.Velocity, thing.rigidbody.AngularVelocity) = (default, default);
        }
    }

    /// <summary>What stood on tables lies about, as after a fight.</summary>
    private static void Scatter(GrabbableEntity[] things)
    {
        for (int i = 0; i < things.Length; i++)
        {
            var spot = new Vector3(i % 7 * 1.6f - 6, 0, i / 7 % 7 * 1.4f - 4);
            if (NavMesh.Nearest(spot, 1, out var free)) things[i].rigidbody!.Teleport(free with { Y = 0.5f }, things[i].Object.Rotation);
        }
    }

    /// <summary>Puts the player on a free spot at this distance.</summary>
    private static bool Stand(Night night, Vector3 thing, float distance, int turn)
    {
        for (int i = 0; i < 16; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn((i * 5 + turn * 3) % 16 / 16f * MathF.Tau));
            var spot = thing with { Y = 0 } + way * distance;
            // behind the counter nobody comes
            if (spot.Z > 9.4f || !NavMesh.Nearest(spot, 0.3f, out var near) || Vector3.Distance(near with { Y = 0 }, spot) > 0.25f) continue;
            var area = CameraRigs.trackingBase!;
            area.SetPose(near with { Y = area.Position.Y }, area.Rotation);
            night.Run(0.15);
            return true;
        }
        return false;
    }
}
