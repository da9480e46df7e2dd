namespace LastOrders.Bench;

/// <summary>Compares what the guests see with what is so at the host's, and complains of what differs for long, or can't be so for anybody.</summary>
/// <param name="patience">Seconds.</param>
internal sealed class Witnesses(Table table, List<string> complaints, int patience = 12)
{
    private Dictionary<(int Slot, string What), int> doubts = [];

    /// <summary>Once a second.</summary>
    public void Compare()
    {
        int[] ready = [.. table.Here.Where(slot => table[slot].Ask(static () => Peer.IsReady))];
        Dictionary<(int Slot, string What), int> now = [];
        foreach (int slot in ready)
            foreach (string what in table[slot].Ask(Witness.Absurdities)) Doubt(slot, what, what);
        if (ready.Length == table.Here.Count)
        {
            var real = Facts(0);
            foreach (int slot in ready.Skip(1))
            {
                var seen = Facts(slot);
                if (seen.Count == 0) continue; // he has gone home
                foreach (string what in real.Keys.Union(seen.Keys))
                    if (real.GetValueOrDefault(what, "gone") is var his && seen.GetValueOrDefault(what, "gone") is var hers && his != hers)
                        Doubt(slot, what, $"{what}: {his}, but {hers} for {slot}");
            }
        }
        doubts = now;

        void Doubt(int slot, string what, string sentence)
        {
            if ((now[(slot, what)] = doubts.GetValueOrDefault((slot, what)) + 1) == patience) complaints.Add($"{table.Wire.Now:0} s: {sentence}");
        }
    }

    private Dictionary<string, string> Facts(int slot) => table[slot].Ask(Witness.Facts).Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select(static line => line.Split('\t')).DistinctBy(static fact => fact[0]).ToDictionary(static fact => fact[0], static fact => fact[1]);
}
