using static LastOrders.DestructibleBodyPartType;

namespace LastOrders.Content;

/// <summary>P.C. 99. Comes when a place has been emptied too thoroughly, and runs on what he confiscates. How he behaves is all on this page.</summary>
public static class Constable
{
    // Guard against the fist, duck under the claw, step back from both arms, aside from the rope and from the horns.
    private static readonly BossEnemyAttackData
        Stop = new("BossStop", range: 5.6f) { warning = Says("Hands up!"), windUpTime = 1.15f, interruptedBy = HitWeight.Hard, requiredBodyParts = [rightArm] },
        Sweep = new("BossSweep", range: 4.8f) { warning = Says("Mind your head!"), windUpTime = 1.05f, interruptedBy = HitWeight.Hard, canReactBlock = false, requiredBodyParts = [leftArm] },
        Slam = new("BossSlam", range: 4.6f)
        {
            warning = Says("Stand back!"), windUpTime = 1.3f, windDownTime = 1, interruptedBy = HitWeight.Hard, canReactBlock = false, follows = false, shakes = 2.6f,
            requiredBodyParts = [leftArm, rightArm],
        },
        Hook = new("BossHook", range: 14)
        {
            warning = Says("Step aside!"), windUpTime = 1.2f, leastRange = 5.5f, interruptedBy = HitWeight.Hard, canReactBlock = false, effectOnAttack = true, requiredBodyParts = [leftArm],
        },
        Slap = new("BossStop", range: 4.8f)
        {
            warning = Says("Hands up!"), windUpTime = 0.75f, windDownTime = 0.3f, interruptedBy = HitWeight.Hard, requiredBodyParts = [leftArm], requiredBrokenBodyParts = [rightArm],
        },
        Ram = new("BossRam", range: 7)
        {
            warning = Says("Make way!"), windUpTime = 1.2f, windDownTime = 0.8f, sweepTime = 0.35f, interruptedBy = HitWeight.Hard, canReactBlock = false, follows = false,
            requiredBrokenBodyParts = [leftArm, rightArm],
        },
        Lunge = new("BossLunge", range: 4.8f) { warning = Says("Move along!"), windUpTime = 1.1f, windDownTime = 0.8f, sweepTime = 0.3f, interruptedBy = HitWeight.Hard, canReactBlock = false, follows = false };

    private static readonly GlobalStateData[] Manners =
    [
        new WalkInStateData("BossWalk", walkInSpeed: 3.4f) { torso = BossAimTorso.State.on, stateExpressionChange = FacialStates.idle, voiceSoundType = SoundType.walkInDialogue },
        new TauntStateData("BossTaunt") { torso = BossAimTorso.State.on, stateExpressionChange = FacialStates.agressive, voiceSoundType = SoundType.stateIntroductionDialogue },
        new BossCombatStateData(Stop, Sweep) { torso = BossAimTorso.State.on, strafeChance = 0.35f, maxAttacksUntilStun = 5, minDelayTime = 3.2f, maxDelayTime = 4.6f, stateExpressionChange = FacialStates.idle, interruptedBy = HitWeight.Hard },
        new HurtStateData("BossHurt", maxDamageTime: 0.45f) { stateExpressionChange = FacialStates.hurt },
        new SingleActionStateData(AIStateType.blocking, "BossHurt", time: 0.9f) { stateExpressionChange = FacialStates.defense },
        new SingleActionStateData(AIStateType.stun, "BossStun", time: 2.2f) { reelAnimName = "BossWalk", stateExpressionChange = FacialStates.stun, voiceSoundType = SoundType.stunnedDialogue },
        new SingleActionStateData(AIStateType.overheat, "BossOverheat", time: 3.2f) { reelAnimName = "BossWalk", stateExpressionChange = FacialStates.stun },
        new SingleActionStateData(AIStateType.transition, "BossTaunt", time: 1.2f) { stateExpressionChange = FacialStates.attack, voiceSoundType = SoundType.damageDialogue },
        new FallDownStateData(maxFalldownTime: 2) { stateExpressionChange = FacialStates.hurt },
        new GetUpStateData("BossGetUpBack", "BossGetUpFront") { stateExpressionChange = FacialStates.agressive },
        new SingleActionStateData(AIStateType.dying, "BossDeath") { stateExpressionChange = FacialStates.dead, voiceSoundType = SoundType.defeatedLine },
    ];

