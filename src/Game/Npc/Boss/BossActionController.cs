namespace LastOrders;

/// <summary>Turns what the machine's agent decides, and what is done to him, into faces, lights, steam, sparks and scrap.</summary>
public sealed class BossActionController : AIActionController
{
    public required BossFacialExpressions faceController;
    public required BossSirenController sirenController;
    public required BossHook hook;
    public required BossAimTorso torsoControl;
    public required ParticleSystem steam, sparks;
    public Template? dust, impact;
    public AudioClip? windUp, stomp, tears, hiss;

    /// <summary>How he goes on without a part.</summary>
    public Dictionary<DestructibleBodyPartType, GlobalStateData[]> without = [];

    /// <summary>What he has to say about it.</summary>
    public Dictionary<DestructibleBodyPartType, AudioClip> complaints = [];

    /// <summary>All that is found of him in the end.</summary>
    public LoosePart[] remains = [];

    public required SkeletonTwitch skeletonTwitch;
    public required AttackWindUpSounds windUpSoundsController;

    /// <summary>What he says over a player who lies there, from stage to stage.</summary>
    public AudioClip[] verdicts = [];

    /// <summary>The last thing that he tried.</summary>
    public BossEnemyAttackData? lastBlow;

    private bool retreat, restless;
    private DamageableBodyPart[] parts = [];
    private Routine? stamping;

    private const float BurstSeconds = 0.7f;

    private BossBip Body => (BossBip)agent.bipedal;

    /// <summary>Counted in parts: life he has none.</summary>
    public override float ShareLeft => parts.Count(static part => !part.isBroken) / (float)parts.Length;
    public bool AllPartsBroken => Array.TrueForAll(parts, static part => part.isBroken);
    public DamageableBodyPart this[DestructibleBodyPartType type] => parts[(int)type];
    public IReadOnlyList<DamageableBodyPart> Parts => parts;

    /// <summary>Asked once for each part that he has lost.</summary>
    public bool TakesStepBack => Once(ref retreat);

    /// <summary>Asked once for each of his blows: quick fists can't keep him walking.</summary>
    public bool GetsAbout => Once(ref restless);

    private static bool Once(ref bool wish)
    {
        bool was = wish;
        wish = false;
        return was;
    }

    /// <summary>By the hit that is just being told.</summary>
    public bool HasJustLostAPart { get; private set; }

    /// <summary>All seven parts were gone before this hit: only then does one more beat him.</summary>
    private bool isBare;

    public override bool shouldDie() => isBare;

    protected override void OnCreated()
    {
        base.OnCreated();
        parts = [.. Object.GetAllBelow<DamageableBodyPart>(inactive: true).OrderBy(static part => part.partType)];
        if (parts.Length != Enum.GetValues<DestructibleBodyPartType>().Length)
            throw new InvalidOperationException($"{Object} has {parts.Length} parts: without all seven nobody could beat him.");
    }

    /// <summary>He comes out of his door, to where the fight shall be.</summary>
    public override void OnAIEnabled()
    {
        agent.hangOutTransform = BossManager.instance.OrNull()?.bossInitialWalkPos;
        stamping ??= Run(Stamp());
    }

    // ---- damage

    public override bool CanDoAttack(BaseEnemyAttackData any, float distance) => base.CanDoAttack(any, distance) && any is BossEnemyAttackData attack
        && Array.TrueForAll(attack.requiredBodyParts, part => !this[part].isBroken)
        && Array.TrueForAll(attack.requiredBrokenBodyParts, part => this[part].isBroken);

    /// <summary>The unbroken part that is nearest to the blow takes it: none is ever out of a fist's reach.</summary>
    public void DamagePart(Vector3 at, HitWeight weight) =>
        DamagePart(parts.Where(static part => !part.isBroken).MinBy(part => part.DistanceFrom(at)), at, weight);

    /// <param name="struck">None if he has lost all of them.</param>
    public void DamagePart(DamageableBodyPart? struck, Vector3 at, HitWeight weight)
    {
        isBare = AllPartsBroken;
        HasJustLostAPart = false;
        sparks.Object.Position = at;
        sparks.Play();
        if (struck is null) return;
        var from = agent.bipedal.targetPlayer.OrNull()?.getPlayerHeadPosition() ?? at + agent.bipedal.animator!.Object.Forward;
        if (!struck.DealDamage((int)weight, from)) return;
        SoundManager.instance.OrNull()?.PlaySound(tears, at);
        if (struck.ShouldSendDamageMessage) OnBodyPartDamaged(struck);
        if (struck.isBroken) OnBodyPartDestroyed(struck);
    }

    private void OnBodyPartDamaged(DamageableBodyPart part)
    {
        if (part.partType == DestructibleBodyPartType.legs) Body.canBeFloored = true;
    }

    private void OnBodyPartDestroyed(DamageableBodyPart part)
    {
        HasJustLostAPart = retreat = true;
        if (without.TryGetValue(part.partType, out var ways)) agent.TakeTo(ways);
        if (complaints.TryGetValue(part.partType, out var words)) soundsController!.Say(words);
        switch (part.partType)
        {
            case DestructibleBodyPartType.head when part.Fallen is { } fallen:
                faceController.MoveTo(fallen);
                soundsController!.MoveTo(fallen);
                Body.LoseHead();
                break;
            case DestructibleBodyPartType.siren: sirenController.Break(); break;
            case DestructibleBodyPartType.leftArm: hook.DestroyHook(); break;
            case DestructibleBodyPartType.legs: agent.OnStartFallDown(); break;
        }
    }

