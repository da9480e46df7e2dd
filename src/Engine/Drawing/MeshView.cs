namespace LastOrders.Engine;

/// <summary>Shows a stiff mesh: furniture, bottles, rooms.</summary>
public sealed class MeshView : View
{
    public MeshView() { }
    public MeshView(Mesh mesh) => Mesh = mesh;

    public override Mesh? Mesh { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (Mesh is null) return new Bounds(Object.Position, Object.Position);
            var reach = new Vector3((Mesh.Bounds.Size * Object.Scale).Length() / 2);
            var center = Object.ToWorld(Mesh.Bounds.Center);
            return new Bounds(center - reach, center + reach);
        }
    }
}
