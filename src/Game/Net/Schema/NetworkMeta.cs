namespace LastOrders;

public enum FieldKind { Entity, Int, Bool, Float, Vector, Quaternion, String, Transform }

/// <summary>One field, as the networking layer sees it.</summary>
public sealed record SchemaField(string Name, FieldKind Kind)
{
    /// <summary>Receivers glide to a new value, unless it is farther away than this; 0 takes it at once.</summary>
    public float Smooth { get; init; }

    /// <summary>A pose relative to the parent instead of the world.</summary>
    public bool IsLocal { get; init; }

    public int Priority { get; init; } = 1;

    /// <summary>Peers that control the entity don't get it: they know better.</summary>
    public bool OnlyToProxies { get; init; }

    /// <summary>Of an event: must belong to the peer that raises it.</summary>
    public bool IsOwn { get; init; }

    /// <summary>A point in the world, and so not farther out than anybody can be.</summary>
    public bool IsPlace { get; init; }
}

/// <summary>What the networking layer knows of a type of event or state. The key is what peers recognise it by.</summary>
public abstract class NetworkMeta(int typeId, string name, Guid typeKey, params SchemaField[] fields)
{
    public int TypeId { get; } = typeId;
    public string Name { get; } = name;
    public Guid TypeKey { get; } = typeKey;
    public IReadOnlyList<SchemaField> Fields { get; } = fields;
}
