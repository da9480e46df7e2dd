namespace LastOrders;

public enum FieldKind { Entity, Int, Bool, Float, Vector, Quaternion, String, Transform }

/// <summary>One field, as the networking layer sees it.</summary>
public sealed record SchemaField(string Name, FieldKind Kind)
{
    /// <summary>Receivers glide to a new value, unless it is farther away than this; 0 takes it at once.</summary>
    public float Smooth { get; init; }

    // Kept for a line that sends field by field. Ours doesn't ask: it sends all that is new at once, and never back to its owner.
    public bool IsLocal { get; init; }
    public int Priority { get; init; } = 1;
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

    /// <summary>Kept for peers that would find a type by it: ours go by its number.</summary>
    public Guid TypeKey { get; } = typeKey;

    public IReadOnlyList<SchemaField> Fields { get; } = fields;
}

public enum GlobalRight { Nobody, Anybody, Host, Guest }
public enum EntityRight { Nobody, Anybody, Owner }

/// <summary>A type of event: who may raise it, where its objects come from, and who hears it.</summary>
public abstract class EventMeta(int typeId, string name, GlobalRight globalRight, EntityRight entityRight, params SchemaField[] fields)
    : NetworkMeta(typeId, name, KeyOf(typeId), fields)
{
    public GlobalRight GlobalRight { get; } = globalRight;
    public EntityRight EntityRight { get; } = entityRight;

    /// <summary>Calls the target's handler for this type, if it has one.</summary>
    public abstract void Dispatch(NetworkEvent received, object target);

    internal abstract void Return(NetworkEvent used);

    /// <summary>An empty one, for what has come from another peer.</summary>
    internal abstract NetworkEvent Take();

    private static Guid KeyOf(int typeId) => new(typeId, 0x4C4F, 0x4556, 0, 0, 0, 0, 0, 0, 0, 0);
}

/// <inheritdoc/>
public abstract class EventMeta<T>(int typeId, string name, GlobalRight globalRight, EntityRight entityRight, params SchemaField[] fields)
    : EventMeta(typeId, name, globalRight, entityRight, fields) where T : NetworkEvent, new()
{
    private readonly Stack<T> _pool = new();

    internal T Create(GlobalTargets targets, Connection? connection, Reliability reliability)
    {
        if (GlobalRight == GlobalRight.Guest && Conduit.Role != PeerRole.Guest)
            throw new InvalidOperationException("You are not a client, you can not raise this event");
        if (GlobalRight == GlobalRight.Host && Conduit.Role != PeerRole.Host)
            throw new InvalidOperationException("You are not the server, you can not raise this event");
        return Take((byte)targets, null, connection, reliability);
    }

    internal T Create(ConduitEntity? entity, EntityTargets targets)
    {
        if (!entity.Exists()) throw new ArgumentNullException(nameof(entity));
        if (!entity.IsAttached) throw new InvalidOperationException("You can not raise events on entities which are not attached");
        if (EntityRight == EntityRight.Owner && !entity.IsOwner)
            throw new InvalidOperationException($"You are not the owner of {entity}, you can not raise this event");
        return Take((byte)targets, entity, null, Reliability.Unreliable);
    }

    /// <summary>The night is played together, and this peer is the one to tell it. Asked before each event that is posted.</summary>
    internal bool MaySay() => Conduit.IsRunning && GlobalRight switch
    {
        GlobalRight.Host => Conduit.Role == PeerRole.Host,
        GlobalRight.Guest => Conduit.Role == PeerRole.Guest,
        _ => true,
    };

    /// <inheritdoc cref="MaySay()"/>
    internal bool MaySay(ConduitEntity? about) =>
        Conduit.IsRunning && about.Exists() && about.IsAttached && (EntityRight != EntityRight.Owner || about.IsOwner);

    internal override NetworkEvent Take() => Take(0, null, null, Reliability.ReliableOrdered);

    internal override void Return(NetworkEvent used)
    {
        if (used is not T mine) return;
        mine.Clear();
        _pool.Push(mine);
    }

    private T Take(byte targets, ConduitEntity? entity, Connection? connection, Reliability reliability)
    {
        if (!_pool.TryPop(out var taken)) taken = new T();
        (taken.Targets, taken.TargetEntity, taken.TargetConnection, taken.Reliability) = (targets, entity, connection, reliability);
        return taken;
    }
}

/// <summary>One value of an event or a state, whatever its kind.</summary>
public record struct NetworkValue
{
    public int Whole;
    public Vector4 Parts;
    public object? Thing;

    internal readonly object? As(FieldKind kind) => kind switch
    {
        FieldKind.Int => Whole,
        FieldKind.Bool => Whole != 0,
        FieldKind.Float => Parts.X,
        FieldKind.Vector => Parts.AsVector3(),
        FieldKind.Quaternion => Parts.AsQuaternion(),
        _ => Thing,
    };
}
