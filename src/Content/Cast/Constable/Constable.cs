using static LastOrders.DestructibleBodyPartType;

namespace LastOrders.Content;

/// <summary>P.C. 99. Comes when a place has been emptied too thoroughly, and runs on what he confiscates. How he behaves is all on this page.</summary>
public static class Constable
{
    // Guard against the fist, duck under the claw, step back from both arms, aside from the rope and from the horns.
    private static readonly BossEnemyAttackData
        Stop = new("BossStop", range: 5.1f)
        {
            warning = Says("Hands up!"), windUpTime = 1.15f, followSpeed = 2.4f, interruptedBy = HitWeight.Hard, requiredBodyParts = [rightArm],
        },
        Sweep = new("BossSweep", range: 4.8f)
        {
            warning = Says("Mind your head!"), windUpTime = 1.05f, followSpeed = 2.4f, interruptedBy = HitWeight.Hard, canReactBlock = false,
            requiredBodyParts = [leftArm],
        },
        Slam = new("BossSlam", range: 4.6f)
        {
            warning = Says("Stand back!"), windUpTime = 1.3f, windDownTime = 1, interruptedBy = HitWeight.Hard, canReactBlock = false, follows = false,
            shakes = 2.6f,
            requiredBodyParts = [leftArm, rightArm],
        },
        Hook = new("BossHook", range: 14)
        {
            warning = Says("Step aside!"), windUpTime = 1.2f, leastRange = 5.5f, interruptedBy = HitWeight.Hard, canReactBlock = false, effectOnAttack = true,
            requiredBodyParts = [leftArm],
        },
        Slap = new("BossStop", range: 4.8f)
        {
            warning = Says("Hands up!"), windUpTime = 0.75f, windDownTime = 0.3f, interruptedBy = HitWeight.Hard, requiredBodyParts = [leftArm],
            requiredBrokenBodyParts = [rightArm],
        },
        Ram = new("BossRam", range: 8)
        {
            warning = Says("Make way!"), windUpTime = 1.2f, windDownTime = 0.8f, attackMovement = 1, sweepTime = 0.35f, interruptedBy = HitWeight.Hard,
            canReactBlock = false, follows = false,
            requiredBrokenBodyParts = [leftArm],
        },
        OtherRam = Ram with { requiredBodyParts = [leftArm], requiredBrokenBodyParts = [rightArm] },
        Lunge = new("BossLunge", range: 4.8f)
        {
            warning = Says("Move along!"), windUpTime = 1.1f, windDownTime = 0.8f, attackMovement = 0.8f, sweepTime = 0.3f,
            interruptedBy = HitWeight.Hard, canReactBlock = false, follows = false,
        };

    private static readonly GlobalStateData[] Manners =
    [
        new WalkInStateData("BossWalk", walkInSpeed: 3.4f)
        {
            comesOut = 11.5f,
            torso = AimState.on, stateExpressionChange = FacialStates.idle, voiceSoundType = SoundType.walkInDialogue,
        },
        new TauntStateData("BossTaunt")
        {
            interruptedBy = HitWeight.Heavy, torso = AimState.on, stateExpressionChange = FacialStates.agressive,
            voiceSoundType = SoundType.stateIntroductionDialogue,
        },
        new BossCombatStateData(Stop, Sweep, Slam)
        {
            torso = AimState.on, strafeChance = 0.7f, maxAttacksUntilStun = 6, minDelayTime = 3.2f, maxDelayTime = 4.6f,
            stateExpressionChange = FacialStates.idle, interruptedBy = HitWeight.Hard,
        },
        new HurtStateData("BossHurt", maxDamageTime: 0.45f) { stateExpressionChange = FacialStates.hurt },
        new SingleActionStateData(AIStateType.blocking, "BossHurt", time: 0.9f)
        {
            stateExpressionChange = FacialStates.defense, voiceSoundType = SoundType.attackDialogue, bodySoundType = SoundType.attackDialogue,
        },
        new SingleActionStateData(AIStateType.stun, "BossStun", time: 2.2f)
        {
            reelAnimName = "BossWalk", stateExpressionChange = FacialStates.stun, voiceSoundType = SoundType.stunnedDialogue,
            bodySoundType = SoundType.stunnedDialogue,
        },
        new SingleActionStateData(AIStateType.overheat, "BossOverheat", time: 3.2f) { reelAnimName = "BossWalk", stateExpressionChange = FacialStates.stun },
        new SingleActionStateData(AIStateType.transition, "BossTaunt", time: 1.2f)
        {
            stateExpressionChange = FacialStates.attack, voiceSoundType = SoundType.damageDialogue, bodySoundType = SoundType.damageDialogue,
        },
        new FallDownStateData(maxFalldownTime: 2) { stateExpressionChange = FacialStates.hurt },
        new GetUpStateData("BossGetUpBack", "BossGetUpFront") { stateExpressionChange = FacialStates.agressive },
        new SingleActionStateData(AIStateType.dying, "BossDeath") { stateExpressionChange = FacialStates.dead, voiceSoundType = SoundType.defeatedLine },
    ];

