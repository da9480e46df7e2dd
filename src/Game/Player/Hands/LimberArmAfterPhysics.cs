namespace LastOrders;

/// <summary>Solves the arms once more after the muscles have written the body, so that a hand stays on what it holds.</summary>
public sealed class LimberArmAfterPhysics : Component
{
    /// <summary>Switched by the hands.</summary>
    public bool updateLeft, updateRight;

    public Marionette? marionette;
    public TrackedBodyIK? ik;

    protected override void OnStart()
    {
        if (marionette.Exists()) marionette.Written += SolveArms;
    }

    protected override void OnDestroyed()
    {
        if (marionette.Exists()) marionette.Written -= SolveArms;
    }

    private void SolveArms()
    {
        if (Enabled && ik.Exists() && (updateLeft || updateRight)) ik.SolveArms(updateLeft, updateRight);
    }
}
