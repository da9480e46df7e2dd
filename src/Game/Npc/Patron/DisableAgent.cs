namespace LastOrders;

/// <summary>Where people are carried by something else than their legs.</summary>
public sealed class DisableAgent : Component
{
    protected override void OnTriggerEnter(Collider other) => Switch(other, false);
    protected override void OnTriggerExit(Collider other) => Switch(other, true);

    private static void Switch(Collider other, bool on)
    {
        if (other.Object.Tag.Contains("enemyTrunk") && other.Object.GetAbove<CWRigidBody>() is { bodyName: "pelvis", ownerBipedal.agent: { } agent })
            agent.Enabled = on;
    }
}
