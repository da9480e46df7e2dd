namespace LastOrders;

/// <summary>Beside a gun that is squeezed: for as long as its shot lasts, one glob leaves the bottle in every physics step.</summary>
public sealed class SquirtableCondimentLogic : Component
{
    private const int Seen = 3; // one in so many is thick enough to lie there; the others only stain

    /// <summary>In a burst; a shot that lasts longer begins another.</summary>
    public int globsToSquirt = 10;
    public Template? condimentGlobToSquirt;

    /// <summary>Units a second of each glob.</summary>
    public float speed = 12;

    private GunController? gun;
    private int squirtedGlobs;

    protected override void OnStart()
    {
        gun = Get<GunController>();
        squirtedGlobs = globsToSquirt;
    }

    protected override void OnStep()
    {
        if (gun is null || condimentGlobToSquirt is null) return;
        if (squirtedGlobs >= globsToSquirt)
        {
            if (!gun.gunHasFired) return;
            squirtedGlobs = 0;
        }
        squirtedGlobs++;
        var (from, way) = gun.Barrel;
        var glob = condimentGlobToSquirt.Make(from, Object.Rotation);
        if (squirtedGlobs % Seen != 1) glob.Children[0].DestroyNow();
        if (glob.Get<SquirtableCondimentGlobLogic>() is { } logic) logic.playerBip = gun.entityGrabber.OrNull()?.playerBip;
        Projectiles.Launch(glob, gun, way * (speed * glob.Get<RigidBody>()!.Mass));
    }
}

/// <summary>
/// A drop that lies flat where it lands and leaves a stain. It hurts nobody, but whoever gets it into his face remembers who it was.
/// </summary>
public sealed class SquirtableCondimentGlobLogic : Component
{
    private const float Life = 5, Shrinks = 2; // seconds, flying or on somebody; the last ones

    private static readonly Vector3 splatOnSurface = new(2.6f, 2.6f, 0.25f), splatOnCharacter = new(1.7f, 1.7f, 0.45f); // times its size
    private static readonly Vector3 finalShrinkSize = new(0.1f);

    public Vector4 colour;

    /// <summary>Units, on a floor or a wall, and on somebody.</summary>
    public float splatOnSurfaceSize = 0.45f, splatOnCharacterSize = 0.3f;

    /// <summary>Nobody wants it in his mouth.</summary>
    public bool isHot;

    /// <summary>Who squeezed.</summary>
    public PlayerBip? playerBip;

    public bool isSpent { get; private set; }

    protected override void OnStart() => Object.Destroy(after: Life);

    protected override void OnContactBegin(Contact contact)
    {
        if (isSpent || contact.OtherObject.Has<SquirtableCondimentGlobLogic>()) return;
        isSpent = true;
        var limb = Blow.SegmentOf(contact.Other);
        var victim = (limb?.ownerBipedal).OrNull() is { } met and not PlayerBip ? met : null;
        float size = (victim is null ? splatOnSurfaceSize : splatOnCharacterSize) * Whim.Range(0.7f, 1.3f);
        var stain = new Decal(DecalShape.Splat, contact.Point, contact.Normal, new Vector2(size), colour) { Seconds = victim is null ? 60 : 30 };
        if (limb is null) Paint.On(contact.Other, stain);
        else Paint.By(playerBip, contact.Other, stain);
        if (victim is { isNetworked: false }) Annoy(victim);
        if (isHot && victim is not null && contact.Other.Object.Name == "head")
            victim.emotionSystem.OrNull()?.startDialog(DialogType.BigHotFoodEat, 0, -1, canBeInterrupted: false);
        if (Object.Children.Count > 0) Splat(contact, limb?.Object ?? contact.OtherBody?.Object);
        else Object.Destroy();
    }

    /// <param name="ground">What takes it along.</param>
    private void Splat(Contact contact, SceneObject? ground)
    {
        var (body, solid, model) = (Get<RigidBody>()!, Get<Collider>()!, Object.Children[0]);
        (body.IsKinematic, solid.Enabled) = (true, false);
        body.Destroy();
        solid.Destroy();
        Object.SetPose(contact.Point, Rotations.Facing(contact.Normal));
        Object.SetParent(ground);
        model.LocalScale *= ground?.Has<CWRigidBody>() == true ? splatOnCharacter : splatOnSurface;
        Tween.Grow(model, model.LocalScale * finalShrinkSize, Shrinks, delay: Life - Shrinks);
        Object.Destroy(after: Life);
    }

    private void Annoy(Bipedal victim)
    {
        victim.WakeUp();
        victim.SetTargetPlayer(playerBip.OrNull());
        if (victim.getBodyByName("torso") is { } chest)
            victim.startHurt(new HitFeedback { feedbackARB = chest, force = Vector3.One, damage = 1 }, false, null, false);
    }
}

/// <summary>A bottle that is squeezed. Glue knows where it came from, or it would stick to its own spout.</summary>
public sealed class SquirtableCondimentController : PhysicalGunController
{
    protected override void startFire()
    {
        base.startFire();
        if (bullet.OrNull()?.Get<SuperGlueGlobLogic>() is { } glob) glob.SuperGlueObj = Object;
    }
}
