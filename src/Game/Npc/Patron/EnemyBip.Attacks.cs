namespace LastOrders;

/// <summary>His blows and dodges, and whom they meet.</summary>
public partial class EnemyBip
{
    public AIAnimation[] Offense = [];

    /// <summary>A blow that fits the distance; too near for any he jumps back.</summary>
    public void StartAttack()
    {
        if (targetPlayer.Exists()) distanceToTargetPlayer = DistanceTo(targetPlayer);
        float d = distanceToTargetPlayer;
        if (leapsBack.IsNeeded)
        {
            Go(DefenseWalkDirection.defense_jump_backward);
            return;
        }
        int band = d < Near || Inside(middleHitDistance) ? 1 : Inside(farHitDistance) ? 2 : 0;
        StartAttack(a => a.range == band);

        bool Inside(Vector2 distance) => d > distance.X && d < distance.Y;
    }

    /// <summary>Any of his blows that is meant, if he has one.</summary>
    public void StartAttack(Predicate<AIAnimation> isMeant)
    {
        var choices = Array.FindAll(Offense, attack => isMeant(attack) && actions.IsFreeFor(attack));
        if (choices.Length == 0) return;
        var attack = Chance.Pick(choices);
        if (actions.startPunch(attack, false)) network.OrNull()?.SendStartPunch(attack.name, attack.range, attack.body);
    }

    public override CWRigidBody? Striking => strikes.Limb;
    public override float BlowComing => strikes.Coming;

    /// <inheritdoc/>
    public override bool MeansToStrike => IsReadyToStrike && !isAttacking && !isDefense
        && MathF.Max(circles.SteppedUp, words.CalledOut) is var since && since > strikes.Since && Time.Now < since + Forgotten;

    private bool isAttackPlaying() => Array.Exists(Offense, a => IsPlaying(a.name));

    /// <summary>A blow arrives: a player is knocked out by it at once, another patron takes it badly.</summary>
    public override void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitOthersFeedback(feedback, cp);
        if (feedback.hasHit || cp.collider2.OrNull()?.Body.OrNull()?.Get<CWRigidBody>() is not { ownerBipedal: { } victim }) return;
        if (victim == this) return;
        new Blow(feedback, cp.cp)
        {
            By = this, Damage = 0, Sound = SoundManager.SoundType.Body, Stunts = victim is PlayerBip ? [] : [DiscoveryID.Tossz],
        }.Land();
        feedback.hasHit = true;
    }

    public AIDodge[] Defense = [];

    /// <summary>While he plays a clip in which his arms are before his face.</summary>
    public override bool isGuarding =>
        !isFallDown && Movements.All.Find(animator!.State) is { Guards: true } && animator.NormalizedTime is > 0.08f and < 0.88f;

    /// <summary>No help in aiming finds somebody who is just slipping away.</summary>
    public override (CWRigidBody Part, float Radius)[] AimPoints =>
        isDefense && !isGuarding || currWalkDirection == DefenseWalkDirection.defense_jump_backward ? [] : base.AimPoints;
}
