namespace LastOrders.Engine;

/// <summary>A decal as it lies: half its width and half its height, in the world or in the space of what it is on.</summary>
internal readonly record struct Mark(Sprite Sprite, Vector3 Point, Vector3 Normal, Vector3 Across, Vector3 Along, Vector4 Colour, float Ends)
{
    public Mark(in Decal decal, Vector3 point, Vector3 normal, float turn) : this(
        (Sprite)((int)Sprite.Splat + (int)decal.Shape), point, normal, default, default, decal.Colour, Time.Now + decal.Seconds)
    {
        var up = decal.Up - normal * Vector3.Dot(decal.Up, normal);
        if (up.LengthSquared() < 1e-8f)
            up = Vector3.Transform(Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY), Quaternion.CreateFromAxisAngle(normal, turn));
        up = Vector3.Normalize(up);
        Along = up * decal.Size.Y / 2;
        Across = Vector3.Cross(normal, up) * decal.Size.X / 2;
    }

    /// <summary>1 until its last three seconds.</summary>
    public float Left => Math.Clamp((Ends - Time.Now) / 3, 0, 1);
}

/// <summary>The decals of a world, oldest first.</summary>
internal sealed class Marks
{
    private const int Most = 200, MostOnThings = 400;

    private readonly List<Mark> marks = [];
    private readonly List<Coat> coats = [];
    private int made;

    public List<Mark> All => marks;

    /// <summary>Those on things and people, one for each mark.</summary>
    public List<Coat> Coats => coats;

    public void Add(in Decal decal)
    {
        if (marks.Count == Most) marks.RemoveAt(0);
        marks.Add(new Mark(decal, decal.Point, Vector3.Normalize(decal.Normal), Turn));
    }

    public bool Add(in Decal decal, View on)
    {
        if (Coat.Cut(decal, on, Turn) is not { } coat) return false;
        coats.RemoveAll(static old => old.View.IsDestroyed || old.Mark.Left == 0);
        if (coats.Count == MostOnThings) coats.RemoveAt(0);
        coats.Add(coat);
        return true;
    }

    private float Turn => ++made * 2.4f;
}
