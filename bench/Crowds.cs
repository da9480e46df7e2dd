using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What a brawl of many costs when nobody tires.</summary>
internal static class Crowds
{
    public static void Run(int fighters, int seconds)
    {
        Log.Lowest = LogLevel.Error;
        Precompiler.Run(typeof(World).Assembly, typeof(GameManager).Assembly, typeof(StartUp).Assembly, typeof(Jitter2.World).Assembly);
        Preferences.Open(null);
        using var world = new World(3);
        SceneTable.Register();
        StartUp.Open("SP_ModernBar");
        world.Advance(3);
        GameGlobeData.SetGodModeOn(true);
        GameGlobeData.limitSceneCharacterCount = 0; // nobody else walks in
        foreach (var door in Scenes.FindAll<BarLoader>()) door.Enabled = false;
        var manager = GameManager.instance!;
        var random = new Random(5);
        while (manager.currentAliveEnemies.Count < fighters) Bring(world, manager, random);
        manager.StartCombat();
        world.Advance(2);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal { alertness = 0 }));

        List<double> frames = [];
        double active = 0;
        long allocated = 0;
        for (int second = -2; second < seconds; second++)
        {
            foreach (var patron in manager.currentAliveEnemies.Take(fighters).Where(static e => e.Exists()))
            {
                patron.setLife(1e6f, false);
                if (patron.State != EnemyState.Combat) manager.Quarrel.MakeEnemyAggressive(patron);
            }
            for (int i = 0; i < World.FramesPerSecond; i++)
            {
                long bytes = GC.GetAllocatedBytesForCurrentThread();
                double before = CpuWatch.Milliseconds;
                world.RunFrames();
                if (second < 0) continue;
                frames.Add(CpuWatch.Milliseconds - before);
                allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
            }
            if (second >= 0) active += manager.currentSceneEnemies.Count(static e => e.Exists() && e.Object.IsActive && e.isPuppetActive);
        }
        frames.Sort();
        Console.WriteLine($"{fighters} fighters, {active / seconds:0.0} of them active: {frames.Average():0.00} ms a frame, median "
            + $"{frames[frames.Count / 2]:0.00}, "
            + $"99 % below {frames[frames.Count * 99 / 100]:0.0}: {1000.0 / World.FramesPerSecond / frames.Average():0.0} times as fast as life; "
            + $"{allocated / frames.Count} bytes a frame");
    }

    private static void Bring(World world, GameManager manager, Random random)
    {
        var place = Somewhere(manager, random);
        int id = manager.currentAliveEnemies.Count % 13;
        var patron = CharacterSpawnManager.instance!.characters[id].characterPrefab!.Make(place, Quaternion.Identity).GetBelow<EnemyBip>(inactive: true)!;
        patron.SetOriginalTransform(place, Quaternion.Identity, PositionOnGround.snapTo);
        patron.setLife(100, false);
        manager.AddSceneEnemy(patron);
        patron.initCharacter(manager.getActionsData(1)!);
        world.RunFrames(3);
    }

    private static Vector3 Somewhere(GameManager manager, Random random)
    {
        var area = manager.boundFightArea!;
        var size = area.Get<BoxCollider>()!.Size;
        while (true)
        {
            var within = new Vector3((random.NextSingle() - 0.5f) * size.X, 0, (random.NextSingle() - 0.5f) * size.Z);
            var place = (area.Position + Vector3.Transform(within, area.Rotation)) with { Y = 0 };
            if (NavMesh.Nearest(place, 0.4f, out var near)) return near;
        }
    }
}
