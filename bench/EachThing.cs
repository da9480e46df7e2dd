using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// Everything there is, one after the other, between two friends: used, thrown into a patron's face, pulled out, thrown into the friend's face,
/// pulled out, brought to the mouth and thrown away. Nothing may be complained of, end up nowhere or differ.
/// </summary>
internal static class EachThing
{
    private const int Otis = 0;

    public static bool Run(int first, int count, string venue)
    {
        int faults = 0;
        string[] names = [.. Catalogue.All.Select(static thing => thing.Name)];
        Table? table = null;
        for (int i = first; i < Math.Min(names.Length, first + count); i++)
        {
            if (table?[0].Ask(static () => GameManager.instance!.getEnemyWithID(Otis) is not { isDead: false }) != false)
            {
                table?.Dispose();
                table = Table.Of(2, Wire.Bad(), Enum.Parse<GameScene>(venue));
                foreach (var seat in table.Seats) seat.Do(static () => GameGlobeData.SetGodModeOn(true));
                table.Run(2);
            }
            List<string> complaints = [];
            try { Pass(table, names[i], i % 2, complaints); }
            catch (Exception broken) { complaints.Add(broken.ToString()); }
            for (int slot = 0; slot < 2; slot++)
            {
                int who = slot;
                complaints.AddRange(table[slot].Ask(static () => Peer.Complaints).Select(said => $"{who}: {said}"));
                table[slot].Do(static () => Peer.Complaints.Clear());
            }
            if (complaints.Count > 0) faults++;
            Console.WriteLine($"{i} {names[i]}{string.Concat(complaints.Distinct().Take(12).Select(static said => "\n  " + said))}");
        }
        table?.Dispose();
        return faults == 0;
    }

    private static void Pass(Table table, string name, int first, List<string> complaints)
    {
        var (one, other) = (table[first], table[1 - first]);
        one.Do(static () => Peer.StandBefore(Peer.HeadOf(Otis), away: 3));
        other.Do(static () => Peer.StandBefore(Peer.HeadOf(Otis), away: 4));
        table.Run(0.5);
        var place = one.Ask(static () => Peer.MyHand.Object.Position);
        int thing = table[0].Ask(() => Peer.Put(Catalogue.Named(name), place));
        table.Run(0.3);
        Take(one);
        one.Do(static () => Peer.MyHand.OnTriggerInputDown());
        table.Run(0.3);
        one.Do(static () => Peer.MyHand.OnTriggerInputUp());
        table.Run(0.5);
        Hurl(one, static () => Peer.HeadOf(Otis));
        Take(one);
        Hurl(one, static () => Peer.Friend.getPlayerHeadPosition());
        Take(other);
        other.Do(static () => Input.Press(Key.C));
        table.Run(0.7);
        other.Do(static () => Input.Release(Key.C));
        Hurl(other, static () => Peer.HeadOf(Otis) with { Y = 0 });
        Take(one);
        one.Do(static () => Peer.MyHand.OpenHand(ForceDropObject.force, true));
        var witnesses = new Witnesses(table, complaints, patience: 3);
        for (int second = 0; second < 3; second++)
        {
            table.Run(1);
            witnesses.Compare();
        }
        table[0].Do(() => Peer.Thing(thing)?.Destroy());

        void Take(Seat who)
        {
            who.Do(() =>
            {
                if (Peer.Thing(thing)?.Get<GrabbableEntity>() is { } grip) Peer.MyHand.StartGrab(grip);
            });
            table.Run(0.4);
        }

        void Hurl(Seat who, Func<Vector3> where)
        {
            table[0].Do(static () => GameManager.instance!.getEnemyWithID(Otis)?.setLife(100, false)); // he lasts longer
            var target = who.Ask(where);
            who.Do(() => Reveller.Hurl(Peer.MyHand, target));
            table.Run(1);
        }
    }
}
