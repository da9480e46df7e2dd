namespace LastOrders;

/// <summary>
/// One hand that can take hold of things and people. It knows what is near, closes on the nearest, and pulls it along by a joint.
/// </summary>
public sealed partial class EntityGrabber : Component
{
    public const HandGestures DefaultOpenHandGestures = HandGestures.None, DefaultCloseHandGestures = HandGestures.Fist;

    public PlayerHand playerHand;
    public PlayerBip? playerBip;
    public HandPoint? handPoint;
    public EntityGrabber? otherHandEntityGrabber;

    /// <summary>The other hand holds it, and this one lies on it, too.</summary>
    public GrabbableEntity? helpsWith;

    private GrabbableEntity? _currentGrabbableEntity, _lastGrabbableEntity;

    /// <summary>The tracked point that its own body reaches for with this hand.</summary>
    private PlayerControllerNetwork? _playerControllerNetworkPoint =>
        IsLeft ? playerBip.OrNull()?.playerLeftHandController : playerBip.OrNull()?.playerRightHandController;

    private IGrabbable? _objectControllerIGrabbable;

    /// <summary>The hand closed on nothing; opened; began and ended a grab.</summary>
    public event Action? OnCloseHandAction, OnOpenHandAction, OnStartGrabAction, OnEndGrabAction;

    /// <summary>What it holds went off: 1 is a shot.</summary>
    public event Action<float>? Recoiled;

    /// <summary>What this hand holds has clicked, and nothing came.</summary>
    public event Action? Clicked;

    /// <summary>It uses what it holds.</summary>
    public bool IsTriggerDown { get; private set; }

    public bool IsLeft => playerHand == PlayerHand.LeftHand;
    public HandPoint? GetHandPoint() => handPoint;
    public GrabbableEntity? GetCurrentGrabbableEntity() => _currentGrabbableEntity.OrNull();
    public GrabbableEntity? GetLastGrabbableEntity() => _lastGrabbableEntity.OrNull();
    public PlayerControllerNetwork? GetPlayerControllerNetworkPoint() => _playerControllerNetworkPoint;

    /// <summary>Other peers are told when it opens; some things ask it to keep silent while it holds them.</summary>
    public bool _sendNetworkEvent { get; private set; } = true;

    public void SetSendNetworkEvent(bool value) => _sendNetworkEvent = value;

    /// <summary>The hand has something that keeps it from taking more.</summary>
    public bool IsAttached() =>
        GetCurrentGrabbableEntity() is { itemGrabData.useJoint: false } || _grabJoint?.GetAttachedConnectedBody() is not null;

    protected override void OnCreated() => Object.Tag = "playerTrunk";

    protected override void OnStart()
    {
        BuildGrabJoint();
        ShowHandCollider(closed: false);
    }

    protected override void OnFrame()
    {
        FindNearest();
        MeasureVelocity();
    }

    /// <summary>The grip went down: takes what is nearest, and closes anyway.</summary>
    public void CloseHand()
    {
        TryStartGrab();
        Clench();
    }

    /// <summary>Closes on what it has, or on nothing.</summary>
    public void Clench()
    {
        if (GetCurrentGrabbableEntity() is null) OnCloseHandAction?.Invoke();
        if (Told is { } told) HandDeeds.SendCloseHand(told);
        OnGrabbableInputDown();
    }

    /// <summary>
    /// Played together, the others are told what the local player's hands do, and their copies do the same. They hear of the hand
    /// before they hear of the thing: else it would do everything twice.
    /// </summary>
    private PlayerControllerNetwork? Told => GameGlobeData.isNetwork && playerBip is { isNetworked: false } ? _playerControllerNetworkPoint.OrNull() : null;

    /// <summary>Closes without taking anything.</summary>
    public void OnGrabbableInputDown()
    {
        ApplyCloseHandDependencies();
        _objectControllerIGrabbable.OrNull()?.OnGrabDown();
    }

    public void OnTriggerInputDown()
    {
        IsTriggerDown = true;
        if (Told is { } told) HandDeeds.SendTriggerHandInput(told, true);
        _objectControllerIGrabbable.OrNull()?.OnTriggerDown();
        if (GetCurrentGrabbableEntity()?.itemGrabData?.use is not (ItemUse.Strike or ItemUse.Carry)) Report(ItemEventType.Use, _objectControllerIGrabbable);
    }

