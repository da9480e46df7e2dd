namespace LastOrders;

/// <summary>
/// One ability of an item, switched on and off by its events. It gets frames and steps only while it is on. Activating it again
/// counts, and tells its listeners, again.
/// </summary>
/// <remarks>
/// An event calls the form with a target, which sees what the event is about and happens on one peer only; that one calls the form
/// with a flag, which every peer replays. Override the one that fits, and call its base.
/// </remarks>
public abstract class ItemComponent : Component
{
    /// <summary>Everything that can happen to an item. Content and peers name an event by its number: none ever moves.</summary>
    public enum ActivationEventType
    {
        OnGrab, OnDrop, OnTakeDamage, OnBreak, OnCauseDamage, OnGunTriggerStart, OnGunTriggerEnd, OnAmmoEnd, OnActivationAngleEnter,
        OnActivationAngleExit, OnCollisionTriggerEnter, OnCollisionTriggerExit, OnStart, OnShakeObjectBegin, OnCollisionEnter, OnCollisionExit,
        OnFirstTimeThreshold, OnSecondTimeThreshold, OnThirdTimeThreshold, OnShakeObjectEnd, OnTriggerActivationsEnd, OnDelayFinished,
        OnAttacherJoin, OnAttacherBreak, OnTimerReset, OnDestroy, OnMovementBegin, OnMovementEnd, OnPropertyEffectActivated,
        OnPropertyEffectDeactivated, OnPropertyInstigatorActivated, OnProgressComplete, OnEnemyFinishedEating, OnSnapBegin, OnSnapEnd,
        OnGameStart, OnGameWin, OnGameLose, OnGameReset, OnFourthTimeThreshold, OnFifthTimeThreshold, OnSixthTimeThreshold,
        OnCustomActionOne, OnCustomActionTwo, OnCustomActionThree, OnCustomActionFour, OnCustomActionFive, OnCustomActionSix,
        OnCustomActionSeven, OnCustomActionEight, OnCustomActionNine, OnCustomActionTen, OnCustomActionEleven, OnCustomActionTwelve,
        OnCustomActionThirdTeen, OnCustomActionFourTeen, OnCustomActionFifTeen, OnCustomActionSixTeen, OnCustomActionSevenTeen,
        OnCustomActionEightTeen, OnCustomActionTwenty,
    }

    public BaseItem? baseItem;

    /// <summary>What it moves and measures; unset, the body that it belongs to.</summary>
    public RigidBody? rb;

    /// <summary>Events of the item that switch it on and off. <see cref="ActivationEventType.OnStart"/> is its own first frame.</summary>
    public List<ActivationEventType> activationEventList = [], deactivationEventList = [];

    public EventList activateEvents = new(), deactivateEvents = new();

    /// <summary>How often, here and elsewhere: a peer that knows fewer has missed some.</summary>
    public int Activations, Deactivations;

    /// <summary>Its place in the item's list, by which peers name it.</summary>
    public int localID { get; internal set; }

    public bool isActivated { get; private set; }

    protected override void OnCreated()
    {
        baseItem ??= Object.GetAbove<BaseItem>();
        rb ??= Object.GetAbove<RigidBody>();
        SetComponentActivated(activationEventList.Contains(ActivationEventType.OnStart));
        if (baseItem is null) return;
        foreach (var type in activationEventList) baseItem.Event(type).Add(ActivateComponent);
        foreach (var type in deactivationEventList) baseItem.Event(type).Add(DeactivateComponent);
    }

    /// <summary>From now on it is deaf to its item.</summary>
    internal void Unbind()
    {
        if (baseItem is null) return;
        foreach (var type in activationEventList) baseItem.Event(type).Remove(ActivateComponent);
        foreach (var type in deactivationEventList) baseItem.Event(type).Remove(DeactivateComponent);
    }

    protected override void OnStart()
    {
        if (activationEventList.Contains(ActivationEventType.OnStart)) ActivateComponent();
        if (deactivationEventList.Contains(ActivationEventType.OnStart)) DeactivateComponent();
    }

    /// <summary>For whoever switches it by hand, without an event.</summary>
    public virtual void ActivateComponent() => ActivateComponent(null);

    /// <inheritdoc cref="ActivateComponent()"/>
    public virtual void DeactivateComponent() => DeactivateComponent(null);

    /// <param name="target">What the event is about: mostly a list of scene objects, or nothing.</param>
    public virtual void ActivateComponent(object? target)
    {
        if (!IsEcho()) ActivateComponent(false);
    }

