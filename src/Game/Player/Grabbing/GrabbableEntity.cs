namespace LastOrders;

/// <summary>
/// What a hand can hold: a thing, or a part of somebody's body. Content sets what matters; colliders, grab points, views and
/// the body are otherwise taken from what hangs below the object.
/// </summary>
[Heeds(Layers.TouchPoint)]
public sealed class GrabbableEntity : Component
{
    public enum GrabbableType { Object, Body }

    /// <summary>A part of something larger, which stays where it is: only pressed, or held and turned.</summary>
    public enum Fixture { None, Pressed, Turned }

    public const string GrabPointName = "Grab Point", GrabPointLeft = "Grab Point Left", GrabPointRight = "Grab Point Right";

    private const float ReachRadius = 0.5f;

    /// <summary>Both must be on. Patrons switch the first by distance and the second while they may be dragged.</summary>
    public bool isEnabled = true, isGrabbable = true;

    public GrabbableType grabbableType;
    public Fixture fixture;
    public GrabPoints grabPoints = new();
    public bool hasObjectController;
    public ItemGrabData? itemGrabData;
    public EnemyBip? enemyBip;
    public objectController? objectController;
    public RigidBody? rigidbody;

    /// <summary>The thing at whose other end it is, where every peer has made this end for himself: friends know it only by that thing.</summary>
    public SceneObject? otherEndOf;

    /// <summary>Only colliders on the object itself count as in reach.</summary>
    public bool ignoreChild;

    /// <summary>Triggers count as in reach as well, or only they do.</summary>
    public bool allowTriggers, onlyGrabTriggers;

    public Collider[] colliders = [];

    private readonly List<Collider> inReach = [];
    private int contacts;
    private HandGestures _closeHandGesture = HandGestures.Fist;
    private Routine? _kinematicRoutine;
    private EntityGrabber? _currentEntityGrabber, _lastEntityGrabber;

    private static readonly List<GrabbableEntity> known = [];

    static GrabbableEntity() => World.OnFresh(known.Clear);

    /// <summary>All in the world, switched off or not.</summary>
    public static Listed<GrabbableEntity> Known => new(known);

    public event Action? OnGrabbedEntity, OnReleaseObject, OnReleaseEntity, OnEntityDetached, OnApplyGrab, OnTouched;
    public event Action<Contact>? OnCollisionEnterEvent, OnCollisionExitEvent;

    /// <summary>Asked when a hand opens. One that says yes, and the thing stays in it.</summary>
    public readonly List<Func<bool>> holdsOn = [];

    public GrabbableType GrabType => grabbableType;

    /// <summary>Another player, who is only pulled to his feet.</summary>
    public bool IsFriend => IsSomebody && !enemyBip.Exists();

    /// <summary>Whoever means him runs a few steps, which nobody does for a thing.</summary>
    public bool IsSomebody => grabbableType == GrabbableType.Body;
    public bool IsGrabbed { get; private set; }

    /// <summary>When a hand took it last.</summary>
    public float GrabbedAt { get; private set; }

    /// <summary>Something solid is in its way.</summary>
    public bool IsTouching => contacts > 0;

    public EntityGrabber? GetCurrentEntityGrabber() => _currentEntityGrabber;

    /// <summary>Whom it brushes feels no blow, however fast it moves.</summary>
    public bool IsHeldGently => _currentEntityGrabber.OrNull()?.GetHandPoint() is { isGentle: true };

    /// <summary>Nobody here swings or shoves it. Somebody may still be run into with it. Of what a friend does with his, he tells himself.</summary>
    public bool IsOnlyCarried =>
        _currentEntityGrabber.OrNull()?.GetHandPoint() is { isGentle: true } or { isAtRest: true } or { ownerPlayer.isNetworked: true };

    /// <summary>The hand that held it last, also after it let go.</summary>
    public EntityGrabber? GetLastEntityGrabber() => _lastEntityGrabber;

    public HandGestures GetCloseHandGesture() => _closeHandGesture;
    public IEnumerable<Collider> GetPhysicalColliders() => colliders.Where(static c => c.Exists() && !c.IsTrigger);
    public void SetIsEnabled(bool value) => isEnabled = value;
    public void SetIsGrabbable(bool value) => isGrabbable = value;

    protected override void OnCreated()
    {
        known.Add(this);
        rigidbody ??= Object.GetAbove<RigidBody>();
        if (colliders.Length == 0) colliders = [.. Object.GetAllBelow<Collider>(inactive: true)];
        grabPoints.FindBelow(Object);
        if (hasObjectController) objectController ??= Get<objectController>();
        if (highlightViews.Length == 0) highlightViews = [.. Object.GetAllBelow<View>()];
    }

