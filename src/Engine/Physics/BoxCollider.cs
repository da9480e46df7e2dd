using Jitter2.Collision.Shapes;

namespace LastOrders.Engine;

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set => Set(ref field, value); } = Vector3.One;

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new BoxShape(Vector3.Max(Vector3.Abs(Size * scale), new(1e-3f)).ToSolver()), position, rotation));
}
