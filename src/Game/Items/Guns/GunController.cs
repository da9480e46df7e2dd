namespace LastOrders;

/// <summary>
/// A thing that shoots from its muzzle: one shot a pull, then its slide cycles. What a shot is, each gun says in
/// <see cref="startFire"/>. The magazine is never filled again: an empty gun clicks, and can still be thrown.
/// </summary>
public partial class GunController : objectController
{
    private const float FireDelay = 0.1f, JustFired = 0.3f, UntilReady = 0.3f, BoltWait = 0.2f, BoltTime = 0.2f; // seconds

    /// <summary>Magazine size.</summary>
    public int bulletCount = 6;

    public AudioClip? fireSound, emptySound;

    /// <summary>Flash and smoke at the muzzle, which clear themselves away; and what is launched.</summary>
    public Template? firePrefab, bulletPrefab;

    /// <summary>N·s along the struck surface's normal, which faces the shooter: below 0 it pushes.</summary>
    public float force = -300;

    /// <summary>N·s that a projectile gets.</summary>
    public int firePower = 120;

    /// <summary>Of a shot in the hand: 1 is a handgun.</summary>
    public float kick = 1;

    /// <summary>How far its slide goes back.</summary>
    public float boltWay = 0.1f;

    /// <summary>The hand must be this near to fire it.</summary>
    public float maximumDistanceThreshold = 3;

    protected SceneObject muzzle = null!;
    protected SceneObject? bolt;
    protected AudioSource? gunSound;
    protected bool isFiring, reloading;
    private PlayerBip? shooter;
    private bool canShootNow;
    private float lastShot = float.NegativeInfinity;

    /// <summary>What is left after the shot that leaves now. Of a friend's, several may be on their way already.</summary>
    protected int leftAfterShot;

    /// <summary>At the start of every shot.</summary>
    public event Action? shootDelegate;

    public int currentBulletCount { get; protected set; }

    public override float Left { get => (float)currentBulletCount / bulletCount; set => currentBulletCount = (int)MathF.Round(value * bulletCount); }

    /// <summary>For those who watch it: true from a tenth of a second after the shot began, for three tenths.</summary>
    public bool gunHasFired { get; private set; }

    /// <summary>Its trigger is pressed, and whatever that began isn't over.</summary>
    public bool IsShooting => isFiring && reloading;

    /// <summary>What breaks now, far from the shooter, may well have been this.</summary>
    public bool HasShotLately => Time.Now - lastShot < 1.5f;

    /// <summary>Held by the player of this peer; the others' guns are fired by what they tell.</summary>
    protected bool CanFire => entityGrabber.OrNull()?.playerBip is { isNetworked: false };

    protected override void OnAwake()
    {
        OnGrab += EnableShootingDelay;
        OnGrab += SetDropOnPlayerDeathAction;
        OnDrop += RemoveDropOnPlayerDeathAction;
    }

    protected override void Init()
    {
        base.Init();
        currentBulletCount = bulletCount;
        muzzle = Object.Below("marker.muzzle") ?? Object;
        bolt = Object.Below("part.bolt");
        gunSound = muzzle.Add(new AudioSource { SpatialBlend = 1, MinDistance = 6 });
    }

    // The hand

    public override void OnGrabDown()
    {
        if (!SeparateGrip) TryFireByHand();
    }

    public override void OnGrabUp()
    {
        if (!SeparateGrip && CanFire) OnTriggerReleased(sendNetworkMessage: true);
    }

    public override void OnTriggerDown()
    {
        base.OnTriggerDown();
        if (SeparateGrip) TryFireByHand();
    }

    public override void OnTriggerUp()
    {
        base.OnTriggerUp();
        if (SeparateGrip && CanFire) OnTriggerReleased(sendNetworkMessage: true);
    }

    /// <summary>Where one key holds and fires, an empty gun is of no use, and an open hand keeps it while it is near.</summary>
    public override bool CanBeGrabbed() => SeparateGrip || currentBulletCount > 0;

    public override bool CanDropObject() => SeparateGrip || !CheckIfIsCloseEnough(entityGrabber);

