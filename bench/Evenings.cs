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
                complaints.Insert(0, broken.ToString());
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
        Conduit.Open = Lobby.Lines(0); // his phone may open the bar to others: beside whatever else is played here
        Reveller.Enter(isInvincible);
        int seconds = 0;
        for (; seconds < Longest && !HasEnded(); seconds++)
        {
            night.Run(1);
            complaints.AddRange(Witness.Absurdities());
        }
        string end = $"{(isInvincible ? "invincible, " : "")}{seconds} s";
        if (!HasEnded()) complaints.Add($"NO END: {GameManager.instance.OrNull()?.Report()}");
        if (complaints.Count > 0) complaints.Add($"He had {string.Join(", ", Reveller.Had)}");
        return end;
    }

    /// <summary>Guests come and go, and now and then the host leads all of them elsewhere.</summary>
    private static string Together(GameScene venue, int seed, int players, List<string> complaints)
    {
        using var table = Table.Of(players, Wire.Bad(), venue, seed);
        bool isInvincible = seed / venues.Length % 2 == 0;
        foreach (var seat in table.Seats) seat.Do(() => Reveller.Enter(isInvincible));
        var dice = new Random(seed);
        var witnesses = new Witnesses(table, complaints);
        List<int> coming = [];
        string way = "";
        int seconds = 0;
        for (; seconds < Longest && !table[0].Ask(HasEnded); seconds++)
        {
            table.Run(1);
            witnesses.Compare();
            foreach (int slot in coming.Where(slot => table[slot].Ask(static () => Peer.IsReady)).ToArray())
            {
                table[slot].Do(() => Reveller.Enter(isInvincible));
                coming.Remove(slot);
            }
            int guest = table.Here.Skip(1).Skip(dice.Next(players)).FirstOrDefault(-1);
            switch (dice.Next(60))
            {
                case 0 when guest > 0 && !coming.Contains(guest):
                    way += $" -{guest}";
                    complaints.AddRange(Said(table, guest));
                    table.Leave(guest);
                    break;
                case 1 or 2 when table.Here.Count < players:
                    table.Join();
                    coming.Add(table.Seats.Count - 1);
                    way += $" +{table.Seats.Count - 1}";
                    break;
                case 3 when seconds > 60 && dice.Next(4) == 0:
                    var next = venues[dice.Next(venues.Length)];
                    way += $" {next}";
                    table[0].Do(() => SceneLoader.LoadScene(next, 0));
                    break;
            }
        }
        if (!table[0].Ask(HasEnded)) complaints.Add($"NO END: {table[0].Ask(static () => GameManager.instance!.Report())}");
        foreach (int slot in table.Here) complaints.AddRange(Said(table, slot));
        return $"{(isInvincible ? "invincible, " : "")}{seconds} s{way}";
    }

    private static IEnumerable<string> Said(Table table, int slot) => table[slot].Ask(static () => Peer.Complaints).Select(said => $"{slot}: {said}");

    /// <summary>Or he has taken a taxi home.</summary>
    private static bool HasEnded() => GameManager.instance.OrNull()?.GameState == GameState.GameEnd || GameGlobeData.currentScene == GameScene.MainMenu;
}
