using Jitter2.Collision.Shapes;

namespace LastOrders.Engine;

/// <summary>Along its own y axis, with flat ends to stand on.</summary>
public sealed class CylinderCollider : Collider
{
    public float Radius { get; set => Set(ref field, value); } = 0.5f;
    public float Height { get; set => Set(ref field, value); } = 1;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new CylinderShape(Height * scale.Y, Radius * MathF.Max(scale.X, scale.Z)), position, rotation));
}