    /// <summary>Eaten, spent or gone off: no hand may hold what isn't there.</summary>
    protected override void OnDisabled() => _currentEntityGrabber.OrNull()?.EndGrab();

    protected override void OnDestroyed() => known.Remove(this);

    protected override void OnStart()
    {
        if (grabbableType == GrabbableType.Object && itemGrabData is not null) _closeHandGesture = itemGrabData.defGrabGesture;
    }

    protected override void OnContactBegin(Contact contact)
    {
        contacts++;
        OnCollisionEnterEvent?.Invoke(contact);
    }

    protected override void OnContactEnd(Contact contact)
    {
        contacts--;
        OnCollisionExitEvent?.Invoke(contact);
    }

    /// <summary>However wide the hand opens.</summary>
    public bool SticksToTheHand() => holdsOn.Exists(static holds => holds());

    /// <summary>Free, allowed, and touched by a hand at this place.</summary>
    public bool CanBeGrabbed(Vector3 grabberPos)
    {
        if (!isEnabled || !isGrabbable || IsGrabbed || fixture == Fixture.Pressed) return false;
        if (hasObjectController && objectController.OrNull()?.CanBeGrabbed() == false) return false;
        Physics.OverlapSphere(grabberPos, ReachRadius, inReach, triggers: allowTriggers);
        return inReach.Exists(c => (!allowTriggers || !onlyGrabTriggers || c.IsTrigger)
            && Array.IndexOf(colliders, c) >= 0 && (!ignoreChild || c.Object == Object));
    }

    public void ApplyGrab()
    {
        IsGrabbed = true;
        RemoveHighlight();
        OnApplyGrab?.Invoke();
        _kinematicRoutine?.Stop();
        _kinematicRoutine = null;
    }

    public void Release()
    {
        OnReleaseEntity?.Invoke();
        IsGrabbed = false;
        if (grabbableType == GrabbableType.Object && itemGrabData is { kinematicAfterRelease: true } && _kinematicRoutine is null)
            _kinematicRoutine = Run(ZUPUtils.MethodAfter(() =>
            {
                SetRigidbodyIsKinematic(true);
                _kinematicRoutine = null;
            }));
        _currentEntityGrabber = null;
    }

    public void SetCurrentEntityGrabber(EntityGrabber? entityGrabber)
    {
        _currentEntityGrabber = entityGrabber;
        if (entityGrabber.Exists()) (_lastEntityGrabber, GrabbedAt) = (entityGrabber, Time.Now);
    }

    /// <summary>Some things hang in the air for good and are never let loose.</summary>
    public void SetRigidbodyIsKinematic(bool value)
    {
        if (rigidbody.Exists() && (value || itemGrabData is not { alwaysKinematic: true })) rigidbody.IsKinematic = value;
    }

    /// <summary>Of the points for this hand, the nearest to the target.</summary>
    public SceneObject? GetClosestGrabPoint(SceneObject target, PlayerHand playerHand)
    {
        SceneObject? closest = null;
        float best = float.MaxValue;
        foreach (var point in grabPoints.GetGrabPoints(playerHand))
        {
            float distance = Vector3.Distance(point.Position, target.Position);
            if (distance > best) continue;
            (closest, best) = (point, distance);
        }
        return closest;
    }

    internal void TellGrabbed() => OnGrabbedEntity?.Invoke();
    internal void TellReleased() => OnReleaseObject?.Invoke();
    internal void TellDetached() => OnEntityDetached?.Invoke();

    // It lights up while a hand could take it.

    public const string TouchPoint = "touchPoint";

    /// <summary>Of the line round it.</summary>
    public Vector4 highlightColor = new(1, 0.78f, 0.36f, 1);

    /// <summary>What lights up.</summary>
    public View[] highlightViews = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != TouchPoint || IsGrabbed || !isGrabbable) return;
        Highlight();
        OnTouched?.Invoke();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Tag == TouchPoint && !IsGrabbed) RemoveHighlight();
    }

    private static readonly Vector4 TooFar = new(0.62f, 0.75f, 0.9f, 0.25f);

    /// <param name="canBeHad">Otherwise it doesn't light up: a cold, thin line says that a hand could take it from nearer.</param>
    public void Highlight(bool canBeHad = true) => Light(canBeHad ? highlightColor : TooFar);

    public void RemoveHighlight() => Light(default);

    private void Light(Vector4 colour)
    {
        foreach (var view in highlightViews)
            if (view.Exists()) view.Highlight = colour;
    }
}

/// <summary>How a thing was at the moment it was let go.</summary>
public struct GrabbableEntityReleaseState
{
    public Vector3 position, velocity, angularVelocity;
    public Quaternion rotation;
}
