namespace LastOrders;

/// <summary>How things leave a muzzle.</summary>
internal static class Projectiles
{
    /// <summary>
    /// Where a shot begins, and its way: at the muzzle. Whoever stands at arm's length pushes that aside, and is hit where one looks, unless one looks
    /// past him at somebody else.
    /// </summary>
    public static (Vector3 From, Vector3 Way) Barrel(SceneObject muzzle, EntityGrabber? hand)
    {
        const float Before = 0.8f, Longest = 3.2f, Farthest = 30; // units: from his middle, and from the eyes
        var (from, way) = (muzzle.Position, muzzle.Forward);
        bool isAimed = hand.OrNull()?.GetCurrentGrabbableEntity()?.itemGrabData?.use is ItemUse.Aim or ItemUse.Run;
        if (!isAimed || hand!.playerBip != PlayerBip.Local || CameraRigs.cameraTransform.OrNull() is not { } eye
            || DeskAim.Blow(eye.Position, eye.Forward, Longest) is not { Victim: { } victim } meant || DeskAim.IsHidden(eye.Position, meant.Center)
            || DeskAim.Somebody(eye.Position, eye.Forward, Farthest, beside: 0) is { Victim: { } other } && other != victim) return (from, way);
        float near = Vector3.Dot(meant.Center - eye.Position, eye.Forward) - Before;
        if (Vector3.Dot(from - eye.Position, eye.Forward) > near) from = eye.Position + eye.Forward * near;
        return (from, Vector3.Normalize(meant.Center - from));
    }

    /// <summary>A little above what the barrel points at, so that a shot comes down there.</summary>
    /// <param name="speed">Units a second.</param>
    public static Vector3 Raised(Vector3 from, Vector3 way, float speed)
    {
        const float Farthest = 60; // units
        uint solid = Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer, Layers.EnemyRole);
        return Physics.Ray(from, way, Farthest, out var mark, solid) && Ballistics.LaunchVelocities(from, mark.Point, speed, out var there, out _)
            ? Vector3.Normalize(there) : way;
    }

    /// <summary>
    /// Past the shooter's own hand and gun, and through nothing else however fast it is. A thing hurts from the first moment on, and is
    /// credited to whoever holds the gun.
    /// </summary>
    /// <param name="impulse">N·s.</param>
    public static void Launch(SceneObject shot, objectController gun, Vector3 impulse)
    {
        var body = shot.Get<RigidBody>() ?? shot.Add(new RigidBody());
        (body.IsKinematic, body.IsContinuous, body.MaxSpeed) = (false, true, float.PositiveInfinity);
        var hand = gun.entityGrabber.OrNull();
        Collider[] own = [.. gun.Object.GetAllBelow<Collider>(), .. hand?.playerBip.OrNull()?.Object.Root.GetAllBelow<Collider>() ?? []];
        foreach (var part in shot.GetAllBelow<Collider>())
            foreach (var passed in own) Physics.Ignore(part, passed);
        body.AddImpulse(impulse);
        if (shot.Get<objectController>() is not { } thing) return;
        thing.SetEnableFullUpdate();
        thing.HurtNow();
        thing.shootable = true;
        thing.entityGrabber = hand;
    }

    /// <summary>What somebody does whom a friend has met in the head, if that friend holds a gun that only stings.</summary>
    public static ReactionData? StingOf(PlayerBip? shooter) =>
        GunIn(shooter?.rightEntityGrabber)?.reactionData ?? GunIn(shooter?.leftTEntityGrabber)?.reactionData;

    private static PhysicalGunController? GunIn(EntityGrabber? hand) => hand.OrNull()?.GetCurrentGrabbableEntity().OrNull()?.Get<PhysicalGunController>();
}

/// <summary>Something small and fast that stings whoever it meets, bounces on, and is soon gone.</summary>
public sealed class ProjectileBehavior : Component
{
    /// <summary>Life that it costs everybody whom it meets, once, however many limbs it touches. What costs nothing isn't even felt.</summary>
    public float damage = 10;

    /// <summary>Seconds.</summary>
    public float lifetime = 5;

    /// <summary>N·s, away from where it came.</summary>
    public float projectileForce;

    public ReactionData? projectileHeadshotReaction;
    public EntityGrabber? projectileEntityGrabber;
    public AudioClip[] hitSounds = [];

    private const float UntilFelt = 0.05f; // seconds

    private readonly HashSet<Bipedal> struck = [];

    protected override void OnStart() => Object.Destroy(after: lifetime);

    protected override void OnContactBegin(Contact contact)
    {
        if (damage <= 0 || contact.Other.Object.Layer is not (Layers.EnemyRole or Layers.Character)) return;
        var part = Blow.SegmentOf(contact.Other);
        if (part?.ownerBipedal.OrNull() is not { } enemy || !struck.Add(enemy)) return;

        var way = contact.Point - Object.Position;
        way = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : Object.Forward;
        var blow = new Blow(part, contact.Point, way * projectileForce, damage) { By = projectileEntityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing };
        if (part.IsHead && projectileHeadshotReaction is { } reaction && !enemy.isDead)
        {
            (blow.Answer, blow.Impulse) = (BlowAnswer.Nothing, default);
            if (blow.Land()) Sting(enemy, reaction);
        }
        else blow.Land();
        Takes.Play(hitSounds, Object.Position, 1);
    }

