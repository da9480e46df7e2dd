using static LastOrders.AIStateType;

namespace LastOrders.Content;

/// <summary>Sergeant Cyril looks after two drawers. The brawl leaves him cold; whoever touches the evidence doesn't. All of him is on this page.</summary>
public static class Cyril
{
    private static readonly BaseEnemyAttackData
        Jab = new("fp_off_punch_l_jab", range: 4) { voiceSoundType = SoundType.attackDialogue },
        Cross = new("PunchCrossR", range: 4.2f) { voiceSoundType = SoundType.attackDialogue },
        Leap = new("FlyingPunchR", range: 6.8f) { leastRange = 4.5f, stepsBack = true, voiceSoundType = SoundType.attackDialogue };

    private static readonly GlobalStateData[] Manners =
    [
        new WalkInStateData("Walk", walkInSpeed: 5),
        new IdleStateData { warning = Says("Put that back."), thanks = Says("Thank you. Sign here."), stateExpressionChange = FacialStates.idle },
        new TauntStateData { stateExpressionChange = FacialStates.agressive, voiceSoundType = SoundType.stateIntroductionDialogue },
        new CombatStateData(Jab, Cross) { canBlock = true, idealRange = 3, stateExpressionChange = FacialStates.agressive },
        new HurtStateData("", maxDamageTime: 2) { takes = 2, stateExpressionChange = FacialStates.hurt },
        new SingleActionStateData(blocking, "IdleTired", time: 0.9f) { stateExpressionChange = FacialStates.hurt },
        new SingleActionStateData(transition, "TauntChest", time: 1.2f)
        {
            stateExpressionChange = FacialStates.agressive, voiceSoundType = SoundType.damageDialogue,
        },
        new KnockDownStateData { stateExpressionChange = FacialStates.hurt },
        new RunAwayStateData { stateExpressionChange = FacialStates.dead, voiceSoundType = SoundType.defeatedLine },
    ];

    /// <summary>Of twelve blows: from the fifth on he slips away, for the last three he comes from afar.</summary>
    private static readonly BattleStage[] Stages =
    [
        new(7 / 12f, new CombatStateData(Jab, Cross) { evades = true, idealRange = 3.4f, combatSpeed = 4.5f, stateExpressionChange = FacialStates.agressive }),
        new(3 / 12f, new CombatStateData(Leap) { idealRange = 6, combatSpeed = 5, between = (2.2f, 3.4f), stateExpressionChange = FacialStates.agressive }),
    ];

    /// <summary>His pockets are full of them.</summary>
    private static Template Forms(int sheets) => new("Forms", () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Shard, loop = false, rate = 0, burst = sheets, duration = 0.1f, life = (1.4f, 2.6f), speed = (2, 6), size = (0.2f, 0.32f),
        spread = 180, gravity = 0.22f, drag = 2, startColour = new(0.96f, 0.95f, 0.9f, 1), endColour = new(0.96f, 0.95f, 0.9f, 0),
    }));

    public static readonly Template Template = new("Cyril", static () => Agents.Build("Cyril", life: 12, new AIAgent
    {
        states = Manners, battleStages = Stages,
        enemyData = new() { idleAnim = "BarArmsCrossed", hitParticles = Forms(4), blockParticles = Forms(2), transitionParticles = Forms(30) },
    },
        new(SoundType.idleDialogue, "Nobody steals on my shift. Nobody visits, either.", "Thirty years. Two drawers. No mistakes.",
            "That pencil is evidence. Don't ask."),
        new(SoundType.stateIntroductionDialogue, "That drawer was shut."),
        new(SoundType.damageDialogue, "Now I have to fill in a form.", "In triplicate!"),
        new(SoundType.defenseLine, "Denied.", "Next window, please."),
        new(SoundType.defeatedLine, "I'm off duty!")));

    /// <summary>For whoever comes at the end he isn't paid.</summary>
    public static void Resign(AIAgent sergeant) => sergeant.Flee(Says("Not on my wages."));

    private static AudioClip Says(string words) => Lines.Recorded("Cyril", words);
}
