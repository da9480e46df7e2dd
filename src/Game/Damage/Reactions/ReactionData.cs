namespace LastOrders;

/// <summary>
/// Something that a patron does when something is done to him: a clip for a while, a face, a line, some life lost. Shared by
/// all who react that way; whether somebody is reacting is known to his <see cref="ReactionSystem"/>.
/// </summary>
public abstract class ReactionData
{
    [Flags] public enum DamageInterruptConditions { none = 0, onDamage = 1, onDeath = 2, all = -1 }
    [Flags] public enum PhysicalFallingConditions { none = 0, overFalldownAngle = 1, onAir = 2, all = -1 }
    [Flags] public enum FallState { none = 0, dead = 1, alive = 2, all = -1 }

    public string name = "";
    public string AnimationName = "";

    /// <summary>Seconds; without any it lasts until somebody ends it, asked once a second.</summary>
    public float AnimationDuration;
    public bool crossFade = true;

    /// <summary>Afterwards the patron does what this one shows, instead of what he did before.</summary>
    public ReactionData? fallBackReactionData;
    public bool syncAnimatorPositionOnEnd;

    /// <summary>The patron is hardly master of his back and his arms.</summary>
    public bool stuns;

    /// <summary>Life lost at the start; exactly 100 also sends the patron home.</summary>
    public int damage;
    public bool enableNPCPuppet;
    public bool startCombat = true;

    /// <summary>A beaten body hangs loose while it lasts.</summary>
    public bool setDragging;
    public bool forceFullRagdoll;

    /// <summary>When it ends by itself the patron comes to and gets angry.</summary>
    public bool combatOnEnd = true;
    public bool canStartReactionWhileDead;
    public bool canBeOverrideByOtherReaction = true, canOverrideItself = true;

    /// <summary>Seconds at the start in which hits don't count.</summary>
    public bool hasDamageInvincibility;
    public float damageInvincibilityTime = 0.5f;
    public DamageInterruptConditions damageInterruptConditions = DamageInterruptConditions.all;
    public PhysicalFallingConditions shouldCheckFallDownConditions = PhysicalFallingConditions.all;
    public FallState shouldFall = FallState.all;

    public bool fallDownOnBegin;

    /// <summary>How the patron falls at the start, and afterwards; empty is the usual way.</summary>
    public string beginFallingAnimation = "", fallingAnimation = "";
    public BipedalActions? beginFallingState, fallingState;

    /// <summary>Of ten, how often the patron falls when it is over.</summary>
    public int chanceToFallDownAfterReaction;

    /// <summary>Numbers in the patron's list of events.</summary>
    public int enemyEventOnBegin = -1, enemyEventOnEnd = -1;

    public DialogType? dialogType;
    public bool mantainDialogueOnFalldown;
    public int dialogID = -1;
    public float dialogDelay;
    public EmotionType? emotionType;

    public abstract void OnReactionStart(EnemyBip _enemy, object[] args);
    public abstract void OnReactionStop(EnemyBip _enemy, bool naturalEnd);
    public virtual void OnReactionCollisionEnter(EnemyBip enemy, Contact collision) { }
    public virtual void OnReactionTriggerEnter(EnemyBip enemy, Collider other) { }
    public virtual void OnReactionPuppetCollisionEnter(EnemyBip enemy, HitFeedback feedback, ContactPointInfo cp) { }
    public virtual void OnReactionEnemyIsHurt(EnemyBip enemy, HitFeedback feedback) { }
    public virtual void OnReactionEnemyFallDown(EnemyBip enemy) { }
    public virtual void OnReactionParticleCollision(EnemyBip enemy, CWRigidBody? crb, SceneObject hitParticles) { }
    public virtual void OnReactionEnemyStartToWalk(EnemyBip enemy, Vector3 destin, string animation) { }

    protected void CheckFallAfterReaction(EnemyBip _enemy)
    {
        if (Chance.Range(0, 10) < chanceToFallDownAfterReaction) MakeEnemyFalldown(_enemy, fallingAnimation, fallingState);
    }

    public static void MakeEnemyFalldown(EnemyBip _enemy, string animation, BipedalActions? state) =>
        _enemy.startFallDown(animation == "" ? "Idle" : animation, true, state ?? BipedalActions.fall_down);

