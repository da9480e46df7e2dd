namespace LastOrders;

/// <summary>Clings to the first limb that it touches. More than four of them on one man, and he does nothing but pluck at them.</summary>
public sealed class SimpleStickyObjectLogic : Component
{
    private const int TooMany = 4;
    private const float Reach = 0.25f;

    private readonly List<Collider> near = [];
    private Clinging hold = null!;

    public EnemyBip? enemyBip { get; private set; }
    public SceneObject? objectStuckTo => hold.Ground;

    protected override void OnCreated()
    {
        hold = Get<Clinging>() ?? Object.Add(new Clinging());
        hold.CameOff += Leave;
    }

    /// <summary>
    /// It feels for them itself: arms of calm people let things slip through that don't fly. What has always
    /// lain on the floor lets everybody pass.
    /// </summary>
    protected override void OnStep()
    {
        if (hold.IsStuck || Get<RigidBody>() is { IsSleeping: true } || LiesUntouched) return;
        near.Clear();
        Physics.OverlapSphere(Object.Position, Reach, near, Layers.Mask(Layers.EnemyRole, Layers.Character));
        if (near.Count > 0) Touch(near[0]);
    }

    private bool LiesUntouched =>
        Get<GrabbableEntity>()?.GetLastEntityGrabber() is null && Physics.Ray(Object.Position, -Vector3.UnitY, Reach, out _, Layers.Mask(Layers.Scene));

    protected override void OnDisabled() => Leave();

    private void Touch(Collider met)
    {
        if (Blow.SegmentOf(met)?.ownerBipedal is not EnemyBip victim) return;
        if (!victim.Object.IsActive) victim.SetMarionetteActivated(true, false); // who stands about half asleep has only one collider for all of him
        var limb = victim.cwRigidBodies.MinBy(part => Vector3.DistanceSquared(part.Object.Position, Object.Position))!;
        enemyBip = victim;
        if (Get<objectController>() is { } thing) thing.enableHit = false;
        hold.StickTo(limb.Object);
        if (!victim.attachedObjects.Contains(Object)) victim.attachedObjects.Add(Object);
        if (victim.attachedObjects.Count <= TooMany) return;
        victim.isKeepHurting = true;
        victim.startHurt(new HitFeedback { feedbackARB = limb }, false, null, false);
    }

    private void Leave()
    {
        if (enemyBip.OrNull() is not { } victim) return;
        enemyBip = null;
        victim.attachedObjects.Remove(Object);
        if (victim.attachedObjects.Count <= TooMany) victim.isKeepHurting = false;
    }
}
