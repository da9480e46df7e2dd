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

    private GrabbableEntity? _currentGrabbableEntity, _lastGrabbableEntity;
    private PlayerControllerNetwork? _playerControllerNetworkPoint;
    private IGrabbable? _objectControllerIGrabbable;

    /// <summary>The hand closed on nothing; opened; began and ended a grab.</summary>
    public event Action? OnCloseHandAction, OnOpenHandAction, OnStartGrabAction, OnEndGrabAction;

    public bool IsLeft => playerHand == PlayerHand.LeftHand;
    public PlayerHand GetPlayerHand() => playerHand;
    public PlayerBip? GetPlayerBip() => playerBip;
    public HandPoint? GetHandPoint() => handPoint;
    public GrabbableEntity? GetCurrentGrabbableEntity() => _currentGrabbableEntity.OrNull();
    public GrabbableEntity? GetLastGrabbableEntity() => _lastGrabbableEntity.OrNull();
    public PlayerControllerNetwork? GetPlayerControllerNetworkPoint() => _playerControllerNetworkPoint;

    /// <summary>The hand has something that keeps it from taking more.</summary>
    public bool IsAttached() =>
        GetCurrentGrabbableEntity() is { itemGrabData.useJoint: false } || _grabJoint?.GetAttachedConnectedBody() is not null;

    protected override void OnCreated() => Object.Tag = "playerTrunk";

    protected override void OnStart()
    {
        var rig = GameManager.instance.OrNull()?.characterController.OrNull();
        _playerControllerNetworkPoint = IsLeft ? rig?.handLeftPoint : rig?.handRightPoint;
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
        if (GetCurrentGrabbableEntity() is null) OnCloseHandAction?.Invoke();
        OnGrabbableInputDown();
    }

    /// <summary>Closes without taking anything.</summary>
    public void OnGrabbableInputDown()
    {
        ApplyCloseHandDependencies();
        _objectControllerIGrabbable.OrNull()?.OnGrabDown();
    }

    public void OnTriggerInputDown() => _objectControllerIGrabbable.OrNull()?.OnTriggerDown();
    public void OnTriggerInputUp() => _objectControllerIGrabbable.OrNull()?.OnTriggerUp();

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

    /// <summary>Takes it wherever it is.</summary>
    public void StartGrab(GrabbableEntity target)
    {
        OnStartGrabAction?.Invoke();
        ReenableHandObjectCollider();
        CallIgnoreCollisionWithEntity(target, true);
        _currentGrabbableEntity = target;
        target.SetCurrentEntityGrabber(this);
        if (playerBip.OrNull() is { } body && body.IsHoldingSomethingOnBothHands()) Run(body.IgnoreHoldingObjectsCollision());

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
    }
}