    /// <summary>
    /// A moment later: somebody who stands about calmly has no body that could react until he has woken. Whose mind is elsewhere is told from there.
    /// </summary>
    internal static void Sting(Bipedal enemy, ReactionData reaction)
    {
        if (enemy.isNetworked) return;
        enemy.After(UntilFelt, () => enemy.PlayReaction(reaction));
        enemy.emotionSystem.OrNull()?.Suffer();
    }
}

/// <summary>Bursts on the first thing it meets, and leaves its colour there.</summary>
public sealed class Paintball : Component
{
    private const float MarkSize = 0.9f;

    /// <summary>One is picked for each ball; red without any.</summary>
    public Vector4[] colors = [];

    /// <summary>A splash of that colour.</summary>
    public Func<Vector4, Template>? spatter;

    /// <summary>Its own gun doesn't burst it.</summary>
    public GunController? parent;

    private Vector4 colour = new(1, 0, 0, 1);
    private bool createdSplat;

    protected override void OnCreated()
    {
        if (colors.Length > 0) colour = Whim.Pick(colors);
        foreach (var view in Object.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = colour;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (createdSplat || (parent.Exists() && contact.OtherObject == parent.Object)) return;
        createdSplat = true;
        spatter?.Invoke(colour).Make(contact.Point, Rotations.Facing(contact.Normal));
        Paint.By(parent.OrNull()?.Thrower.OrNull()?.playerBip, contact.Other,
            new Decal(DecalShape.Splat, contact.Point, contact.Normal, new Vector2(MarkSize), colour) { Seconds = 90 });
        Object.Destroy();
    }
}

/// <summary>Launches one thing after the other while it is on: flames, chips, popcorn. What a tool throws at people is credited to its holder.</summary>
public sealed class SimpleRigidbodyShooterLogic : Component
{
    public enum RigidbodyGravityType { NONE = 0, USES_GRAVITY = 2 }

    /// <summary>With a <see cref="ProjectileBehavior"/>.</summary>
    public Template? prefabToShoot;

    /// <summary>Goes along with each.</summary>
    public Template? prefabToAdd;

    /// <summary>On top of its size.</summary>
    public Vector3 prefabScaleAdjustment;

    /// <summary>Unset, each falls or flies as it was made.</summary>
    public RigidbodyGravityType? rigidbodyGravityType;

    /// <summary>It is on from the start.</summary>
    public bool debug_startShooting;

    /// <summary>It waits while the player looks elsewhere.</summary>
    public bool onlyInSight;

    /// <summary>N·s, also for whoever is hit.</summary>
    public float shootForce = 100;

    public float shootInterval = 1, prefabMass = 5;

    /// <summary>Life that a hit costs; unset, what the shot says itself.</summary>
    public float? damage;

    private objectController? tool;
    private float shootTimer;

    public bool continuousShooting { get; private set; }

    protected override void OnStart()
    {
        tool = Object.GetAbove<objectController>();
        if (debug_startShooting) StartShooting();
    }

    public void StartShooting() => continuousShooting = true;

    /// <summary>What flies flies on.</summary>
    public void StopShooting() => continuousShooting = false;

    protected override void OnFrame()
    {
        if (!continuousShooting || Time.Now < shootTimer || prefabToShoot is null || onlyInSight && !Sight.IsInView(Object.Position)) return;
        shootTimer = Time.Now + shootInterval;
        var (from, way) = Projectiles.Barrel(Object, tool?.entityGrabber);
        var shot = prefabToShoot.Make(from, Object.Rotation);
        shot.LocalScale += prefabScaleAdjustment;
        prefabToAdd?.Make(shot);
        if (shot.Get<RigidBody>() is { } body)
            (body.Mass, body.UseGravity) = (prefabMass, rigidbodyGravityType is { } falls ? falls == RigidbodyGravityType.USES_GRAVITY : body.UseGravity);
        if (shot.Get<ProjectileBehavior>() is { } hurting)
            (hurting.projectileForce, hurting.projectileEntityGrabber, hurting.damage) = (shootForce, tool?.entityGrabber, damage ?? hurting.damage);
        if (shot.Get<SimpleSolidCollisionHurtLogic>() is { } solid)
        {
            solid.entityGrabber = tool?.entityGrabber;
            if (tool is not null) solid.excludedObjects.Add(tool.Object);
        }
        if (tool is not null) Projectiles.Launch(shot, tool, way * shootForce);
        else shot.Get<RigidBody>()?.AddImpulse(way * shootForce);
    }
}
