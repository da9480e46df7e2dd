namespace LastOrders;

/// <summary>
/// The body of somebody with an <see cref="AIAgent"/>. It reels, falls and gets up as everybody's does, by the patrons' states, and every blow costs it
/// one life; what he does about it is asked of his agent.
/// </summary>
public class AIBip : Bipedal, IEnemy
{
    private const float SwingImpulse = 160;     // N·s: a jab has 125, a charged swing 205
    private const float HeavyThing = 33;        // life that it would cost a patron: bats and chairs
    private const float OneBlast = 0.5f;        // seconds in which an explosion counts once
    private const float LostAfter = 1.5f;       // seconds
    private const float CopyReels = 0.8f;       // seconds, if nobody says how long

    /// <summary>His arms are before his face.</summary>
    public bool blocking;

    private float lastBlast = -1, lostSince;

    public AIAgent AIagent { get; private set; } = null!;
    public AgentBlow Blow { get; private set; } = null!;
    public CharacterNavigationController Walk { get; private set; } = null!;
    public AIAnimationController Steps { get; }
    public Parking Parking { get; }
    public PlayerBip? targetPlayer { get; set; }
    public int level { get; set; }
    public bool currentAnimationOver => animator!.NormalizedTime > 0.98f;

    public AIBip() => (Steps, Parking) = (new(this), new(this));

    /// <summary>Which of the level's files has his states: 1 is the patrons'.</summary>
    protected virtual int StatesFile => 1;

    protected virtual float Bulk => 0.95f;

    public PlayerBip? getTargetPlayer() => targetPlayer;
    public virtual bool isInCombat() => AIagent.IsFighting;

    /// <summary>He isn't himself yet.</summary>
    /// <param name="seconds">Since he was struck.</param>
    public virtual bool IsReeling(float seconds, float atMost) => isFallDown || !IsSteady && seconds < atMost;

    protected virtual AgentBlow MakeBlow() => new(this);
    protected virtual CharacterNavigationController MakeLegs() => new(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        hasScored = true; // nobody has to beat him
        AIagent = (Object.GetAbove<AIAgent>() ?? Object.Root.GetBelow<AIAgent>(inactive: true))!;
        (Blow, Walk) = (MakeBlow(), MakeLegs());
    }

    /// <summary>He may be hidden before he is ready; then he goes on where he was.</summary>
    protected override void OnEnabled()
    {
        lostSince = Time.Now;
        if (!characterIsReady) Run(WaitForStates());
        else LetLegsGo();
    }

    private IEnumerator<Wait> WaitForStates()
    {
        while (GameManager.instance.OrNull()?.getActionsData(StatesFile) is not { } known || known.getStateCount() == 0) yield return Wait.Frame;
        initCharacter(GameManager.instance!.getActionsData(StatesFile)!);
        LetLegsGo();
        controller!.gotoState(BipedalActions.stand_defense, true);
    }

    private void LetLegsGo()
    {
        if (agent.Exists() && !isNetworked) (agent.Enabled, agent.Radius, agent.AngularSpeed, agent.Priority) = (true, Bulk, 0, 5);
    }

    /// <summary>Whoever is nearest and stands.</summary>
    public void TargetClosestPlayer() => targetPlayer = GameManager.instance.OrNull()?.players
        .Where(static player => player.Exists() && !player.isFallDown).MinBy(player => DistanceTo(player)) ?? targetPlayer;

    public float DistanceTo(PlayerBip player) => ((player.getPlayerHeadPosition() - animator!.Object.Position) with { Y = 0 }).Length();

    /// <summary>No wall stands between them: through one he would strike for ever, and nobody could answer.</summary>
    public bool Sees(PlayerBip player)
    {
        var eyes = player.getPlayerHeadPosition();
        return !Physics.Line(animator!.Object.Position with { Y = eyes.Y }, eyes, out _, Layers.Mask(Layers.Scene));
    }

    /// <summary>Share of everybody's time that is his: magic takes from it, and a pause all of it.</summary>
    public float Pace { get; private set; } = 1;

    /// <summary>Seconds of his own since the last frame.</summary>
    public float Delta => Time.Delta * Pace;

    public void SetPace(float pace)
    {
        Pace = pace;
        if (animator.Exists()) animator.Pace = pace;
        if (pace == 0 && agent.Exists()) agent.IsStopped = true; // his agent sends him on
        if (!characterIsReady) return;
        if (pace == 0) resetBodyVelocity();
        setKinematic(pace == 0);
    }

    // ---- movements

    public void Play(string state, bool restart = false, float fade = 0.2f)
    {
        if (!restart && currentAnimation == state) return;
        (animator!.Speed, animator.RootMotion) = (1, !isNetworked);
        animator.CrossFadeFixed(currentAnimation = state, fade);
    }

    /// <summary>Stretched or pressed into so many seconds.</summary>
    public void PlayFor(string state, float seconds)
    {
        Play(state, restart: true);
        if (Movements.All.Find(state) is { } clip) animator!.Speed = clip.Seconds / seconds;
    }

    /// <summary>His body isn't where his picture is, and has reason to be.</summary>
    protected virtual bool IsLimp => isFallDown || isHurting;

    /// <summary>Fallen out of the place, or torn from his own feet: he comes in once more, and the night goes on.</summary>
    public void KeepInPlace()
    {
        bool isHere = !Parking.IsAwake || (IsLimp ? !isCharacterUnderground() : !IsMarionetteOutOfSync() && agent is { IsOnMesh: true });
        if (isHere && float.IsFinite(GetRootPosition().Length())) lostSince = Time.Now;
        if (Time.Now < lostSince + LostAfter || AIagent.hangOutTransform.OrNull() is not { } place) return;
        lostSince = Time.Now;
        setRootPosition(place.Position with { Y = GameGlobeData.planeLevel }, place.Rotation);
    }

