namespace LastOrders;

/// <summary>
/// Where a soft body is, told to the other peers. Each of them bends his own by itself; a guest's is only drawn to where the host has his.
/// </summary>
public sealed class SoftMiddle : EntityEventListener<IphysicsObject>
{
    private const float Still = 0.05f, Near = 0.5f, Far = 3;        // units
    private const float Gain = 3, Fastest = 9, Firm = 0.2f;

    public required SceneObject[] points;

    /// <summary>A ball that nobody has touched here.</summary>
    public BoneSphere? sleeper;

    protected override void OnStep()
    {
        var middle = Vector3.Zero;
        foreach (var point in points) middle += point.Position / points.Length;
        if (entity is { IsAttached: true, IsOwner: false }) Follow(middle);
        else if (Vector3.Distance(Object.Position, middle) > Still) Object.Position = middle;
    }

    private void Follow(Vector3 middle)
    {
        if (!state!.transform.IsKnown || state.transform.Position - middle is var way && way.Length() < Near) return;
        sleeper?.StartSoftBodyPhysics();
        var speed = (way * Gain).AtMost(Fastest);
        foreach (var point in points)
        {
            if (point.Get<RigidBody>() is not { } body) continue;
            body.Wake();
            if (way.Length() > Far) body.Teleport(point.Position + way, point.Rotation);
            else body.Velocity = Vector3.Lerp(body.Velocity, speed, Firm);
        }
    }
}
