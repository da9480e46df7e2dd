namespace LastOrders.Bench;

/// <summary>A guest who is let in and then lies: nobody may believe him, fall over him or throw him out.</summary>
internal static class Lies
{
    private const int Copies = 60;

    public static bool Run(int packets)
    {
        using var table = Table.Of(3);
        table[2].Do(StandAside);
        table.Run(2);
        string before = Standing(table[0]);
        int told = 0;
        table.Wire.Forge = (from, _, packet) =>
        {
            if (from != 2) return [packet];
            told += Copies;
            return [packet, .. Liar.Damage(packet, Copies)];
        };
        for (int step = 0; told < packets; step++)
        {
            if (step % 2 == 0) table[2].Do(static () => Liar.Speak(20));
            table.Step();
        }
        table.Wire.Forge = null;
        table.Run(2);
        string after = Standing(table[0]);
        bool isWell = after == before && Standing(table[1]) == before && table[0].Ask(static () => Conduit.Connections.Count) == 2;
        Console.WriteLine($"{told} packets: {(isWell ? "nobody believed one" : "somebody believed one")}\nbefore {before}\nafter  {after}");
        foreach (string line in table[0].Ask(static () => Peer.Complaints).TakeLast(5)) Console.WriteLine(line);
        return isWell;
    }

    /// <summary>What is within his reach he may break, and needn't lie for it.</summary>
    private static void StandAside()
    {
        var breakable = Scenes.FindAll<ExploderObject>().ConvertAll(static thing => thing.Object.Position);
        var (best, room) = (Vector3.Zero, 0f);
        for (int x = -60; x <= 60; x += 2)
            for (int z = -60; z <= 60; z += 2)
            {
                if (!NavMesh.Nearest(new(x, 0, z), 1, out var free, NavMesh.Walkable)) continue;
                float nearest = breakable.Min(thing => Vector3.Distance(thing, free));
                if (nearest > room) (best, room) = (free, nearest);
            }
        GameManager.instance!.transferPlayerPosition(best, Quaternion.Identity, true);
    }

    private static string Standing(Seat seat) => seat.Ask(static () => Peer.Standing());
}
