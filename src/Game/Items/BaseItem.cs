using static LastOrders.ItemComponent;

namespace LastOrders;

/// <summary>
/// A thing that is put together rather than programmed: whatever happens to it is an event, and its components
/// (<see cref="ItemComponent"/>) are switched on and off by the events that they are bound to.
/// </summary>
public sealed class BaseItem : Component, IItem
{
    /// <summary>As the player reads it; empty takes the object's.</summary>
    public string realName = "";

    public GrabbableEntity? grabbableEntity;
    public RigidBody? mainRigidBody;
    public ItemNetworkBehavior? itemNetwork;

    /// <summary>Peers name a component by its place in this list.</summary>
    public ItemComponent[] componentsList = [];

    /// <summary>What effects act on.</summary>
    public BaseItemProperty[] properties { get; set; } = [];

    /// <summary>May go when it lies unseen.</summary>
    public bool canBeDestroyedOffCamera = true;

    /// <summary>Switched together with others, by the controllers of this number.</summary>
    public bool receiveEventsFromController;
    public int controllerId;

    private readonly EventList<object?>[] itemActions =
        [.. Enum.GetValues<ActivationEventType>().Select(static _ => new EventList<object?>())];

    private Routine? _resetVelocityRoutine;
    private bool _isGrabbed, isDeleted;
    private float _grabbedAt;

    public bool EnableInteractionWithEnemies { get; set; }

    /// <summary>The hand that holds it, or held it last.</summary>
    public EntityGrabber? EntityGrabber { get; private set; }

    public ItemCameraBehaviour? CameraBehaviour { get; set; }

    /// <summary>The volume in which one of its components has noticed something last: what snaps to the item goes there.</summary>
    public (Vector3 Position, float? Radius) TriggerDetection { get; set; }

    /// <summary>As a peer has told it last.</summary>
    public ItemOverlap? LastOverlap { get; set; }

    /// <summary>Whoever is on the list is told; content and components add themselves.</summary>
    public EventList<object?> Event(ActivationEventType type) => itemActions[(int)type];

    public void InvokeItemAction(ActivationEventType eventType, object? argument = null) => Event(eventType).Invoke(argument);

    protected override void OnCreated()
    {
        grabbableEntity ??= Get<GrabbableEntity>();
        mainRigidBody ??= Get<RigidBody>();
        itemNetwork ??= Get<ItemNetworkBehavior>();
        if (componentsList.Length == 0) componentsList = [.. Object.GetAllBelow<ItemComponent>(inactive: true)];
        for (int i = 0; i < componentsList.Length; i++) componentsList[i].localID = i;
        turning = new TurnGuard(this, isBreakable, canBreak => isBreakable = canBreak);
    }

    protected override void OnStart()
    {
        if (componentsList.Length == 0) Log.Warn("Item", $"ITEM {Object.Name} HAS NO COMPONENTS");
        if (receiveEventsFromController) After(0, () => GameManager.instance.OrNull()?.ItemControllers.AddBaseItemInController(this, controllerId, true));
    }

    protected override void OnEnabled()
    {
        if (grabbableEntity is not null) grabbableEntity.OnGrabbedEntity += Taken;
    }

    protected override void OnDisabled()
    {
        if (grabbableEntity is not null) grabbableEntity.OnGrabbedEntity -= Taken;
    }

    protected override void OnDestroyed()
    {
        RemoveFromController();
        DeleteItem();
    }

    public bool IsGrabbed() => _isGrabbed;

    public void CallDropAction()
    {
        SetIsGrabbed(false);
        InvokeItemAction(ActivationEventType.OnDrop);
    }

    public void SetIsGrabbed(bool isGrabbed)
    {
        _isGrabbed = isGrabbed;
        if (isGrabbed) StopResetVelocityRoutine();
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

    /// <summary>Told once, before or when it goes.</summary>
    public void DeleteItem()
    {
        if (isDeleted) return;
        isDeleted = true;
        InvokeItemAction(ActivationEventType.OnDestroy);
    }

    public void RemoveFromController()
    {
        if (receiveEventsFromController) GameManager.instance.OrNull()?.ItemControllers.AddBaseItemInController(this, controllerId, false);
    }

    /// <summary>Tells all items of a group that something has begun.</summary>
    public void SendBeginEventToController(int id) => GameManager.instance.OrNull()?.ItemControllers.SendEventToController(id, true);

    public string GetRealName() => realName != "" ? realName : Object.Name;

    private void Taken()
    {
        _grabbedAt = Time.Now;
        EntityGrabber = grabbableEntity!.GetCurrentEntityGrabber();
    }

    // What it stands before it breaks.

    public bool isBreakable;
    public int health = 5;

    /// <summary>Seconds after it was taken in which nothing hurts it; who holds it never does.</summary>
    public float invincibilityTimeAfterGrab = 1;

    /// <summary>Seconds for which a turn of the player makes it unbreakable.</summary>
    public float snapTurnTime = 0.5f;

    private TurnGuard? turning;
    private bool _isBroken;

    public void ReceiveDamage(int val) => ReceiveDamage(val, Damage.SourceType.Everything);
    public void ReceiveDamage(Vector3 force, int damage) => ReceiveDamage(damage, Damage.SourceType.Everything);
    public void ReceiveDamage(Damage damage) => ReceiveDamage(damage.damageValue, damage.dealerSourceType);

    public void ReceiveDamage(int damage, EffectInstance modifierData)
    {
        ReceiveDamage(damage, Damage.SourceType.Everything);
        modifierData.TakeHoldOf(this);
    }

    public void ReceiveDamage(int damage, Damage.SourceType sourceType)
    {
        if (_isBroken || turning is { IsOn: true }) return;
        if (_isGrabbed && (sourceType == Damage.SourceType.Player || Time.Now - _grabbedAt < invincibilityTimeAfterGrab)) return;
        InvokeItemAction(ActivationEventType.OnTakeDamage);
        if (!isBreakable) return;
        health -= damage;
        if (health > 0) return;
        _isBroken = true;
        BreakItem();
    }

    protected override void OnParticleHit(SceneObject other)
    {
        if (other.IsWater) Water.Wets(this);
    }

    public void BreakItem()
    {
        if (isBreakable)
        {
            InvokeItemAction(ActivationEventType.OnBreak);
            Outcries.Remark(Object);
            if (!Conduit.IsGuest) AnalyticsManager.Instance.OrNull()?.SendItemEvent(ItemEventType.Break, this);
        }
        grabbableEntity.OrNull()?.GetCurrentEntityGrabber().OrNull()?.EndGrab();
    }

    public void DestroyItem()
    {
        BreakItem();
        if (!Conduit.IsGuest) Object.Destroy();
    }

    public void SnapTurnItem() => turning?.Begin(snapTurnTime);
}
