namespace LastOrders.Engine;

/// <summary>All bodies in the order in which they came. Most of a full bar is asleep: a step doesn't even look there.</summary>
internal sealed class Roll(Jitter2.World simulation)
{
    private readonly List<RigidBody> all = [];
    private readonly List<int> present = []; // their places
    private ulong[] called = new ulong[16]; // a bit for each place

    public IReadOnlyList<RigidBody> All => all;

    public void Add(RigidBody body)
    {
        body.PlaceOnRoll = all.Count;
        all.Add(body);
        if (all.Count > called.Length * 64) Array.Resize(ref called, called.Length * 2);
        Call(body);
    }

    public void Remove(RigidBody body)
    {
        all.RemoveAt(body.PlaceOnRoll);
        for (int i = body.PlaceOnRoll; i < all.Count; i++) all[i].PlaceOnRoll = i;
        Array.Fill(called, ulong.MaxValue); // who was called has another place now
    }

    /// <summary>The next step asks it even if it sleeps.</summary>
    public void Call(RigidBody body) => called[body.PlaceOnRoll / 64] |= 1ul << body.PlaceOnRoll;

    public RigidBody this[int place] => all[place];

    /// <summary>The places of those who were called or are awake.</summary>
    public List<int> Read()
    {
        foreach (var solid in simulation.RigidBodies.Active)
            if (solid.Tag is RigidBody body) Call(body);
        present.Clear();
        for (int i = 0; i < called.Length; i++)
            for (ulong left = called[i]; left != 0; left &= left - 1)
                if (i * 64 + BitOperations.TrailingZeroCount(left) is var place && place < all.Count) present.Add(place);
        return present;
    }

    /// <summary>Nobody is called any more.</summary>
    public void Dismiss() => Array.Clear(called);
}