    // ---- being struck

    /// <summary>How often he has a word for a blow that he has caught.</summary>
    private const float Scorn = 0.4f;

    public override CWRigidBody? Striking => Blow.Coming;
    public override float BlowComing => Blow.Share;
    public override bool isGuarding => blocking && IsSteady;

    protected override bool IsAwake()
    {
        WakeUp();
        return true;
    }

    /// <summary>If he was little more than a picture. He settles again after a while.</summary>
    public override void WakeUp()
    {
        if (Parking.IsAwake) return;
        Parking.Wake();
        if (AIagent.currentState is { } calm) calm.currentTimer = 0;
    }

    // ---- being bothered

    public override bool IsReacting => AIagent.IsDazed;

    /// <summary>He has no such movements: his agent is told, and dazed.</summary>
    public override void PlayReaction(ReactionData data, params object[] args)
    {
        WakeUp();
        if (!isNetworked) AIagent.OnDazed(data);
    }

    /// <summary>The hand with which he would strike.</summary>
    public virtual bool IsCuffed(BaseEnemyAttackData attack) => Movements.All.Find(attack.animName)?.Tip switch
    {
        "lHand" => leftHandLock.Exists(),
        "rHand" => rightHandLock.Exists(),
        _ => false,
    };

    public override void SetTargetPlayer(PlayerBip? target)
    {
        if (target.Exists() && !isNetworked && AIagent is { aiEnabled: true, IsLeaving: false }) AIagent.SeeEnemy(target);
    }

    /// <summary>What is sprayed at him gets into his eyes, or whatever he has instead.</summary>
    public override void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles)
    {
        if (particles.Get<ReactionContainer>()?.reactionData is { } reaction) PlayReaction(reaction);
        else if (particles.IsExtinguisher) PlayReaction(Blinded);
    }

    private static readonly SimpleReactionData Blinded = new() { name = "Blinded", AnimationName = "GetHit08", AnimationDuration = 1.5f };

    protected override bool Minds(Blow blow)
    {
        if (!AIagent.aiEnabled || AIagent.IsDying || blow.By == this) return false;
        if (blow.Kind == BlowKind.Limb && isGuarding && Cover.Catches(this, blow))
        {
            AIagent.enemyData.blockParticles?.Make(blow.At, Quaternion.Identity);
            if (!isNetworked && Whim.Of(Scorn)) AIagent.actionController.PlaySound(SoundType.defenseLine);
            return false;
        }
        if (blow.Kind != BlowKind.Blast) return true;
        bool isFirst = Time.Now > lastBlast + OneBlast;
        if (isFirst) lastBlast = Time.Now;
        return isFirst;
    }

    protected override void Blame(Blow blow)
    {
        if (blow.By.OrNull() is PlayerBip player) targetPlayer = player;
    }

    /// <summary>One for each, however hard; and he lies only if he falls.</summary>
    protected override void LoseLife(Blow blow)
    {
        if (!isNetworked) life = MathF.Max(0, life - 1);
    }

    protected override void Answer(Blow blow)
    {
        base.Answer(blow);
        blocking = false;
        AIagent.enemyData.hitParticles?.Make(blow.At, Quaternion.Identity);
        if (isNetworked) return;
        if (blow.Kind == BlowKind.Limb) AIagent.OnHit(WeightOf(blow));
        else AIagent.OnKnockbackStart(blow.At - blow.Impulse);
        AIagent.actionController.CryOut();
    }

    /// <summary>Somebody flies into him.</summary>
    public override void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        const float Thrown = 5; // units a second
        base.ResponseHitLimbsFeedback(feedback, cp);
        if (isNetworked || isHurting || cp.v.Length() < Thrown || feedback.feedbackARB is not { } limb
            || cp.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { ownerBipedal: EnemyBip { hitenable: true } } flying) return;
        new Blow(limb, cp.cp, cp.v * flying.mass, HeavyThing) { Kind = BlowKind.Thing, Sound = SoundManager.SoundType.Body }.Land();
    }

    protected override void Tell(Blow blow) => BodyDeeds.sendEnemyStartHurt(this, blow.Segment.bodyName, blow.Hit, blow.At);

    protected static HitWeight WeightOf(Blow blow) => blow.Kind switch
    {
        BlowKind.Blast => HitWeight.Heavy,
        BlowKind.Thing => blow.Damage >= HeavyThing ? HitWeight.Heavy : HitWeight.Hard,
        _ => blow.Impulse.Length() >= SwingImpulse ? HitWeight.Hard : HitWeight.Light,
    };

    /// <summary>A copy is told by the host when it falls, but not when it has done with a jab.</summary>
    public override void updateWhenHurting()
    {
        base.updateWhenHurting();
        if (isNetworked && !isFallDown && (hurtTimer += Time.Delta) > CopyReels) endHurt();
    }

    // ---- falls

    public override void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState)
    {
        base.startFallDown(targetAnimation, sendEvent, bipState);
        if (!isNetworked) AIagent.OnStartFallDown();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isFallDown && animator is { State: "Knockdown01GetUp" or "Knockdown02GetUp", NormalizedTime: > 0.98f })
        {
            isFallDown = false;
            startDefenseStand(true);
        }
    }
}
