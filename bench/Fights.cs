
namespace LastOrders.Bench;

/// <summary>Fights of random players by the hundred: every one has to end, and the game has to stay fair.</summary>
internal static class Fights
{
    public static void Run(int count, int first)
    {
        int faults = 0;
        var (careless, careful) = (new List<int>(), new List<int>());
        List<float> seconds = [];
        for (int seed = first; seed < first + count; seed++)
        {
            using var fight = new BarFight(seed);
            fight.Play(toBeat: 12);
            (fight.Care < 0.5f ? careless : careful).Add(fight.Beaten);
            seconds.Add(fight.Seconds);
            if (fight.Fault is not { } fault) continue;
            faults++;
            Console.WriteLine($"fight {seed}: {fault}");
        }
        seconds.Sort();
        Console.WriteLine($"{count} fights, {faults} faults; the careless beat {careless.DefaultIfEmpty().Average():0.0} patrons, the careful "
            + $"{careful.DefaultIfEmpty().Average():0.0}; "
            + $"half of them over after {seconds[count / 2]:0} s, the longest after {seconds[^1]:0} s");
    }
}
