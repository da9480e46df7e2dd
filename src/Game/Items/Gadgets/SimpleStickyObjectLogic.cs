namespace LastOrders;

/// <summary>Clings to the first limb that it touches. More than four of them on one man, and he does nothing but pluck at them.</summary>
public sealed class SimpleStickyObjectLogic : Component
{
    private const int TooMany = 4;
    private const float Reach = 0.25f;

    private readonly List<Collider> near = [];
    private Clinging hold = null!;

    public Bipedal? enemyBip { get; private set; }
    public SceneObject? objectStuckTo => hold.Ground;

    protected override void OnCreated()
    {
        hold = Get<Clinging>() ?? Object.Add(new Clinging());
        hold.Stuck += Burden;
        hold.CameOff += Leave;
    }

    /// <summary>
    /// It feels for them itself: arms of calm people let things slip through that don't fly. What has always
    /// lain on the floor lets everybody pass.
    /// </summary>
    protected override void OnStep()
    {
        if (hold.IsStuck || Get<RigidBody>() is { IsSleeping: true } || LiesUntouched || IsWithAFriend) return;
        Physics.OverlapSphere(Object.Position, Reach, near, Layers.Mask(Layers.EnemyRole, Layers.Character));
        if (near.Count > 0) Touch(near[0]);
    }

    /// <summary>A friend at another computer holds it: his own copy notices what it touches.</summary>
    private bool IsWithAFriend => Get<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull() is { playerBip.isNetworked: true };

    private bool LiesUntouched =>
        Get<GrabbableEntity>()?.GetLastEntityGrabber() is null && Physics.Ray(Object.Position, -Vector3.UnitY, Reach, out _, Layers.Mask(Layers.Scene));

    protected override void OnDisabled() => Leave();

    private void Touch(Collider met)
    {
        if (Blow.SegmentOf(met)?.ownerBipedal is not { } victim) return;
        if (!victim.Object.IsActive) victim.WakeUp(); // who stands about half asleep has only one collider for all of him
        hold.StickTo(victim.cwRigidBodies.MinBy(part => Vector3.DistanceSquared(part.Object.Position, Object.Position))!.Object);
    }

    private void Burden(SceneObject ground)
    {
        if (ground.Get<CWRigidBody>() is not { ownerBipedal: { } victim } limb || enemyBip == victim) return;
        Leave();
        enemyBip = victim;
        if (Get<objectController>() is { } thing) thing.enableHit = false;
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

/// <summary>Sits where it was stuck until somebody touches it.</summary>
public sealed class GlueComponent : Component
{
    protected override void OnStart()
    {
        if (Get<RigidBody>() is { } body) body.IsKinematic = true;
        if (Get<GrabbableEntity>() is { } grip) grip.OnApplyGrab += ComeOff;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Other.Object.Layer != Layers.Scene) ComeOff();
    }

    private void ComeOff()
    {
        Object.SetParent(null);
        if (Get<RigidBody>() is { } body) body.IsKinematic = false;
        Destroy();
    }
}

/// <summary>Something stands or hangs here that a good blow tears loose.</summary>
public sealed class BreaksLoose : Component
{
    /// <summary>Units a second of a blow.</summary>
    public float from = 5;

    public EventList struck = new();

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.RelativeVelocity.Length() < from) return;
        struck.Invoke();
        Destroy();
    }
}

/// <summary>Sticks to the first thing that it meets, and holds it to the next one for good.</summary>
public sealed class SuperGlueGlobLogic : Component
{
    private const float Flattens = 0.4f, Dries = 8; // seconds; the last ones in a hand
    private static readonly Vector3 flat = new(2, 2, 0.6f); // times its size

    private static readonly List<SuperGlueGlobLogic> stuck = [];

    /// <summary>Heard when a hand tries to get rid of it.</summary>
    public AudioClip? tug;

    /// <summary>The bottle that it came from.</summary>
    public SceneObject? SuperGlueObj;

    private SceneObject? parentObj;
    private FixedJoint? joint;
    private float inHand; // seconds

    static SuperGlueGlobLogic() => World.OnFresh(stuck.Clear);

    /// <summary>All that sit on a thing.</summary>
    internal static Listed<SuperGlueGlobLogic> Stuck => new(stuck);

    public bool isSticked { get; private set; }
    internal SceneObject? Thing => parentObj.OrNull();

    /// <summary>What it holds that thing to, and where on it.</summary>
    internal (RigidBody To, Vector3 Anchor)? Seam => joint.OrNull() is { Connected: { } other } seam && other.Exists() ? (other, seam.Anchor) : null;

