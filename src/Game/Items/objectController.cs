namespace LastOrders;

/// <summary>
/// A loose thing of the bar. It sleeps until it is touched; it is held and thrown, hurts whom it meets fast enough, breaks after
/// enough hard knocks, pours if there is a drink in it, and goes once nobody has looked at it for a while.
/// Each concern has a file of its own.
/// </summary>
public partial class objectController : Component, IItem, IGrabbable, IElemental, ISupply
{
    /// <summary>Below the floor for good.</summary>
    private const float Abyss = -10;

    /// <summary>As the player reads it; empty takes the object's.</summary>
    public string realName = "";

    public GrabbableEntity? grabbableEntity;

    /// <summary>What effects act on and filters ask for.</summary>
    public BaseItemProperty[] properties { get; set; } = [];

    /// <summary>Touches with these don't count.</summary>
    public List<SceneObject> ignoreCollisionsWith = [];

    /// <summary>Seconds for which a turn of the player makes it unbreakable.</summary>
    public float snapTurnTime = 0.5f;

    /// <summary>Woken: from now on it looks after itself every frame.</summary>
    public bool shouldFullUpdate;

    /// <summary>In company it lies still until somebody touches it, or each peer would see it settle elsewhere.</summary>
    public bool freezeVelocityWhileIdle;

    protected RigidBody? rb;
    private TurnGuard? turning;

    public event Action? onDestroyObject;

    public bool EnableInteractionWithEnemies { get; set; }
    public bool isSnapTurning => turning is { IsOn: true };
    public RigidBody? interfaceRigidBody { get => rb; set => rb = value; }

    public ThingKind kind { get; private set; }

    protected override void OnCreated()
    {
        kind = ThingKinds.Of(Object.Name);
        grabbableEntity ??= Get<GrabbableEntity>();
        if (grabbableEntity is not null) grabbableEntity.OnTouched += SetEnableFullUpdate;
        if (isFallHit) EnableHit(0);
        OnAwake();
    }

    protected override void OnStart() => Init();

    protected override void OnDestroyed() => DeleteItem();

    protected virtual void OnAwake() { }

    protected virtual void Init()
    {
        rb = Get<RigidBody>();
        (alreadyExploded, currentShield) = (false, 1);
        turning = new TurnGuard(this, breakable, isBreakable => breakable = isBreakable);
        canExplode = grabbableEntity is null;   // what can be held is armed by holding it
        exploderObj = Get<ExploderObject>();
        if (shouldCreateDrinkParticles) createDrinkParticles();
        if (shouldJetDrinkParticles) createJetParticles();
        createExplodeParticles();
    }

    protected override void OnFrame()
    {
        if (!shouldFullUpdate)
        {
            if (freezeVelocityWhileIdle && GameGlobeData.isNetwork && rb.OrNull() is { IsKinematic: false, IsSleeping: false } body) body.Velocity = default;
            if (!freezeVelocityWhileIdle && GetType() == typeof(objectController)) Doze(); // more special things may have frames of their own
            return;
        }
        if (isGrabbed) currentGrabTime += Time.Delta;
        UpdateSwingSound();
        if (Object.Position.Y < Abyss)
        {
            if (!Conduit.IsGuest) Object.Destroy();
            return;
        }
        UpdateWindows();
        if (enableHit && rb.Exists()) CheckIdleObject();
        if (canExplode && !isGrabbed && grabbableEntity.Exists() && IsResting && rb!.UseGravity) canExplode = false; // what hovers never lies down
        if (shouldCreateDrinkParticles && PlayerBip.Local is not null) UpdatePouring();
        if (shouldJetDrinkParticles && jetParticleSystem.Exists()) UpdateJet();
    }

    /// <summary>From the first touch on; it never sleeps again.</summary>
    public void SetEnableFullUpdate()
    {
        shouldFullUpdate = true;
        Rouse();
    }

    /// <summary>What it stood on or hung from is gone: from now on it can fall.</summary>
    public void DisconnectFromScenario()
    {
        if (isGrabbed) return;
        SetEnableFullUpdate();
        rb ??= Get<RigidBody>();
        if (rb is not null) (rb.IsKinematic, rb.UseGravity) = (false, true);
    }

    public void SnapTurnItem() => turning?.Begin(snapTurnTime);

    public void SetObjectStillPosition(bool isKinematicObject)
    {
        rb ??= Get<RigidBody>();
        if (rb is null) return;
        rb.IsKinematic = isKinematicObject;
        if (!isKinematicObject) GameManager.instance.OrNull()?.Run(ZUPUtils.MethodAfter(() => rb.OrNull()?.Sleep(), Wait.Seconds(1)));
    }

    /// <summary>Told when it is gone, however it went.</summary>
    public virtual void DeleteItem()
    {
        onDestroyObject?.Invoke();
        onDestroyObject = null;
    }

    public string GetRealName() => realName != "" ? realName : Object.Name;

    private bool IsResting => rb.Exists() && rb.Velocity.Length() < 0.01f;

    // What lies about is cleared away while nobody looks.

    /// <summary>Seconds that it lies before it may go.</summary>
    public float timeToDestroy = 10;

    /// <summary>It has landed, and is removed when nobody looks.</summary>
    public bool shouldDestroyNotLook;

    /// <summary>Somebody sits on it, so it isn't removed.</summary>
    public bool isNeeded;

    /// <summary>Seconds: who has put something down comes back for it.</summary>
    public const float Remembered = 30;

    private LiesAbout? clock;

    protected virtual bool CheckIfIsGrabbed() => isGrabbed;

    /// <summary>On the ground, for the first time since somebody had it.</summary>
    private void LieAbout()
    {
        shouldDestroyNotLook = true;
        clock ??= Object.Add(new LiesAbout(this));
        clock.timeToEnableDestruction = Thrower.Exists() ? Remembered : timeToDestroy;
        clock.StartFloorTimer(null);
    }

    private sealed class LiesAbout(objectController thing) : BaseCameraBehaviour
    {
        /// <summary>Nor while one sees its other end: a balloon floats far above its gum, and only goes with it.</summary>
        protected override bool CanBeDestroyedOffCamera =>
            thing is { Enabled: true, shouldDestroyNotLook: true, isNeeded: false } && !thing.CheckIfIsGrabbed() && !ObjectSpawner.IsAtHome(Object)
            && !(thing.OtherGrip.OrNull() is { } end && Sight.IsSeen(end.Object)) && !(Get<GrabbableEntity>()?.otherEndOf).Exists();
    }
}
