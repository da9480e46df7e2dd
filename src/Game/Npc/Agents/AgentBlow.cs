namespace LastOrders;

/// <summary>An entry of a list of blows.</summary>
/// <param name="animName">The blow.</param>
/// <param name="range">How far from the player it can begin, in units.</param>
public record BaseEnemyAttackData(string animName, float range) : GlobalStateData
{
    /// <summary>Nearer than this he doesn't begin it.</summary>
    public float leastRange { get; init; }

    /// <summary>Goes on to whoever steps back while it flies. Without it, it strikes where he stood.</summary>
    public bool follows { get; init; } = true;

    /// <summary>Raised arms catch it.</summary>
    public bool canReactBlock { get; init; } = true;

    /// <summary>He makes room again afterwards.</summary>
    public bool stepsBack { get; init; }

    /// <summary>It fills no slot: each blow is a state of its own.</summary>
    public override void initStateFromData(AIAgent agent) { }

    public virtual AgentState MakeState() => new AttackState(this);
}

/// <summary>A blow on its way: it ends on raised arms, on a head, or on a patron who stands in its way.</summary>
public class AgentBlow(AIBip whose)
{
    private const float SeenBefore = 0.4f;                      // seconds
    private const float DrawsBack = 0.3f;                       // of the clip
    private const float LeastSpeed = 3;                         // units a second
    private const float PatronImpulse = 60, PatronDamage = 24;    // N·s, life

    protected AIBip Owner { get; } = whose;
    protected Reach Reach { get; } = new(whose);
    protected Movement? Clip { get; private set; }
    protected bool HasHit { get; set; }

    public BaseEnemyAttackData? Attack { get; private set; }

    /// <summary>Seconds until it arrives.</summary>
    protected float Left => Clip!.ImpactSeconds - Owner.animator!.NormalizedTime * Clip.Seconds;

    /// <summary>The same, from outside; nothing is coming at 0.</summary>
    public float SecondsLeft => Clip is null ? 0 : MathF.Max(0, Left);

    /// <summary>How far it has come, from 0 to 1.</summary>
    public float Share => Clip is { ImpactSeconds: > 0 } clip && !HasHit && Left > 0 ? 1 - Left / clip.ImpactSeconds : 0;

    /// <summary>The limb that is about to arrive.</summary>
    public CWRigidBody? Coming => Clip is not null && !HasHit && Left is > -0.1f and < SeenBefore ? Owner.getBodyByName(Clip.Tip) : null;

    public virtual void Start(BaseEnemyAttackData blow)
    {
        (Attack, Clip, HasHit) = (blow, Movements.All.Find(blow.animName), false);
        Owner.isAttacking = true;
        Owner.Play(blow.animName, restart: true, fade: 0.05f);
    }

    public void End()
    {
        if (Owner.targetPlayer.OrNull() is { } player) Reach.GoFor(player, strikes: false);
        (Attack, Clip, Owner.isAttacking) = (null, null, false);
    }

    /// <summary>Every frame of it.</summary>
    public virtual void Check()
    {
        if (Attack is null || Clip is null || Owner.targetPlayer.OrNull() is not { } player) return;
        Reach.GoFor(player, strikes: true);
        Reach.Turn(Clip, player);
        if (Attack.follows) Reach.Lunge(Clip, player);
        if (!HasHit) MeetSomebody(player);
    }

    private void MeetSomebody(PlayerBip player)
    {
        if (Attack!.canReactBlock && Owner.animator!.NormalizedTime > DrawsBack && Reach.FindGuard(Clip!, player) is { } guard)
        {
            BeCaught(player, guard, guard.Object.Position);
            return;
        }
        if (Touched(out var touch) is not { } segment) return;
        if (segment is { ownerBipedal: PlayerBip met, bodyName: "head" or "torso" or "waist" } && touch.v.Length() > LeastSpeed) KnockOut(met, touch.cp);
        else MeetPatron(segment, touch);
    }

    /// <summary>Whoever stands in the way flies back, and isn't amused.</summary>
    protected void MeetPatrons()
    {
        if (!HasHit && Touched(out var touch) is { } segment) MeetPatron(segment, touch);
    }

    private void MeetPatron(CWRigidBody segment, ContactPointInfo touch)
    {
        if (segment.ownerBipedal is not EnemyBip) return;
        HasHit = true;
        new Blow(segment, touch.cp, -PatronImpulse * touch.n, PatronDamage) { By = Owner, Sound = SoundManager.SoundType.Body, Stunts = [DiscoveryID.Tossz] }
            .Land();
    }

    private CWRigidBody? Touched(out ContactPointInfo touch)
    {
        touch = Reach.FirstTouch(LimbOf(Clip!.Tip)) ?? default;
        return touch.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>();
    }

    private static PunchBody LimbOf(string tip) => tip switch
    {
        "lHand" => PunchBody.leftHand,
        "lFoot" => PunchBody.leftFoot,
        "rFoot" => PunchBody.rightFoot,
        "head" => PunchBody.head,
        _ => PunchBody.rightHand,
    };

    protected void BeCaught(PlayerBip player, CWRigidBody arm, Vector3 at)
    {
        HasHit = true;
        player.Block(arm);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, at);
        Owner.AIagent.OnBlock();
    }

    /// <summary>One is enough, as everywhere; a helmet takes it instead.</summary>
    public void KnockOut(PlayerBip player, Vector3 at)
    {
        HasHit = true;
        if ((player.getBodyByName("head") ?? player.getBodyByName("torso")) is { } struck)
            new Blow(struck, at, impulse: default, damage: 0) { By = Owner, Sound = SoundManager.SoundType.Body }.Land();
    }
}
