namespace LastOrders;

/// <summary>Half of a pair of doors that swing back to where they hung, a little too far, and again.</summary>
public sealed class SwingDoor : Component
{
    /// <summary>N·m for each radian.</summary>
    public float spring = 60;

    private float rest;
    private RigidBody? body;

    protected override void OnStart() => (rest, body) = (Yaw.Of(Object.Forward), Get<RigidBody>());

    protected override void OnStep()
    {
        float off = MathF.IEEERemainder(Yaw.Of(Object.Forward) - rest, MathF.Tau);
        if (MathF.Abs(off) > 0.01f) body!.AddTorque(Vector3.UnitY * -off * spring);
    }
}
