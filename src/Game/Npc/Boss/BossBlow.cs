namespace LastOrders;

/// <summary>A blow on its way: it goes on to whoever gives way a little, and ends on raised arms, on a head, or in the floor.</summary>
public sealed class BossBlow(AIBip whose)
{
    private const float FistMiddle = 0.45f, FistRadius = 0.95f;    // he has large ones
    private const float Behind = 0.16f;                            // seconds after its impact in which it still strikes
    private const float SeenBefore = 0.4f;                         // seconds
    private const float Facing = 0.5f;                             // cosine: so big a fist isn't let past by a hand's width

    private readonly Reach reach = new(whose);
    private BossEnemyAttackData? attack;
    private Movement? clip;
    private bool hasHit, hasShaken;

    private float Left => clip!.ImpactSeconds - whose.animator!.NormalizedTime * clip.Seconds;

    /// <summary>The limb that is about to arrive.</summary>
    public CWRigidBody? Coming => clip is not null && !hasHit && Left is > -0.1f and < SeenBefore ? whose.getBodyByName(clip.Tip) : null;

    public void Start(BossEnemyAttackData blow)
    {
        (attack, clip, hasHit, hasShaken) = (blow, Movements.All.Find(blow.animName), false, false);
        whose.isAttacking = true;
        whose.Play(blow.animName, restart: true, fade: 0.05f);
    }

    public void End()
    {
        if (whose.targetPlayer.OrNull() is { } player) reach.PassArms(player, strikes: false);
        (attack, clip, whose.isAttacking) = (null, null, false);
    }

    /// <summary>Every frame of it.</summary>
    public void Check()
    {
        if (attack is null || clip is null || whose.targetPlayer.OrNull() is not { } player) return;
        reach.PassArms(player, strikes: true);
        if (attack.follows) reach.Lunge(clip, player);
        if (attack.shakes > 0 && !hasShaken && Left < -0.1f) Shake(player, attack.shakes);
        if (hasHit || attack.effectOnAttack || Left > attack.sweepTime || Left < -Behind || whose.getBodyByName(clip.Tip) is not { } tip) return;

        var fist = tip.Object.Position + tip.Object.Up * FistMiddle;
        if (!Touches(player, fist)) return;
        hasHit = true;
        if (attack.canReactBlock && GuardOf(player) is { } arm)
        {
            player.Block(arm);
            SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.blockArm, fist);
            whose.AIagent.OnBlock();
        }
        else KnockOut(player, fist);
    }

    /// <summary>One is enough, as everywhere; a helmet takes it instead.</summary>
    public void KnockOut(PlayerBip player, Vector3 at)
    {
        hasHit = true;
        if ((player.getBodyByName("head") ?? player.getBodyByName("torso")) is { } struck)
            new Blow(struck, at, impulse: default, damage: 0) { By = whose, Sound = SoundManager.SoundType.Body }.Land();
    }

    /// <summary>The floor takes it, and passes it on.</summary>
    private void Shake(PlayerBip player, float within)
    {
        hasShaken = true;
        var at = ((whose.getBodyByName("lHand")!.Object.Position + whose.getBodyByName("rHand")!.Object.Position) / 2) with { Y = GameGlobeData.planeLevel };
        whose.AIagent.actionController.OnFloorStruck(at);
        if (!hasHit && Vector3.Distance(player.getPlayerHeadPosition() with { Y = at.Y }, at) < within) KnockOut(player, at);
    }

    /// <summary>Anywhere from the head to the shins: on all fours he reaches no higher.</summary>
    private static bool Touches(PlayerBip player, Vector3 fist)
    {
        const float shins = 0.8f; // units above the floor
        var head = player.getPlayerHeadPosition();
        var nearest = head with { Y = Math.Clamp(fist.Y, Math.Min(GameGlobeData.planeLevel + shins, head.Y), head.Y) };
        return Vector3.Distance(fist, nearest) < FistRadius;
    }

    private CWRigidBody? GuardOf(PlayerBip player)
    {
        if (player.RaisedHand is not { } hand || player.getBodyByName("head")?.Object is not { } head) return null;
        var looks = player.isNetworked ? head.Forward : CameraRigs.cameraTransform.OrNull()?.Forward ?? head.Forward;
        return Vector3.Dot(MathLib.Direction(looks with { Y = 0 }), MathLib.Direction((whose.animator!.Object.Position - head.Position) with { Y = 0 })) > Facing ? hand : null;
    }
}
