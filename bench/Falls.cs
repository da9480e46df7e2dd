using LastOrders.Content;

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
        for (int id = 5; id < 13; id++) night.Manager.spawnEnemyWalkIn(id, false);
        night.Run(14);
        foreach (var guest in night.Manager.currentSceneEnemies.ToList())
        {
            if (falls >= count || !guest.Exists() || guest.isFallDown) continue;
            guest.SetMarionetteActivated(true, false);
            night.Run(0.5);
            var head = guest.getBodyByName("head")!;
            float stood = head.Object.Position.Y, bend = -1;
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(falls * 1.3f));
            new Blow(head, head.Object.Position, way * 150, guest.life + 1) { By = night.Manager.playerBip, Answer = BlowAnswer.Fall }.Land();
            for (int i = 0; i < 18; i++)
            {
                night.Run(0.1);
                if (bend < 0 && head.Object.Position.Y < stood * Halfway) bend = MostBent(guest);
            }
            if (bend < 0) continue;
            falls++;
            if (bend < Plank) planks++;
            bends.Add(bend);
            foreach (var (part, depth) in Sunk(guest)) if (depth > deepest.GetValueOrDefault(part).Depth) deepest[part] = (depth, guest.realName);
        }
        Console.WriteLine($"{falls} falls, {planks} like a plank; bent by {string.Join(", ", bends.Select(static b => $"{b:0}"))} degrees");
        Console.WriteLine($"deepest in the floor: {string.Join(", ", deepest.OrderByDescending(static d => d.Value.Depth).Take(8).Select(static d => $"{d.Key} {d.Value.Depth:0.00} ({d.Value.Name})"))}");
    }

    /// <summary>How far what one sees of each limb is below the floor.</summary>
    private static IEnumerable<(string Part, float Depth)> Sunk(EnemyBip guest)
    {
        var view = guest.animator!.View;
        var deep = new float[view.Bones.Count];
        foreach (var corner in view.Mesh!.Vertices)
        {
            int most = Enumerable.Range(0, 4).MaxBy(i => corner.Weights >> 8 * i & 255), joint = (int)(corner.Joints >> 8 * most & 255);
            deep[joint] = MathF.Max(deep[joint], -view.Bones[joint].ToWorld(Vector3.Transform(corner.Position, view.Skin.Rest[joint])).Y);
        }
        return deep.Select((depth, joint) => (view.Bones[joint].Name, depth)).Where(static p => p.depth > 0.05f).OrderByDescending(static p => p.depth);
    }

    private static float MostBent(EnemyBip guest) => new[] { "l", "r" }.Max(side =>
        MathF.Max(Bend(guest, side + "UpperLeg", side + "LowerLeg"), Bend(guest, "pelvis", side + "UpperLeg")));

    private static float Bend(EnemyBip guest, string above, string below)
    {
        var (one, two) = (guest.getBodyByName(above)!.Object.Up, guest.getBodyByName(below)!.Object.Up);
        return MathLib.Angle(above == "pelvis" ? -one : one, two);
    }
}
