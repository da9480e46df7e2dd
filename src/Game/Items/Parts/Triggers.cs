using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Notices what comes into the trigger on its own object, and what leaves it.</summary>
public sealed class NewTriggerDetectionComponent : ItemComponent
{
    [Flags] public enum DetectionType { None = 0, Enter = 1, Exit = 2 }

    public DetectionType detectionType = DetectionType.Enter | DetectionType.Exit;
    public ActivationEventType onCollisionTriggerEnter = OnCollisionTriggerEnter, onCollisionTriggerExit = OnCollisionTriggerExit;

    /// <summary>So many are followed at once, and so many noticed in its whole life; 0 for ever.</summary>
    public int collidersSize = 1, maxActivations = 1;

    /// <summary>Raised as well when it has noticed the last.</summary>
    public ActivationEventType? customActivationEventTypeOnEnter;

    /// <summary>Other triggers count, too.</summary>
    public bool intersectWithTriggers;

    /// <summary>A mask; 0 lets everything in.</summary>
    public uint layers { get; init; }

    protected override uint Heeded => layers == 0 ? Physics.AllLayers : layers;

    /// <summary>Only what has one of these tags, or, with <see cref="ignoreTag"/>, only what has none.</summary>
    public string[] tags = [];
    public bool ignoreTag;

    /// <summary>Only what is made of one of these.</summary>
    public Surface[] physicMaterials = [];

    public ItemComponentTargetFilter? filter;

    /// <summary>Bodies that don't count, whatever else is true of them; and those of friends.</summary>
    public uint rbIgnorelayers;
    public string[] rbIgnoreTags = [];
    public bool IgnoreRemotePlayers;

    /// <summary>Not what hangs on the same thing; only what a hand can take, or only what none can; only what moves.</summary>
    public bool ignoreSameRoot = true, onlyGrabbableEntities, ignoreGrabbableEntities, useOnlyRigidBodyCollsion;

    /// <summary>The item hears of who comes and goes, not only whoever listens to <see cref="manualEvent"/>.</summary>
    public bool sendItemEventMessages = true;

    /// <summary>Tells the other peers, who then notice the same.</summary>
    public bool sendNetworkEvents;

    /// <summary>What a hand holds there counts once it has let go.</summary>
    public bool waitsForHands;

    /// <summary>Where nobody sees the item, nothing happens.</summary>
    public bool requireVisibilityForLocalActivation;

    /// <summary>The collider is on only as long as this is.</summary>
    public bool enableColliderWithActivation = true;

    /// <summary>Called with what has come in, and with what has left.</summary>
    public EventList<SceneObject> manualEvent = new(), manualExitEvent = new();

    /// <summary>A friend has noticed something that isn't here.</summary>
    public EventList fromNetworkScenario = new();

    private readonly List<Collider> _intersectingColliders = [];
    private int _currentActivations;
    private Collider? own;

    public bool HasActivationsLeft => maxActivations == 0 || _currentActivations < maxActivations;

