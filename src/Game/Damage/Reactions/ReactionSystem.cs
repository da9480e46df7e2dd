/*
 * Runs a patron's reaction as a timed routine. PlayReaction ends what went before, stores the new
 * data and starts React, which sets face, life, clip and agent, waits, then switches the clip back
 * and calls StopReacting. The data object is shared between patrons, so what belongs to this one,
 * such as the start time, the clip to return to and the isOver flag, is kept here. The Delegate
 * methods pass collisions, blows, falls and steps to the reaction held, which may clear Reacting
 * or play another from there.
 */
namespace LastOrders;

/// <summary>Plays at most one reaction on its patron at a time, and answers for it what he may do meanwhile.</summary>
public sealed class ReactionSystem(EnemyBip _enemy)
{
    public delegate void OnSwitchAnimation(string state, int actionID, bool isCross, int layer, float normal);

    /// <summary>Kept after an interruption: its rules about falling hold until something else happens to the patron.</summary>
    private ReactionData? _currentReactionData;
    /// <summary>
    /// Set together with _currentReactionData, but a natural end doesn't clear it.
    /// </summary>
    private ReactionData? _oldReactionData;
    private Routine? _currentReaction;

    /// <summary>Stopped, though its rules still hold.</summary>
    private bool isOver;

    private string _previousAnimation = "Idle";
    private int _previousAction;
    private float startedAt;

    /// <summary>Cleared by whoever ends a reaction without a duration.</summary>
    public bool Reacting { get; set; }

    /// <summary>
    /// False as soon as Reacting is cleared, even while React hasn't noticed and OnReactionStop is
    /// still to come; another reaction can already be played then.
    /// </summary>
    public bool IsReacting => _currentReactionData is not null && Reacting;
    public float GetCurrentReactionTime => Time.Now - startedAt;

    /// <summary>
    /// With damageInvincibilityTime at 0.5, a hit at 0.5 seconds doesn't count and one at 0.6 does.
    /// With no reaction held the answer is false.
    /// </summary>
    public bool ShouldTakeDamage => _currentReactionData is { } data
        && !(data.hasDamageInvincibility && GetCurrentReactionTime <= data.damageInvincibilityTime);

    public bool InterruptOnDamage => Interrupts(ReactionData.DamageInterruptConditions.onDamage);
    public bool InterruptOnDeath => Interrupts(ReactionData.DamageInterruptConditions.onDeath);
    public bool CanFallDownFromAir => Checks(ReactionData.PhysicalFallingConditions.onAir);
    public bool CanFallDownFromAngle => Checks(ReactionData.PhysicalFallingConditions.overFalldownAngle);
    public bool MantainDialogueOnFalldown => _currentReactionData is { dialogType: not null, mantainDialogueOnFalldown: true };

    public bool CanFallDown(bool isEnemyDead) => _currentReactionData is not { } data
        || data.shouldFall.HasFlag(isEnemyDead ? ReactionData.FallState.dead : ReactionData.FallState.alive);

    public bool compareWithCurrentReaction(ReactionData reactionData) => _currentReactionData == reactionData;

    /// <summary>Refused, without a word, while the patron does something that can't be replaced.</summary>
    public void PlayReaction(ReactionData reaction, OnSwitchAnimation OnPlayAnimation, object[] args)
    {
        if (IsReacting && (reaction == _oldReactionData && !reaction.canOverrideItself || !_currentReactionData!.canBeOverrideByOtherReaction)) return;
        // Has to be read before StopReacting, which sets isOver and would leave it empty.
        string passing = !isOver && _currentReactionData is { AnimationDuration: > 0 } cut ? cut.AnimationName : "";
        StopReacting(false);
        _currentReactionData = _oldReactionData = reaction;
        isOver = false;
        if (_enemy.debugReactions) Log.Info("Reaction", $"Starting reaction {reaction.name}");
        _enemy.CallEnemyEvent(reaction.enemyEventOnBegin);
        _currentReaction = Host.Run(React(reaction, passing, OnPlayAnimation, args));
    }

    /// <summary>
    /// With naturalEnd false the data stays, and its rules with it; with true it is forgotten and
    /// endHurt is called. For a reaction already over the first block is skipped, so OnReactionStop
    /// runs once for each start.
    /// </summary>
    public void StopReacting(bool naturalEnd)
    {
        var ended = _currentReactionData;
        if (ended is not null && !isOver)
        {
            // Set before the callbacks: OnReactionStop may come back here through PlayReaction,
            // and would otherwise end the same reaction twice.
            isOver = true;
            if (_enemy.debugReactions) Log.Info("Reaction", $"Stopping reaction {ended.name}");
            _enemy.CallEnemyEvent(ended.enemyEventOnEnd);
            if (ended.syncAnimatorPositionOnEnd) _enemy.syncAnimator();
            if (ended.setDragging) _enemy.setIsDragging(false);
            if (ended.forceFullRagdoll) _enemy.forceRagdoll = false;
            if (_enemy.getCurrentStateID() == (int)BipedalActions.stunned) _enemy.controller!.gotoState(BipedalActions.stand_normal, true);
            // Down before OnReactionStop, or a reaction that can't be overridden would refuse the
            // next one that its own ending plays, as ReactionSequenceCaller does.
            Reacting = false;
            ended.OnReactionStop(_enemy, naturalEnd);
        }
        // The same data may have been started again, which only isOver, false once more, gives
        // away. Going on would stop the new routine and let the agent walk.
        if (_currentReactionData != ended || ended is not null && !isOver) return; // the end of one was the beginning of another
        if (_enemy.agent is { IsOnMesh: true } agent) agent.IsStopped = false;
        Reacting = false;
        // Or the one cut short would wake later and put the old clip over the new one.
        _currentReaction?.Stop();
        if (!naturalEnd) return;
        _currentReaction = null;
        _currentReactionData = null;
        _enemy.endHurt();
    }

