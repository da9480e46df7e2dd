namespace LastOrders;

/// <summary>
/// Who has nothing to do costs nothing: his muscles, his agent and this object are switched off, a light collider stands in,
/// and only his picture goes on. A touch, a hit or somebody close wakes him.
/// </summary>
public partial class EnemyBip
{
    /// <summary>Muscles, reach and legs are on, or he was asked to park them: not the same as "is seen".</summary>
    public bool isPuppetActive = true;

    /// <summary>Whoever keeps him awake.</summary>
    private readonly List<SceneObject> _activatorObjects = [];

    public bool GetIsPuppetActive() => isPuppetActive;
    public bool HasPuppetBeenSetup() => marionette is { IsSetUp: true };

    /// <summary>Parking is refused while he does anything but idle.</summary>
    public void SetMarionetteActivated(bool active, bool fromCallback)
    {
        if (active) Wake();
        else if (IsPlaying(Hangingout) && !reactionSystem.IsReacting && !leftHandLock.Exists() && !rightHandLock.Exists()) Park();
    }

    /// <summary>Somebody or something comes close. He stays calm, but the night begins.</summary>
    public void ActivateEnemy(SceneObject activator, PlayerBip? instigatorPlayer)
    {
        if (!_activatorObjects.Contains(activator)) _activatorObjects.Add(activator);
        Manager.StartCombat();
        SetMarionetteActivated(true, false);
        targetArea = ColliderArea.nearArea;
        if (instigatorPlayer.Exists()) SetTargetPlayer(instigatorPlayer);
    }

    public void TryDeactivateEnemy(SceneObject activator)
    {
        if (_activatorObjects.Remove(activator)) TryDeactivateEnemy();
    }

    public void TryDeactivateEnemy()
    {
        _activatorObjects.RemoveAll(static a => !a.Exists());
        if (_activatorObjects.Count == 0) DeactivateEnemy();
    }

    public void DeactivateEnemy() => SetMarionetteActivated(false, false);

    /// <summary>A blow wakes him, unless enough others are awake.</summary>
    protected override bool IsAwake()
    {
        if (!isPuppetActive && Manager.checkActiveEnemyCount() < GameGlobeData.getLimitActiveCharacterCount()) Wake();
        return isPuppetActive;
    }

    private void Wake()
    {
        bool wasParked = !Object.ActiveSelf;
        isPuppetActive = true;
        settled = 0;
        SetReach(true);
        if (agent.Exists()) agent.Enabled = !isNetworked; // a copy doesn't find its own way
        spot.OrNull()?.Object.SetActive(false);
        disabledCharacterColliderObject.OrNull()?.SetActive(false);
        Object.SetActive(true);
        if (wasParked) resetBodyVelocity();
    }

    private void Park()
    {
        isPuppetActive = false;
        SetReach(false);
        if (agent.Exists()) agent.Enabled = false;
        spot.OrNull()?.Object.SetActive(true);
        Object.SetActive(false);
        disabledCharacterColliderObject.OrNull()?.SetActive(true);
    }

    private void SetReach(bool on)
    {
        if (bipedIK.Exists()) bipedIK.Enabled = on;
        if (!lookik.Exists()) return;
        if (!on) lookik.Weight = 0;
        lookik.Enabled = on;
    }

    // Guards that keep his body where his picture is. They run on the level manager, so that parking him doesn't end them.

    public bool canTakeDamageFromExplosion = true;

    private readonly List<Component> _ignoreStuckCheckObjects = [];
    private Routine? _checkIfStuckCoroutine;
    private bool improvingPhysics;

    /// <summary>Whoever holds him somewhere on purpose says so.</summary>
    public void AddIgnoreEnemyStuckCheckObject(Component holder) => _ignoreStuckCheckObjects.Add(holder);
    public void RemoveIgnoreEnemyStuckCheckObject(Component holder) => _ignoreStuckCheckObjects.Remove(holder);

    /// <summary>One explosion hurts once, whatever number of limbs it meets.</summary>
    public void SetCanTakeExplosionDamage(bool allowed)
    {
        canTakeDamageFromExplosion = allowed;
        if (!allowed) Manager.After(0.2f, () => canTakeDamageFromExplosion = true);
    }

    private void StartWatchingBody()
    {
        StopWatchingBody();
        _checkIfStuckCoroutine = Manager.Run(CheckIfStuck());
        Manager.After(0.25f, () =>
        {
            if (marionette.Exists()) marionette.Enabled = true;
        });
    }

    private void StopWatchingBody() => _checkIfStuckCoroutine?.Stop();

    private IEnumerator<Wait> CheckIfStuck()
    {
        yield return Wait.RealSeconds(Chance.Range(0, 3)); // not all in the same frame
        while (!HasPuppetBeenSetup()) yield return Wait.Frame;
        while (true)
        {
            yield return Wait.RealSeconds(0.5f);
            if (!IsStuck()) continue;
            yield return Wait.RealSeconds(1.5f);
            if (GameGlobeData.isGamePaused || marionette is not { Object.IsActive: true } || _ignoreStuckCheckObjects.Count > 0 || !IsStuck()) continue;

            Log.Info("Patron", $"Reset on NPC {Object.Parent?.Name}");
            marionette.BlendTime = forceResetBlendtime;
            marionette.Mode = MarionetteMode.Disabled;
            yield return Wait.Until(static () => !GameGlobeData.isGamePaused);
            yield return Wait.Seconds(forceResetBlendtime);
            marionette.Mode = MarionetteMode.Active;
        }
    }

    private bool IsStuck() => IsPuppetStuck() && !isAttackPlaying() && !reactionSystem.IsReacting;

    /// <summary>A hose is fast: for some seconds his limbs sweep instead of jumping.</summary>
    private IEnumerator<Wait> ImprovePhysics(float seconds)
    {
        improvingPhysics = true;
        SetContinuous(true);
        yield return Wait.Seconds(seconds);
        SetContinuous(false);
        improvingPhysics = false;
    }

    private void SetContinuous(bool on)
    {
        foreach (var segment in cwRigidBodies)
            if (segment.OrNull()?.body is { } body) body.IsContinuous = on;
    }
}
