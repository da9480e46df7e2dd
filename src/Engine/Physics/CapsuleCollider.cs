using Jitter2.Collision.Shapes;

namespace LastOrders.Engine;

/// <summary>Along its own y axis; the height includes both round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set => Set(ref field, value); } = 0.5f;
    public float Height { get; set => Set(ref field, value); } = 2;
    public Quaternion Turn { get; set => Set(ref field, value); } = Quaternion.Identity;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        float radius = Radius * MathF.Max(scale.X, scale.Z);
        float straight = MathF.Max(1e-3f, Height * scale.Y - 2 * radius);
        Shapes.Add(new SolidShape(this, new CapsuleShape(radius, straight), position, rotation * Turn));
    }
}
