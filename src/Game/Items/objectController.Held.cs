namespace LastOrders;

/// <summary>In a hand: taken, used, and let go.</summary>
public partial class objectController
{
    private const float UntilArmed = 0.3f; // seconds in a hand

    public AudioClip[] grabSoundClips = [];

    public bool isGrabbed;
    public EntityGrabber? entityGrabber;

    /// <summary>Seconds in all hands together.</summary>
    public float currentGrabTime;

    public event Action? OnGrab, OnDrop;
    public event Action<objectController>? OnGrabbedObject;

    public Vector3 grabV { get; set; }
    public bool IsTriggerPressed { get; private set; }

    /// <summary>
    /// What the free hand takes while the other one holds this: a pin, the second stick, a hose. Where hands are moved by keys, no
    /// crosshair ever reaches it.
    /// </summary>
    public virtual GrabbableEntity? OtherGrip => null;

    /// <summary>Let go while a hand still has its other end, it would go round that hand for ever.</summary>
    protected void SwingOut(bool hangsFromAHand)
    {
        const float Loss = 2; // of its speed, in a second
        float loss = hangsFromAHand && !isGrabbed ? Loss : 0;
        if (Get<RigidBody>() is { } body && body.Damping != loss) body.Damping = loss;
    }

    protected static bool SeparateGrip => SettingsManager.instance.UseSeparateGrabGrip;

    public bool IsGrabbed() => isGrabbed;
    public virtual bool CanBeGrabbed() => true;
    public virtual void ResetGrab() { }
    public virtual void OnGrabDown() { }
    public virtual void OnGrabUp() { }

    /// <summary>Some things stay in an open hand, where one key does both: hold and use.</summary>
    public virtual bool CanDropObject() => SeparateGrip || grabbableEntity.OrNull()?.itemGrabData?.GetIsKeepGrab() != true;

    /// <summary>Who takes it from another player's hand makes that one let go.</summary>
    public void SetEntityGrabber(EntityGrabber? tp)
    {
        var before = entityGrabber.OrNull()?.playerBip.OrNull();
        if (before is not null && tp.Exists() && before != tp.playerBip) before.ReleaseObject(Object);
        entityGrabber = tp;
        foreach (var part in Parts()) part.entityGrabber = tp;
    }

    public void setIsGrabbed(bool value) => SetIsGrabbed(value);

    public virtual void SetIsGrabbed(bool grab)
    {
        SetEnableFullUpdate();
        isGrabbed = grab && !GameGlobeData.isGamePaused;
        if (grab)
        {
            AfterGrab();
            EnableInteractionWithEnemies = true;
        }
        else
        {
            entityGrabber = null;
            struck = null;
            if (playJetOnGrab) PlayJetParticles(false);
            OnDrop?.Invoke();
        }
        foreach (var part in Parts()) part.isGrabbed = grab;
    }

    /// <summary>It leaves the hand that holds it, which opens.</summary>
    public virtual void EndGrab()
    {
        if (!isGrabbed) return;
        var hand = entityGrabber.OrNull();
        if (hand is not null && hand.GetCurrentGrabbableEntity() == grabbableEntity) hand.OpenHand(ForceDropObject.force, true);
        else SetIsGrabbed(false);
    }

    public void EnableHit(bool v) => EnableHit(v ? 1 : 0f);

    /// <summary>It may hurt people, after some seconds.</summary>
    public void EnableHit(float delay)
    {
        EnableInteractionWithEnemies = true;
        if (Object.IsActive) After(delay, HurtNow);
    }

    /// <summary>What was shot may meet somebody within the same step.</summary>
    public void HurtNow()
    {
        EnableInteractionWithEnemies = enableHit = true;
        foreach (var part in Parts()) part.enableHit = true;
    }

    public virtual void EnableExplode()
    {
        if (breakable) After(UntilArmed, () => canExplode = true);
    }

    public virtual void OnTriggerDown()
    {
        IsTriggerPressed = true;
        if (SeparateGrip) PlayJetParticles(true);
    }

    public virtual void OnTriggerUp()
    {
        IsTriggerPressed = false;
        if (SeparateGrip) PlayJetParticles(false);
    }

    private void AfterGrab()
    {
        drinkShakeTimer = 0;
        enableHit = true;
        isAtPlay = false;
        if (!SeparateGrip) PlayJetParticles(true);
        OnGrab?.Invoke();
        OnGrabbedObject?.Invoke(this);
        shouldDestroyNotLook = false;
        Takes.Play(grabSoundClips, Object.Position, 1);
    }

    /// <summary>Things that hang on this one are held with it.</summary>
    private IEnumerable<objectController> Parts() =>
        Object.Root.Has<objectController>() ? Object.Root.GetAllBelow<objectController>(inactive: true).Where(c => c != this) : [];
}