    public override void ResetGrab()
    {
        OnTriggerReleased(sendNetworkMessage: true);
        if (!SeparateGrip) entityGrabber.OrNull()?.EndGrab(); // a hand that opens has called this
    }

    public bool CheckIfIsCloseEnough(EntityGrabber? grabber) =>
        grabber.OrNull() is { } hand && Vector3.Distance((hand.handPoint.OrNull()?.Object ?? hand.Object).Position, Object.Position) < maximumDistanceThreshold;

    /// <summary>The grab that picks it up never fires it.</summary>
    private void EnableShootingDelay() => After(UntilReady, () => canShootNow = true);

    private void SetDropOnPlayerDeathAction()
    {
        RemoveDropOnPlayerDeathAction();
        shooter = entityGrabber.OrNull()?.playerBip;
        if (shooter is not null) shooter.OnPlayerDeath += ResetGrab;
    }

    private void RemoveDropOnPlayerDeathAction()
    {
        if (shooter is not null) shooter.OnPlayerDeath -= ResetGrab;
        shooter = null;
    }

    private void TryFireByHand()
    {
        if (CanFire && canShootNow && CheckIfIsCloseEnough(entityGrabber)) OnTryFire(sendNetworkMessage: true);
    }

    // A shot

    /// <param name="sendNetworkMessage">False when another peer's player has pulled.</param>
    public virtual void OnTryFire(bool sendNetworkMessage)
    {
        if (sendNetworkMessage && CanFire && !reloading) WeaponDeeds.sendGunShootStart(this);
        if (currentBulletCount <= 0) onStartFireNoAmmo();
        else if (!reloading) onStartFire();
    }

    public void OnTriggerReleased(bool sendNetworkMessage)
    {
        if (sendNetworkMessage && CanFire) WeaponDeeds.sendPlayerReleasedTrigger(this);
        isFiring = false;
    }

    protected virtual void onStartFire()
    {
        (isFiring, reloading) = (true, true);   // a second pull before the first shot has left is none
        currentBulletCount--;
        Run(fireRoutine());
    }

    protected virtual void onStartFireNoAmmo()
    {
        currentBulletCount = 0;
        Sound(emptySound);
        entityGrabber.OrNull()?.Click();
        ResetGrab();
    }

    protected virtual IEnumerator<Wait> fireRoutine()
    {
        int left = currentBulletCount;
        yield return Wait.Seconds(FireDelay);
        Fired();
        leftAfterShot = left;
        startFire();
        if (bolt.Exists())
        {
            yield return Wait.Seconds(BoltWait);
            CycleBolt(BoltTime);
            yield return Wait.Seconds(2 * BoltTime);
        }
        reloading = false;
    }

    protected virtual void startFire()
    {
        CallShootDelegate();
        firePrefab?.Make(muzzle);
        Sound(fireSound);
        entityGrabber.OrNull()?.Recoil(kick);
    }

    protected void CallShootDelegate() => shootDelegate?.Invoke();

    /// <param name="seconds">One way.</param>
    protected void CycleBolt(float seconds)
    {
        if (bolt.OrNull() is not { } slide) return;
        var home = slide.LocalPosition;
        Tween.Value(slide, 0, 2, 2 * seconds, way => slide.LocalPosition = home - Vector3.UnitZ * (boltWay * (way < 1 ? way : 2 - way)));
    }

    protected void Fired()
    {
        lastShot = Time.Now;
        gunHasFired = true;
        EnemyBip.Frighten(Object.Position);
        After(JustFired, () => gunHasFired = Time.Now - lastShot < JustFired - 0.01f);
    }

    protected void Sound(AudioClip? clip, bool loop = false)
    {
        if (gunSound.OrNull() is not { } source || clip is null) return;
        (source.Clip, source.Loop) = (clip, loop);
        source.Play();
    }

    /// <summary>A gun that leaves the hand stops firing.</summary>
    protected override void OnLateFrame()
    {
        if (!isGrabbed) isFiring = false;
    }
}
