namespace LastOrders;

/// <summary>Helps a thrown item to its target: a peg, a hoop, whatever carries a <see cref="ThrowTargetComponent"/>.</summary>
public sealed class ThrowAssistComponent : ItemComponent
{
    /// <summary>Of the ball that looks ahead, and how far it looks.</summary>
    public float sphereRadius = 2, maxDistance = 10;
    public uint layerMask = Physics.AllLayers;

    /// <summary>N for each unit of the way, and how much higher than the target it aims.</summary>
    public float multiplyFactor = 50, upForce = 5;

    /// <summary>m/s; slower ones were not thrown.</summary>
    public float minForce = 10;

    /// <summary>It comes when the hand opens, and the flight is told as a throw.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork || rb.OrNull() is not { } body || body.Velocity.Length() < minForce || FindTarget(body) is not { } target) return;
        body.AddForce((target.Position - Object.Position + new Vector3(0, upForce, 0)) * multiplyFactor);
    }

    private SceneObject? FindTarget(RigidBody body) =>
        Physics.SphereCast(Object.Position, sphereRadius, Vector3.Normalize(body.Velocity), maxDistance, out var hit, layerMask)
            ? hit.Collider.Object.GetAbove<ThrowTargetComponent>()?.Object : null;
}

/// <summary>What throws are helped to.</summary>
public sealed class ThrowTargetComponent : Component;
