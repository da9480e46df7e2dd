namespace LastOrders;

/// <summary>
/// Helps a thrown item to its target: a peg, a hoop, whatever carries a <see cref="ThrowTargetComponent"/>. Each time it is switched on it looks once.
/// </summary>
public sealed class ThrowAssistComponent : ItemComponent
{
    /// <summary>Where it looks: along an axis of its own, or of the world, from so far off it (in the world).</summary>
    public Direction directionTowardsTarget;
    public bool useGlobalDirection;
    public Vector3 originDiferential = new(0, 2, 0);

    /// <summary>Of the ball that looks, and how far it looks.</summary>
    public float sphereRadius = 2, maxDistance = 10;
    public uint layerMask = Physics.AllLayers;

    /// <summary>N for each unit of the way, and how much higher than the target it aims.</summary>
    public float multiplyFactor = 50, upForce = 5;

    /// <summary>Units a second; slower ones were not thrown.</summary>
    public float minForce = 10;

    public override void ActivateComponent(bool fromNetwork)
    {
        var thrower = baseItem.OrNull()?.grabbableEntity?.GetLastEntityGrabber();
        if (fromNetwork || thrower?.playerBip is { isNetworked: true } || rb.OrNull() is not { } body || FindTarget() is not { } target) return;
        if (body.Velocity.Length() < minForce || Vector3.Dot(body.Velocity, target.Right) <= 0) return; // it is met from its left side only
        body.AddForce((target.Position.AddY(upForce) - Object.Position) * multiplyFactor);
        thrower?.TellFlight();
    }

    private SceneObject? FindTarget()
    {
        var way = directionTowardsTarget.Axis;
        if (!useGlobalDirection) way = Vector3.Transform(way, Object.Rotation);
        return Physics.SphereCast(Object.Position + originDiferential, sphereRadius, way, maxDistance, out var hit, layerMask)
            ? hit.Collider.Object.GetAbove<ThrowTargetComponent>()?.Object : null;
    }
}

/// <summary>What throws are helped to.</summary>
public sealed class ThrowTargetComponent : Component;
