namespace LastOrders.Bench;

/// <summary>How people go down who are struck to the floor from all sides: do their knees and hips give, and how deep do they lie in the floor?</summary>
internal static class Falls
{
    private const float Plank = 25, Halfway = 0.6f; // degrees that both knees and hips are bent at most, of the height at which he stood

    public static void Run(int count)
    {
        using var night = Night.In(GameScene.ModernBar, 1);
        Log.Lowest = LogLevel.Error;
        night.Run(2);
        int planks = 0, falls = 0;
        List<float> bends = [];
        var deepest = new Dictionary<string, (float Depth, string Name)>();
        for (int id = 5; id < 13; id++) night.Manager.Waves.spawnEnemyWalkIn(id, false);
        night.Run(14);
        foreach (var patron in night.Manager.currentSceneEnemies.ToList())
        {
            if (falls >= count || !patron.Exists() || patron.isFallDown) continue;
            patron.WakeUp();
            night.Run(0.5);
            var head = patron.getBodyByName("head")!;
            float stood = head.Object.Position.Y, bend = -1;
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(falls * 1.3f));
            new Blow(head, head.Object.Position, way * 150, patron.life + 1) { By = night.Manager.playerBip, Answer = BlowAnswer.Fall }.Land();
            for (int i = 0; i < 18; i++)
            {
                night.Run(0.1);
                if (bend < 0 && head.Object.Position.Y < stood * Halfway) bend = MostBent(patron);
            }
            if (bend < 0) continue;
            falls++;
            if (bend < Plank) planks++;
            bends.Add(bend);
            foreach (var (part, depth) in Sunk(patron)) if (depth > deepest.GetValueOrDefault(part).Depth) deepest[part] = (depth, patron.realName);
        }
        Console.WriteLine($"{falls} falls, {planks} like a plank; bent by {string.Join(", ", bends.Select(static b => $"{b:0}"))} degrees");
        var worst = deepest.OrderByDescending(static d => d.Value.Depth).Take(8);
        Console.WriteLine($"deepest in the floor: {string.Join(", ", worst.Select(static d => $"{d.Key} {d.Value.Depth:0.00} ({d.Value.Name})"))}");
    }

    /// <summary>Beside counters and tables: how many get hold of an edge, and does everybody end on the floor?</summary>
    public static void RunBesideEdges(int count)
    {
        Log.Lowest = LogLevel.Error;
        int falls = 0, held = 0, low = 0;
        for (int seed = 1; falls < count; seed++)
        {
            using var night = Night.In(GameScene.ModernBar, seed);
            night.Run(2);
            foreach (var patron in night.Manager.currentSceneEnemies.ToArray())
            {
                if (falls >= count || !patron.Exists() || patron.isFallDown || FindEdge() is not { } place) continue;
                Sparring.Stand(patron, place);
                night.Run(0.4);
                var head = patron.getBodyByName("head")!;
                new Blow(head, head.Object.Position, Vector3.Transform(Vector3.UnitZ, Yaw.Turn(falls * 1.3f)) * 150, 10)
                {
                    By = night.Manager.playerBip, Answer = BlowAnswer.Fall,
                }.Land();
                var (holds, lowest) = (false, float.MaxValue);
                for (int i = 0; i < 30; i++)
                {
                    night.Run(0.1);
                    holds |= patron.controller!.lHand.isFixedPosition() || patron.controller.rHand.isFixedPosition();
                    lowest = MathF.Min(lowest, patron.GetRootPosition().Y);
                }
                falls++;
                if (holds) held++;
                if (lowest < OnTheFloor) low++;
                else Console.WriteLine($"{patron.realName} is left at {patron.GetRootPosition()}, {patron.animator!.State}");
            }
        }
        Console.WriteLine($"{falls} fall beside an edge, {held} get hold of it, {low} end on the floor");
    }

    private const float OnTheFloor = 1; // units that his hips are above it

    /// <summary>Free floor with something like a counter an arm's length away.</summary>
    private static Vector3? FindEdge()
    {
        for (int i = 0; i < 400; i++)
        {
            if (!NavMesh.Nearest(new(Chance.Range(-14f, 14), 0, Chance.Range(-10f, 10)), 1, out var at, radius: 0.6f)) continue;
            for (int side = 0; side < 8; side++)
            {
                var over = at + Vector3.Transform(Vector3.UnitZ, Yaw.Turn(side * MathF.Tau / 8)) * 1.2f;
                if (Physics.Ray(over with { Y = 3.4f }, -Vector3.UnitY, 1.6f, out var top, Layers.Mask(Layers.Scene)) && top.Normal.Y > 0.9f) return at;
            }
        }
        return null;
    }

    /// <summary>How far what one sees of each limb is below the floor.</summary>
    private static IEnumerable<(string Part, float Depth)> Sunk(EnemyBip patron)
    {
        var view = patron.animator!.View;
        var deep = new float[view.Bones.Count];
        foreach (var corner in view.Mesh!.Vertices)
        {
            int most = Enumerable.Range(0, 4).MaxBy(i => corner.Weights >> 8 * i & 255), joint = (int)(corner.Joints >> 8 * most & 255);
            deep[joint] = MathF.Max(deep[joint], -view.Bones[joint].ToWorld(Vector3.Transform(corner.Position, view.Skin.Rest[joint])).Y);
        }
        return deep.Select((depth, joint) => (view.Bones[joint].Name, depth)).Where(static p => p.depth > 0.05f).OrderByDescending(static p => p.depth);
    }

    private static float MostBent(EnemyBip patron) => new[] { "l", "r" }.Max(side =>
        MathF.Max(Bend(patron, side + "UpperLeg", side + "LowerLeg"), Bend(patron, "pelvis", side + "UpperLeg")));

    private static float Bend(EnemyBip patron, string above, string below)
    {
        var (one, two) = (patron.getBodyByName(above)!.Object.Up, patron.getBodyByName(below)!.Object.Up);
        return MathLib.Angle(above == "pelvis" ? -one : one, two);
    }
}
