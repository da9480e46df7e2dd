namespace LastOrders;

/// <summary>A door that swings back to where it hung, a little too far, and again.</summary>
public sealed class SwingDoor : Component
{
    private const float Stays = 0.9f, Quickest = 9; // seconds, and radians a second

    /// <summary>N·m for each radian.</summary>
    public float spring = 60;

    /// <summary>Radians to which a hand pulls it that reaches for something behind it; 0 for a door that is only pushed.</summary>
    public float opensBy;

    private float rest, pulledUntil = float.NegativeInfinity;
    private RigidBody? body;

    public void Pull()
    {
        if (opensBy != 0) pulledUntil = Time.Now + Stays;
    }

    protected override void OnStart() => (rest, body) = (Yaw.Of(Object.Forward), Get<RigidBody>());

    protected override void OnStep()
    {
        bool isPulled = Time.Now < pulledUntil;
        float off = MathF.IEEERemainder(Yaw.Of(Object.Forward) - rest - (isPulled ? opensBy : 0), MathF.Tau);
        if (isPulled) body!.AngularVelocity = Vector3.UnitY * Math.Clamp(-off * 14, -Quickest, Quickest);
        else if (MathF.Abs(off) > 0.01f) body!.AddTorque(Vector3.UnitY * -off * spring);
    }
}
