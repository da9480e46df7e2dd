namespace LastOrders;

public partial class EnemyBip
{
    public override void setLife(float num, bool add)
    {
        if (State == EnemyState.ChangingSpot && num <= 0 || !float.IsFinite(num)) return;
        life = Math.Clamp(add ? life + num : num, 0, maxLife);
        if (isDead) isRunningAway = true;
        if (life > 0) isDead = false;
        else if (spotList.Count > 1) MoveToNextSpot();
        else SetDead();
        network.OrNull()?.SetLife((int)life);
    }

    public void SetHealthToFull() => setLife(level switch { 3 => 200, 2 => 150, _ => 100 }, false);

    public override void AddScoreForDefeat()
    {
        if (Manager.EnemyCountsScore(this)) base.AddScoreForDefeat();
    }

    public void ForceFinishEnemy() => SetDead();

    /// <summary>Damage that comes before a networked patron has arrived is lost.</summary>
    public override void OnReceiveDamage(Damage damage, CWRigidBody hitBodyPart)
    {
        if (!GameGlobeData.isNetwork || network is { IsNetworkSetupDone: true }) base.OnReceiveDamage(damage, hitBodyPart);
    }
}
