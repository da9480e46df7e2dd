using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What a player sees of his own knock-out: when the picture is there again, whether he is in it, and who is large before him.</summary>
internal static class OwnFalls
{
    private const float Board = 4, Large = 4.4f; // watched more; units from the eyes, in which somebody fills the picture's height
    private const float Watched = 6, Shoulder = 50; // real seconds after the blow; degrees between the view and whoever struck

    public static void Run(int nights, string only)
    {
        Log.Lowest = LogLevel.Error;
        Console.WriteLine($"{"",-16}{"picture after",14}{"seen %",8}{"over his shoulder %",21}{"flies",7}"
            + $"{"board hidden %",16}{"large before him",18}{"lies after",12}   first picture: hidden % on average, at worst, outside %, he leans °, winner seen %");
        foreach (var place in Venues.All.Where(venue => venue.Patrons.Length > 0 && venue.Scene.ToString().Contains(only)).Select(static venue => venue.Scene))
        {
            var falls = Enumerable.Range(1, nights).Select(seed => Fall(place, seed)).ToArray();
            Console.WriteLine($"{place,-16}{falls.Average(static f => f.Clear),12:0.00} s{falls.Average(static f => f.Seen) * 100,8:0}"
                + $"{falls.Average(static f => f.Behind) * 100,21:0}{falls.Average(static f => f.Flew),7:0.0}"
                + $"{falls.Average(static f => f.Hidden) * 100,16:0}{falls.Average(static f => f.Close),16:0.0} s"
                + $"{falls.Average(static f => f.Lies),10:0.0} s{falls.Average(static f => f.First.Hidden) * 100,18:0}{falls.Max(static f => f.First.Hidden) * 100,6:0}"
                + $"{falls.Average(static f => f.First.Outside) * 100,6:0}{falls.Average(static f => f.First.Leans),6:0}"
                + $"{falls.Average(static f => f.First.Winner) * 100,6:0} "
                + string.Join(' ', falls.Select(static f => f.Who).Distinct()));
        }
    }

