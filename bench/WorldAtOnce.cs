using System.Diagnostics;
using LastOrders.Online;

namespace LastOrders.Bench;

/// <summary>A world full of players at one service: hosts who say every few seconds that they are there, and guests who look for a fight.</summary>
internal static class WorldAtOnce
{
    private const double HeartBeat = 6, BetweenLooks = 5; // seconds

    public static void Run(string address, int rooms, int seconds)
    {
        var hosts = new List<(Identity Me, Service Line)>();
        var guests = new List<(Identity Me, Service Line)>();
        for (int i = 0; i < rooms; i++) hosts.Add(Enter(address));
        for (int i = 0; i < rooms / 4; i++) guests.Add(Enter(address));
        Console.WriteLine($"{rooms} hosts and {guests.Count} guests knock.");
        SpinWait.SpinUntil(() => hosts.Concat(guests).All(static one => one.Line.IsThere), 60_000);
        Console.WriteLine($"{hosts.Concat(guests).Count(static one => one.Line.IsThere)} are in.");

        var waits = new List<double>();
        int shown = 0;
        var asked = new long[guests.Count];
        var clock = Stopwatch.StartNew();
        for (int turn = 0; clock.Elapsed.TotalSeconds < seconds; turn++)
        {
            const int Turns = 100; // a second
            for (int i = turn % (int)(HeartBeat * Turns); i < hosts.Count; i += (int)(HeartBeat * Turns))
            {
                var (me, line) = hosts[i];
                line.Say(new IAmHere(new(me.Id, $"Host {i}", i % 4, "ModernBar", me.Id, new($"{Room.Open}_{me.Id}", 1, 4, ":7777"))));
            }
            for (int i = 0; i < guests.Count; i++)
            {
                if (turn % (int)(BetweenLooks * Turns) == i * 2 % (int)(BetweenLooks * Turns))
                {
                    guests[i].Line.Say(new WhoIsAbout());
                    asked[i] = Stopwatch.GetTimestamp();
                }
                while (guests[i].Line.Next(out _))
                {
                    shown++;
                    if (asked[i] == 0) continue;
                    waits.Add(Stopwatch.GetElapsedTime(asked[i]).TotalMilliseconds);
                    asked[i] = 0;
                }
            }
            double ahead = (turn + 1.0) / Turns - clock.Elapsed.TotalSeconds;
            if (ahead > 0) Thread.Sleep(TimeSpan.FromSeconds(ahead));
        }
        waits.Sort();
        Console.WriteLine(waits.Count == 0 ? "Nobody was answered."
            : $"{waits.Count} looks answered with {shown} rooms; the first after {waits[waits.Count / 2]:F1} ms (median), "
            + $"{waits[waits.Count * 99 / 100]:F1} ms (99 of 100).");
    }

    private static (Identity, Service) Enter(string address)
    {
        var me = Identity.New();
        return (me, new Service(me, new Uri(address)));
    }
}
