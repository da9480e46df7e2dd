namespace LastOrders.Engine;

/// <summary>The bodies, joints and contacts of a world.</summary>
internal sealed class PhysicsWorld : IDisposable
{
    public void Step(float seconds) { }
    public void TellContacts(World world) { }
    public void Dispose() { }
}
