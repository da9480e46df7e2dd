using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>
/// The convex body around some points. The solver's own would measure its mass to the last gram, which takes longer than a whole
/// step: too long when a bottle bursts into a dozen of them. This one weighs like the box around it.
/// </summary>
internal sealed class HullShape : RigidBodyShape
{
    private readonly VertexSupportMap points;
    private readonly JBoundingBox box;

    public HullShape(ReadOnlySpan<JVector> corners)
    {
        points = new VertexSupportMap(corners);
        box = JBoundingBox.SmallBox;
        foreach (var corner in corners) JBoundingBox.AddPointInPlace(ref box, corner);
    }

    public override void SupportMap(in JVector direction, out JVector result) => points.SupportMap(direction, out result);
    public override void GetCenter(out JVector point) => point = box.Center;

    public override void CalculateMassInertia(out JSymmetricMatrix inertia, out JVector com, out float mass)
    {
        var size = JVector.Max(box.Max - box.Min, new JVector(0.01f));
        new TransformedShape(new BoxShape(size), box.Center).CalculateMassInertia(out inertia, out com, out mass);
    }
}