    /// <summary>Whoever takes a thing with fresh glue on it has it for a while, however wide he opens his hand.</summary>
    private bool HoldsOn()
    {
        if (!this.Exists() || joint is not null || inHand >= Dries) return false;
        SoundManager.instance.OrNull()?.playSound(tug, Object.Position, 1);
        return true;
    }

    protected override void OnFrame()
    {
        if (isSticked && !parentObj.Exists()) Object.Destroy();
        else if (joint.Exists() && !joint.Connected.Exists()) joint.Destroy();
        if (parentObj.OrNull()?.Get<GrabbableEntity>() is { IsGrabbed: true }) inHand += Time.Delta;
    }

    protected override void OnContactBegin(Contact contact)
    {
        var met = contact.OtherObject;
        if (met == SuperGlueObj || contact.Other.Object.Layer is Layers.EnemyRole or Layers.Character or Layers.PlayerRole) return;
        if (isSticked) Weld(contact);
        else
        {
            if (contact.OtherBody?.Object is { } thing && thing.Has<GrabbableEntity>()) StickTo(thing, contact.Point, contact.Normal);
            Tween.Grow(Object, Object.LocalScale * flat, Flattens);
        }
    }

    protected override void OnDestroyed() => stuck.Remove(this);

    /// <summary>It has been there for a while.</summary>
    internal void Find(SceneObject thing, Vector3 point, Vector3 normal)
    {
        StickTo(thing, point, normal);
        Object.LocalScale *= flat;
    }

    private void StickTo(SceneObject thing, Vector3 point, Vector3 normal)
    {
        stuck.Add(this);
        (isSticked, parentObj) = (true, thing);
        Get<RigidBody>()!.IsKinematic = true;
        foreach (var part in thing.GetAllBelow<Collider>()) Physics.Ignore(Get<Collider>()!, part);
        Object.SetPose(point, Rotations.Facing(normal));
        Object.SetParent(thing);
        thing.Get<GrabbableEntity>()!.holdsOn.Add(HoldsOn);
    }

    private void Weld(Contact contact)
    {
        if (joint is not null || contact.OtherBody is not { } other || other.Object == parentObj || !parentObj.Exists()) return;
        if (parentObj.Layer != Layers.PropsLayer || other.Object.Layer != Layers.PropsLayer) return;
        HoldTo(other, parentObj.ToLocal(contact.Point));
    }

    internal void HoldTo(RigidBody other, Vector3 anchor)
    {
        joint = new FixedJoint { Connected = other, Anchor = anchor };
        parentObj!.Add(joint);
        Get<RigidBody>()!.Destroy();
        Get<Collider>()!.Destroy(); // what is left is seen and no more
    }
}

/// <summary>
/// Flies off from the player, sticks in the first body that it finds, and falls out again after a while. In company the host sees in whose.
/// </summary>
public sealed class StickInPlayer : Component
{
    private const float Reach = 10, Scatter = 30; // units; degrees to either side
    private const float Depth = 0.05f;

    public uint playersMask = Layers.Mask(Layers.EnemyRole, Layers.PlayerRole);

    /// <summary>Who flung about what it comes out of. Without him, whoever plays here.</summary>
    public PlayerBip? thrower;

    /// <summary>Seconds.</summary>
    public float minTimeToFall = 3, maxTimeToFall = 6;

    private Clinging hold = null!;

    public bool sticked { get; private set; }

    protected override void OnCreated() => hold = Get<Clinging>() ?? Object.Add(new Clinging());

    protected override void OnStep()
    {
        if (sticked || Get<ConduitEntity>() is { IsOwner: false } || (thrower.OrNull() ?? PlayerBip.Local) is not { } player) return;
        var way = MathLib.Direction((Object.Position - player.GetRootPosition()) with { Y = 0 }); // level: most of what is thrown bursts at somebody's feet
        var aside = Quaternion.CreateFromYawPitchRoll(Any(), Any(), 0);
        // a player's legs aren't solid
        if (!Physics.Ray(Object.Position, Vector3.Transform(way, aside), Reach, out var hit, playersMask, triggers: true)) return;
        if (Blow.SegmentOf(hit.Collider) is not { } limb || limb.ownerBipedal is PlayerBip met && (met == player || limb.IsHand)) return;
        sticked = true;
        Get<ApplyForceOnEnable>()?.Destroy();
        Object.SetPose(hit.Point - hit.Normal * Depth, Rotations.Facing(-hit.Normal));
        hold.StickTo(hit.Collider.Object);
        After(Chance.Range(minTimeToFall, maxTimeToFall), hold.ComeOff);
    }

    private static float Any() => float.DegreesToRadians(Chance.Range(-Scatter, Scatter));
}