    public override void OnBattleStageChange(int stage)
    {
        torsoControl.Jam();
        var chest = Body.getBodyByName("torso")!.Object.Position;
        if (stage == (int)AIBattleStage.omega && !this[DestructibleBodyPartType.leftArm].isBroken)
        {
            DamageableBodyPart.FlyOff(hook.sitting, agent.bipedal.targetPlayer.OrNull()?.getPlayerHeadPosition() ?? chest);
            hook.DestroyHook();
        }
        impact?.Make(chest, Quaternion.Identity);
        steam.Play();
        After(BurstSeconds, steam.Stop);
        BossManager.instance.OrNull()?.onBattleStageChange.Invoke(stage);
    }

    public override void Aim(AimState state) => torsoControl.SetAimingEnabled(state);

    /// <summary>Nothing stands there any more but his socks.</summary>
    public override void OnDefeated()
    {
        var middle = agent.bipedal.GetRootPosition();
        impact?.Make(middle, Quaternion.Identity);
        SoundManager.instance.OrNull()?.PlaySound(tears, middle);
        var from = agent.bipedal.targetPlayer.OrNull()?.getPlayerHeadPosition() ?? middle + Vector3.UnitZ; // nobody gets the keg on his head
        Body.LoseHead();
        foreach (var part in remains) DamageableBodyPart.FlyOff(part, from);
        foreach (var view in Object.GetAllBelow<SkinView>()) view.Enabled = false;
        agent.bipedal.marionette!.Object.SetActive(false);
        sirenController.Break();
        steam.Stop();
    }

    public override void OnGone() => BossManager.instance.OrNull()?.CallBossDefeat();

    // ---- what one sees and hears

    public void PlayHitSound(Blow blow) => SoundManager.instance.OrNull()?.PlaySound(
        soundsController!.GetHitAudioClip(blow.Segment.IsHead ? PunchSoundType.facePunchSound : PunchSoundType.bodyPunchSound), blow.At);

    public override void SetFacialExpression(FacialStates expression) => faceController.SelectBossExpression(expression switch
    {
        FacialStates.idle => "Regular",
        FacialStates.agressive or FacialStates.attack => "Agressive",
        FacialStates.defense => "Defense",
        FacialStates.attackWindup => "Anticipation",
        FacialStates.hurt => "Hurt",
        FacialStates.stun => "Stun",
        FacialStates.dead => "Dead",
        _ => faceController.CurrentFace,
    });

    public override void OnAttackAnticipation(float duration)
    {
        SetFacialExpression(FacialStates.attackWindup);
        faceController.SetPlaybackTime(duration);
        sirenController.PlaySirenEffect(duration);
        windUpSoundsController.CallAttackSounds(duration);
        SoundManager.instance.OrNull()?.PlaySound(windUp, agent.bipedal.GetRootPosition());
    }

    public override void OnAttackEnd()
    {
        restless = true;
        windUpSoundsController.Silence();
        sirenController.Rest();
    }

    /// <summary>Before the claw flies its arm rises after one's head.</summary>
    /// <param name="weight">0 lets it sink.</param>
    public void AimClaw(float weight)
    {
        const float Reach = 3.2f; // units from his shoulder
        if (Body.bipedIK.OrNull() is not { } arms) return;
        var hand = arms.LeftHand;
        hand.PositionWeight = Math.Clamp(weight, 0, 1) * 0.8f;
        if (Body.targetPlayer.OrNull() is not { } player) return;
        var shoulder = Body.animator!.Bone("lUpperArm").Position;
        hand.Position = shoulder + MathLib.Direction(player.getPlayerHeadPosition() - shoulder) * Reach;
    }

    /// <summary>Over a player who lies there he has other words than before the fight.</summary>
    public override void PlaySound(SoundType type)
    {
        if (type == SoundType.stateIntroductionDialogue && agent.hasGloated)
            soundsController!.Say(verdicts[Math.Min(agent.currentBattleStage + 1, verdicts.Length - 1)]);
        else base.PlaySound(type);
    }

    public void OnFloorStruck(Vector3 at)
    {
        dust?.Make(at, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));
        SoundManager.instance.OrNull()?.PlaySound(stomp, at);
    }

    public override void OnSingleActionState(AIStateType kind, float seconds)
    {
        faceController.SetPlaybackTime(seconds);
        skeletonTwitch.Enabled = kind is AIStateType.dying or AIStateType.taunting;
        if (kind is AIStateType.overheat or AIStateType.dying)
        {
            steam.Play();
            SoundManager.instance.OrNull()?.PlaySound(hiss, agent.bipedal.GetRootPosition());
        }
        if (kind is AIStateType.stun or AIStateType.overheat or AIStateType.dying) sirenController.Rest(turns: false);
        if (kind == AIStateType.dying) GameGlobeData.setBossIsFinished(GameGlobeData.currentScene, true);
    }

    public override void OnSingleActionEnd(AIStateType kind)
    {
        steam.Stop();
        skeletonTwitch.Enabled = false;
        sirenController.Rest();
    }

    /// <summary>Heard from afar: one foot, the other one.</summary>
    private IEnumerator<Wait> Stamp()
    {
        const float step = 0.53f; // seconds, as his gait has it
        while (true)
        {
            yield return Wait.Seconds(step);
            if (agent.bipedal.currentAnimation == "BossWalk" && agent.bipedal.agent is { IsWalking: true })
                SoundManager.instance.OrNull()?.PlaySound(stomp, agent.bipedal.GetRootPosition() with { Y = GameGlobeData.planeLevel });
        }
    }
}
