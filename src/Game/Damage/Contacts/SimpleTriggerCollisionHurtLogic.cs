namespace LastOrders;

/// <summary>Nobody likes to be touched by it: a flame, spines. Who holds the thing to which it belongs is blamed. It costs no life.</summary>
public sealed class SimpleTriggerCollisionHurtLogic : Component
{
    /// <summary>N·s, ahead.</summary>
    public float amountToHurt = 10;

    /// <summary>Seconds.</summary>
    public float hurtInterval = 1;

    public bool hurtOnlyOnce;

    private float hurtTimeout;

    public bool checkForDoHurt { get; private set; } = true;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!checkForDoHurt || Time.Now < hurtTimeout || Blow.SegmentOf(other) is not { ownerBipedal: not (null or PlayerBip) } part) return;
        hurtTimeout = Time.Now + hurtInterval;
        checkForDoHurt = !hurtOnlyOnce;
        var push = Object.Forward * amountToHurt;
        var feedback = new HitFeedback
        {
            feedbackARB = part, force = push, damage = Blow.Cost(push),
            rootExternalForceKp = 200, rootExternalForceKd = 20, rootExternalTorqueKp = 20, rootExternalTorqueKd = 130,
        };
        new Blow(feedback, Object.Position)
        {
            By = Object.GetAbove<GrabbableEntity>()?.GetLastEntityGrabber()?.playerBip, Kind = BlowKind.Thing, Damage = 0, IsSilent = true,
        }.Land();
    }
}