    protected override void OnCreated()
    {
        own = Get<Collider>();
        base.OnCreated();
        SwitchCollider(isActivated);
        if (sendNetworkEvents && baseItem?.itemNetwork is { } network) network.onOverlapFromNetwork += Replay;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork) return;
        if (!HasActivationsLeft)
        {
            Enabled = false;
            return;
        }
        SwitchCollider(true);
        base.ActivateComponent(false);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        SwitchCollider(false);
    }

    private void SwitchCollider(bool on)
    {
        if (own is not null && enableColliderWithActivation) own.Enabled = on;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!isActivated || !HasActivationsLeft || !Accepts(other) || (waitsForHands && IsInHand(other))) return;
        _intersectingColliders.RemoveAll(HasGone);
        if (_intersectingColliders.Count >= collidersSize || _intersectingColliders.Contains(other)) return;
        _intersectingColliders.Add(other);
        if (!detectionType.HasFlag(DetectionType.Enter) || (requireVisibilityForLocalActivation && baseItem?.CameraBehaviour is { IsVisible: false })) return;
        Notice(other.Object, fromNetwork: false);
        _currentActivations++;
        if (HasActivationsLeft) return;
        Raise(OnTriggerActivationsEnd);
        if (customActivationEventTypeOnEnter is { } last) Raise(last);
        DeactivateComponent();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (!_intersectingColliders.Remove(other) || !HasActivationsLeft || !detectionType.HasFlag(DetectionType.Exit)) return;
        if (sendItemEventMessages) Raise(onCollisionTriggerExit, new[] { other.Object });
        manualExitEvent.Invoke(other.Object);
    }

    private bool IsInHand(Collider other)
    {
        if (other.Body?.Get<GrabbableEntity>() is not { IsGrabbed: true } grip) return false;
        grip.OnReleaseEntity += LookAgain;
        return true;

        void LookAgain()
        {
            grip.OnReleaseEntity -= LookAgain;
            if (this.Exists()) After(0, () => { if (other.Exists() && IntersectingWithTriggerCollider(other)) OnTriggerEnter(other); });
        }
    }

    public bool IntersectingWithTriggerCollider(Collider col) => own.Exists() && own.IsRunning && col.IsRunning && own.Bounds.Overlaps(col.Bounds);

    /// <summary>Nobody tells of what was destroyed inside.</summary>
    private bool HasGone(Collider inside) => !inside.Exists() || !IntersectingWithTriggerCollider(inside);

    private void Notice(SceneObject thing, bool fromNetwork)
    {
        if (own is not null && baseItem is not null)
            baseItem.TriggerDetection = (own.Bounds.Center, own is SphereCollider ball ? ball.Radius * Object.Scale.X : null);
        if (!fromNetwork && sendNetworkEvents) SendOverlap(thing, onEnter: true);
        if (sendItemEventMessages) Raise(onCollisionTriggerEnter, new[] { thing });
        manualEvent.Invoke(thing);
    }

    private void Replay(ItemOverlap told)
    {
        if (told.Id != localID) return;
        baseItem!.LastOverlap = told;
        if (told.Target.Exists()) Notice(told.Target, fromNetwork: true);
        else fromNetworkScenario.Invoke();
    }

    private bool Accepts(Collider other)
    {
        var thing = other.Object;
        if ((other.IsTrigger && !intersectWithTriggers) || (layers != 0 && !ZUPUtils.InLayerMask(thing, layers))) return false;
        if (useOnlyRigidBodyCollsion && other.Body is null) return false;
        if (ignoreSameRoot && thing.Root == Object.Root) return false;
        if (other.Body is not null && (ZUPUtils.InLayerMask(thing, rbIgnorelayers) || rbIgnoreTags.Contains(thing.Tag))) return false;
        if (IgnoreRemotePlayers && other.Body?.Get<CWRigidBody>()?.ownerBipedal is PlayerBip { isNetworked: true }) return false;
        bool isGrabbable = other.Body?.Get<GrabbableEntity>() is not null;
        if (isGrabbable ? ignoreGrabbableEntities : onlyGrabbableEntities) return false;
        if (tags.Length > 0) return tags.Contains(thing.Tag) != ignoreTag;
        if (physicMaterials.Length > 0 && !physicMaterials.Contains(other.Surface)) return false;
        return filter is null || filter.FilterTarget(thing) is not null;
    }
}

/// <summary>
/// Feels in a ball or a box around itself, in every step, for a few things at a time. It needs no collider; where there is one, take
/// <see cref="NewTriggerDetectionComponent"/>, which costs nothing while nothing comes.
/// </summary>
public sealed class DeprecatedTriggerDetectionComponent : ItemComponent
{
    private const int MostAtOnce = 5;

    public float triggerRadius = 1;

    /// <summary>Full size of a box along the world's axes; unset, it is a ball.</summary>
    public Vector3? triggerSize;

    public uint collisionMask;
    public string tagToIgnore = "";
    public Surface? physicMaterialToIgnore;

    /// <inheritdoc cref="NewTriggerDetectionComponent.IgnoreRemotePlayers"/>
    public bool IgnoreRemotePlayers;

    /// <summary>Called with each that it has found.</summary>
    public EventList<SceneObject> manualEvent = new();

    /// <inheritdoc cref="NewTriggerDetectionComponent.sendItemEventMessages"/>
    public bool sendItemEventMessages = true;

    /// <inheritdoc cref="NewTriggerDetectionComponent.sendNetworkEvents"/>
    public bool sendNetworkEvents;

    /// <summary>Units a second; what has no body is never too slow.</summary>
    public float minimumVelocityToDetect;

    /// <summary>So many may be inside together; then it is blocked until all, or enough of them, have left.</summary>
    public int maxTriggerOverlaps = 1;
    public bool waitUntilNoOverlapsForReset = true;

    /// <summary>In its whole life; 0 for ever.</summary>
    public int maxActivations;

    /// <summary>Seconds after each in which it feels nothing.</summary>
    public float timeBetweenTriggerDetections;

    private readonly List<Collider> found = [];
    private readonly HashSet<SceneObject> here = [], inside = [];
    private readonly SceneObject[] passed = new SceneObject[1];
    private readonly Predicate<SceneObject> hasLeft;
    private int detections;
    private float deadUntil;
    private bool isBlocked;

    public DeprecatedTriggerDetectionComponent() => hasLeft = thing => !here.Contains(thing);

