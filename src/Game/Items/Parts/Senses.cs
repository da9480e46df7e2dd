using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Tells when the item touches something, and when it lets go of it.</summary>
public sealed class CollisionDetectionComponent : ItemComponent
{
    /// <summary>A mask; 0 lets everything count.</summary>
    public uint collisionLayers;

    public string[] tags = [];
    public bool ignoreTag;
    public ItemComponentTargetFilter? targetingFilter;

    /// <summary>Units a second, of the item or of what it meets.</summary>
    public float minimumCollisionVelocity;
    public float maximumCollisionVelocity = float.PositiveInfinity;
    public bool useVelocityOfColliderAgent;

    /// <summary>Everybody counts once.</summary>
    public bool onlyActivateOncePerRigidbody;

    public ActivationEventType? customActivationEventTypeOnEnter;
    public bool sendNetworkEvents;

    /// <summary>Otherwise only those below hear of it, and the item has no event.</summary>
    public bool invokeActionEvents = true;
    public EventList CallOnCollision = new();

    /// <summary>What it tells of now is the end of a touch. Whoever counts knocks counts one.</summary>
    public bool IsParting { get; private set; }

    /// <summary>Parts of the same thing don't count.</summary>
    public bool ignoreSameRoot = true;

    private readonly HashSet<RigidBody> rigidbodyIgnoreList = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        if (sendNetworkEvents && baseItem?.itemNetwork is { } network) network.onOverlapFromNetwork += Replay;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (baseItem is not null) baseItem.EnableInteractionWithEnemies = true;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (HasRightSpeed(contact)) Meet(contact.OtherObject, contact.OtherBody, OnCollisionEnter, false);
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (HasRightSpeed(contact)) Meet(contact.OtherObject, contact.OtherBody, OnCollisionExit, false);
    }

    private bool HasRightSpeed(Contact contact)
    {
        // What draws a copy to its place isn't a kick: whoever speaks for him feels how hard he treads, and tells.
        if (useVelocityOfColliderAgent && contact.OtherBody?.Get<CWRigidBody>()?.ownerBipedal is { isNetworked: true }) return false;
        float speed = useVelocityOfColliderAgent ? contact.OtherBody?.VelocityBeforeStep.Length() ?? -1 : rb.OrNull()?.VelocityBeforeStep.Length() ?? 0;
        return speed >= minimumCollisionVelocity && speed <= maximumCollisionVelocity;
    }

    private void Replay(ItemOverlap told)
    {
        if (told.Id != localID || !told.Target.Exists()) return;
        baseItem!.LastOverlap = told;
        Meet(told.Target, told.Target.Get<RigidBody>(), told.Enter ? OnCollisionEnter : OnCollisionExit, true);
    }

    private void Meet(SceneObject other, RigidBody? body, ActivationEventType what, bool fromNetwork)
    {
        if (!isActivated || (ignoreSameRoot && other.Root == Object.Root)) return;
        if (body is not null && rigidbodyIgnoreList.Contains(body)) return;
        if (collisionLayers != 0 && !ZUPUtils.InLayerMask(other, collisionLayers)) return;
        if (tags.Length > 0 && tags.Contains(other.Tag) == ignoreTag) return;
        if (targetingFilter is not null && targetingFilter.FilterTarget(other) is null) return;

        IsParting = what == OnCollisionExit;
        CallOnCollision.Invoke();
        SceneObject[] about = [other];
        if (what == OnCollisionEnter && customActivationEventTypeOnEnter is { } custom) Raise(custom, about);
        if (onlyActivateOncePerRigidbody && body is not null) rigidbodyIgnoreList.Add(body);
        if (invokeActionEvents) Raise(what, about);
        if (sendNetworkEvents && !fromNetwork) SendOverlap(other, what == OnCollisionEnter);
    }
}

/// <summary>Whoever touches this sets a whole group of items going.</summary>
public sealed class OnCollisionEventController : Component
{
    /// <summary>Of the group's controller.</summary>
    public int id;

    public uint layerMask = Layers.Mask(Layers.PropsLayer);

    protected override void OnContactBegin(Contact contact) => Tell(contact, onBegin: true);
    protected override void OnContactEnd(Contact contact) => Tell(contact, onBegin: false);

    private void Tell(Contact contact, bool onBegin)
    {
        if (ZUPUtils.InLayerMask(contact.OtherObject, layerMask)) GameManager.instance.OrNull()?.ItemControllers.SendEventToController(id, onBegin);
    }
}

/// <summary>Tells when somebody begins to shake the item, and when he stops.</summary>
public sealed class ShakeDetectionComponent : ItemComponent
{
    private const float Earnest = 1; // units a second

    /// <summary>So often it must turn round, looked at every so many seconds.</summary>
    public int shakeAmount = 3;
    public float thresholdInSeconds = 0.1f;

    private Routine? _shakingDetectionRoutine;
    private bool _lastShaking;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (_shakingDetectionRoutine is not { IsDone: false } && Object.IsActive) _shakingDetectionRoutine = Run(Watch());
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        _shakingDetectionRoutine?.Stop();
    }

    private IEnumerator<Wait> Watch()
    {
        int count = 0;
        var (place, way) = (Object.Position, Vector3.Zero);
        while (true)
        {
            var moved = Object.Position - place;
            var now = moved.LengthSquared() > 0 ? Vector3.Normalize(moved) : Vector3.Zero;
            bool turned = Vector3.Dot(now, way) < 0 && rb.OrNull()?.Velocity.Length() > Earnest;
            (place, way) = (Object.Position, now);
            count = Math.Clamp(count + (turned ? 1 : -1), 0, 2 * shakeAmount);
            bool isShaking = count >= shakeAmount;
            if (isShaking != _lastShaking)
            {
                _lastShaking = isShaking;
                count = isShaking ? 2 * shakeAmount : 0;
                Raise(isShaking ? OnShakeObjectBegin : OnShakeObjectEnd);
            }
            yield return Wait.Seconds(thresholdInSeconds);
        }
    }
}

