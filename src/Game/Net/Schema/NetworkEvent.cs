namespace LastOrders;

public enum Reliability { ReliableOrdered, Unreliable }

/// <summary>Whom a global event goes to.</summary>
public enum GlobalTargets : byte { Everyone, Others, OnlyServer, AllClients, OnlySelf, OneConnection }

/// <summary>Whom an event about an entity goes to, of the peers that have it.</summary>
public enum EntityTargets : byte
{
    Everyone, EveryoneExceptOwner, EveryoneExceptController, EveryoneExceptOwnerAndController,
    OnlyOwner, OnlyController, OnlyControllerAndOwner, OnlySelf,
}

/// <summary>
/// Something that happened, told to other peers. It is taken from a pool and goes back when it has been handled, so nobody keeps one.
/// </summary>
public abstract class NetworkEvent(EventMeta meta)
{
    protected readonly NetworkValue[] values = new NetworkValue[meta.Fields.Count];

    internal NetworkValue[] Values => values;
    public EventMeta Meta { get; } = meta;
    public byte Targets { get; internal set; }
    public ConduitEntity? TargetEntity { get; internal set; }
    public Connection? TargetConnection { get; internal set; }
    public Reliability Reliability { get; internal set; }

    /// <summary>It was sent to everyone and has come back.</summary>
    public bool IsFromSelf { get; internal set; }

    /// <summary>The slot of the peer that raised it.</summary>
    public int Sender { get; internal set; }

    public bool IsFromHost => Sender == 0;

    public void Send() => Conduit.Send(this);

    internal void Clear()
    {
        Array.Clear(values);
        (IsFromSelf, Sender, TargetEntity, TargetConnection) = (false, 0, null, null);
    }

    public override string ToString() =>
        $"[{Meta.Name}{string.Concat(Meta.Fields.Select((field, i) => $" {field.Name}={values[i].As(field.Kind)}"))}]";
}
