namespace LastOrders;

/// <summary>Whoever leads a patron strikes and dodges with this: his own temper, a second pad, a button. It knows when he can't.</summary>
public sealed class BipedalActionController(EnemyBip enemyBip)
{
    /// <summary>He has just dodged, and won't again before that.</summary>
    private float restsUntil;

    /// <param name="isForce">Also without anybody whom he could mean.</param>
    public bool startPunch(AIAnimation attack, bool isForce)
    {
        if (!enemyBip.HasPuppetBeenSetup()) return false;
        if (!isForce && (enemyBip.isAttacking || enemyBip.targetPlayer is not { isFallDown: false } target || !target.Exists())) return false;
        if (!IsFreeFor(attack)) return false;
        enemyBip.strikes.Start(attack);
        return true;
    }

    /// <summary>No cuff holds the hand for it.</summary>
    public bool IsFreeFor(AIAnimation attack) =>
        !(enemyBip.leftHandLock.Exists() && attack.body is PunchBody.leftHand or PunchBody.doubleHand)
        && !(enemyBip.rightHandLock.Exists() && attack.body is PunchBody.rightHand or PunchBody.doubleHand);

    /// <param name="animation">Unset, one of his own that leads there.</param>
    public void startDodge(DodgeDirection direction, string animation = "")
    {
        var known = enemyBip.Defense;
        if (enemyBip.reactionSystem.IsReacting || enemyBip is { isNetworked: true } or { isDefense: true } or { isAttacking: true } || Time.Now < restsUntil) return;
        if (animation == "" && known.Length == 0) return;
        if (direction != DodgeDirection.any)
        {
            var fitting = Array.FindAll(known, dodge => dodge.direction == direction);
            if (fitting.Length == 0) fitting = Array.FindAll(known, static dodge => dodge.direction is DodgeDirection.back or DodgeDirection.down);
            animation = fitting.Length > 0 ? fitting[^1].name : "";
        }
        else if (animation == "") animation = Chance.Pick(known).name;
        enemyBip.dodges.Start(animation);
        if (!enemyBip.isControlling) restsUntil = Time.Now + Chance.Range(5, 10);
    }
}
