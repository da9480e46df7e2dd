namespace LastOrders;

/// <summary>A type of replicated state.</summary>
public sealed class StateMeta(int typeId, string name, Guid typeKey, Type typeObject, Func<NetworkState> create, params SchemaField[] fields)
    : NetworkMeta(typeId, name, typeKey, fields)
{
    /// <summary>The interface by which the game reads and writes it.</summary>
    public Type TypeObject { get; } = typeObject;

    public NetworkState Create() => create();
}

/// <summary>The values that are kept in step for an entity: its owner writes them, every other peer reads.</summary>
public abstract class NetworkState(StateMeta meta)
{
    private readonly NetworkValue[] values = new NetworkValue[meta.Fields.Count];

    public StateMeta Meta { get; } = meta;

    /// <summary>One bit for each field that has changed since it was last sent.</summary>
    public uint Changed { get; internal set; }

    protected ref readonly NetworkValue this[int field] => ref values[field];

    protected void Set(int field, NetworkValue value)
    {
        if (values[field] == value) return;
        values[field] = value;
        Changed |= 1u << field;
    }
}

/// <summary>A pose in a state: bound to an object, it is read from there by the owner and written there by everybody else.</summary>
public sealed class NetworkTransform
{
    public SceneObject? Bound { get; set; }
}
