namespace LastOrders;

/// <summary>
/// The pouch of a slingshot, a body of its own between two elastic bands. A hand that pushes something small into it holds the pouch from
/// then on; what lies in it flies over the fork as soon as that hand lets go, the faster the farther it was drawn.
/// </summary>
[Heeds(Layers.Default, Layers.PropsLayer, Layers.Debris, Layers.Darts)]
public sealed class SlingshotRubber : Component
{
    internal const float Speed = 55, Fastest = 75;  // units a second for each unit that it was drawn, and at most
    private const float Snaps = 12;                 // the same, of the empty pouch
    private const float Leaves = 0.1f;              // seconds after the hand has opened
    private const float Loaded = 0.998f;            // stiffness of the bands with something in the pouch
    private const float Near = 1.5f;                // units: what the hand had just held is meant
    private const float Passing = 1;                // seconds until what has flown may touch the slingshot again

    /// <summary>Where a ball lies in the pouch, where something with a point does, and the middle of the fork.</summary>
    public required SceneObject HoldPoint, HoldPointFlat, ShootPoint;

    /// <summary>From the fork to the pouch: where each begins and ends.</summary>
    public required (SceneObject From, SceneObject To)[] bands;

    public required Material rubber;
    public AudioClip[] shootSound = [], rubberSound = [];

    private readonly List<Rope> ropes = [];
    private GrabbableEntity rubberGrabbableLogic = null!;
    private RigidBody rigidbody = null!;
    private objectController? currentShootingObj;
    private DartGrab? dartGrabReference;
    private SceneObject fork = null!;
    private Vector3 launch;

    /// <summary>Something lies in it.</summary>
    public bool isHoldingObject { get; private set; }

    public bool HasBands => ropes.Count > 0;

    private SceneObject Hold => dartGrabReference is null ? HoldPoint : HoldPointFlat;

    protected override void OnStart()
    {
        (fork, rigidbody, rubberGrabbableLogic) = (ShootPoint.GetAbove<Slingshot>()!.Object, Get<RigidBody>()!, Get<GrabbableEntity>()!);
        Object.SetParent(null);
        foreach (var (from, to) in bands)
        {
            var rope = new Rope
            {
                from = new Pin(fork, fork.ToLocal(from.Position)), to = new Pin(Object, to.LocalPosition), Length = 0.2f, reach = 8, pull = 75, Strength = 400,
                points = 4, thickness = 0.014f, massPerUnit = 0.05f, layers = 0, material = rubber, look = new Tube.Look(0.014f, Sides: 6),
            };
            rope.Torn += KordRope_OnTear;
            ropes.Add(rope);
            Scenes.Add(new SceneObject("band", rope));
        }
        Pass(Object, fork, true);
        rubberGrabbableLogic.SetIsGrabbable(false); // the free hand would always take it instead of what shall fly
        rubberGrabbableLogic.OnGrabbedEntity += TakeWhatTheHandHad;
        rubberGrabbableLogic.OnReleaseEntity += startShoot;
    }

    protected override void OnDestroyed()
    {
        Unload();
        foreach (var rope in ropes) rope.OrNull()?.Object.Destroy();
    }

