namespace LastOrders.Bench;

/// <summary>Nights that end with somebody big, from his announcement on: every one has to end, whatever happens to him.</summary>
internal static class BossNights
{
    /// <returns>False if a night had no end, or threw.</returns>
    public static bool Run(int count, int first, bool tells, bool isCalm)
    {
        if (!tells) Log.Lowest = LogLevel.Error;
        var nights = Enumerable.Range(first, count).Select(seed => new BossNight(seed, isCalm ? "" : Accident(seed), tells)).ToArray();
        var calm = nights.Where(static night => night.Accident == "").ToArray();
        float[] lengths = [.. calm.Where(static night => night.IsWon).Select(static night => night.Length).Order()];
        int endless = nights.Count(static night => !night.HasEnded), errors = nights.Sum(static night => night.Errors);
        Console.WriteLine($"{count} nights: {nights.Count(static night => night.IsWon)} won, {endless} without an end, {errors} errors; "
            + $"won in {lengths.FirstOrDefault():0} to {lengths.LastOrDefault():0} s, mostly {lengths.ElementAtOrDefault(lengths.Length / 2):0}");

        string[] blows = [.. nights.SelectMany(static night => night.Blows)];
        var shares = blows.CountBy(static blow => blow).OrderByDescending(static one => one.Value)
            .Select(one => $"{one.Key} {100 * one.Value / blows.Length} %");
        Console.WriteLine($"blows: {string.Join(", ", shares)}; the same again {nights.Sum(static night => night.Again)} times");
        Console.WriteLine($"first words cut off {nights.Sum(static night => night.Cut)} of {nights.Sum(static night => night.Taunts)} times; "
            + $"farther than 4 from the middle of his places for {100 * calm.Select(static night => night.Strayed).DefaultIfEmpty().Average():0} % of a fight");
        return endless == 0 && errors == 0;
    }

    /// <summary>One run, one place, a player whom nothing hurts: first three of its patrons fight him, then the machine alone.</summary>
    /// <returns>False if he costs more than they do.</returns>
    public static bool Compare(int seconds)
    {
        Log.Lowest = LogLevel.Error;
        using var night = Night.In(GameScene.PoliceStation, seed: 3);
        GameGlobeData.SetGodModeOn(true);
        night.Run(3);
        var level = night.Manager;
        level.transferPlayerPosition(level.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, false);
        level.StartCombat();
        foreach (var patron in level.currentAliveEnemies.Skip(3).ToArray()) patron.Object.Root.Destroy();
        level.Waves.CurrentPhase = level.Waves.getEnemiesIDsList().Length;
        foreach (var patron in level.currentAliveEnemies.Take(3).ToArray()) level.Quarrel.MakeEnemyAggressive(patron);
        night.Run(6);
        double three = Median("three patrons");
        Sparring.CallBoss();
        night.Run(0.5);
        Scenes.Find<BossDoor>()!.OpenDoor();
        night.Run(12);
        double one = Median("the machine");
        Console.WriteLine($"he costs {one / three:0.00} times as much as they do");
        return one <= three;

        double Median(string who)
        {
            var frames = new double[seconds * World.FramesPerSecond];
            for (int i = 0; i < frames.Length; i++)
            {
                double before = CpuWatch.Milliseconds;
                night.World.RunFrames();
                frames[i] = CpuWatch.Milliseconds - before;
            }
            Array.Sort(frames);
            Console.WriteLine($"{who}: median {frames[frames.Length / 2]:0.00} ms a frame, 99 % below {frames[(int)(frames.Length * 0.99)]:0.0}; "
                + $"{Bipedal.Known.Count(static body => body.Object.IsActive)} bodies");
            return frames[frames.Length / 2];
        }
    }

    /// <summary>Every second night something happens to him that nobody has planned.</summary>
    private static string Accident(int seed) => (seed % 12) switch
    {
        1 => "hidden",
        3 => "fallen out of the level",
        5 => "paused",
        7 => "gone",
        9 => "blown up",
        11 => "beaten as he came",
        _ => "",
    };
}
