namespace LastOrders;

/// <summary>
/// Hears what is told to everybody, and what becomes of the connections. A class overrides the handlers of what it cares about.
/// </summary>
public abstract partial class GlobalEventListener : Component
{
    protected GlobalEventListener() => Conduit.Enlist(this);

    /// <summary>What this peer tells everybody comes back to it, too.</summary>
    protected internal virtual bool HearsItself => true;

    /// <summary>The networking layer runs, or doesn't.</summary>
    public virtual void ConduitStartDone() { }

    /// <inheritdoc cref="ConduitStartDone"/>
    public virtual void ConduitStartFailed() { }

    public virtual void ConduitShutdownBegin() { }

    /// <summary>Nobody answered, or he had no room.</summary>
    public virtual void ConnectFailed() { }

    /// <inheritdoc cref="ConnectFailed"/>
    public virtual void ConnectRefused() { }

    /// <summary>His game is older or newer.</summary>
    public virtual void ConnectMisunderstood() { }

    /// <summary>On the host a guest has come in, on a guest the host has let him.</summary>
    public virtual void Connected(Connection connection) { }

    public virtual void Disconnected(Connection connection) { }

    /// <summary>On the host: a guest stands in the place and has been told of everything there, but knows nothing of what happened before.</summary>
    public virtual void Met(Connection newcomer) { }

    public virtual void EntityAttached(ConduitEntity entity) { }

    /// <summary>This peer begins to read the scene that the host asked for.</summary>
    public virtual void SceneLoadLocalBegin(string scene) { }

    /// <summary>This peer has built the scene that the host asked for.</summary>
    public virtual void SceneLoadLocalDone(string scene) { }

    /// <summary>This peer can't build the scene that the host asked for.</summary>
    public virtual void SceneLoadLocalFailed(string scene) { }
}

/// <summary>Hears what is told about the entity on its object.</summary>
public abstract partial class EntityEventListener : Component
{
    public ConduitEntity? entity => Get<ConduitEntity>();

    /// <summary>The entity stands on the network: on its owner inside the call that made it, elsewhere when it has arrived.</summary>
    protected internal virtual void Attached() { }

    /// <summary>On the owner: somebody has just come who knows nothing of what happened before.</summary>
    protected internal virtual void Met(Connection newcomer) { }

    /// <summary>On the others: its owner takes it away, or has gone. It is still whole.</summary>
    protected internal virtual void Leaves() { }

    internal virtual void TakeState(NetworkState given) { }
}

/// <inheritdoc/>
public abstract class EntityEventListener<TState> : EntityEventListener where TState : class
{
    /// <summary>None while the game is played alone.</summary>
    public TState? state { get; internal set; }

    internal override void TakeState(NetworkState given) => state = given as TState;
}