    /// <inheritdoc cref="ActivateComponent(object?)"/>
    public virtual void DeactivateComponent(object? target) => DeactivateComponent(false);

    public virtual void ActivateComponent(bool fromNetwork)
    {
        Activations++;
        SetComponentActivated(true);
        activateEvents.Invoke();
        if (!fromNetwork && GameGlobeData.isNetwork) baseItem.OrNull()?.itemNetwork?.CallComponentActivateEvent(localID, Activations);
    }

    public virtual void DeactivateComponent(bool fromNetwork)
    {
        if (!isActivated) return;
        Deactivations++;
        SetComponentActivated(false);
        deactivateEvents.Invoke();
        if (!fromNetwork && GameGlobeData.isNetwork) baseItem.OrNull()?.itemNetwork?.CallComponentDeactivateEvent(localID, Deactivations);
    }

    /// <summary>Without counting or telling anybody.</summary>
    public void SetComponentActivated(bool val) => Enabled = isActivated = val;

    protected void Raise(ActivationEventType type, object? about = null) => baseItem.OrNull()?.InvokeItemAction(type, about);

    /// <summary>Tells the other peers what has come in or gone.</summary>
    protected void SendOverlap(SceneObject target, bool onEnter)
    {
        if (!GameGlobeData.isNetwork || baseItem.OrNull() is not { itemNetwork: { } network } item) return;
        var thing = item.Object;
        network.SendItemTriggerOverlap(new(localID, target, onEnter, target.Position, target.Rotation, thing.Position, thing.Rotation));
    }

    /// <summary>One of so many looks. A guest waits for his host's word.</summary>
    protected void DrawLot(int count, IDrawsLots shown)
    {
        if (count == 0) return;
        var company = count > 1 && baseItem.OrNull()?.itemNetwork is { IsShared: true } network ? network : null;
        if (company is not null && Conduit.IsGuest) return;
        int lot = Whim.Range(0, count);
        shown.ShowDrawn(lot);
        company?.TellDrawn(lot);
    }

    /// <summary>Whoever has come later finds it on. What it set off has happened by then.</summary>
    internal virtual void FindOn() => ActivateComponent(true);

    // A clock runs out, a ball bounces: each peer sees it for himself, and hears of it from the others as well, sooner or later than that.

    private const float EchoLasts = 0.25f; // seconds

    private float toldAt;
    private int told;

    /// <summary>Another peer has switched it on for the so-manieth time.</summary>
    internal void ActivateAsTold(int activationNumber)
    {
        ActivateComponent(true);
        Activations = activationNumber;
        (told, toldAt) = (Time.Now - toldAt < EchoLasts ? told + 1 : 1, Time.Now);
    }

    /// <summary>The event for which it is on already, because somebody else was quicker to tell.</summary>
    private bool IsEcho()
    {
        if (told == 0 || !isActivated || Time.Now - toldAt >= EchoLasts) return false;
        told--;
        return true;
    }

    // What an event is about.

    protected static IReadOnlyList<SceneObject> Objects(object? target) => target as IReadOnlyList<SceneObject> ?? [];

    /// <summary>Of the first that has one; a part knows whose it is.</summary>
    protected static T? GetFromActivationTarget<T>(object? target) where T : class =>
        Objects(target).Select(static o => o.GetAbove<T>()).FirstOrDefault(static found => found is not null);

    protected static EnemyBip? GetEnemyBipFromActivationTarget(object? target) =>
        Objects(target).Select(EnemyOf).FirstOrDefault(static enemy => enemy is not null);

    /// <summary>A patron, or somebody with an agent.</summary>
    protected static Bipedal? GetVictimFromActivationTarget(object? target) =>
        GetEnemyBipFromActivationTarget(target) ?? GetFromActivationTarget<CWRigidBody>(target)?.ownerBipedal as AIBip as Bipedal;

    protected static PlayerBip? GetPlayerFromActivationTarget(object? target) =>
        GetFromActivationTarget<CWRigidBody>(target)?.ownerBipedal as PlayerBip
        ?? Objects(target).Select(static o => o.GetBelow<PlayerBip>()).FirstOrDefault(static player => player is not null);

    /// <summary>A limb knows whose it is, and so does the hull of somebody half asleep.</summary>
    private static EnemyBip? EnemyOf(SceneObject thing) =>
        thing.Get<EnemyBip>() ?? thing.Get<DisabledCharacterCollision>()?.bip
            ?? thing.GetAbove<CWRigidBody>()?.ownerBipedal as EnemyBip ?? thing.Get<GrabbableEntity>()?.enemyBip ?? thing.GetBelow<EnemyBip>();
}
