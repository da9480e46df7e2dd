namespace LastOrders.Engine;

/// <summary>The tightest body without dents around some points (a few dozen at most).</summary>
public sealed class ConvexCollider : Collider
{
    public IReadOnlyList<Vector3> Points { get; set => Set(ref field, value); } = [];

    private protected override void Build(Vector3 position, Quaternion rotation, Vector3 scale) =>
        Shapes.Add(new SolidShape(this, new HullShape([.. Points.Select(p => (p * scale).ToSolver())]), position, rotation));
}
