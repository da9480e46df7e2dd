namespace LastOrders;

/// <summary>
/// The reach of a blast, as a ball below the thing that goes off: loose things fly, some of them burst, windows go, sleepers wake, and
/// whoever stands in it lies down.
/// </summary>
public sealed class ExploderRange : Component
{
    private const float Strongest = 500, Slowest = 0.2f;
    private const int BreaksAtMost = 6, PanesAtMost = 4;    // of those six

    /// <summary>N·s for a thing in the middle, twice as much at the rim. In company things may get another one.</summary>
    public float force, multiplayerForce;

    /// <summary>Who is blamed.</summary>
    public EntityGrabber? EntityGrabber;

    private readonly List<Collider> found = [];
    private int broken, panes;

    private float Range => Get<SphereCollider>()!.Radius * Object.Scale.X;

    /// <summary>Once: afterwards it is gone.</summary>
    public void explode()
    {
        Physics.OverlapSphere(Object.Position, Range, found);
        var thing = Object.Parent;
        var reached = found.Select(static c => c.Body?.Object ?? c.Object).Distinct().Where(o => o != thing)
            .GroupBy(static o => o.Get<CWRigidBody>()?.ownerBipedal.OrNull() as object ?? o).Select(static one => one.MaxBy(MassOf)!)
            .OrderBy(DistanceTo).ToArray();
        Object.SetParent(null);
        Object.Destroy(after: 3);
        if (PlayerBip.Local is { controller.head: { } head } && DistanceTo(head.Object) < Range)
            CameraRigs.instance.OrNull()?.FakeDamageFade();
        EnemyBip.Frighten(Object.Position);
        foreach (var target in reached)
        {
            float far = DistanceTo(target), push = Math.Clamp(force * (1 + far / Range), 0, Strongest);
            bool isPane = target.Has<StaticDestructibleObject>();
            if (push <= 1 && !isPane) continue;
            float delay = DelayAt(far);
            if (!isPane && target.Get<objectController>() is { } prop) After(delay / 2, () => Throw(prop, push)); // it flies before it bursts
            After(delay, () => Reach(target, push));
        }
    }

    /// <summary>What counts for somebody is the heaviest of his limbs in reach: a foot alone would hardly lift him.</summary>
    private static float MassOf(SceneObject limb) => limb.Get<RigidBody>()?.Mass ?? 0;

    /// <summary>Only what is close is reached any sooner.</summary>
    private float DelayAt(float far) => Range / 3 - 0.5f is var near and not 0 ? Math.Clamp((Slowest * far - 0.1f) / near, 0, Slowest) : Slowest;

    private float DistanceTo(SceneObject thing) => Vector3.Distance(thing.Position, Object.Position);

    private Vector3 WayTo(SceneObject target) =>
        target.Position - Object.Position is var way && way.LengthSquared() > 0 ? Vector3.Normalize(way) : Vector3.UnitY;

    private void Reach(SceneObject target, float push)
    {
        if (!target.Exists()) return;
        if (target.Get<StaticDestructibleObject>() is { } pane)
        {
            if (broken >= BreaksAtMost || panes >= PanesAtMost) return;
            (broken, panes) = (broken + 1, panes + 1);
            pane.Explode();
        }
        else if (target.Get<objectController>() is { } prop) Burst(prop, push);
        else if (target.Get<Collider>() is { } hull && Bipedal.Behind(hull) is { } sleeper)
        {
            if (GameManager.instance.OrNull()?.Quarrel.MoreMayWake == false) return;
            if (sleeper.cwRigidBodies.MinBy(part => DistanceTo(part.Object)) is { } nearest) Fell(nearest, WayTo(target) * push * 2);
        }
        else if (target.Get<CWRigidBody>() is { } limb) Fell(limb, WayTo(target) * push);
    }

    private void Throw(objectController prop, float push)
    {
        if (!prop.Exists() || IsAFriends(prop)) return;
        if (GameGlobeData.isNetwork && multiplayerForce > 0) push = multiplayerForce;
        prop.interfaceRigidBody.OrNull()?.AddImpulseAt(WayTo(prop.Object) * push, prop.Object.Position);
        prop.SetEnableFullUpdate();
    }

    private void Burst(objectController prop, float push)
    {
        if (IsAFriends(prop) || !prop.breakable || push <= force / 1.8f || broken >= BreaksAtMost || prop.Object.HasBelow<Firework>()) return;
        broken++;
        prop.ExplodeActivate(null);
    }

    private static bool IsAFriends(objectController prop) => prop.Object.GetAbove<ConduitEntity>() is { IsOwner: false };

    /// <summary>The first limb counts for the whole body.</summary>
    private void Fell(CWRigidBody limb, Vector3 impulse)
    {
        if (limb.ownerBipedal.OrNull() is null or PlayerBip) return;
        new Blow(limb, limb.Object.Position, impulse * (limb.Get<RigidBody>()?.Mass ?? 1))
        {
            By = EntityGrabber.OrNull()?.playerBip, Kind = BlowKind.Blast, Answer = BlowAnswer.Fall, Stunts = [DiscoveryID.Boomz],
        }.Land();
    }
}

/// <summary>Lights everything around for a moment, and then takes its object with it.</summary>
public sealed class Flash : Component
{
    private const float SmokeSeconds = 3;

    public Vector3 colour = Vector3.One;
    public float strength = 3, reach = 20, seconds = 0.1f;

    protected override void OnStart()
    {
        var light = Object.Add(new LightCone { angle = 360, haze = 0, colour = colour, strength = strength, reach = reach });
        Tween.Value(Object, strength, 0, seconds, now => light.strength = now).Ended = () => light.Destroy();
        Object.Destroy(after: SmokeSeconds);
    }
}
