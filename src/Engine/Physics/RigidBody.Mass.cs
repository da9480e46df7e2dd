using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

/// <summary>What the colliders make of a body: its shape, its centre of mass and how hard it is to turn.</summary>
public sealed partial class RigidBody
{
    /// <summary>A needle that spins around its own length would shake the solver.</summary>
    private const float LeastInertia = 0.04f;

    private void Build(Solid solid)
    {
        isStale = false;
        var before = center;
        solid.WakeNeighbours();
        solid.ClearShapes(MassInertiaUpdateMode.Preserve);
        center = (CenterOfMass ?? FindCenter()) * Object.Scale;
        foreach (var collider in colliders)
        {
            collider.BuildAt(center);
            solid.AddShapes(collider.Shapes, MassInertiaUpdateMode.Preserve);
            World.Current.Physics.Joined(collider);
        }
        hasOnlyTriggers = colliders.Count > 0 && colliders.TrueForAll(static c => c.IsTrigger);
        Weigh(solid);
        if (colliders.Find(static c => !c.IsTrigger) is { } first)
        {
            solid.Friction = first.Surface.Friction;
            solid.Restitution = first.Surface.Bounce;
        }
        if (center != before)
        {
            isMoved = true;
            World.Current.Physics.Recenter(this);
        }
        solid.SetActivationState(true);
    }

    private Vector3 FindCenter()
    {
        var (sum, total) = (Vector3.Zero, 0f);
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger || collider is MeshCollider) continue;
            collider.BuildAt(Vector3.Zero);
            foreach (var shape in collider.Shapes)
            {
                shape.CalculateMassInertia(out _, out var middle, out float mass);
                sum += middle.ToGame() * mass;
                total += mass;
            }
        }
        return total > 0 ? sum / total / Object.Scale : Vector3.Zero;
    }

    private void Weigh(Solid solid)
    {
        var (sum, total) = (new JSymmetricMatrix(), 0f);
        foreach (var collider in colliders)
        {
            if (collider.IsTrigger || collider is MeshCollider) continue;
            foreach (var shape in collider.Shapes)
            {
                shape.CalculateMassInertia(out var inertia, out _, out float mass);
                sum += inertia;
                total += mass;
            }
        }
        if (Inertia is { } given) sum = new JSymmetricMatrix(given.X, 0, 0, given.Y, 0, given.Z);
        else if (total <= 0) sum = new JSymmetricMatrix(Mass * 0.1f, 0, 0, Mass * 0.1f, 0, Mass * 0.1f);
        else
        {
            sum *= Mass / total;
            float least = MathF.Max(sum.M11, MathF.Max(sum.M22, sum.M33)) * LeastInertia;
            sum.M11 = MathF.Max(sum.M11, least);
            sum.M22 = MathF.Max(sum.M22, least);
            sum.M33 = MathF.Max(sum.M33, least);
        }
        solid.SetMassInertia(sum, Mass, setAsInverse: false);
    }
}
