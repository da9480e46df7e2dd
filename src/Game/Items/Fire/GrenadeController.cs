namespace LastOrders;

/// <summary>Harmless until the free hand has pulled its pin. Then the next thing it is thrown at is the last.</summary>
public sealed class GrenadeController : Explosive
{
    private const string PinName = "part.pin";
    private const float Lost = 0.5f; // units

    public AudioClip? pinSound;
    public Template? pinParticles;

    private GrabbableEntity? pin;
    private FixedJoint? pinHolds;
    private (Vector3 Place, Quaternion Turn) pinSits;

    public bool isPinAttached { get; private set; } = true;

    public override GrabbableEntity? OtherGrip => isPinAttached ? pin.OrNull() : null;

    public override bool CanExplode() => !isPinAttached;

    /// <summary>In a hand nothing sets it off.</summary>
    protected override void ExplodeGrabbedObject(Contact contact, bool isHitEnemy) { }

    protected override void Init()
    {
        base.Init();
        if (Object.Below(PinName) is not { } ring) return;
        if (!isPinAttached) // somebody had pulled it before this player came
        {
            ring.Destroy();
            return;
        }
        var at = Object.Below("marker.pin")?.Position ?? ring.Position;
        ring.SetParent(null);
        ring.Layer = Layers.PropsLayer;
        GrabPoints.AddTo(ring, ring.ToLocal(at));
        ring.Add(new SphereCollider { Radius = 0.07f, Center = ring.ToLocal(at) });
        ring.Add(new RigidBody { Mass = 0.05f, MaxSpeed = Get<RigidBody>()!.MaxSpeed }); // or a blast shoots it out of the town
        foreach (var own in Object.GetAllBelow<Collider>()) Physics.Ignore(own, ring.Get<Collider>()!);
        pinSits = (Object.ToLocal(ring.Position), Quaternion.Conjugate(Object.Rotation) * ring.Rotation);
        pinHolds = ring.Add(new FixedJoint { Connected = rb });
        pin = ring.Add(new GrabbableEntity { hasObjectController = true, itemGrabData = new ItemGrabData { snapRotation = false } });
        pin.objectController = ring.Add(new objectController());
        pin.OnApplyGrab += SetPinDetached;
        FreePin(false);
    }

    /// <summary>The pin also comes out by a key, for who has no other hand free.</summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        if (pin.Exists() && pin!.isGrabbable != (isGrabbed || !isPinAttached)) FreePin(!pin.isGrabbable);
        if (isGrabbed && entityGrabber.OrNull()?.playerBip is { isPhoneVisible: false } holder && holder == PlayerBip.Local && Input.WentDown(Key.Digit8)) SetPinDetached();
    }

    /// <summary>Whatever puts the grenade elsewhere puts only the grenade there, and the ring would tear at it from afar.</summary>
    protected override void OnStep()
    {
        if (!isPinAttached || pin.OrNull()?.Get<RigidBody>() is not { } ring || rb.OrNull() is not { } body) return;
        var place = Object.ToWorld(pinSits.Place);
        if (Vector3.Distance(ring.Object.Position, place) < Lost) return;
        ring.Teleport(place, Quaternion.Normalize(Object.Rotation * pinSits.Turn));
        (ring.Velocity, ring.AngularVelocity) = (body.Velocity, body.AngularVelocity);
    }

    /// <summary>Whoever reaches for it on a table wants the grenade; and in a drawer the boards would tear it off.</summary>
    private void FreePin(bool isFree)
    {
        pin!.isGrabbable = isFree;
        pin.Get<Collider>()!.IsTrigger = !isFree;
    }

    public override void DeleteItem()
    {
        base.DeleteItem();
        if (isPinAttached) pin.OrNull()?.Object.Destroy();
    }

    public void SetPinDetached()
    {
        if (!isPinAttached) return;
        WeaponDeeds.SendPinDetached(this);
        SoundManager.instance.OrNull()?.playSound(pinSound, Object.Position, 1);
        pinParticles?.Make(pin!.Object.Position, Object.Rotation);
        LosePin();
    }

    /// <summary>Silently: another peer's player has pulled it.</summary>
    public void LosePin()
    {
        isPinAttached = false;
        pinHolds.OrNull()?.DestroyNow();
    }
}

/// <summary>Goes off instead of falling to pieces: fire, smoke, light, and a mark on the floor.</summary>
public class Explosive : objectController
{
    private const float ToTheGround = 2, Scorched = 3, Golden = 2.4f; // units; radians, so that no two fly one way
    private const float Highest = 0.85f; // of straight up: what flies there, or into the ground, meets nobody

    public Template? bang;

    /// <summary>Its shell: a <see cref="Shrapnel"/>, and how many of them fly.</summary>
    public Template? splinter;

    /// <inheritdoc cref="splinter"/>
    public int splinters;

    protected override void Init()
    {
        base.Init();
        if (!Object.Has<ExploderObject>()) Object.Add(new ExploderObject());
        Get<ExploderObject>()!.onExplodeHandler += ShowBang;
    }

    private void ShowBang()
    {
        bang?.Make(Object.Position, Quaternion.Identity);
        if (Physics.Ray(Object.Position + Vector3.UnitY * 0.1f, -Vector3.UnitY, ToTheGround, out var ground, Layers.Mask(Layers.Scene)))
            Decals.Add(DecalShape.Scorch, ground.Point, ground.Normal, Scorched, new(0.03f, 0.025f, 0.02f, 0.85f), 90);
        for (int i = 0; i < splinters; i++)
        {
            float up = (i + 0.5f) / splinters * Highest;
            var way = Vector3.Transform(new(MathF.Sqrt(1 - up * up), up, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * Golden));
            splinter?.Make(Object.Position + way * 0.35f, Rotations.Facing(way)).Get<Shrapnel>()!.Fly(way, Thrower.OrNull()?.playerBip);
        }
    }
}
