namespace LastOrders;

/// <summary>
/// A thing that is put together rather than programmed: whatever happens to it is an event, and its components
/// (<see cref="ItemComponent"/>) are switched on and off by the events that they are bound to.
/// </summary>
public partial class BaseItem : Component, IItem, IDamageable
{
    private static readonly int EventCount = Enum.GetValues<ItemComponent.ActivationEventType>().Length;

    /// <summary>As the player reads it; empty takes the object's.</summary>
    public string realName = "";

    public GrabbableEntity? grabbableEntity;
    public RigidBody? mainRigidBody;

    /// <summary>Peers name a component by its place in this list.</summary>
    public ItemComponent[] componentsList = [];

    /// <summary>May go when it lies unseen.</summary>
    public bool canBeDestroyedOffCamera = true;

    private readonly EventList<object?>[] itemActions = [.. Enumerable.Range(0, EventCount).Select(static _ => new EventList<object?>())];
    private Routine? _resetVelocityRoutine;
    private bool _isGrabbed;
    private float _grabbedAt;

    public bool EnableInteractionWithEnemies { get; set; }
    public EntityGrabber? EntityGrabber { get; private set; }

    /// <summary>Whoever is on the list is told; content and components add themselves.</summary>
    public EventList<object?> Event(ItemComponent.ActivationEventType type) => itemActions[(int)type];

    public void InvokeItemAction(ItemComponent.ActivationEventType eventType, object? argument = null) => Event(eventType).Invoke(argument);

    protected override void OnCreated()
    {
        grabbableEntity ??= Get<GrabbableEntity>();
        mainRigidBody ??= Get<RigidBody>();
        if (componentsList.Length == 0) componentsList = [.. Object.GetAllBelow<ItemComponent>(inactive: true)];
        if (grabbableEntity is null) return;
        grabbableEntity.OnGrabbedEntity += Taken;
        grabbableEntity.OnReleaseEntity += CallDropAction;
    }

    protected override void OnEnabled() => _initialBreakableValue = isBreakable;
    protected override void OnDestroyed() => DeleteItem();

    public bool IsGrabbed() => _isGrabbed;

    public virtual void CallGrabAction()
    {
        EnableInteractionWithEnemies = true;
        SetIsGrabbed(true);
        InvokeItemAction(ItemComponent.ActivationEventType.OnGrab);
    }

    public virtual void CallDropAction()
    {
        SetIsGrabbed(false);
        InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
    }

    public virtual void SetIsGrabbed(bool isGrabbed)
    {
        if (isGrabbed && !_isGrabbed) _grabbedAt = Time.Now;
        _isGrabbed = isGrabbed;
        if (isGrabbed) StopResetVelocityRoutine();
    }

    public virtual void SetEntityGrabber(EntityGrabber? entityGrabber)
    {
        if (!entityGrabber.Exists()) return;
        foreach (var item in Object.Root.GetAllBelow<BaseItem>(inactive: true)) item.EntityGrabber = entityGrabber;
    }

    public void SetObjectStillPosition(bool isKinematicObject)
    {
        if (mainRigidBody.OrNull() is not { } body) return;
        body.IsKinematic = isKinematicObject;
        if (!isKinematicObject) _resetVelocityRoutine = After(1, body.Sleep);
    }

    public void StopResetVelocityRoutine()
    {
        _resetVelocityRoutine?.Stop();
        _resetVelocityRoutine = null;
    }

    public virtual void DeleteItem() => InvokeItemAction(ItemComponent.ActivationEventType.OnDestroy);

    public string GetRealName() => realName != "" ? realName : Object.Name;
    public string GetPrefabName() => Object.Name;
    public void SetRealName(string newName) => realName = newName;

    private void Taken()
    {
        SetEntityGrabber(grabbableEntity!.GetCurrentEntityGrabber());
        CallGrabAction();
    }
}
