using LastOrders.Tests;

namespace LastOrders.Bench;

/// <summary>Fights of random players by the hundred: every one has to end, and the game has to stay fair.</summary>
internal static class Fights
{
    public static void Run(int count, int first)
    {
        int faults = 0;
        var (careless, careful) = (new List<bool>(), new List<bool>());
        List<float> seconds = [];
        for (int seed = first; seed < first + count; seed++)
        {
            using var fight = new BarFight(seed);
            fight.Play();
            (fight.Care < 0.5f ? careless : careful).Add(fight.Won);
            seconds.Add(fight.Seconds);
            if (fight.Fault is not { } fault) continue;
            faults++;
            Console.WriteLine($"fight {seed}: {fault}");
        }
        seconds.Sort();
        Console.WriteLine($"{count} fights, {faults} faults; won by the careless {Share(careless)}, by the careful {Share(careful)}; "
            + $"half of them over after {seconds[count / 2]:0} s, the longest after {seconds[^1]:0} s");
    }

    private static string Share(List<bool> wins) => $"{100.0 * wins.Count(static won => won) / Math.Max(1, wins.Count):0} %";
}