    public void OnTriggerInputUp()
    {
        IsTriggerDown = false;
        if (Told is { } told) HandDeeds.SendTriggerHandInput(told, false);
        _objectControllerIGrabbable.OrNull()?.OnTriggerUp();
    }

    private void TryStartGrab()
    {
        if (!_touchedObject.Exists()) return;
        if (GameManager.instance.Exists()) GameManager.instance.networkState = "self";
        if (playerBip.OrNull()?.isFallDown == true) return;
        var entity = _touchedObject.Layer == Layers.EnemyRole
            ? _touchedObject.Get<GrabbableEntity>() : _touchedObject.GetAbove<GrabbableEntity>();
        if (entity is null || !CanGrabEntity(entity) || IsAttached() || entity.IsGrabbed) return;
        StartGrab(entity);
    }

    /// <summary>A hand that drags somebody leaves the other one free for simple things only.</summary>
    private bool CanGrabEntity(GrabbableEntity entity)
    {
        if (!entity.CanBeGrabbed(Object.Position)) return false;
        if (entity.objectController.OrNull() is not { } prop) return true;
        return !prop.isGrabbed && otherHandEntityGrabber.OrNull()?.GetCurrentGrabbableEntity()?.GrabType != GrabbableEntity.GrabbableType.Body;
    }

    public void Recoil(float strength) => Recoiled?.Invoke(strength);
    public void Click() => Clicked?.Invoke();

    /// <summary>Takes it wherever it is, and lets go of what the hand held before.</summary>
    public void StartGrab(GrabbableEntity target)
    {
        if (GetCurrentGrabbableEntity() == target) return;
        // What the host puts into a guest's hand, the host tells.
        bool isTold = GameGlobeData.isNetwork && target.fixture == GrabbableEntity.Fixture.None && (Conduit.IsHost || playerBip is { isNetworked: false });
        if (isTold && _playerControllerNetworkPoint.OrNull() is { } hand)
            HandDeeds.SendStartGrabEntity(hand, target);
        Hold(target);
    }

    /// <summary>Without telling anybody: the others know.</summary>
    public void Hold(GrabbableEntity target)
    {
        TryEndGrab();
        hung = target.GrabType == GrabbableEntity.GrabbableType.Object && (target.Object.Has<FixedJoint>() || target.rigidbody is { IsKinematic: true });
        OnStartGrabAction?.Invoke();
        ReenableHandObjectCollider();
        CallIgnoreCollisionWithEntity(target, true);
        _currentGrabbableEntity = target;
        target.SetCurrentEntityGrabber(this);
        if (playerBip.OrNull() is { } body && body.IsHoldingSomethingOnBothHands()) Run(body.IgnoreHoldingObjectsCollision());

        if (playerBip is { isNetworked: true }) PassNeighbours(target);
        if (target.GrabType == GrabbableEntity.GrabbableType.Body) GrabEnemy(target);
        else GrabThing(target);
        CreateGrabJoint(target);
    }

    private void GrabThing(GrabbableEntity thing)
    {
        _objectControllerIGrabbable = thing.hasObjectController ? thing.objectController as IGrabbable : thing.Get<IGrabbable>();
        if (_objectControllerIGrabbable is { } held)
        {
            held.SetEntityGrabber(this);
            held.setIsGrabbed(true);
            held.EnableHit(true);
            held.EnableExplode();
            thing.SetRigidbodyIsKinematic(false);
        }
        thing.TellGrabbed();
        Report(ItemEventType.Grab, _objectControllerIGrabbable);
    }

    /// <summary>Counts what the hands of the player at this computer do, not those of his friends.</summary>
    private void Report(ItemEventType what, IGrabbable? thing)
    {
        if (playerBip is { isNetworked: false } && thing.OrNull() is IItem item) AnalyticsManager.Instance.OrNull()?.SendItemEvent(what, item);
    }

    // How the hand looks and feels: open, or closed on what it holds.

    private HandGestures _currentOpenHandGestures = DefaultOpenHandGestures;

    public bool IsHandClosed { get; private set; }

