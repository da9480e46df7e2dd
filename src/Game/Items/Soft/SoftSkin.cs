namespace LastOrders;

/// <summary>Bends a mesh with the eight corners of a soft body: whatever is inside keeps its place between them.</summary>
/// <param name="corner">Where one is in the world: 0 to 7, by x, then y, then z.</param>
public sealed class SoftSkin(Mesh mesh, Func<int, Vector3> corner) : Component
{
    private readonly Vector3[] before = new Vector3[8], now = new Vector3[8], shown = new Vector3[8];
    private Bounds rest;
    private LiveView view = null!;

    protected override void OnCreated()
    {
        rest = new Bounds(Object.ToLocal(corner(0)), Object.ToLocal(corner(7)));
        view = Object.Add(new LiveView(mesh, Write));
        Follow();
        now.CopyTo(before, 0);
    }

    protected override void OnAfterSolver()
    {
        now.CopyTo(before, 0);
        Follow();
    }

    private void Follow()
    {
        for (int i = 0; i < 8; i++) now[i] = corner(i);
        var around = new Bounds(now[0], now[0]);
        foreach (var place in now) around = around.Including(place);
        view.Around = new Bounds(around.Min - rest.Size, around.Max + rest.Size);
    }

    private void Write(Vertex[] bent, float blend)
    {
        for (int i = 0; i < 8; i++) shown[i] = Vector3.Lerp(before[i], now[i], blend);
        Lattice.Bend(mesh.Vertices, bent, rest, shown);
    }
}
