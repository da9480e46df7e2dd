namespace LastOrders;

/// <summary>What a push means to a body: N, N·s, m/s or m/s².</summary>
public enum ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 }

public static class ForceModes
{
    public static void Push(this RigidBody body, Vector3 by, ForceMode mode)
    {
        switch (mode)
        {
            case ForceMode.Force: body.AddForce(by); break;
            case ForceMode.Impulse: body.AddImpulse(by); break;
            case ForceMode.VelocityChange: body.AddVelocity(by); break;
            case ForceMode.Acceleration: body.AddAcceleration(by); break;
        }
    }
}
