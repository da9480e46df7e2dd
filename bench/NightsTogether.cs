using System.Diagnostics;

namespace LastOrders.Bench;

/// <summary>A night that is played together by programs: how far what a guest sees is from what is so on the host, and what that costs.</summary>
internal static class NightsTogether
{
    public static void Run(int guests, int seconds, int lost, int seed)
    {
        var wire = lost == 0 ? new Wire() : new Wire(lost / 100.0, delay: 0.025, jitter: 0.02);
        using var table = Table.Of(guests + 1, wire, seed: seed);
        foreach (var seat in table.Seats)
            seat.Do(static () =>
            {
                GameGlobeData.SetGodModeOn(true);
                Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
            });
        table.Run(4);
        var (bytes, layer, start) = (Bytes(), Layer(), wire.Now);
        var clock = Stopwatch.StartNew();
        var seen = new Agreement();
        while (wire.Now < start + seconds)
        {
            table.Step();
            clock.Stop();
            var host = table[0].Ask(static () => Look.Patrons());
            var people = table[0].Ask(static () => Look.Players());
            for (int guest = 1; guest <= guests; guest++)
            {
                seen.Compare(wire.Now, guest, host, table[guest].Ask(static () => Look.Patrons()));
                seen.ComparePlayers(people, table[guest].Ask(static () => Look.Players()));
            }
            clock.Start();
        }
        seen.Print();
        double frames = (wire.Now - start) * World.FramesPerSecond;
        Console.WriteLine($"host to each guest {(Bytes().Down - bytes.Down) / guests / 1000.0 / seconds:0.0} kB/s, each guest "
            + $"{(Bytes().Up - bytes.Up) / guests / 1000.0 / seconds:0.0} kB/s");
        Console.WriteLine($"layer {string.Join(" ", Layer().Zip(layer, (now, then) => $"{(now - then) / frames:0.000}"))} ms a frame, everything of "
            + $"everybody {clock.Elapsed.TotalMilliseconds / frames:0.00}");
        foreach (var seat in table.Seats)
            foreach (string complaint in seat.Ask(static () => Peer.Complaints).Distinct().Take(10)) Console.WriteLine(complaint);

        (long Down, long Up) Bytes() => (Enumerable.Range(1, guests).Sum(g => wire.Bytes(0, g)), Enumerable.Range(1, guests).Sum(g => wire.Bytes(g, 0)));
        double[] Layer() => [.. table.Seats.Select(static s => s.Ask(static () => Session.Current!.Spent.TotalMilliseconds))];
    }

    /// <summary>What there is to see at one seat.</summary>
    internal static class Look
    {
        private static readonly string[] Parts = ["pelvis", "torso", "head", "lFoot", "rFoot", "lHand", "rHand"];

        /// <summary>By number: the places of some segments, then life, pin weight, fallen, reeling, awake, speed.</summary>
        public static float[]?[] Patrons()
        {
            var all = new float[]?[CharacterSpawnManager.instance!.characters.Length];
            foreach (var shared in Scenes.FindAll<EnemyNetwork>(inactive: true))
            {
                if (!shared.IsNetworkSetupDone || shared.bip.OrNull() is not { characterIsReady: true } body) continue;
                var places = Parts.Select(part => body.Object.IsActive ? body.getBodyByName(part)!.Object.Position : body.animator!.Bone(part).Position);
                all[shared.npcId] =
                    [.. places.SelectMany(static at => (float[])[at.X, at.Y, at.Z]), body.life, body.marionette!.PinWeight, body.isFallDown ? 1 : 0,
                    body.isHurting ? 1 : 0, body.Object.IsActive ? 1 : 0, body.character!.arbs.Average(static s => s.getCMVelocity().Length())];
            }
            return all;
        }

