namespace LastOrders;

/// <summary>Stands for its object on the network: every peer finds its own copy by the number.</summary>
public sealed class ConduitEntity : Component
{
    /// <summary>0 until it is attached. The same on all peers.</summary>
    public ushort NetworkId { get; internal set; }

    /// <summary>The peer that speaks for it, for as long as it exists.</summary>
    public int Owner { get; internal set; }

    public bool IsAttached { get; internal set; }
    public bool IsOwner { get; internal set; } = true;

    internal const int TicksPerThing = 3;

    /// <summary>Every how many ticks it is told.</summary>
    public int UpdateRate { get; set; } = 1;

    /// <summary>Frozen, it isn't told at all.</summary>
    public bool IsFrozen { get; private set; }

    internal NetworkState? State { get; init; }

    /// <summary>What it was made from; 0 for what stands in the place itself.</summary>
    internal ushort Prefab { get; init; }

    /// <summary>A body that may lie: how it lies is told besides the state, in its newest form only.</summary>
    internal LimpPose? Limp { get; set; }

    /// <summary>The moment of this peer's clock at which the newest values were true.</summary>
    internal double TrueAt { get; set; }

    private readonly uint[] owed = new uint[Session.Most]; // by slot: fields that haven't been acknowledged there
    private readonly long[] changedAt = new long[32];      // by field: the tick in which it last changed
    private Allowance[]? answers;                          // by slot

    internal uint OwedTo(int slot) => owed[slot];

    /// <summary>Marks every field that has ever changed as still to be told to a peer who has just come in.</summary>
    internal void OweEverything(int slot)
    {
        owed[slot] = 0;
        for (int field = 0; field < changedAt.Length; field++)
            if (changedAt[field] > 0) owed[slot] |= 1u << field;
    }

    internal void OweNothing(int slot) => owed[slot] = 0;

    /// <summary>Takes over what has changed since the last tick.</summary>
    internal void Collect(long tick, double now)
    {
        if (State is not { } state || IsFrozen) return;
        if (IsOwner)
        {
            if (tick % UpdateRate != 0) return;
            state.ReadPoses();
            TrueAt = now;
        }
        if (state.Changed == 0) return;
        for (int field = 0; field < changedAt.Length; field++)
            if ((state.Changed >> field & 1) != 0) changedAt[field] = tick;
        for (int slot = 0; slot < owed.Length; slot++)
            if (slot != Owner) owed[slot] |= state.Changed;
        state.Changed = 0;
    }

    /// <summary>Who asks about it on and on isn't answered: its owner would have nothing else to say.</summary>
    internal bool MayAsk(int slot) => (answers ??= new Allowance[Session.Most])[slot].Take(Time.RealNow, atOnce: 4, aSecond: 1);

    /// <summary>A packet of this tick has arrived: what hasn't changed since is known there.</summary>
    internal void Settle(int slot, uint fields, long tick)
    {
        for (int field = 0; field < changedAt.Length; field++)
            if ((fields >> field & 1) != 0 && changedAt[field] <= tick) owed[slot] &= ~(1u << field);
    }

    protected override void OnDestroyed() => Session.Current?.Forget(this);

    public override string ToString() => $"{Object.Name}#{NetworkId}";
}
