namespace LastOrders.Engine;

/// <summary>Shows a mesh whose corners are written anew for every picture: ropes, cloth, jelly.</summary>
/// <param name="mesh">As it lies at the beginning. Its triangles and materials stay.</param>
/// <param name="write">Fills the corners; told how far the picture is between the last two physics states, 0 to 1.</param>
public sealed class LiveView(Mesh mesh, Action<Vertex[], float> write) : View
{
    private readonly Vertex[] corners = [.. mesh.Vertices];
    private int picture = -1;

    public override Mesh? Mesh { get; set; } = mesh;

    /// <summary>Corners are written in the object's space, not in the world's.</summary>
    public bool isLocal;

    /// <summary>Where it is now, in the world, with room for a step. Whoever moves the corners keeps it up to date.</summary>
    public Bounds Around { get; set; } = mesh.Bounds;

    public override Bounds Bounds => Around;

    /// <summary>Empty when this picture has them already: shadows and the eye share them.</summary>
    internal ReadOnlySpan<Vertex> Write(World world)
    {
        if (picture == world.Views.Picture) return default;
        picture = world.Views.Picture;
        write(corners, world.BodyBlend);
        return corners;
    }
}