    /// <summary>What it shows when it has no phone to show or to point at.</summary>
    public HandGestures Gesture =>
        !IsHandClosed ? _currentOpenHandGestures : GetCurrentGrabbableEntity()?.GetCloseHandGesture() ?? DefaultCloseHandGestures;

    private void ApplyCloseHandDependencies()
    {
        if (IsHandClosed || playerBip.OrNull()?.isFallDown == true) return;
        IsHandClosed = true;
        if (playerBip.OrNull()?.isPhoneVisible == true) return;
        ShowHandCollider(closed: true);
        playerBip.OrNull()?.SetHandGesture(playerHand, Gesture, true);
    }

    private void ApplyOpenHandDependencies()
    {
        if (!IsHandClosed) return;
        IsHandClosed = false;
        if (playerBip.OrNull()?.getTouchCollider(playerHand) is { } finger) finger.Enabled = true;
        ApplyOpenHandGesture();
    }

    /// <summary>What this hand shows from now on when it is open.</summary>
    public void SetOpenHandGesture(HandGestures gesture)
    {
        _currentOpenHandGestures = gesture;
        if (!IsHandClosed) ApplyOpenHandGesture();
    }

    private void ApplyOpenHandGesture()
    {
        bool holdsPhone = playerBip.OrNull() is { isPhoneVisible: true } body && body.GetHandGesture(playerHand) == HandGestures.Flat;
        if (holdsPhone) return;
        ShowHandCollider(closed: false);
        playerBip.OrNull()?.SetHandGesture(playerHand, _currentOpenHandGestures, true);
    }

    private void ShowHandCollider(bool closed)
    {
        if (playerArm.handClosedCollider.Exists()) playerArm.handClosedCollider.Enabled = closed;
        if (playerArm.handOpenedCollider.Exists()) playerArm.handOpenedCollider.Enabled = !closed;
    }

    // What is near the hand, and how fast the hand moves.

    /// <summary>How far a grab point may be beyond the touch radius.</summary>
    private const float ExtraReach = 3;

    public float touchRadius = 0.75f;

    /// <summary>What it touches lights up and wakes, while this is on.</summary>
    public Collider? touchPoint;

    /// <summary>Where it is set, the hand takes only what this allows, instead of whatever is nearest.</summary>
    public Predicate<SceneObject>? mayTake;

    /// <summary>Once for each of its colliders: a hand that leaves the handle may still be at the blade.</summary>
    private readonly List<SceneObject> _touchingObjects = [];
    private SceneObject? _touchedObject;
    private Vector3 _currentPos, _currentVelocity;

