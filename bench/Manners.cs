namespace LastOrders.Bench;

/// <summary>
/// Whether a place rewards those who watch their opponents: in the first bar hammering one button shall win less than one night in
/// four, careful play more than two in three; farther along the street both have it harder.
/// </summary>
internal static class Manners
{
    private const float Longest = 420; // seconds

    public static void Run(string manner, int count, int first, string venue)
    {
        int won = 0, beaten = 0, byFoes = 0, byOthers = 0;
        float seconds = 0;
        var fatal = new SortedDictionary<string, int>();
        for (int seed = first; seed < first + count; seed++)
        {
            using var night = Night.In(Enum.Parse<GameScene>(venue), seed);
            Scenes.KeepAcrossScenes(new SceneObject("stranger", Rehearsal.As(manner)));
            night.Run(0.5);
            var swinging = new HashSet<EnemyBip>();
            int most = 0;
            float end = Time.Now + Longest, began = Time.Now;
            while (night.State != GameState.GameEnd && !night.Manager.playerBip!.isFallDown && Time.Now < end)
            {
                night.World.RunFrames();
                most = Math.Max(most, night.Manager.defeatedEnemies);
                foreach (var patron in night.Manager.currentAliveEnemies)
                {
                    if (!patron.Exists() || !patron.IsStriking) swinging.Remove(patron);
                    else if (!swinging.Add(patron)) continue;
                    else if (night.Manager.EnemyCountsScore(patron)) byFoes++;
                    else byOthers++;
                }
            }
            if (night.State == GameState.GameEnd && !night.Manager.playerBip!.isFallDown) won++;
            else if (night.Manager.playerBip!.punchEnemy is EnemyBip victor) fatal[victor.animator!.State] = fatal.GetValueOrDefault(victor.animator.State) + 1;
            beaten += most;
            seconds += Time.Now - began;
        }
        Console.WriteLine($"{venue}, {manner}: won {won} of {count}, beats {beaten / (float)count:0.0} in {seconds / count:0} s; "
            + $"attacked {byFoes * 60 / seconds:0.0} times a minute by those who count, {byOthers * 60 / seconds:0.0} by others; "
            + $"floored by {string.Join(", ", fatal.OrderByDescending(static f => f.Value).Select(static f => $"{f.Key} {f.Value}"))}");
    }
}
