namespace LastOrders.Engine;

/// <summary>
/// The game changes objects, colliders and joints at any time; the solver hears of it all at once, before it is next used.
/// </summary>
internal sealed partial class PhysicsWorld
{
    private readonly List<Collider> changedColliders = [];
    private readonly List<RigidBody> changedBodies = [];
    private readonly List<Joint> changedJoints = [];
    private readonly List<RigidBody> movedSenses = [];

    public void Changed(Collider collider) => changedColliders.Add(collider);
    public void Changed(RigidBody body) => changedBodies.Add(body);
    public void Changed(Joint joint) => changedJoints.Add(joint);

    /// <summary>It carries nothing but triggers: no ray and no body can meet it, so it follows when triggers are next looked at.</summary>
    public void SensesMoved(RigidBody body) => movedSenses.Add(body);

    public void Settle()
    {
        if (changedColliders.Count + changedBodies.Count + changedJoints.Count == 0) return;
        Settle(changedColliders, static (collider, world) => collider.Settle(world));
        Settle(changedBodies, static (body, _) => body.Settle());
        Settle(changedJoints, static (joint, world) => joint.Settle(world));
    }

    /// <summary>Triggers, too.</summary>
    public void SettleAll()
    {
        Settle();
        if (movedSenses.Count > 0) Settle(movedSenses, static (body, _) => body.SettleSenses());
    }

    /// <summary>One thing with an impossible pose or shape must not stop the whole night.</summary>
    private void Settle<T>(List<T> changed, Action<T, PhysicsWorld> settle) where T : Component
    {
        for (int i = 0; i < changed.Count; i++)
        {
            try { settle(changed[i], this); }
            catch (Exception error) { World.Current.Report(changed[i], error); }
        }
        changed.Clear();
    }

    public void Add(RigidBody body)
    {
        bodies.Add(body);
        foreach (var joint in joints) joint.Met(body);
    }

    public void Remove(RigidBody body) => bodies.Remove(body);
    public void Add(Joint joint) => joints.Add(joint);
    public void Remove(Joint joint) => joints.Remove(joint);

    /// <summary>The collider is in the solver, perhaps in another form than before.</summary>
    public void Joined(Collider collider)
    {
        contacts.Stir();
        triggers.Remove(collider);
        if (collider.IsTrigger) triggers.Add(collider);
    }

    public void Left(Collider collider)
    {
        contacts.Stir();
        triggers.Remove(collider);
    }

    /// <summary>The solver's idea of where a body is has moved within its object; its joints stay where they were.</summary>
    public void Recenter(RigidBody body)
    {
        foreach (var joint in joints) joint.Met(body);
    }
}
