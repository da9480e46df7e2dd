using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>
/// A socket: one hand brings what fits. As a bow it is drawn back with that hand, and what was laid on flies when the hand opens or turns
/// away; the farther it was drawn, the faster. As a slot it keeps what was put in until a hand takes it.
/// </summary>
public sealed class SnapGrabbableItemComponent : ItemComponent, IDrawn
{
    /// <summary>What was brought lies as the socket does; or the socket first comes to the hand that brings it.</summary>
    public enum SnapOrientation { Socket, Grab }

    private const float Archer = 1, Holder = 4; // seconds until what has flown meets them again
    private const float Near = 0.6f; // units from the socket: farther away nothing waits to be laid on

    /// <summary>What fits.</summary>
    public ItemComponentTargetFilter? targetFilter;

    /// <summary>Where it sits, and the point over which it flies, along that one's forward axis. The model brings both.</summary>
    public SceneObject? socket, pointToLookAt;

    public SnapOrientation snapOrientation = SnapOrientation.Grab;

    /// <summary>It is let go when the hand that brought it opens, and flies then.</summary>
    public bool detachOnOpenHand = true, applyForceOnDetach = true;

    /// <summary>N·s for each unit that it was drawn.</summary>
    public float forceOnDetach = 1;
    public ActivationEventType? activationEventTypeOnForce;

    /// <summary>The socket goes along with the hand, and looks over the point. Turned or drawn away too far, it lets go.</summary>
    public bool followHand = true, socketLookAtPoint = true;

    /// <summary>Degrees from one side to the other in which the hand must stay behind the point, and how far from it; 0 asks for nothing.</summary>
    public float angleToDetach = 45, distanceToDetach = 3;

    /// <summary>Goes back with what was drawn: the string. Afterwards it stays there, or returns.</summary>
    public SceneObject? backPoint;
    public bool resetBackPointOnDetach;

    /// <summary>What sits there goes through the item and both players, until it has flown a while.</summary>
    public bool projectileIgnoreCollision = true;

    /// <summary>Its joint holds what sits there; without one, or without its use, that is stiff.</summary>
    public JointControlComponent? jointControl;
    public bool useJoint = true;

    private SnappableGrabbableItem? snapped, waiting; // it is there, but the hand isn't behind the point yet
    private EntityGrabber? drawing, holding;
    private Vector3 home, backHome;
    private Tween? springsBack;
    private bool fromNetwork;

    /// <summary>What sits there.</summary>
    public SnappableGrabbableItem? Snapped => snapped.OrNull();

    public SceneObject? Seat => followHand ? socket : null;
    public SceneObject? Sight => pointToLookAt;
    public float FullDraw => 1.5f;
    public float Speed => 24; // as fast as things fly
    public float Shaft => snapped.OrNull() is { } arrow ? Length(arrow) / 2 : 0;
    public bool IsLaden => snapped is not null;
    public bool TakesMiddle => false;
    public bool Takes(GrabbableEntity thing) =>
        thing.Object.Has<SnappableGrabbableItem>() && (targetFilter is null || targetFilter.FilterTarget(thing.Object) is not null);

    /// <summary>What is shot lies with its end at the hand, and looks out beyond the bow.</summary>
    private Vector3 Middle => socketLookAtPoint ? socket!.Position + socket.Forward * Shaft : socket!.Position;

    private JointControlComponent? Joint => useJoint ? jointControl : null;

