namespace LastOrders.Bench;

/// <summary>
/// How much of what lights up is really had: everything loose in the first bar, tried at the first press from several places by
/// somebody who looks at its middle, or roughly there, and takes what lights up with either hand.
/// </summary>
internal static class ReachShare
{
    private static readonly float[] Distances = [1.4f, 1.8f, 2.2f, 2.6f, 3f, 3.4f, 3.8f, 4.4f];

    private sealed class Tally
    {
        public int Tries, Lit, Had, Others;
        public float Sinks; // the eyes, for what stands on a table
    }

    /// <returns>False if less than 95 of 100 were had.</returns>
    public static bool Run(int seed, bool onTheFloor, bool roughly)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        night.Run(2);
        night.SendEverybodyHome();
        foreach (var exit in Scenes.FindAll<BarLoader>()) exit.Object.SetActive(false);
        var things = GrabbableEntity.Known.Where(static t => t is { GrabType: GrabbableEntity.GrabbableType.Object, isEnabled: true }
            && t.rigidbody.Exists() && t.GetPhysicalColliders().Any() && !t.Object.Has<PushButton>() && !t.Object.Has<TabletInTheStreet>())
            .Distinct().ToArray();
        foreach (var thing in things)
            if (thing.objectController.OrNull() is { } prop) (prop.breakable, prop.timeToDestroy) = (false, float.MaxValue);
        if (onTheFloor) Scatter(things);
        night.Run(1);
        var homes = things.ToDictionary(static t => t, static t => (t.Object.Position, t.Object.Rotation));

        var tallies = new SortedDictionary<string, Tally>();
        int number = 0;
        var aim = roughly ? new Random(seed) : null;
        foreach (var thing in things)
        {
            night.SendEverybodyHome(); // whoever comes in would strike a thief down
            if (!tallies.TryGetValue(thing.Object.Name, out var tally)) tallies[thing.Object.Name] = tally = new Tally();
            foreach (float distance in Distances)
                if (thing.Exists() && Stand(night, homes[thing].Position, distance, number++))
                    Try(night, thing, things, tally, distance, homes, aim);
        }
        Console.WriteLine($"{"",16}{"tries",7}{"lit",7}{"had",7}{"another lit",13}{"eyes sink by",14}");
        foreach (var (name, t) in tallies) Console.WriteLine($"{name,-16}{t.Tries,7}{t.Lit,7}{t.Had,7}{t.Others,13}{t.Sinks,14:0.00}");
        int lit = tallies.Values.Sum(static t => t.Lit), had = tallies.Values.Sum(static t => t.Had);
        Console.WriteLine($"of {lit} that lit up, {had} were had: {100f * had / lit:0.0} %");
        return had >= 0.95f * lit;
    }

    private static void Try(Night night, GrabbableEntity thing, GrabbableEntity[] all, Tally tally, float distance,
        Dictionary<GrabbableEntity, (Vector3, Quaternion)> homes, Random? aim)
    {
        const float Beside = 0.45f; // units
        var (eye, player) = (CameraRigs.cameraTransform!, night.Manager.playerBip!);
        if (thing.IsDestroyed || thing.GetPhysicalColliders().FirstOrDefault() is not { } solid) return; // it burst, or was eaten
        bool isLeft = aim?.Next(2) == 1;
        var hand = (isLeft ? player.leftTEntityGrabber : player.rightEntityGrabber)!;
        var off = aim is null ? default : new Vector3(aim.NextSingle() - 0.5f, aim.NextSingle() - 0.5f, aim.NextSingle() - 0.5f);
        night.LookAt(solid.Bounds.Center + MathLib.Direction(off) * Beside);
        night.Run(0.1);
        if (aim is not null && all.FirstOrDefault(IsLit) is { } meant) thing = meant;
        tally.Tries++;
        bool isLit = IsLit(thing), isHigh = thing.Object.Position.Y > 2;
        if (!isLit && all.Any(IsLit)) tally.Others++;
        float height = eye.Position.Y, least = height;
        night.Tap(isLeft ? Key.Q : Key.E);
        for (int i = 0; i < 60 && hand.GetCurrentGrabbableEntity() is null; i++)
        {
            night.World.RunFrames();
            least = Math.Min(least, eye.Position.Y);
        }
        var held = hand.GetCurrentGrabbableEntity();
        if (isLit) tally.Lit++;
        if (isLit && held == thing)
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
