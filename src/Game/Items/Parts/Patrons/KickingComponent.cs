namespace LastOrders;

/// <summary>Whoever hangs there kicks about, as long as he does.</summary>
public sealed class KickingComponent : ItemComponent
{
    private const float Every = 0.28f;              // seconds between two kicks
    private const float Kick = 26, Struggle = 9;    // N·s of a leg, and of an arm

    private EnemyBip? who;
    private float next;
    private int kicks;

    public override void ActivateComponent(object? target)
    {
        who = GetEnemyBipFromActivationTarget(target);
        base.ActivateComponent(target);
    }

    protected override void OnStep()
    {
        if (Time.Now < next || !who.Exists() || who.isNetworked) return;
        next = Time.Now + Every;
        string side = kicks++ % 2 == 0 ? "l" : "r", other = side == "l" ? "r" : "l";
        var ahead = Object.Forward;
        who.getBodyByName(side + "LowerLeg")?.body.OrNull()?.AddImpulse((ahead + Vector3.UnitY * 0.4f) * Kick);
        who.getBodyByName(other + "LowerLeg")?.body.OrNull()?.AddImpulse(ahead * -Kick * 0.5f);
        who.getBodyByName(other + "LowerArm")?.body.OrNull()?.AddImpulse((ahead + Vector3.UnitY) * Struggle);
    }
}