    private static (float Clear, float Seen, float Behind, float Flew, float Hidden, float Close, string Who,
        float Lies, (float Hidden, float Outside, float Leans, float Winner) First) Fall(GameScene place, int seed)
    {
        using var night = Night.In(place, seed);
        night.Run(3);
        var (area, player) = (night.Manager.boundFightArea!, night.Manager.playerBip!);
        var half = area.Get<BoxCollider>()!.Size * 0.35f;
        var wanted = area.ToWorld(new(Chance.Range(-half.X, half.X), 0, Chance.Range(-half.Z, half.Z))) with { Y = GameGlobeData.planeLevel };
        NavMesh.Nearest(wanted, 10, out var spot, NavMesh.Walkable);
        night.Manager.transferPlayerPosition(spot, Yaw.Turn(Chance.Range(0, MathF.Tau)), true);
        night.Run(0.5);
        var striker = Sparring.Face(night.Manager.currentAliveEnemies.First(static e => e is { isFemale: false }), 2.2f);
        night.Run(0.3);
        var (head, from) = (player.getBodyByName("head")!, player.GetRootPosition());
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();

        float clear = Watched, close = 0;
        string who = "";
        int watched = 0, seen = 0, behind = 0;
        float lies = Watched;
        (float, float, float, float)? first = null;
        for (float since = Time.RealNow; Time.RealNow < since + Watched + Board;)
        {
            night.World.RunFrames();
            var eye = Camera.Main!;
            if (Bipedal.Known.FirstOrDefault(other => other != player && IsLarge(other, eye)) is { } near)
                (close, who) = (close + Time.RealDelta, near.Object.Root.Name);
            if (Time.RealNow > since + Watched) continue;
            watched++;
            bool isClear = CameraRigs.instance!.colorOverlay is not { Enabled: true } && player.cameraColorOverlay is not { Enabled: true };
            if (isClear && clear == Watched) clear = Time.RealNow - since;
            if (lies == Watched && player.HasLanded) lies = Time.RealNow - since;
            if (isClear) first ??= (HiddenShare(player, eye.Object.Position, $"{place} {seed}"),
                player.cwRigidBodies.Average(limb => IsInPicture(eye, limb.Object.Position) ? 0f : 1),
                MathLib.Angle(player.getPlayerHeadPosition() - player.GetRootPosition(), Vector3.UnitY),
                IsInPicture(eye, striker.controller!.head!.Object.Position) ? 1 : 0);
            var hips = player.GetRootPosition() + Vector3.UnitY * 0.3f;
            if (isClear && eye.ToPicture(hips) is { Z: > 0, X: > 0.15f and < 0.85f, Y: > 0.1f and < 0.95f }
                && !(Physics.Line(eye.Object.Position, hips, out var before, Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole, Layers.Character))
                    && before.Distance < Vector3.Distance(eye.Object.Position, hips) - 1 && !IsLeftOut(before.Object))) seen++; // what lies beside him hides nobody
            if (isClear && MathLib.Angle((eye.Object.Position - hips) with { Y = 0 }, (striker.GetRootPosition() - hips) with { Y = 0 }) < Shoulder) behind++;
        }
        float high = player.getPlayerHeadPosition().Y - GameGlobeData.planeLevel;
        if (high > 2) Console.WriteLine($"{place} {seed}: his head is {high:0.0} above the floor, his hips {player.GetRootPosition().Y - GameGlobeData.planeLevel:0.0}");
        return (clear, (float)seen / watched, (float)behind / watched, ((player.GetRootPosition() - from) with { Y = 0 }).Length(),
            HiddenShare(), close, who, lies, first!.Value);
    }

    /// <summary>His head is in the picture, and so near that there is little else.</summary>
    private static bool IsLarge(Bipedal other, Camera eye)
    {
        float far = ((other.GetRootPosition() - eye.Object.Position) with { Y = 0 }).Length();
        return far > KnockOutView.Elbows && far < Large && !IsLeftOut(other.Object) && IsInPicture(eye, other.controller!.head!.Object.Position);
    }

    private static bool IsLeftOut(SceneObject one) => KnockOutView.Veils.Any(view => view.Object.Root == one.Root);

    private static bool IsInPicture(Camera eye, Vector3 spot) => eye.ToPicture(spot) is { Z: > 0, X: > 0.02f and < 0.98f, Y: > 0.02f and < 0.98f };

    /// <summary>How much of him is behind people and things.</summary>
    private static float HiddenShare(PlayerBip fallen, Vector3 eye, string where)
    {
        const float Beside = 0.8f; // units
        int hidden = 0;
        List<string> before = [];
        uint seenThrough = Layers.Mask(Layers.PlayerRole, Layers.Bound, Layers.Hands, Layers.NearArea, Layers.SceneBound, Layers.TouchPoint);
        foreach (var limb in fallen.cwRigidBodies)
        {
            var spot = limb.Object.Position;
            if (!Physics.Line(eye, spot, out var thing, ~seenThrough)
                || thing.Distance > Vector3.Distance(eye, spot) - Beside
                || IsLeftOut(thing.Object)) continue;
            hidden++;
            before.Add($"{thing.Collider.Object.Root.Name}/{thing.Collider.Object.Name}");
        }
        float share = (float)hidden / fallen.cwRigidBodies.Count();
        if (share > 0.3f) Console.WriteLine($"{where}: {share * 100:0} % behind {string.Join(", ", before.Distinct())}");
        return share;
    }

    /// <summary>How much of the board that hangs above him can't be seen.</summary>
    private static float HiddenShare()
    {
        const float HalfWidth = 3.6f, HalfHeight = 1.9f; // units, at full size
        if (ScoreManager.instance?.ScoreMenu is not { } board) return 1;
        var (eye, walls, hidden) = (Camera.Main!, new DrawnWalls(new(board.Position - new Vector3(8), board.Position + new Vector3(8)), without: board), 0);
        for (int x = -2; x <= 2; x++)
            for (int y = -1; y <= 1; y++)
            {
                var spot = board.ToWorld(new(HalfWidth * x / 2, HalfHeight * y, 0));
                var (from, way) = (eye.Object.Position, spot - eye.Object.Position);
                if (eye.ToPicture(spot) is not { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 } || float.IsFinite(walls.Ray(from, way, way.Length()))
                    || Physics.Line(from, spot, out _, Layers.Mask(Layers.Scene, Layers.PropsLayer))) hidden++;
            }
        return hidden / 15f;
    }
}
