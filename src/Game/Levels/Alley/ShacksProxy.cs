namespace LastOrders;

/// <summary>Keeps a shack of many joined boards asleep until somebody comes near who could bring it down. Hangs below it, as its boards do.</summary>
public sealed class ShacksProxy : Component
{
    /// <summary>Who wakes it.</summary>
    public List<string> acceptableColliderTags = [];

    /// <summary>N, and N·m, that a joint holds.</summary>
    public int breakForceAndTorque = 4000;

    /// <summary>Seconds from the joints to the boards.</summary>
    public float timeToDisableCollisions = 2;

    private Joint[]? joints;
    private RigidBody[] rbs = [];

    public bool activated { get; private set; }

    protected override void OnStart() => Run(ActivateShacks(false));

    public IEnumerator<Wait> ActivateShacks(bool value)
    {
        activated = value;
        if (joints is null)
        {
            rbs = [.. Object.Parent!.GetAllBelow<RigidBody>()];
            joints = [.. Object.Parent.GetAllBelow<Joint>()];
        }
        foreach (var joint in joints)
            if (joint.Exists()) joint.BreakForce = joint.BreakTorque = value ? breakForceAndTorque : float.PositiveInfinity;
        yield return Wait.Seconds(timeToDisableCollisions);
        foreach (var board in rbs)
        {
            if (!board.Exists()) continue;
            foreach (var collider in board.Object.GetAllBelow<Collider>())
                if (!collider.IsTrigger) collider.Enabled = value;
            board.IsKinematic = !value;
        }
        foreach (var joint in joints)
            if (joint.Exists()) joint.Enabled = value; // between boards that are held still it would wind itself up, and go off when they wake
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!activated && acceptableColliderTags.Contains(other.Object.Tag)) Run(ActivateShacks(true));
    }
}
