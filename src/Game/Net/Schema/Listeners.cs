namespace LastOrders;

/// <summary>Hears what is told to everybody. A class overrides the handlers of the events it cares about.</summary>
public abstract partial class GlobalEventListener : Component;

/// <summary>Hears what is told about the entity on its object.</summary>
public abstract partial class EntityEventListener : Component
{
    public ConduitEntity? entity => Get<ConduitEntity>();
}

/// <inheritdoc/>
public abstract class EntityEventListener<TState> : EntityEventListener where TState : class
{
    /// <summary>None while the game is played alone.</summary>
    public TState? state { get; internal set; }
}
