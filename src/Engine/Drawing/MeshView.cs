namespace LastOrders.Engine;

/// <summary>Shows a stiff mesh: furniture, bottles, rooms.</summary>
public sealed class MeshView : View
{
    public MeshView() { }
    public MeshView(Mesh mesh) => Mesh = mesh;

    public override Mesh? Mesh { get; set; }
}
