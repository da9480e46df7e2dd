using Jitter2.Collision.Shapes;

namespace LastOrders.Engine;

public sealed class SphereCollider : Collider
{
    public float Radius { get; set => Set(ref field, value); } = 0.5f;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new SphereShape(Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))), position, rotation));
}
