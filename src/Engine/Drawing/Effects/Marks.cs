namespace LastOrders.Engine;

internal readonly record struct Mark(DecalShape Shape, Vector3 Point, Vector3 Normal, float Size, float Turn, Vector4 Colour, float Ends);

/// <summary>The decals of a world, oldest first.</summary>
internal sealed class Marks
{
    private const int Most = 200;
    private readonly List<Mark> marks = [];

    public List<Mark> All => marks;

    public void Add(DecalShape shape, Vector3 point, Vector3 normal, float size, Vector4 colour, float seconds)
    {
        if (marks.Count == Most) marks.RemoveAt(0);
        marks.Add(new Mark(shape, point, Vector3.Normalize(normal), size, marks.Count * 2.4f, colour, Time.Now + seconds));
    }

    public void Clear() => marks.Clear();
}
