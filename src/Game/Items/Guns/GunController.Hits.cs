namespace LastOrders;

/// <summary>What a ray from the muzzle does to whatever it meets.</summary>
public partial class GunController
{
    private const float OnThings = -45; // N·s
    private const float Mercy = 0.12f;   // units by which a shot may miss somebody and still hit
    private const float TracerSeconds = 0.05f, HoleSeconds = 60, HoleSize = 0.2f, BruiseSize = 0.35f;

    internal static readonly uint Hittable =
        Layers.Mask(Layers.Scene, Layers.SceneBound, Layers.PropsLayer, Layers.EnemyRole, Layers.Character);

    private static readonly uint People = Layers.Mask(Layers.EnemyRole, Layers.Character);

    /// <summary>Units: half a bar and more.</summary>
    public float range = 30;

    /// <summary>Life that a shot costs somebody who fights. Who is calm only turns on the shooter.</summary>
    public float damage = 5;

    /// <summary>A hit always floors a patron; else he may keep his feet.</summary>
    public bool floors;

    /// <summary>Dust, splinters, sparks: what flies off a surface.</summary>
    public Func<Surface, Template>? sceneImpact;

    protected virtual bool LeavesHoles => true;

    /// <inheritdoc cref="Projectiles.Barrel"/>
    internal (Vector3 From, Vector3 Way) Barrel => Projectiles.Barrel(muzzle, entityGrabber);

    /// <summary>Along the barrel.</summary>
    protected void ShootRay()
    {
        var (from, way) = Barrel;
        from += way * 0.01f;
        bool hits = Physics.Ray(from, way, range, out var hit, Hittable);
        // somebody may stand beside it
        float barrel = entityGrabber.OrNull() is { } hand ? Math.Max(0, Vector3.Dot(from - hand.Object.Position, way)) : 0;
        if (Physics.SphereCast(from - way * barrel, Mercy, way, barrel + (hits ? hit.Distance : range), out var grazed, People))
            (hits, hit) = (true, grazed);
        var end = hits ? hit.Point : from + way * range;
        Trace(from, end);
        if (hits) checkHitRaycast(hit);
        if (entityGrabber.OrNull()?.playerBip is { } shooter) Patience.Shoot(shooter, from, end);
    }

    protected virtual void checkHitRaycast(RayHit hit)
    {
        var met = hit.Collider.Object;
        var shooter = entityGrabber.OrNull()?.playerBip;
        if (LeavesHoles && met.Layer is (Layers.EnemyRole or Layers.Character))
            Paint.By(shooter, hit, DecalShape.Bruise, BruiseSize, Paint.BruiseColour, HoleSeconds);
        else if (LeavesHoles && met.GetAbove<FairTarget>() is null) // a duck that comes up again with a hole looks like one that doesn't count
            Paint.By(shooter, hit, DecalShape.Hole, HoleSize, new(0.02f, 0.015f, 0.01f, 0.95f), HoleSeconds);
        sceneImpact?.Invoke(hit.Collider.Surface).Make(hit.Point + hit.Normal * 0.02f, Rotations.Facing(hit.Normal));
        switch (met.Layer)
        {
            case Layers.PropsLayer: OnPropHit(hit); break;
            case Layers.Scene or Layers.SceneBound: OnSceneHit(hit); break;
            case Layers.EnemyRole when met.GetAbove<CWRigidBody>() is { } part: OnActiveEnemyHit(hit, part); break;
            case Layers.Character when Bipedal.Behind(hit.Collider) is { controller.head: { } head }: OnInactiveEnemyHit(hit, head); break;
        }
    }

    protected virtual void OnActiveEnemyHit(RayHit hit, CWRigidBody part)
    {
        bool fights = part.ownerBipedal.OrNull() is not EnemyBip enemy || enemy.State == EnemyState.Combat;
        Shot(part, hit.Point, hit.Normal * force, fights ? damage : 0).Land();
    }

    /// <summary>Somebody who stood about half asleep is thrown by the shot, but loses no life.</summary>
    protected virtual void OnInactiveEnemyHit(RayHit hit, CWRigidBody head) => Shot(head, hit.Point, hit.Normal * force * 2, 0).Land();

    private Blow Shot(CWRigidBody part, Vector3 at, Vector3 push, float cost) => new(part, at, push, cost)
    {
        By = entityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing, Scores = true, Answer = floors ? BlowAnswer.Fall : BlowAnswer.Reel,
    };

    /// <summary>A thing breaks only at the shooter's peer, which tells the others, but every peer pushes it.</summary>
    private void OnPropHit(RayHit hit)
    {
        hit.Collider.Object.GetAbove<FairTarget>()?.Shot(hit.Point, 0);
        if (hit.Collider.Object.GetAbove<objectController>() is { breakable: true } prop && prop.CanExplode())
        {
            if (CanFire) prop.ExplodeActivate(null);
        }
        else if (hit.Body is { IsKinematic: false } body) body.AddImpulseAt(hit.Normal * OnThings, hit.Point);
    }

    /// <summary>
    /// Whoever only gets wet blames the shooter, where he lives: the shooter may play elsewhere. In his face it is no joke.
    /// </summary>
    protected void Bother(Bipedal? victim, Vector3 at)
    {
        if (victim.OrNull() is not { } wet || entityGrabber.OrNull()?.playerBip is not { } shooter) return;
        if (!wet.isNetworked) wet.SetTargetPlayer(shooter);
        Patience.Spray(shooter, wet, at);
    }

    private static void OnSceneHit(RayHit hit) => hit.Collider.Object.GetAbove<StaticDestructibleObject>()?.Explode();

    /// <summary>Seen for a moment only.</summary>
    private static void Trace(Vector3 from, Vector3 to)
    {
        var line = new LineView
        {
            startColour = new(1, 0.85f, 0.5f, 0), endColour = new(1, 0.85f, 0.5f, 0.7f), startWidth = 0.01f, endWidth = 0.035f, glows = true,
        };
        line.Points.AddRange([Vector3.Lerp(from, to, 0.15f), to]);
        Scenes.Add(new SceneObject("tracer", line)).Destroy(after: TracerSeconds);
    }
}