    private static readonly BattleStage[] Stages =
    [
        new(0.72f, new BossCombatStateData(Stop, Sweep, Slam, Hook, Slap, Ram, OtherRam)
        {
            strafeChance = 0.7f, maxAttacksUntilStun = 7, minDelayTime = 2.6f, maxDelayTime = 3.8f, stateExpressionChange = FacialStates.agressive,
            interruptedBy = HitWeight.Hard,
        }),
        new(0.43f, new BossCombatStateData(Warier(Stop, Sweep, Slam, Slap, Ram, OtherRam)) // his claw flies off as it begins
        {
            strafeChance = 0.7f, maxAttacksUntilStun = 8, combatSpeed = 5, minDelayTime = 2.2f, maxDelayTime = 3.2f,
            stateExpressionChange = FacialStates.agressive, interruptedBy = HitWeight.Hard,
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
        new SingleActionStateData(AIStateType.blocking, "BossFours", time: 0.9f)
        {
            stateExpressionChange = FacialStates.defense, voiceSoundType = SoundType.attackDialogue, bodySoundType = SoundType.attackDialogue,
        },
        new SingleActionStateData(AIStateType.stun, "BossFours", time: 3)
        {
            stateExpressionChange = FacialStates.stun, voiceSoundType = SoundType.stunnedDialogue, bodySoundType = SoundType.stunnedDialogue,
        },
        new SingleActionStateData(AIStateType.overheat, "BossFours", time: 4) { stateExpressionChange = FacialStates.stun },
        new SingleActionStateData(AIStateType.transition, "BossFours", time: 1)
        {
            stateExpressionChange = FacialStates.attack, voiceSoundType = SoundType.damageDialogue, bodySoundType = SoundType.damageDialogue,
        },
        new GetUpStateData("BossTurnOver", "BossToFours") { stateExpressionChange = FacialStates.agressive },
        new ActionSequenceStateData(AIStateType.dying, "BossRise", "BossDeath")
        {
            stateExpressionChange = FacialStates.dead, voiceSoundType = SoundType.defeatedLine,
        },
    ];

    private static readonly AISoundsData Voice = new()
    {
        bossSoundsList =
        [
            .. Agents.InEveryStage(SoundType.walkInDialogue, Says("Evening, all.")),
            .. Agents.InEveryStage(SoundType.stateIntroductionDialogue, Says("Last orders, please.")),
            .. ByStage(SoundType.idleDialogue, "Nothing to see here.", "This call is being recorded.", "Have you tried turning me off?"),
            .. ByStage(SoundType.stunnedDialogue, "Please hold. Updating.", "Update failed. Retrying.", "Please insert disc two."),
            .. ByStage(SoundType.damageDialogue, "That's assault on an appliance.", "That voids your warranty.", "I felt nothing. Sensor missing."),
            .. ByStage(SoundType.attackDialogue, "Well held.", "Well held.", "Who is holding whom?"), // his own blow, caught
            new(SoundType.defeatedLine, AIBattleStage.all, [Says("Time, gentlemen.")]),
        ],
        bodySoundsList =
        [
            .. Agents.InEveryStage(SoundType.attackDialogue, [.. Robots.Clangs]),
            .. Agents.InEveryStage(SoundType.stunnedDialogue, Robots.Steam),
            .. Agents.InEveryStage(SoundType.damageDialogue, Robots.Servo, Robots.TearsOff),
        ],
        punchSoundsList = [new(PunchSoundType.bodyPunchSound, [.. Robots.Clangs]), new(PunchSoundType.facePunchSound, [.. Gadgets.Bongs])],
    };

    /// <summary>Health of each part, what flies off with the first dent and what at the end, and what he has to say about that.</summary>
    private static readonly (DestructibleBodyPartType Part, int Health, string[] Dented, string[] Broken, string Says)[] Parts =
    [
        (head, 18, ["cap"], ["head"], "I can still hear you."),
        (body, 24, [], ["body"], "That beer was evidence."),
        (leftArm, 16, [], ["leftArm", "leftShoulder", "claw"], "That hand was on duty."),
        (rightArm, 16, [], ["rightArm", "rightShoulder"], "Officer disarmed."),
        (legs, 15, [], ["bootL", "bootR", "shinL", "shinR", "thighL", "thighR"], "Stop, thief! My legs!"),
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
            Parts.ToDictionary(static part => part.Part, static part => Says(part.Says)), Remains,
            [Says("You have the right to remain lying."), Says("Thank you for your visit."), Says("Did I win?")]);
    });

    private static AudioClip Says(string words) => Lines.Recorded("Constable", words);

    /// <summary>While he is whole, from the second lost part on, and from the fourth.</summary>
    private static IEnumerable<AISound> ByStage(SoundType type, params string[] words) =>
        words.Select((line, stage) => new AISound(type, (AIBattleStage)(stage - 1), [Says(line)]));
}
