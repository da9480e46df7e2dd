namespace LastOrders;

/// <summary>A type of replicated state.</summary>
public sealed class StateMeta(int typeId, string name, Guid typeKey, Type typeObject, Func<NetworkState> create, params SchemaField[] fields)
    : NetworkMeta(typeId, name, typeKey, fields)
{
    /// <summary>The interface by which the game reads and writes it.</summary>
    public Type TypeObject { get; } = typeObject;

    public NetworkState Create() => create();
}

/// <summary>What every state can do besides its own values.</summary>
public interface INetworkState
{
    /// <summary>Calls back on a copy whenever this value has come anew.</summary>
    void AddCallback(string property, Action changed);
}

/// <summary>The values that are kept in step for an entity: its owner writes them, every other peer reads.</summary>
public abstract class NetworkState(StateMeta meta) : INetworkState
{
    private readonly NetworkValue[] values = new NetworkValue[meta.Fields.Count];
    private readonly NetworkTransform?[] poses = new NetworkTransform?[meta.Fields.Count];
    private readonly long[] cameWith = new long[meta.Fields.Count];
    private readonly List<(uint Field, Action Call)> callbacks = [];

    public StateMeta Meta { get; } = meta;

    /// <summary>One bit for each field that has changed since somebody last looked.</summary>
    public uint Changed { get; internal set; }

    protected ref readonly NetworkValue this[int field] => ref values[field];

    public void AddCallback(string property, Action changed)
    {
        int field = Meta.Fields.ToList().FindIndex(f => f.Name == property);
        callbacks.Add((field >= 0 ? 1u << field : throw new ArgumentException($"{Meta.Name} has no '{property}'."), changed));
    }

    protected NetworkTransform Pose(int field) => poses[field] ??= new NetworkTransform { Snap = Meta.Fields[field].Smooth };

    protected void Set(int field, NetworkValue value)
    {
        if (values[field] == value) return;
        values[field] = value;
        Changed |= 1u << field;
    }

    /// <summary>Reads the bound objects; only the owner does.</summary>
    internal void ReadPoses()
    {
        for (int i = 0; i < poses.Length; i++)
            if (poses[i] is { } pose && pose.Read()) Changed |= 1u << i;
    }

    /// <summary>Moves the bound objects to where they were at a moment of their owner's time.</summary>
    internal void ShowPoses(double moment)
    {
        foreach (var pose in poses) pose?.Show(moment);
    }

    internal void Write(Packet to, uint fields)
    {
        for (int i = 0; i < values.Length; i++)
        {
            if ((fields >> i & 1) == 0) continue;
            if (Meta.Fields[i].Kind == FieldKind.Transform) Pose(i).Write(to);
            else to.Put(values[i], Meta.Fields[i]);
        }
    }

    /// <param name="number">Grows with every packet: what is older than the present value is passed over.</param>
    /// <param name="moment">Of the owner's time at which it was so.</param>
    internal void Read(Packet from, uint fields, long number, double moment)
    {
        uint came = 0;
        for (int i = 0; i < values.Length; i++)
        {
            if ((fields >> i & 1) == 0) continue;
            bool isNew = number >= cameWith[i];
            if (Meta.Fields[i].Kind == FieldKind.Transform) Pose(i).Read(from, moment, isNew);
            else
            {
                var value = from.Get(Meta.Fields[i]);
                if (isNew) values[i] = value;
            }
            if (!isNew) continue;
            cameWith[i] = number;
            came |= 1u << i;
        }
        Changed |= came; // the host passes it on
        foreach (var (field, call) in callbacks)
            if ((came & field) != 0) call();
    }
}