    public void DelegateOnCollisionEnter(Contact collision) => _currentReactionData?.OnReactionCollisionEnter(_enemy, collision);
    public void DelegateOnTrigerEnter(Collider other) => _currentReactionData?.OnReactionTriggerEnter(_enemy, other);
    public void DelegateOnPuppetCollisionEnter(HitFeedback feedback, ContactPointInfo cp) =>
        _currentReactionData?.OnReactionPuppetCollisionEnter(_enemy, feedback, cp);

    /// <returns>The blow has led to another one, which it doesn't end as well.</returns>
    public bool DelegateOnEnemyIsHurt(HitFeedback feedback)
    {
        // Only a change of data counts: a handler that merely clears Reacting gives false.
        var before = _currentReactionData;
        before?.OnReactionEnemyIsHurt(_enemy, feedback);
        return _currentReactionData != before;
    }

    public void DelegateOnEnemyFalldown() => _currentReactionData?.OnReactionEnemyFallDown(_enemy);
    public void DelegateOnParticleCollision(CWRigidBody? crb, SceneObject hitParticles) =>
        _currentReactionData?.OnReactionParticleCollision(_enemy, crb, hitParticles);
    public void DelegateOnEnemyStartToWalk(Vector3 destin, string animation) =>
        _currentReactionData?.OnReactionEnemyStartToWalk(_enemy, destin, animation);

    private Component Host => _enemy.emotionSystem.OrNull() ?? (Component)_enemy;

    private bool Interrupts(ReactionData.DamageInterruptConditions condition) =>
        _currentReactionData?.damageInterruptConditions.HasFlag(condition) == true;

    /// <summary>
    /// With nothing held this is null, and null != false is true, so he may fall. Interrupts
    /// compares with true, so there nothing held means no.
    /// </summary>
    private bool Checks(ReactionData.PhysicalFallingConditions condition) =>
        _currentReactionData?.shouldCheckFallDownConditions.HasFlag(condition) != false;

    /// <param name="passing">The clip of one that this one cuts short: afterwards he does what he did before both, or he would cough for ever.</param>
    private IEnumerator<Wait> React(ReactionData data, string passing, OnSwitchAnimation switchAnimation, object[] args)
    {
        startedAt = Time.Now;
        var face = _enemy.emotionSystem.OrNull();
        if (data.dialogType is { } line) face?.startDialog(line, data.dialogDelay, data.dialogID, true);
        if (data.emotionType is { } emotion) face?.startEmotion(emotion);
        if (data.enableNPCPuppet) _enemy.ActivateEnemy(_enemy.Object, null);
        if (data.setDragging && _enemy.isDead) _enemy.setIsDragging(true);
        if (data.forceFullRagdoll) _enemy.forceRagdoll = true;
        if (data.damage > 0)
        {
            _enemy.setLife(-data.damage, true);
            if (data.damage == 100) _enemy.SetState(EnemyState.GoingToBarExit, false);
            if (_enemy.isDead) _enemy.WakeUp(); // half asleep he would stay on his feet
        }
        // If "Cough" cuts in on "Idle", "Idle" is remembered. If "Slap" then cuts "Cough" short,
        // passing is "Cough", so "Idle" stays remembered and he returns to that.
        if (_enemy.currentAnimation != _previousAnimation && _enemy.currentAnimation != "" && _enemy.currentAnimation != passing)
            (_previousAnimation, _previousAction) = (_enemy.currentAnimation, _enemy.getCurrentStateID());
        switchAnimation(data.AnimationName, 0, data.crossFade, 0, 0);
        if (_enemy.agent is { IsOnMesh: true } agent) agent.IsStopped = true;
        // Up before OnReactionStart, which may clear it when it can't go on; the loop below then
        // ends without a wait.
        Reacting = true;
        if (data.stuns) _enemy.controller?.gotoState(BipedalActions.stunned, true);
        data.OnReactionStart(_enemy, args);
        if (data.fallDownOnBegin) ReactionData.MakeEnemyFalldown(_enemy, data.beginFallingAnimation, data.beginFallingState);

        // With a duration, clearing Reacting doesn't shorten the wait. Without one the flag is
        // looked at once a second, so the end can lag behind it by that much.
        if (data.AnimationDuration > 0) yield return Wait.Seconds(data.AnimationDuration);
        else while (Reacting) yield return Wait.Seconds(1);

        switchAnimation(data.fallBackReactionData?.AnimationName ?? _previousAnimation, _previousAction, data.crossFade, 0, 0);
        // combatOnEnd is passed as naturalEnd: where it is false, even a reaction that ran its
        // full time counts as interrupted. The clip was switched back first, so one played from
        // OnReactionStop has the last word.
        StopReacting(data.combatOnEnd);
    }
}