    private static readonly BattleStage[] Stages =
    [
        new(0.72f, new BossCombatStateData(Stop, Sweep, Slam, Hook, Slap, Ram)
        {
            strafeChance = 0.5f, maxAttacksUntilStun = 6, minDelayTime = 2.6f, maxDelayTime = 3.8f, stateExpressionChange = FacialStates.agressive, interruptedBy = HitWeight.Hard,
        }),
        new(0.43f, new BossCombatStateData(Warier(Stop, Sweep, Slam, Hook, Slap, Ram))
        {
            strafeChance = 0.5f, maxAttacksUntilStun = 7, combatSpeed = 5, minDelayTime = 2.2f, maxDelayTime = 3.2f, stateExpressionChange = FacialStates.agressive, interruptedBy = HitWeight.Hard,
        }),
    ];

    /// <summary>By then he knows about swings into his wind-up, and lets only a chair stop him.</summary>
    private static BossEnemyAttackData[] Warier(params BossEnemyAttackData[] blows) =>
        [.. blows.Select(static blow => blow with { interruptedBy = HitWeight.Heavy, windUpTime = blow.windUpTime * 0.85f })];

    /// <summary>From then on he crawls, and rises only once more.</summary>
    private static readonly GlobalStateData[] WithoutLegs =
    [
        new BossCombatStateData(Lunge)
        {
            standAnimName = "BossFours", walkingAnimName = "BossCrawl", combatSpeed = 3.6f, maxAttacksUntilStun = 4, minDelayTime = 2.6f, maxDelayTime = 4,
            stateExpressionChange = FacialStates.agressive, interruptedBy = HitWeight.Heavy,
        },
        new HurtStateData("BossFours", maxDamageTime: 0.35f) { stateExpressionChange = FacialStates.hurt },
        new SingleActionStateData(AIStateType.blocking, "BossFours", time: 0.9f) { stateExpressionChange = FacialStates.defense },
        new SingleActionStateData(AIStateType.stun, "BossFours", time: 3) { stateExpressionChange = FacialStates.stun, voiceSoundType = SoundType.stunnedDialogue },
        new SingleActionStateData(AIStateType.overheat, "BossFours", time: 4) { stateExpressionChange = FacialStates.stun },
        new SingleActionStateData(AIStateType.transition, "BossFours", time: 1) { stateExpressionChange = FacialStates.attack, voiceSoundType = SoundType.damageDialogue },
        new GetUpStateData("BossTurnOver", "BossToFours") { stateExpressionChange = FacialStates.agressive },
        new SingleActionStateData(AIStateType.dying, "BossDeath")
        {
            windUpAnimName = "BossRise", stateExpressionChange = FacialStates.dead, voiceSoundType = SoundType.defeatedLine,
        },
    ];

    private static readonly AISoundsData Voice = new()
    {
        bossSoundsList =
        [
            .. InEveryStage(SoundType.walkInDialogue, Says("Evening, all.")),
            .. InEveryStage(SoundType.stateIntroductionDialogue, Says("Last orders, please.")),
            .. InEveryStage(SoundType.stunnedDialogue, Says("Please hold. Updating.")),
            .. InEveryStage(SoundType.damageDialogue, Says("That's assault on an appliance.")),
            new(SoundType.defeatedLine, AIBattleStage.all, [Says("Time, gentlemen.")]),
        ],
        punchSoundsList = [new(PunchSoundType.bodyPunchSound, [.. Robots.Clangs])],
    };

    /// <summary>Health of each part, what flies off with the first dent and what at the end, and what he has to say about that.</summary>
    private static readonly (DestructibleBodyPartType Part, int Health, string[] Dented, string[] Broken, string Says)[] Parts =
    [
        (head, 23, ["cap"], ["head"], "I can still hear you."),
        (body, 32, [], ["body"], "That beer was evidence."),
        (leftArm, 21, [], ["leftArm", "leftShoulder", "claw"], "That hand was on duty."),
        (rightArm, 21, [], ["rightArm", "rightShoulder"], "Officer disarmed."),
        (legs, 19, [], ["bootL", "bootR", "shinL", "shinR", "thighL", "thighR"], "Stop, thief! My legs!"),
        (camera, 6, [], ["camera"], "Smile, please. Oh."),
        (siren, 6, [], ["sirenL", "sirenR"], "Nee naw. Nee."),
    ];

    private static readonly string[] Remains = ["keg", "sign", "glove", "sockL", "sockR"];

    public static readonly Template Template = new("Constable", static () =>
    {
        var machine = new ConstableBuilder();
        foreach (var (part, health, dented, broken, _) in Parts) machine.Add(part, health, dented, broken);
        return machine.Finish(
            new AIAgent { states = Manners, battleStages = Stages }, Voice, new() { [legs] = WithoutLegs },
            Parts.ToDictionary(static part => part.Part, static part => Says(part.Says)), Remains);
    });

    private static AudioClip Says(string words) => Lines.Recorded("Constable", words);

    private static IEnumerable<AISound> InEveryStage(SoundType type, AudioClip clip) =>
        Enum.GetValues<AIBattleStage>().Select(stage => new AISound(type, stage, [clip]));
}
