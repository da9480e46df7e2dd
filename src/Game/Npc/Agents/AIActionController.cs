namespace LastOrders;

/// <summary>
/// Turns what an agent decides, and what is done to him, into faces, words and sparks. Somebody who is made differently, or whose end
/// means more than that he is gone, has one of his own.
/// </summary>
public class AIActionController : Component
{
    public AISoundsController? soundsController;

    protected AIAgent agent { get; private set; } = null!;

    private AIBip Body => agent.bipedal;

    protected override void OnCreated()
    {
        agent = Get<AIAgent>()!;
        soundsController ??= Get<AISoundsController>();
    }

    /// <summary>0 to 1: by it the stages of his fight follow one another.</summary>
    public virtual float ShareLeft => Body.getLifeFraction();

    public virtual bool shouldDie() => Body.life <= 0;

    public virtual void OnAIEnabled() { }

    /// <summary>He has been beaten; a moment later he is gone.</summary>
    public virtual void OnDefeated() { }

    /// <inheritdoc cref="OnDefeated"/>
    public virtual void OnGone() { }

    // ---- his blows

    public virtual bool CanDoAttack(BaseEnemyAttackData attack, float distance) =>
        distance <= attack.range && distance >= attack.leastRange && !Body.IsCuffed(attack);

    public BaseEnemyAttackData? GetAttackForDistance(float distance, BaseEnemyAttackData[] attacks)
    {
        var possible = Array.FindAll(attacks, attack => CanDoAttack(attack, distance));
        return possible.Length > 0 ? Chance.Pick(possible) : null;
    }

    public virtual void OnAttackAnticipation(float duration) { }
    public virtual void OnAttackEnd() { }

    // ---- what one sees and hears

    public virtual void PlaySound(SoundType type)
    {
        if (type != SoundType.noSound) soundsController.OrNull()?.PlayDialogueSound(agent.battleStage, type);
    }

    public void PlayBodySound(SoundType type)
    {
        if (type != SoundType.noSound) soundsController.OrNull()?.PlayBodySound(agent.battleStage, type);
    }

    /// <summary>Struck, and at a loss for words. Who cries at every blow isn't heard any more.</summary>
    public void CryOut()
    {
        if (Time.Now < nextCry || soundsController.OrNull() is not { IsSpeaking: false }) return;
        nextCry = Time.Now + Whim.Range(1.5f, 4f);
        PlayBodySound(SoundType.hitSound);
    }

    private float nextCry;

    public virtual void SetFacialExpression(FacialStates expression)
    {
        if (Body.emotionSystem.OrNull() is not { } face || expression == FacialStates.none) return;
        var shapes = face.expression;
        if (expression == FacialStates.idle) face.resetEmotions();
        else face.startEmotion(expression switch
        {
            FacialStates.hurt or FacialStates.stun => shapes.inPainEmotionID,
            FacialStates.dead => shapes.totallyDefeatedEmotionID,
            FacialStates.defense => shapes.disapprovingLookID,
            _ => shapes.angryEmotionID,
        });
    }

    /// <summary>With his chest, if it turns by itself.</summary>
    public virtual void Aim(AimState state) { }

    /// <param name="stage">The one that begins.</param>
    public virtual void OnBattleStageChange(int stage) => agent.enemyData.transitionParticles?.Make(Body.GetRootPosition(), Quaternion.Identity);

    /// <param name="seconds">0: as long as its movement.</param>
    public virtual void OnSingleActionState(AIStateType kind, float seconds) { }
    public virtual void OnSingleActionEnd(AIStateType kind) { }
}