    /// <summary>Only whoever plays here loads it by touching; the others see his hand let go of the one and take the other.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (isHoldingObject || !HasBands || other.Object.GetAbove<objectController>() is not { shootable: true, isGrabbed: true } thing) return;
        if (thing.entityGrabber.OrNull() is not { playerBip.isNetworked: false } hand) return;
        hand.OpenHand(ForceDropObject.dontForce, updateDependencies: false); // it still counts as closed
        hand.StartGrab(rubberGrabbableLogic);
    }

    private void TakeWhatTheHandHad()
    {
        if (isHoldingObject
            || rubberGrabbableLogic.GetCurrentEntityGrabber()?.GetLastGrabbableEntity()?.objectController.OrNull() is not { shootable: true } thing) return;
        if (Vector3.Distance(thing.Object.Position, Object.Position) > Near) return;
        (currentShootingObj, isHoldingObject) = (thing, true);
        foreach (var rope in ropes) rope.Stiffness = Loaded;
        dartGrabReference = thing.Get<DartGrab>();
        if (dartGrabReference is not null) dartGrabReference.Enabled = false;
        Pass(thing.Object, fork, true);
        Pass(thing.Object, Object, true);
        Hand(thing, false);
        if (rubberSound.Length > 0) SoundManager.instance.OrNull()?.playSound(Whim.Pick(rubberSound), Object.Position, 1);
    }

    protected override void OnLateFrame()
    {
        if (currentShootingObj.OrNull() is not { } thing) return;
        var way = ShootPoint.Position - Object.Position;
        thing.Object.SetPose(Hold.Position, way.LengthSquared() > 1e-4f ? Rotations.Facing(way) : Object.Rotation);
    }

    /// <summary>The hand has let go.</summary>
    public void startShoot()
    {
        if (!isHoldingObject) return;
        isHoldingObject = false;
        if (!currentShootingObj.Exists())
        {
            Unload();
            return;
        }
        launch = ShootPoint.Position - Hold.Position;
        rigidbody.Velocity = launch * Snaps;
        if (shootSound.Length > 0) SoundManager.instance.OrNull()?.playSound(Whim.Pick(shootSound), Object.Position, 1);
        After(Leaves, startAddForce);
    }

    private void startAddForce()
    {
        if (currentShootingObj.OrNull() is not { } thing) return;
        var body = thing.Get<RigidBody>()!;
        thing.Object.SetPose(ShootPoint.Position, Rotations.Facing(launch));
        Unload();
        (body.IsContinuous, body.MaxSpeed) = (true, Fastest);
        body.AddImpulse(launch * (Speed * body.Mass));
        thing.HurtNow();
        thing.canExplode = true;
        thing.Get<DartGrab>()?.tossDarts(fork);
        thing.Get<ObjectNetwork>()?.LeaveAlone();   // it is shot at every peer
        GameManager.instance.OrNull()?.After(Passing, () =>
        {
            if (thing.Exists() && fork.Exists()) Pass(thing.Object, fork, false);
        });
    }

    /// <summary>Gives back what lay in it: it can be taken, and hurts, like any other thing.</summary>
    private void Unload()
    {
        isHoldingObject = false;
        if (dartGrabReference.Exists()) dartGrabReference.Enabled = true;
        if (currentShootingObj.Exists()) Hand(currentShootingObj, true);
        (currentShootingObj, dartGrabReference) = (null, null);
        foreach (var rope in ropes) rope.Stiffness = 1;
    }

    private void KordRope_OnTear()
    {
        foreach (var rope in ropes) rope.Object.Destroy();
        ropes.Clear();
        Unload();
    }

    /// <summary>In the pouch it neither moves by itself nor meets anything.</summary>
    private static void Hand(objectController thing, bool isFree)
    {
        thing.grabbableEntity.OrNull()?.SetIsGrabbable(isFree);
        foreach (var part in thing.Object.GetAllBelow<Collider>()) part.Enabled = isFree;
        thing.Get<RigidBody>()!.IsKinematic = !isFree;
    }

    private static void Pass(SceneObject one, SceneObject other, bool ignores) =>
        ZUPUtils.IgnoreCollisionBetweenColliderArray(one.GetAllBelow<Collider>(), other.GetAllBelow<Collider>(), ignores);
}

/// <summary>One hand holds the fork, the other lays something small into the pouch, draws, and lets go.</summary>
public sealed class Slingshot : objectController, IDrawn
{
    private SlingshotRubber rubber = null!;

    protected override void OnAwake() => rubber = Object.GetBelow<SlingshotRubber>()!;

    public SceneObject? Seat => rubber.HasBands ? rubber.HoldPoint : null;
    public SceneObject? Sight => rubber.HasBands ? rubber.ShootPoint : null;
    public float FullDraw => 1.05f;
    public float Speed => SlingshotRubber.Speed * FullDraw;
    public float Shaft => 0;
    public bool IsLaden => rubber.isHoldingObject;
    public bool TakesMiddle => true;
    public bool Takes(GrabbableEntity thing) => thing.objectController.OrNull() is { shootable: true };

    public override void DeleteItem()
    {
        base.DeleteItem();
        rubber.OrNull()?.Object.Destroy();
    }
}
