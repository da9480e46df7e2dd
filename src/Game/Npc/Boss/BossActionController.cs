namespace LastOrders;

/// <summary>Turns what the machine's agent decides, and what is done to him, into faces, lights, steam, sparks and scrap.</summary>
public sealed class BossActionController : Component
{
    public required BossFacialExpressions faceController;
    public required BossSirenController sirenController;
    public required BossHook hook;
    public required AISoundsController soundsController;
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

    private DamageableBodyPart[] parts = [];
    private AIAgent agent = null!;
    private Routine? stamping;

    public float PartsLeft => parts.Count(static part => !part.isBroken) / (float)parts.Length;
    public bool AllPartsBroken => Array.TrueForAll(parts, static part => part.isBroken);
    public DamageableBodyPart this[DestructibleBodyPartType type] => parts[(int)type];
    public IReadOnlyList<DamageableBodyPart> Parts => parts;

    /// <summary>By the hit that is just being told.</summary>
    public bool HasJustLostAPart { get; private set; }

    /// <summary>It was bare before this hit: one more than all seven.</summary>
    private bool isBare;

    public bool shouldDie() => isBare;

    protected override void OnCreated()
    {
        agent = Get<AIAgent>()!;
        parts = [.. Object.GetAllBelow<DamageableBodyPart>(inactive: true).OrderBy(static part => part.partType)];
        if (parts.Length != Enum.GetValues<DestructibleBodyPartType>().Length) throw new InvalidOperationException($"{Object} has {parts.Length} parts: without all seven nobody could beat him.");
    }

    public void OnAIEnabled() => stamping ??= Run(Stamp());

    // ---- damage

    public bool CanDoAttack(BossEnemyAttackData attack, float distance) => distance <= attack.range && distance >= attack.leastRange
        && Array.TrueForAll(attack.requiredBodyParts, part => !this[part].isBroken) && Array.TrueForAll(attack.requiredBrokenBodyParts, part => this[part].isBroken);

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
        if (part.partType == DestructibleBodyPartType.legs) agent.bipedal.canBeFloored = true;
    }

    private void OnBodyPartDestroyed(DamageableBodyPart part)
    {
        HasJustLostAPart = true;
        if (without.TryGetValue(part.partType, out var ways)) agent.TakeTo(ways);
        if (complaints.TryGetValue(part.partType, out var words)) soundsController.Say(words);
        switch (part.partType)
        {
            case DestructibleBodyPartType.head when part.Fallen is { } fallen:
                faceController.MoveTo(fallen);
                soundsController.MoveTo(fallen);
                break;
            case DestructibleBodyPartType.siren: sirenController.Break(); break;
            case DestructibleBodyPartType.leftArm: hook.DestroyHook(); break;
            case DestructibleBodyPartType.legs: agent.OnStartFallDown(); break;
        }
    }

    public void OnBattleStageChange() => torsoControl.Jam();

    /// <summary>Nothing stands there any more but his socks.</summary>
    public void FallApart()
    {
        var middle = agent.bipedal.GetRootPosition();
        impact?.Make(middle, Quaternion.Identity);
        SoundManager.instance.OrNull()?.PlaySound(tears, middle);
        var from = agent.bipedal.targetPlayer.OrNull()?.getPlayerHeadPosition() ?? middle + Vector3.UnitZ; // nobody gets the keg on his head
        foreach (var part in remains) DamageableBodyPart.FlyOff(part, from);
        foreach (var view in Object.GetAllBelow<SkinView>()) view.Enabled = false;
        agent.bipedal.marionette!.Object.SetActive(false);
        sirenController.Break();
        steam.Stop();
    }

    // ---- what one sees and hears

    public void PlaySound(SoundType type)
    {
        if (type != SoundType.noSound) soundsController.PlayDialogueSound(agent.battleStage, type);
    }

    public void PlayBodySound(SoundType type)
    {
        if (type != SoundType.noSound) soundsController.PlayBodySound(agent.battleStage, type);
    }

    public void PlayHitSound(Vector3 at) =>
        SoundManager.instance.OrNull()?.PlaySound(soundsController.GetHitAudioClip(PunchSoundType.bodyPunchSound), at);

    public void SetFacialExpression(FacialStates expression) => faceController.SelectBossExpression(expression switch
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

    public void OnAttackAnticipation(float duration)
    {
        SetFacialExpression(FacialStates.attackWindup);
        sirenController.PlaySirenEffect(duration);
        SoundManager.instance.OrNull()?.PlaySound(windUp, agent.bipedal.GetRootPosition());
    }

    public void OnAttackEnd() => sirenController.Rest();

    public void OnFloorStruck(Vector3 at)
    {
        dust?.Make(at, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));
        SoundManager.instance.OrNull()?.PlaySound(stomp, at);
    }

    public void OnSingleActionState(AIStateType kind)
    {
        if (kind is AIStateType.overheat or AIStateType.dying)
        {
            steam.Play();
            SoundManager.instance.OrNull()?.PlaySound(hiss, agent.bipedal.GetRootPosition());
        }
        if (kind is AIStateType.stun or AIStateType.overheat or AIStateType.dying) sirenController.Rest(turns: false);
        if (kind == AIStateType.dying) GameGlobeData.setBossIsFinished(GameGlobeData.currentScene, true);
    }

    public void OnSingleActionEnd(AIStateType kind)
    {
        steam.Stop();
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