        /// <summary>By number: head, left and right hand.</summary>
        public static float[]?[] Players()
        {
            var all = new float[]?[Session.Most];
            foreach (var shared in Scenes.FindAll<PlayerNetwork>(inactive: true))
                if (shared.playerBip.OrNull() is { characterIsReady: true, isFallDown: false } body && shared.state!.multiplayerID is >= 0 and < Session.Most
                    and var slot)
                    all[slot] = [.. new[] { "head", "lHand", "rHand" }.Select(part => body.getBodyByName(part)!.Object.Position)
                        .SelectMany(static at => (float[])[at.X, at.Y, at.Z])];
            return all;
        }
    }

    private sealed class Agreement
    {
        private const int Life = 21, Pin = 22, Fallen = 23, Reels = 24, Awake = 25, Speed = 26;

        private readonly SortedDictionary<string, List<double>> all = [];
        private readonly Dictionary<(int Guest, int Patron), (float Was, double Since)> lives = [];
        private readonly Dictionary<(int Guest, int Patron), (double Since, bool OnGuest)> blows = [];

        public void Compare(double now, int guest, float[]?[] host, float[]?[] copies)
        {
            for (int i = 0; i < host.Length; i++)
            {
                if (host[i] is not { } real) continue;
                if (copies[i] is not { } copy)
                {
                    Note("patron missing (frames)", 1);
                    continue;
                }
                bool lies = real[Pin] == 0 && real[Fallen] == 1, rests = lies && real[Speed] < 0.05f;
                string how = real[Awake] == 0 ? "parked" : rests ? "at rest" : lies ? "lying" : real[Pin] == 0 ? "reeling" : "on his feet";
                Note($"patron {how}: hips off", Off(real, copy, 0));
                if (lies) for (int part = 1; part < 7; part++) Note($"patron {how}: limbs off", Off(real, copy, part));
                if (real[Pin] == 0 != (copy[Pin] == 0)) Note("one limp, the other not (frames)", 1);
                AgreeOnLife(now, (guest, i), real[Life], copy[Life]);
                AgreeOnReeling(now, (guest, i), real[Reels] == 1, copy[Reels] == 1);
            }
        }

        public void ComparePlayers(float[]?[] host, float[]?[] copies)
        {
            for (int i = 0; i < host.Length; i++)
                if (host[i] is { } real && copies[i] is { } copy)
                    for (int part = 0; part < 3; part++) Note(part == 0 ? "player's head off" : "player's hands off", Off(real, copy, part));
        }

        public void Print()
        {
            foreach (var (what, figures) in all)
            {
                figures.Sort();
                Console.WriteLine($"{what,-40} mean {figures.Average(),7:0.000}  p50 {figures[figures.Count / 2],7:0.000}  p95 "
                    + $"{figures[(int)(figures.Count * 0.95)],7:0.000}  most {figures[^1],7:0.000}  of {figures.Count}");
            }
        }

        private void AgreeOnLife(double now, (int, int) who, float real, float copy)
        {
            var (was, since) = lives.GetValueOrDefault(who, (real, 0));
            if (was != real && since == 0) since = now;
            if ((int)real == (int)copy && since > 0)
            {
                Note("life: ms until the guest agrees", (now - since) * 1000);
                since = 0;
            }
            lives[who] = (real, since);
        }

        /// <summary>Whoever strikes sees the patron reel at once; this is when the other one does.</summary>
        private void AgreeOnReeling(double now, (int, int) who, bool real, bool copy)
        {
            if (real != copy) blows.TryAdd(who, (now, copy));
            else if (blows.Remove(who, out var blow) && real)
                Note(blow.OnGuest ? "guest's blow: ms until the host's reels" : "host's blow: ms until the copy reels", (now - blow.Since) * 1000);
        }

        private void Note(string what, double figure)
        {
            if (!all.TryGetValue(what, out var figures)) all[what] = figures = [];
            figures.Add(figure);
        }

        private static double Off(float[] a, float[] b, int part) =>
            Vector3.Distance(new(a.AsSpan(part * 3, 3)), new(b.AsSpan(part * 3, 3)));
    }
}
