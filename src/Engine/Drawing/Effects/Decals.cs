namespace LastOrders.Engine;

public enum DecalShape { Splat, Drops, Scorch, Crack, Puddle }

/// <summary>Marks on the room's surfaces. The oldest vanish when there are too many.</summary>
public static class Decals
{
    /// <param name="normal">Away from the surface.</param>
    /// <param name="size">Width of the mark.</param>
    /// <param name="seconds">Fades out when they are over.</param>
    public static void Add(DecalShape shape, Vector3 point, Vector3 normal, float size, Vector4 colour, float seconds = 60) =>
        World.Current.Views.Marks.Add(shape, point, normal, size, colour, seconds);

    public static void Clear() => World.Current.Views.Marks.Clear();
}
