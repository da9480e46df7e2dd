namespace LastOrders.Engine;

/// <summary>Some corners of a skinned picture that somebody else moves, in the space of the unbent skin.</summary>
/// <param name="first">The number of the first among the mesh's.</param>
/// <param name="write">Moves them; told how far the picture is between the last two physics states, 0 to 1.</param>
internal sealed class LooseCorners(int first, Vertex[] corners, Action<Vertex[], float> write)
{
    private readonly Vertex[] own = [.. corners];
    private int picture = -1;
    private bool areElsewhere;

    public int First => first;

    /// <summary>Otherwise they go back to where the mesh has them.</summary>
    public bool AreMoved { get; set; }

    /// <summary>Empty if they are on the graphics card as they should be.</summary>
    public ReadOnlySpan<Vertex> Write(World world)
    {
        if (picture == world.Views.Picture || !AreMoved && !areElsewhere) return default;
        (picture, areElsewhere) = (world.Views.Picture, AreMoved);
        if (!AreMoved) return own;
        write(corners, world.BodyBlend);
        return corners;
    }
}
