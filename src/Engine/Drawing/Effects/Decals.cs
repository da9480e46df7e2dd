namespace LastOrders.Engine;

public enum DecalShape { Splat, Drops, Scorch, Crack, Puddle, Hole, Stroke, Stamp, Bruise }

/// <summary>One mark on a surface.</summary>
/// <param name="Normal">Away from the surface.</param>
/// <param name="Size">Width and height.</param>
public readonly record struct Decal(DecalShape Shape, Vector3 Point, Vector3 Normal, Vector2 Size, Vector4 Colour)
{
    /// <summary>Where its upper side points. Without one it lies anyhow.</summary>
    public Vector3 Up { get; init; }

    /// <summary>Fades out when they are over.</summary>
    public float Seconds { get; init; } = 60;

    /// <summary>The only part of a mesh that takes it: bruises are for the "face".</summary>
    public string? Part { get; init; }

    /// <summary>A line from one point to another, with round ends.</summary>
    public static Decal Line(Vector3 from, Vector3 to, Vector3 normal, float width, Vector4 colour, float seconds) =>
        new(DecalShape.Stroke, (from + to) / 2, normal, new Vector2(width, Vector3.Distance(from, to) + width), colour) { Up = to - from, Seconds = seconds };
}

/// <summary>Marks on the room, on things and on people. The oldest vanish when there are too many.</summary>
public static class Decals
{
    /// <summary>On the room.</summary>
    /// <param name="size">Width of the mark.</param>
    /// <param name="seconds">Fades out when they are over.</param>
    public static void Add(DecalShape shape, Vector3 point, Vector3 normal, float size, Vector4 colour, float seconds = 60) =>
        Add(new Decal(shape, point, normal, new Vector2(size), colour) { Seconds = seconds });

    /// <inheritdoc cref="Add(DecalShape, Vector3, Vector3, float, Vector4, float)"/>
    public static void Add(in Decal mark) => World.Current.Views.Marks.Add(mark);

    /// <summary>On something that moves: the mark lies on its surface, goes along, and bends with it.</summary>
    /// <returns>False when there is no surface near the point.</returns>
    public static bool Add(in Decal mark, View on) => World.Current.Views.Marks.Add(mark, on);

    /// <summary>Those on the room, oldest first, as they were added; only their time is what is left of it.</summary>
    public static IEnumerable<Decal> OnRoom => World.Current.Views.Marks.All.Select(static mark => mark.Again);

    /// <summary>Those on things and people, as the thing or bone sees them on which they are.</summary>
    public static IEnumerable<(Decal Mark, SceneObject On)> OnThings => World.Current.Views.Marks.Coats
        .Where(static coat => !coat.View.IsDestroyed).Select(static coat => (coat.Decal with { Seconds = coat.Mark.Ends - Time.Now }, coat.Ground));
}

/// <summary>A decal as it lies: half its width and half its height, in the world or in the space of what it is on.</summary>
internal readonly record struct Mark(Sprite Sprite, Vector3 Point, Vector3 Normal, Vector3 Across, Vector3 Along, Vector4 Colour, float Ends)
{
    public Mark(in Decal decal, Vector3 point, Vector3 normal, float turn) : this(
        (Sprite)((int)Sprite.Splat + (int)decal.Shape), point, normal, default, default, decal.Colour, Time.Now + decal.Seconds)
    {
        var up = decal.Up - normal * Vector3.Dot(decal.Up, normal);
        if (up.LengthSquared() < 1e-8f)
            up = Vector3.Transform(Vector3.Cross(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY),
                Quaternion.CreateFromAxisAngle(normal, turn));
        up = Vector3.Normalize(up);
        Along = up * decal.Size.Y / 2;
        Across = Vector3.Cross(normal, up) * decal.Size.X / 2;
    }

    /// <summary>The room's surface below it, four corners for each piece. Without any it lies there as it is.</summary>
    public MarkCorner[] Pieces { get; init; } = [];

    /// <summary>What it is made from, to be added once more.</summary>
    public Decal Again => new((DecalShape)((int)Sprite - (int)Sprite.Splat), Point, Normal, new Vector2(Across.Length(), Along.Length()) * 2, Colour)
    {
        Up = Along, Seconds = Ends - Time.Now,
    };

    /// <summary>1 until its last three seconds.</summary>
    public float Left => Math.Clamp((Ends - Time.Now) / 3, 0, 1);
}

/// <summary>The decals of a world, oldest first.</summary>
internal sealed class Marks
{
    private const int Most = 200, MostOnThings = 400;

    /// <summary>Of one kind in one place: what drips for minutes would end as a black hole in the floor.</summary>
    private const int MostInOnePlace = 4;

    private readonly List<Mark> marks = [];
    private readonly List<Coat> coats = [];
    private readonly RoomCut cut = new();
    private int made;

    public List<Mark> All => marks;

    /// <summary>Those on things and people, one for each mark.</summary>
    public List<Coat> Coats => coats;

    public void Add(in Decal decal)
    {
        var mark = new Mark(decal, decal.Point, Vector3.Normalize(decal.Normal), Turn);
        int there = 0, oldest = 0;
        for (int i = marks.Count - 1; i >= 0; i--)
            if (LiesThere(marks[i], mark)) (there, oldest) = (there + 1, i);
        MarkCorner[] free = [];
        if (there >= MostInOnePlace || marks.Count == Most)
        {
            if (there < MostInOnePlace) oldest = 0;
            free = marks[oldest].Pieces;
            marks.RemoveAt(oldest);
        }
        marks.Add(mark with { Pieces = cut.Of(mark, World.Current.Views.Shown, free) });
    }

    private static bool LiesThere(in Mark old, in Mark mark) => old.Sprite == mark.Sprite && old.Colour == mark.Colour
        && Vector3.DistanceSquared(old.Point, mark.Point) < mark.Across.LengthSquared();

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
