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

    // What it stands before it breaks.

    public bool isBreakable;
    public int health = 5;

    /// <summary>Seconds after it was taken in which nothing hurts it; who holds it never does.</summary>
    public float invincibilityTimeAfterGrab = 1;

    /// <summary>Seconds for which a turn of the player makes it unbreakable.</summary>
    public float snapTurnTime = 0.5f;

    private bool _initialBreakableValue, _isSnapTurning, _isBroken;
    private Routine? _snapTurnRoutine;

    public void ReceiveDamage(int val) => ReceiveDamage(val, Damage.SourceType.Everything);
    public void ReceiveDamage(Vector3 force, int damage) => ReceiveDamage(damage, Damage.SourceType.Everything);
    public void ReceiveDamage(Damage damage) => ReceiveDamage(damage.damageValue, damage.dealerSourceType);
    public void ReceiveDamage(int damage, EffectInstance modifierData) => ReceiveDamage(damage, Damage.SourceType.Everything);

    public virtual void ReceiveDamage(int damage, Damage.SourceType sourceType)
    {
        if (_isBroken || _isSnapTurning) return;
        if (_isGrabbed && (sourceType == Damage.SourceType.Player || Time.Now - _grabbedAt < invincibilityTimeAfterGrab)) return;
        InvokeItemAction(ItemComponent.ActivationEventType.OnTakeDamage);
        if (!isBreakable) return;
        health -= damage;
        if (health > 0) return;
        _isBroken = true;
        BreakItem();
    }

    public void SetIsBreakable(bool value) => isBreakable = _initialBreakableValue = value;

    public virtual void BreakItem()
    {
        if (isBreakable) InvokeItemAction(ItemComponent.ActivationEventType.OnBreak);
        grabbableEntity.OrNull()?.GetCurrentEntityGrabber().OrNull()?.EndGrab();
    }

    public void DestroyItem()
    {
        BreakItem();
        if (GameGlobeData.multiPlayerRole != MultiPlayerRole.client) Object.Destroy();
    }

    public void SnapTurnItem()
    {
        _snapTurnRoutine?.Stop();
        _snapTurnRoutine = Run(TurnUnbroken());
    }

    private IEnumerator<Wait> TurnUnbroken()
    {
        (isBreakable, _isSnapTurning) = (false, true);
        yield return Wait.Seconds(snapTurnTime);
        (_isSnapTurning, isBreakable) = (false, _initialBreakableValue);
    }
}
