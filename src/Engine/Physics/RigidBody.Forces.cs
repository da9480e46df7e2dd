using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>Ways to push a body and to put it somewhere.</summary>
public sealed partial class RigidBody
{
    public void Wake() => solid?.SetActivationState(true);

    public void Sleep()
    {
        (Velocity, AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        solid?.SetActivationState(false);
    }

    /// <summary>The speed of the point of the body that is there now.</summary>
    public Vector3 VelocityAt(Vector3 point) =>
        Settled is { } at ? Velocity + Vector3.Cross(AngularVelocity, point - at.Position.ToGame()) : Velocity;

    /// <summary>N, for the coming step.</summary>
    public void AddForce(Vector3 force) => AddImpulse(force * World.StepSeconds);

    public void AddForceAt(Vector3 force, Vector3 point) => AddImpulseAt(force * World.StepSeconds, point);

    /// <summary>N·s, at once.</summary>
    public void AddImpulse(Vector3 impulse)
    {
        if (IsKinematic) return;
        Velocity += impulse / Mass;
        LimitSpeed();
    }

    public void AddImpulseAt(Vector3 impulse, Vector3 point)
    {
        if (IsKinematic || Settled is not { } at) return;
        at.ApplyImpulse(impulse.ToSolver(), point.ToSolver());
        LimitSpeed();
    }

    /// <summary>N·m, for the coming step.</summary>
    public void AddTorque(Vector3 torque) => AddAngularImpulse(torque * World.StepSeconds);

    public void AddAngularImpulse(Vector3 impulse)
    {
        if (IsKinematic || Settled is not { } at) return;
        var own = JVector.ConjugatedTransform(impulse.ToSolver(), at.Orientation);
        at.AngularVelocity += JVector.Transform(JVector.Transform(own, at.InverseInertia), at.Orientation);
        LimitSpeed();
    }

    /// <summary>The same for any mass.</summary>
    public void AddVelocity(Vector3 change)
    {
        if (IsKinematic) return;
        Velocity += change;
        LimitSpeed();
    }

    public void AddAcceleration(Vector3 acceleration) => AddVelocity(acceleration * World.StepSeconds);

    /// <summary>
    /// An impulse outward from a centre that is lowered by <paramref name="upward"/>, at the nearest point of the body. It falls off
    /// to nothing at the radius, and not at all with radius 0.
    /// </summary>
    public void AddExplosion(float strength, Vector3 center, float radius, float upward = 0)
    {
        if (IsKinematic || Settled is not { } at) return;
        var struck = NearestPoint(center);
        float share = radius <= 0 ? 1 : 1 - Vector3.Distance(struck, center) / radius;
        if (share <= 0) return;
        var from = center - upward * Vector3.UnitY;
        var way = struck - from;
        if (way.LengthSquared() < 1e-8f) way = at.Position.ToGame() - from;
        if (way.LengthSquared() < 1e-8f) way = Vector3.UnitY;
        AddImpulseAt(Vector3.Normalize(way) * strength * share, struck);
    }

    /// <summary>Moves a kinematic body within the coming step, so that it pushes what is in its way.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        if (!IsKinematic || solid is null) Teleport(position, rotation);
        else goal = (position, rotation);
    }

    /// <summary>Puts the body elsewhere without pushing anything; it keeps its velocity.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        goal = null;
        Object.SetPose(position, rotation);
        Object.Settle();
    }

    private Vector3 NearestPoint(Vector3 to)
    {
        var (nearest, least) = (Object.Position, float.MaxValue);
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger) continue;
            var point = collider.ClosestPoint(to);
            float distance = Vector3.DistanceSquared(point, to);
            if (distance < least) (nearest, least) = (point, distance);
        }
        return nearest;
    }

    private void LimitSpeed()
    {
        float speed = Velocity.Length(), spin = AngularVelocity.Length();
        if (speed > MaxSpeed) Velocity *= MaxSpeed / speed;
        if (spin > MaxAngularSpeed) AngularVelocity *= MaxAngularSpeed / spin;
    }
}
