using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>Wild evenings, a venue after the other, alone or together: no exception, no night without an end, no growth of memory.</summary>
internal static class Evenings
{
    private const int Longest = 420, WarmUp = 10; // seconds (a night that lasts 400 says in the log what keeps it), evenings
    private const double Growth = 1.25;

    private static readonly GameScene[] venues =
        [.. Venues.All.Where(static v => !v.IsClosed && v.Scene is not (GameScene.MainMenu or GameScene.DebugItems)).Select(static v => v.Scene)];

    /// <param name="where">Always there, instead of a venue after the other.</param>
    /// <returns>Everything went well.</returns>
    public static bool Run(int count, int players, int first, string where)
    {
        int faults = 0;
        long early = 0, late = 0; // megabytes
        for (int seed = first; seed < first + count; seed++)
        {
            var venue = where == "" ? venues[seed % venues.Length] : Enum.Parse<GameScene>(where);
            List<string> complaints = [];
            string end;
            try { end = players == 1 ? Alone(venue, seed, complaints) : Together(venue, seed, players, complaints); }
            catch (Exception broken)
            {
                end = "BROKEN";
                complaints.Add(broken.ToString());
            }
            late = GC.GetTotalMemory(forceFullCollection: true) >> 20;
            if (seed - first < WarmUp) early = Math.Max(early, late);
            if (complaints.Count > 0) faults++;
            Console.WriteLine($"{seed} {venue}: {end}, {late} MB{string.Concat(complaints.Distinct().Take(12).Select(static said => "\n  " + said))}");
        }
        bool grows = late > early * Growth;
        Console.WriteLine($"{count} evenings of {players}: {faults} with faults; {early} MB at first, {late} at the end{(grows ? ": IT GROWS" : "")}");
        return faults == 0 && !grows;
    }

    private static string Alone(GameScene venue, int seed, List<string> complaints)
    {
        using var night = Night.In(venue, seed);
        night.ExpectsErrors = true; // they are shown
        Log.Writer = (level, line) =>
        {
            if (level >= LogLevel.Warn) complaints.Add(line);
        };
        bool isInvincible = seed / venues.Length % 2 == 0;
        Reveller.Enter(isInvincible);
        int seconds = 0;
        for (; seconds < Longest && night.State != GameState.GameEnd; seconds++) night.Run(1);
        string end = $"{(isInvincible ? "invincible, " : "")}{seconds} s";
        if (night.State != GameState.GameEnd) complaints.Add($"NO END: {night.Manager.Report()}");
        if (complaints.Count > 0) complaints.Add($"He had {string.Join(", ", Reveller.Had)}");
        return end;
    }

    private static string Together(GameScene venue, int seed, int players, List<string> complaints)
    {
        using var table = Table.Of(players, Wire.Bad(), venue, seed);
        bool isInvincible = seed / venues.Length % 2 == 0;
        foreach (var seat in table.Seats) seat.Do(() => Reveller.Enter(isInvincible));
        int seconds = 0;
        for (; seconds < Longest && !HasEnded(table[0]); seconds++) table.Run(1);
        if (!HasEnded(table[0])) complaints.Add($"NO END: {table[0].Ask(static () => GameManager.instance!.Report())}");
        foreach (var seat in table.Seats)
            complaints.AddRange(seat.Ask(static () => Peer.Complaints).Select(said => $"{table.Seats.ToList().IndexOf(seat)}: {said}"));
        return $"{(isInvincible ? "invincible, " : "")}{seconds} s";
    }

    private static bool HasEnded(Seat seat) => seat.Ask(static () => GameManager.instance.OrNull()?.GameState == GameState.GameEnd);
}
