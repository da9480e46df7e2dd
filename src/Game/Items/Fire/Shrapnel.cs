namespace LastOrders;

/// <summary>A splinter of something that has gone off. Whoever it meets lies down; two or three are more than anybody stands.</summary>
public sealed class Shrapnel : objectController
{
    private const float Speed = 45, Lies = 10; // units a second; seconds

    private PlayerBip? culprit;

    /// <param name="by">Who has thrown it. He hasn't struck anybody: everybody's peer sees for himself whom it meets.</param>
    public void Fly(Vector3 way, PlayerBip? by)
    {
        culprit = by;
        enableHit = shootable = true;
        SetEnableFullUpdate();
        var body = Get<RigidBody>()!;
        (body.IsContinuous, body.MaxSpeed, body.Velocity) = (true, Speed, way * Speed);
        Object.Destroy(after: Lies);
    }

    /// <summary>Who counts blows and not their weight has felt the bang, which was one.</summary>
    protected override bool OnCollideWithEnemyTrukOrPlayerTrunk(Contact contact, float hitv, ref bool isHitEnemy) =>
        contact.OtherObject.Get<CWRigidBody>()?.ownerBipedal is AIBip || base.OnCollideWithEnemyTrukOrPlayerTrunk(contact, hitv, ref isHitEnemy);

    protected override bool CanHurtCollidedCharacter(Bipedal enemy) => !enemy.isFallDown;

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        (blow.Culprit, blow.Answer) = (culprit, BlowAnswer.Fall);
        return blow;
    }
}