    /// <summary>Both eyes, shut or open.</summary>
    public static void SetEyesShut(EnemyBip _enemy, bool shut) => _enemy.emotionSystem.OrNull()?.expression.meshRender?.SetEyesShut(shut);
}

/// <summary>On an effect: what its particles do to people.</summary>
public sealed class ReactionContainer : Component
{
    public ReactionData? reactionData;
}

/// <summary>A clip, and perhaps a fall afterwards. What got into the patron's eyes shuts them.</summary>
public class SimpleReactionData : ReactionData
{
    private bool IsInHisEyes => name.Contains("ReactionCausingParticle");

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        if (IsInHisEyes) SetEyesShut(_enemy, true);
    }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (IsInHisEyes) SetEyesShut(_enemy, false);
        CheckFallAfterReaction(_enemy);
    }
}

/// <summary>Smoke bites: the patron can't see until it is over.</summary>
public sealed class SmokeReaction : ReactionData
{
    public override void OnReactionStart(EnemyBip _enemy, object[] args) => SetEyesShut(_enemy, true);

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (_enemy.emotionSystem.OrNull()?.expression.meshRender is null) return;
        SetEyesShut(_enemy, false);
        CheckFallAfterReaction(_enemy);
    }
}

/// <summary>That last one was too much.</summary>
public sealed class VomitReaction : SimpleReactionData
{
    /// <summary>By the kind of what comes up.</summary>
    public Template[] vomitVariants = [];
    public Vector3 particleRotation; // degrees

    /// <summary>For the next time, where it isn't the usual.</summary>
    private Template? vomitParticlesPrefab;
    private readonly Dictionary<EnemyBip, SceneObject> running = [];

    /// <summary>Of those who are sick now: who may be called to a fight at other times.</summary>
    private readonly HashSet<EnemyBip> fighters = [];

    /// <summary>Of a kind that nobody knows comes the first.</summary>
    public void SetVomitPrefab(int id) => vomitParticlesPrefab = vomitVariants.ElementAtOrDefault(id) ?? vomitVariants.FirstOrDefault();

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        if (_enemy._canBeAggressiveWithoutInteraction) fighters.Add(_enemy);
        _enemy._canBeAggressiveWithoutInteraction = false;
        var comesUp = vomitParticlesPrefab ?? vomitVariants.FirstOrDefault();
        vomitParticlesPrefab = null; // the next one has eaten something else
        if (comesUp is not null && _enemy.mouthPoint.Exists())
        {
            var effect = running[_enemy] = comesUp.Make(_enemy.mouthPoint);
            effect.Name += _enemy.Object.Parent?.Name;
            var angles = particleRotation * (MathF.PI / 180);
            effect.LocalRotation = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
            effect.GetBelow<ParticleSystem>()?.Play();
        }
        base.OnReactionStart(_enemy, args);
    }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        base.OnReactionStop(_enemy, naturalEnd);
        if (running.Remove(_enemy, out var effect)) effect.Destroy();
        _enemy._canBeAggressiveWithoutInteraction = fighters.Remove(_enemy);
    }
}

/// <summary>One thing leads to another: being hit, falling, or getting through it starts the next reaction.</summary>
public sealed class ReactionSequenceCaller : ReactionData
{
    public ReactionData? reactionOnEnd, reactionOnDamage, reactionOnFallDown;

    public override void OnReactionStart(EnemyBip _enemy, object[] args) { }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (naturalEnd && reactionOnEnd is not null) _enemy.PlayReaction(reactionOnEnd);
    }

    public override void OnReactionEnemyIsHurt(EnemyBip enemy, HitFeedback feedback)
    {
        var system = enemy.reactionSystem;
        if (reactionOnDamage is null || system.GetCurrentReactionTime < 0.1f || system.compareWithCurrentReaction(reactionOnDamage)) return;
        if (feedback.hasHit) system.Reacting = false; // so that it lets itself be replaced
        enemy.PlayReaction(reactionOnDamage);
    }

    public override void OnReactionEnemyFallDown(EnemyBip enemy)
    {
        if (reactionOnFallDown is not null) enemy.PlayReaction(reactionOnFallDown);
    }
}
