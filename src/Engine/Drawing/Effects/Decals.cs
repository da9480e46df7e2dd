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
}