    /// <summary>Within the play area, so that walking and looking round add nothing. Kept for weapons that will ask how they are swung: none does yet.</summary>
    public Vector3 GetCurrentCurrentVelocity() => _currentVelocity;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Body?.Object is not { } thing) return;
        foreach (var part in thing.Children)
        {
            if (!part.IsGrabPoint) continue;
            _touchingObjects.Add(thing);
            return;
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Body?.Object is { } thing) _touchingObjects.Remove(thing);
    }

    private void FindNearest()
    {
        _touchingObjects.RemoveAll(static t => !t.Exists() || !t.IsActive);
        _touchedObject = null;
        float best = touchRadius + ExtraReach;
        string name = IsLeft ? GrabbableEntity.GrabPointLeft : GrabbableEntity.GrabPointRight;
        foreach (var thing in _touchingObjects)
            foreach (var point in thing.Children)
            {
                if (mayTake?.Invoke(thing) == false || !point.Name.Contains(name)) continue;
                float distance = Vector3.Distance(Object.Position, point.Position);
                if (distance < best) (best, _touchedObject) = (distance, thing);
            }
    }

    private void MeasureVelocity()
    {
        if (playerBip.OrNull() is not { isPhoneVisible: false, isFallDown: false } || CameraRigs.trackingBase.OrNull() is not { } area) return;
        var last = _currentPos;
        var hand = _playerControllerNetworkPoint.OrNull()?.controller.OrNull() ?? Object; // the physical hand lags when the area turns
        _currentPos = Vector3.Transform(hand.Position - area.Position, Quaternion.Conjugate(area.Rotation));
        if (Time.Delta > 0) _currentVelocity = Vector3.Transform((_currentPos - last) / Time.Delta, area.Rotation);
        if (_objectControllerIGrabbable.OrNull() is { } held) held.grabV = _currentVelocity;
    }

    // Things taken out of shelves and drawers pass the scenery that they were in, and those from a wall that wall: a sword's point would catch
    // in it, and tear the sword out of the hand.

    private const float Wall = 0.4f; // units from where it is taken
    private const float Neighbours = 1.2f, DrawsBack = 0.6f; // units; seconds until a hand is back before its owner

    /// <summary>What this hand took last was on a hook.</summary>
    private bool hung;

    private void IgnoreCollisionWithScenarioBehaviour(GrabbableEntity entity)
    {
        if (entity.itemGrabData is not { } data || !(data.ignoreCollisionWithScene || hung) || GameManager.instance.OrNull() is not { } host) return;
        if (entity.GetClosestGrabPoint(Object, playerHand) is not { } center) return;
        List<Collider> scenery = [];
        float radius = hung ? Math.Max(Wall, data.ignoreSceneRadius) : data.ignoreSceneRadius;
        Physics.OverlapSphere(center.Position, radius, scenery, Layers.Mask(Layers.Scene));
        IgnoreCollisionBetweenColliders(scenery, entity.colliders, true, data.ignoreGrabbableTriggers);
        host.Run(data.ignoreUntilClose || hung
            ? IgnoreCollisionWhileClose(scenery, entity.colliders, hung ? 0 : data.ignoreSceneRadius, data.ignoreGrabbableTriggers)
            : ZUPUtils.MethodAfter(() => IgnoreCollisionBetweenColliders(scenery, entity.colliders, false, data.ignoreGrabbableTriggers),
                Wait.Seconds(data.ignoreSceneDuration)));
    }

    private static void IgnoreCollisionBetweenColliders(IReadOnlyList<Collider> scenery, Collider[] thing, bool value, bool ignoreTriggers)
    {
        foreach (var (a, b) in Pairs(scenery, thing, ignoreTriggers)) Physics.Ignore(a, b, value);
    }

    /// <summary>Until no part of the scenery touches the thing's surroundings any more.</summary>
    private static IEnumerator<Wait> IgnoreCollisionWhileClose(IReadOnlyList<Collider> scenery, Collider[] thing, float bonusDistance, bool ignoreTriggers)
    {
        var margin = new Vector3(bonusDistance / 2);
        bool IsClose((Collider Scenery, Collider Thing) pair) =>
            new Bounds(pair.Thing.Bounds.Min - margin, pair.Thing.Bounds.Max + margin).Overlaps(pair.Scenery.Bounds);

        while (Pairs(scenery, thing, ignoreTriggers).Any(IsClose)) yield return Wait.Frame;
        yield return Wait.Frame;
        IgnoreCollisionBetweenColliders(scenery, thing, false, true);
    }

    /// <summary>In a friend's own game what he takes passes whatever stands around it; so it sweeps nothing down here either.</summary>
    private static void PassNeighbours(GrabbableEntity thing)
    {
        if (thing.GrabType != GrabbableEntity.GrabbableType.Object || thing.rigidbody.OrNull() is not { } body || thing.Object.Has<TrayLoad>()) return;
        List<Collider> near = [];
        Physics.OverlapSphere(body.Middle, Neighbours, near, Layers.Mask(Layers.Default, Layers.PropsLayer));
        near.RemoveAll(c => c.IsTrigger || c.Body is not { IsKinematic: false } || c.Object.Root == thing.Object.Root);
        if (near.Count == 0 || GameManager.instance.OrNull() is not { } level) return;
        IgnoreCollisionBetweenColliders(near, thing.colliders, true, true);
        level.After(DrawsBack, () => level.Run(IgnoreCollisionWhileClose(near, thing.colliders, 0, true)));
    }

    private static IEnumerable<(Collider Scenery, Collider Thing)> Pairs(IReadOnlyList<Collider> scenery, Collider[] thing, bool ignoreTriggers)
    {
        foreach (var a in scenery)
            foreach (var b in thing)
                if (a.Exists() && b.Exists() && !(ignoreTriggers && b.IsTrigger)) yield return (a, b);
    }
}
