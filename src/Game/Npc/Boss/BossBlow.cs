namespace LastOrders;

/// <summary>The machine's blows are too big to miss by a hand's width; and some end in the floor.</summary>
public sealed class BossBlow(AIBip whose) : AgentBlow(whose)
{
    private const float FistMiddle = 0.45f, FistRadius = 0.95f;    // he has large ones
    private const float HornRadius = 1.35f;                        // nearer than that his head doesn't come: it has met somebody's chest
    private const float Behind = 0.16f;                            // seconds after its impact in which it still strikes
    private const float Facing = 0.5f;                             // cosine: so big a fist isn't let past by a hand's width

    private bool hasShaken;

    private BossEnemyAttackData? attack => Attack as BossEnemyAttackData;

    public override void Start(BaseEnemyAttackData blow)
    {
        hasShaken = false;
        base.Start(blow);
    }

    /// <summary>Every frame of it.</summary>
    public override void Check()
    {
        if (attack is null || Clip is null || Owner.targetPlayer.OrNull() is not { } player) return;
        Reach.GoFor(player, strikes: true, feelsFists: true);
        if (attack.follows) Reach.Lunge(Clip, player);
        if (attack.shakes > 0 && !hasShaken && Left < -0.1f) Shake(player, attack.shakes);
        if (HasHit || attack.effectOnAttack || Left > attack.sweepTime || Left < -Behind || Owner.getBodyByName(Clip.Tip) is not { } tip) return;

        var fist = tip.Object.Position + tip.Object.Up * FistMiddle;
        if (!Touches(player, fist)) MeetPatrons();
        else if (attack.canReactBlock && GuardOf(player) is { } arm) BeCaught(player, arm, fist);
        else KnockOut(player, fist);
    }

    /// <summary>The floor takes it, and passes it on.</summary>
    private void Shake(PlayerBip player, float within)
    {
        hasShaken = true;
        var at = ((Owner.getBodyByName("lHand")!.Object.Position + Owner.getBodyByName("rHand")!.Object.Position) / 2) with { Y = GameGlobeData.planeLevel };
        ((BossActionController)Owner.AIagent.actionController).OnFloorStruck(at);
        if (!HasHit && Vector3.Distance(player.getPlayerHeadPosition() with { Y = at.Y }, at) < within) KnockOut(player, at);
    }

    /// <summary>Anywhere from the head to the shins: on all fours he reaches no higher.</summary>
    private bool Touches(PlayerBip player, Vector3 fist)
    {
        const float shins = 0.8f; // units above the floor
        var head = player.getPlayerHeadPosition();
        var nearest = head with { Y = Math.Clamp(fist.Y, Math.Min(GameGlobeData.planeLevel + shins, head.Y), head.Y) };
        return Vector3.Distance(fist, nearest) < (Clip!.Tip == "head" ? HornRadius : FistRadius);
    }

    private CWRigidBody? GuardOf(PlayerBip player)
    {
        if (player.RaisedHand is not { } hand || player.getBodyByName("head")?.Object is not { } head) return null;
        var looks = player.isNetworked ? head.Forward : CameraRigs.cameraTransform.OrNull()?.Forward ?? head.Forward;
        return Vector3.Dot(MathLib.Direction(looks with { Y = 0 }),
            MathLib.Direction((Owner.animator!.Object.Position - head.Position) with { Y = 0 })) > Facing ? hand : null;
    }
}