    public bool HasActivationsLeft => maxActivations == 0 || detections < maxActivations;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (sendNetworkEvents && baseItem?.itemNetwork is { } network) network.onOverlapFromNetwork += Replay;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork) return;    // each peer feels for itself
        if (!isActivated) Forget();
        if (HasActivationsLeft) base.ActivateComponent(false);
        else Enabled = false;
    }

    /// <summary>Nobody has watched since whom it has found before: who is there now is found again.</summary>
    private void Forget()
    {
        inside.Clear();
        isBlocked = false;
    }

    protected override void OnStep()
    {
        if (!HasActivationsLeft || Time.Now < deadUntil) return;
        if (baseItem is not null) baseItem.TriggerDetection = (Object.Position, triggerSize is null ? triggerRadius : null);
        if (triggerSize is { } size) Physics.OverlapBox(Object.Position, size / 2, Quaternion.Identity, found, collisionMask);
        else Physics.OverlapSphere(Object.Position, triggerRadius, found, collisionMask);
        here.Clear();
        for (int i = 0; i < Math.Min(found.Count, MostAtOnce); i++)
            if (!IsIgnored(found[i])) here.Add(found[i].Object);
        if (isBlocked) isBlocked = waitUntilNoOverlapsForReset ? found.Count > 0 : found.Count >= maxTriggerOverlaps;
        if (isBlocked) return;
        Enter();
        if (inside.RemoveWhere(hasLeft) > 0 && inside.Count == 0 && sendItemEventMessages) Raise(OnCollisionTriggerExit);
        isBlocked = inside.Count >= maxTriggerOverlaps;
    }

    private void Enter()
    {
        foreach (var thing in here)
        {
            if (inside.Count >= maxTriggerOverlaps || !HasActivationsLeft) return;
            if (!inside.Add(thing)) continue;
            detections++;
            deadUntil = Time.Now + timeBetweenTriggerDetections;
            Tell(thing);
            if (sendNetworkEvents) SendOverlap(thing, onEnter: true);
            if (HasActivationsLeft) continue;
            Raise(OnTriggerActivationsEnd);
            DeactivateComponent();
        }
    }

    private void Tell(SceneObject thing)
    {
        passed[0] = thing;
        if (sendItemEventMessages) Raise(OnCollisionTriggerEnter, passed);
        manualEvent.Invoke(thing);
    }

    private void Replay(ItemOverlap told)
    {
        if (told.Id != localID || !told.Target.Exists()) return;
        baseItem!.LastOverlap = told;
        var whole = baseItem.Object;
        var turn = told.ItemRotation * Quaternion.Conjugate(whole.Rotation);
        baseItem.TriggerDetection = (told.ItemPosition + Vector3.Transform(Object.Position - whole.Position, turn), triggerSize is null ? triggerRadius : null);
        Tell(told.Target);
    }

    private bool IsIgnored(Collider collider) =>
        collider.Object == Object || collider.Object == Object.Parent || (tagToIgnore != "" && collider.Object.Tag == tagToIgnore)
        || collider.Surface == physicMaterialToIgnore || collider.Body?.Velocity.Length() < minimumVelocityToDetect
        || IgnoreRemotePlayers && collider.Body?.Get<CWRigidBody>()?.ownerBipedal is PlayerBip { isNetworked: true };
}

/// <summary>Decides what counts as a target, for whichever component asks. Every test that is set must be passed.</summary>
public sealed class ItemComponentTargetFilter : Component
{
    public string[] targetableTags = [], nonTargetableTags = [];

    /// <summary>Masks; 0 tests nothing.</summary>
    public uint targetableLayers, nonTargetableLayers;

    /// <summary>Whatever is called like one of these.</summary>
    public string[] names = [];

    /// <summary>Of patrons, only the head or the hip.</summary>
    public BodyPartType? targetableBodyParts;

    /// <summary>Of things, only those with this property.</summary>
    public BaseItemProperty? requiredProperty;

    /// <returns>The candidate, or nothing.</returns>
    public SceneObject? FilterTarget(SceneObject? candidate) => candidate is not null && Passes(candidate) ? candidate : null;

    private bool Passes(SceneObject thing) =>
        (targetableTags.Length == 0 || targetableTags.Contains(thing.Tag)) && !nonTargetableTags.Contains(thing.Tag)
        && (targetableLayers == 0 || ZUPUtils.InLayerMask(thing, targetableLayers)) && !ZUPUtils.InLayerMask(thing, nonTargetableLayers)
        && (names.Length == 0 || names.Contains(thing.Name))
        && (targetableBodyParts is not { } part || thing.Layer != Layers.EnemyRole || IsPart(thing.Get<CWRigidBody>(), part))
        && (requiredProperty is not { } property || thing.Layer != Layers.PropsLayer || thing.GetAbove<IItem>()?.properties.Contains(property) == true);

    private static bool IsPart(CWRigidBody? segment, BodyPartType wanted) => segment?.ownerBipedal?.controller is { } body && wanted switch
    {
        BodyPartType.Head => segment == body.head,
        BodyPartType.Hip => segment == body.belly,
        _ => false,
    };
}