    protected override void OnCreated()
    {
        base.OnCreated();
        home = socket!.LocalPosition;
        backHome = backPoint?.LocalPosition ?? default;
    }

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        var item = Objects(target).Select(static o => o.GetAbove<SnappableGrabbableItem>())
            .FirstOrDefault(i => i?.grabbableEntity is { } thing && Takes(thing));
        waiting = item ?? waiting;
        SnapWhatWaits();
    }

    /// <summary>As soon as its hand is on the right side.</summary>
    private void SnapWhatWaits()
    {
        if (snapped is not null || waiting is null) return;
        if (waiting.OrNull()?.grabbableEntity?.GetCurrentEntityGrabber() is not { } hand
            || Vector3.Distance(hand.GetAttachSocket().Position, socket!.Position) > Near + Length(waiting)) waiting = null;
        else if (hand.playerBip is not { isNetworked: true } && InsideAngleToDetach(hand.GetAttachSocket())) Snap(waiting, hand);
    }

    /// <summary>How far from the hand the end may be that is laid on.</summary>
    private static float Length(SnappableGrabbableItem item) =>
        item.grabbableEntity!.GetPhysicalColliders().Select(static part => part.Bounds.Size.Length()).DefaultIfEmpty().Max();

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        ReleaseProjectile(applyForce: false);
    }

    /// <summary>Another peer has done it.</summary>
    public void ReceiveSnapFromNetwork(SnappableGrabbableItem item, bool isSnapped)
    {
        fromNetwork = true;
        if (!isSnapped) ReleaseProjectile(applyForce: false);
        else if (item.grabbableEntity?.GetLastEntityGrabber() is { } hand) Snap(item, hand);
        if (snapped is null) fromNetwork = false;
    }

    private void Snap(SnappableGrabbableItem item, EntityGrabber hand)
    {
        (snapped, waiting, drawing, holding) = (item, null, hand, baseItem!.grabbableEntity?.GetLastEntityGrabber());
        if (detachOnOpenHand) item.grabbableEntity!.SetIsGrabbable(false);
        hand.OpenHand(ForceDropObject.dontForce, updateDependencies: false);    // it still counts as closed, until the player opens it
        item.Shots++;
        item.on = this;
        springsBack?.Stop();
        if (projectileIgnoreCollision)
        {
            hand.BreakReenableCollisionWithEntityRoutine();
            Touch(baseItem, item, false);
            Touch(drawing, item.grabbableEntity, false);
            Touch(drawing, baseItem.grabbableEntity, false);
            Touch(holding, item.grabbableEntity, false);
        }
        if (snapOrientation == SnapOrientation.Grab) socket!.SetPose(hand.GetAttachSocket().Position, hand.GetAttachSocket().Rotation);
        if (item.Get<RigidBody>() is { } body)
        {
            body.Teleport(Middle, socket!.Rotation);
            if (Joint is { } joint) joint.AttachToJoint(body);
            else body.IsKinematic = true;
        }
        if (fromNetwork) return;
        Raise(OnSnapBegin);
        ThingDeeds.SendSnapGrabbableItem(this, item, true);
    }

    protected override void OnLateFrame()
    {
        if (snapped is null)
        {
            SnapWhatWaits();
            return;
        }
        if (!snapped.Exists() || !drawing.Exists() || snapped.grabbableEntity is { IsGrabbed: true })
        {
            ReleaseProjectile(applyForce: false);
            return;
        }
        var hand = drawing.GetAttachSocket();
        if (followHand) socket!.Position = hand.Position;
        if (socketLookAtPoint)
            socket!.Rotation = pointToLookAt!.Position - hand.Position is var way && way.LengthSquared() > 0 ? Rotations.Facing(way) : pointToLookAt.Rotation;
        if (followHand || Joint is null) snapped.Object.SetPose(Middle, socket!.Rotation);
        if (backPoint is not null) backPoint.Position = hand.Position;
        bool isLoosed = detachOnOpenHand && !drawing.IsHandClosed || socketLookAtPoint && !(InsideAngleToDetach(hand) && InsideDistanceToDetach(hand));
        if (isLoosed && !fromNetwork) ReleaseProjectile(applyForce: true);
    }

    public void ReleaseProjectile(bool applyForce)
    {
        if (snapped is not { } item) return;
        bool isTold = fromNetwork; // what is laid on next may be this peer's own
        (snapped, fromNetwork) = (null, false);
        Joint?.RemoveFromJoint();
        float drawn = pointToLookAt is null ? 0 : Vector3.Distance(socket!.Position, pointToLookAt.Position);
        socket!.LocalPosition = home;
        if (backPoint is not null && resetBackPointOnDetach)
        {
            springsBack = Tween.MoveLocal(backPoint, backHome, 0.1f);
            springsBack.Ease = Eases.InOutBounce;
        }
        if (!item.Exists()) return;
        item.grabbableEntity!.SetIsGrabbable(true);
        if (projectileIgnoreCollision) MeetAgain(item, drawing, holding);
        if (item.Get<RigidBody>() is { } body)
        {
            (body.IsKinematic, body.IsContinuous) = (false, true);
            if (applyForce && applyForceOnDetach)
            {
                (body.Velocity, body.AngularVelocity) = (default, default); // its joint has still pulled it about
                body.AddImpulse(item.Object.Forward * forceOnDetach * drawn);
            }
        }
        if (isTold) return;
        if (applyForce && applyForceOnDetach && activationEventTypeOnForce is { } type) Raise(type);
        Raise(OnSnapEnd);
        ThingDeeds.SendSnapGrabbableItem(this, item, false);
        if (applyForce && applyForceOnDetach) drawing.OrNull()?.TellFlight();
    }

    private void MeetAgain(SnappableGrabbableItem item, EntityGrabber? archer, EntityGrabber? holder)
    {
        int shot = item.Shots;
        After(Archer, () =>
        {
            Touch(archer, item.grabbableEntity, true);
            Touch(archer, baseItem.OrNull()?.grabbableEntity, true);
        });
        After(Holder, () =>
        {
            Touch(holder, item.grabbableEntity, true);
            if (baseItem.Exists()) Touch(baseItem, item, true);
        });

        void After(float seconds, Action call) => GameManager.instance.OrNull()?.After(seconds, () =>
        {
            // else it is about to be laid on again, or has been
            if (item.Exists() && item.Shots == shot && item.grabbableEntity is { IsGrabbed: false }) call();
        });
    }

    /// <summary>What somebody holds goes on passing through him.</summary>
    private static void Touch(EntityGrabber? player, GrabbableEntity? thing, bool value)
    {
        if (player.Exists() && thing.Exists() && !(value && thing.IsGrabbed))
            player.PlayerIgnoreCollisionsWithEntityExtern(thing, !value, ignoreWithPuppet: true);
    }

    private static void Touch(BaseItem own, SnappableGrabbableItem item, bool value) =>
        ZUPUtils.IgnoreCollisionBetweenColliderArray(own.Object.GetAllBelow<Collider>(), item.Object.GetAllBelow<Collider>(), !value);

    public bool InsideAngleToDetach(SceneObject attachSocket)
    {
        if (angleToDetach <= 0 || pointToLookAt is null) return true;
        var way = pointToLookAt.Position - attachSocket.Position;
        return way.LengthSquared() == 0 || Vector3.Dot(Vector3.Normalize(way), pointToLookAt.Forward) >= MathF.Cos(float.DegreesToRadians(angleToDetach / 2));
    }

    public bool InsideDistanceToDetach(SceneObject attachSocket) =>
        distanceToDetach <= 0 || pointToLookAt is null || Vector3.Distance(pointToLookAt.Position, attachSocket.Position) < distanceToDetach;
}

/// <summary>Fits into a <see cref="SnapGrabbableItemComponent"/>: a bolt, a pebble, a cassette.</summary>
public sealed class SnappableGrabbableItem : Component
{
    public GrabbableEntity? grabbableEntity;

    /// <summary>How often it has been laid on.</summary>
    internal int Shots { get; set; }

    /// <summary>The hand that draws it has let go of it already, and yet it isn't loose.</summary>
    public bool IsLaidOn => on.OrNull()?.Snapped == this;

    internal SnapGrabbableItemComponent? on;

    protected override void OnCreated() => grabbableEntity ??= Get<GrabbableEntity>();
}