/// <summary>Tells when the item is tilted out of a cone around one of the world's axes, and when it comes back.</summary>
public sealed class AngleDetectorComponent : ItemComponent
{
    public enum RotationAxis { X, Y, Z }

    /// <summary>Degrees from one side of the cone to the other, and by which it leans away from the axis.</summary>
    public float detectionRange = 90, angleOrigin = 1;

    public RotationAxis currentAxis;

    private ActivationEventType? currentEvent;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        Look();
    }

    protected override void OnFrame() => Look();

    private void Look()
    {
        var (own, world, leansAbout) = currentAxis switch
        {
            RotationAxis.X => (Object.Right, Vector3.UnitX, Vector3.UnitZ),
            RotationAxis.Y => (Object.Up, Vector3.UnitY, Vector3.UnitX),
            _ => (Object.Forward, Vector3.UnitZ, Vector3.UnitY),
        };
        var middle = Vector3.Transform(world, Rotations.Around(leansAbout, angleOrigin));
        bool isInside = Vector3.Dot(own, middle) > MathF.Cos(float.DegreesToRadians(detectionRange / 2));
        var now = isInside ? OnActivationAngleEnter : OnActivationAngleExit;
        if (now == currentEvent) return;
        currentEvent = now;
        Raise(now);
    }
}

/// <summary>Looks along a ray while it is on, and tells when something comes into it or leaves it.</summary>
public sealed class RaycastComponent : ItemComponent
{
    /// <summary>It looks along an axis of this object, or of the world; unset, its own.</summary>
    public SceneObject? origin;
    public Vector3 direction = Vector3.UnitZ;
    public bool useWorldDirection;

    public float maxDistance;
    public uint layerMask = Physics.AllLayers;
    public bool triggers;

    /// <summary>Only what never moves counts.</summary>
    public bool ignoreRigidBodyObjects;

    public EventList onHitBegin = new(), onHitEnd = new();

    public RayHit hit { get; private set; }

    public bool IsHitting
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            (value ? onHitBegin : onHitEnd).Invoke();
        }
    }

    protected override void OnFrame() => CastRay();

    public void CastRay()
    {
        var from = origin.OrNull() ?? Object;
        bool met = Physics.Ray(from.Position, useWorldDirection ? direction : Vector3.Transform(direction, from.Rotation), maxDistance, out var found,
            layerMask, triggers);
        hit = found;
        IsHitting = met && !(ignoreRigidBodyObjects && found.Collider.Body is not null);
    }
}

/// <summary>Tells when the item sets off, and when it has come to rest.</summary>
public sealed class MovementComponent : ItemComponent
{
    /// <summary>Units a second above which it moves, and below which it rests.</summary>
    public float forceBegin = 10, forceEnd = 3;

    /// <summary>Seconds after one start in which there is no other.</summary>
    public float minimumTimeBetweenActivations;

    private float quietUntil;
    private bool _movementBegin, _movementEnd;

    protected override void OnFrame()
    {
        if (!rb.Exists()) return;
        float speed = rb.Velocity.Length();
        bool began = !_movementBegin && speed > forceBegin, ended = !_movementEnd && speed < forceEnd;
        (_movementBegin, _movementEnd) = (speed > forceBegin, speed < forceEnd);
        if (began && Time.Now >= quietUntil)
        {
            quietUntil = Time.Now + minimumTimeBetweenActivations;
            Raise(OnMovementBegin);
        }
        if (ended) Raise(OnMovementEnd);
    }
}

/// <summary>A button for the fist: pressed once, when a hand closes on it while nobody holds the item. Friends press in their own game.</summary>
public sealed class HandPressComponent : ItemComponent
{
    public EventList onSinglePress = new();

    private readonly List<EntityGrabber> _entityGrabbers = [];

    /// <summary>Whether it is pressed, here or, if something passes that on, at another peer.</summary>
    public bool IsPressed { get; set; }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.GetAbove<EntityGrabber>() is { } hand && !_entityGrabbers.Contains(hand)) _entityGrabbers.Add(hand);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.GetAbove<EntityGrabber>() is { } hand) _entityGrabbers.Remove(hand);
    }

    protected override void OnFrame()
    {
        if (baseItem?.grabbableEntity is not { IsGrabbed: true }
            && _entityGrabbers.Exists(static hand => hand.Exists() && hand is { IsHandClosed: true, playerBip.isNetworked: false })) Press();
    }

    public void Press()
    {
        if (IsPressed) return;
        IsPressed = true;
        onSinglePress.Invoke();
    }
}

/// <summary>Each time it is switched on, whoever holds the item presses the next of its buttons. Friends hear of that button.</summary>
public sealed class ThumbComponent : ItemComponent
{
    public HandPressComponent[] buttons = [];

    public override void ActivateComponent(object? target)
    {
        if (baseItem?.grabbableEntity?.GetCurrentEntityGrabber() is { playerBip.isNetworked: false })
            Array.Find(buttons, static button => !button.IsPressed)?.Press();
    }
}
