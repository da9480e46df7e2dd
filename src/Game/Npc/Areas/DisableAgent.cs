namespace LastOrders;

/// <summary>In water and in rising air: nobody is pulled along there by his own legs.</summary>
[Heeds(Layers.EnemyRole)]
public sealed class DisableAgent : Component
{
    private readonly List<NavAgent> idle = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (LegsOf(other) is not { Enabled: true } legs || Get<GravityForceBehaviour>()?.Spares(Adrift.OwnerOf(other.Body!)) == true) return;
        legs.Enabled = false;
        idle.Add(legs);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (LegsOf(other) is { } legs && idle.Remove(legs)) legs.Enabled = true;
    }

    protected override void OnDisabled()
    {
        foreach (var legs in idle) if (legs.Exists()) legs.Enabled = true;
        idle.Clear();
    }

    /// <summary>His pelvis says where he is.</summary>
    private static NavAgent? LegsOf(Collider part) =>
        part.Body?.Get<CWRigidBody>() is { bodyName: "pelvis", ownerBipedal: EnemyBip { isNetworked: false } who } ? who.agent.OrNull() : null;
}
