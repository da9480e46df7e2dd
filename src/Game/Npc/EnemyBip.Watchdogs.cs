namespace LastOrders;

/// <summary>Guards that keep his body where his picture is. They run on the level manager, so that parking him doesn't end them.</summary>
public partial class EnemyBip
{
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
