namespace LastOrders;

/// <summary>What is seen through the door of another house on the street: nobody can go in before the night here is over.</summary>
public sealed class OtherDoor : Component
{
    private static List<OtherDoor> all = [];

    static OtherDoor() => World.Renews(typeof(OtherDoor));

    /// <summary>The player stands before one and looks at it, and not at a wall between them.</summary>
    public static bool IsBefore(PlayerBip player)
    {
        const float Near = 14; // units: the picture hangs some way behind its door
        if (player.headPoint.OrNull()?.Object is not { } eyes) return false;
        foreach (var door in all)
        {
            var seen = door.Object.ToLocal(eyes.Position);
            if (seen.Z > 0) continue; // from behind
            float beside = door.Get<PictureView>() is { size.X: var wide } ? Math.Clamp(seen.X, -wide / 2, wide / 2) : 0;
            var way = (door.Object.ToWorld(new(beside, 0, 0)) - eyes.Position) with { Y = 0 };
            if (way.Length() > Near || Vector3.Dot(MathLib.Direction(way), MathLib.Direction(eyes.Forward with { Y = 0 })) < 0.8f) continue;
            var middle = door.Object.ToWorld(-Vector3.UnitZ) with { Y = eyes.Position.Y };
            if (!Physics.Line(eyes.Position, middle, out _, Layers.Mask(Layers.Scene, Layers.Pane))) return true;
        }
        return false;
    }

    protected override void OnStart() => all.Add(this);
    protected override void OnDestroyed() => all.Remove(this);
}
