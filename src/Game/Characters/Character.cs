namespace LastOrders;

/// <summary>The segments of a humanoid.</summary>
public sealed class Character
{
    public CWRigidBody? rootCRB;
}
