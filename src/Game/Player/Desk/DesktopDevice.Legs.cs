namespace LastOrders;

/// <summary>What legs do by themselves when something stands in the way.</summary>
public sealed partial class DesktopDevice
{
    private const float Feeler = 0.8f, HeadRoom = 0.3f;

    /// <summary>Whoever walks at least this obliquely slides along; straight against a wall he stops.</summary>
    private const float Oblique = 0.4f;

    /// <summary>A post or the edge of an open door no farther aside than this is gone round.</summary>
    private const float Shoulder = 1;

    private static Vector2 AlongWhatStops(Vector2 stick)
    {
        if (stick == default || GameManager.instance.OrNull() is not { } level || CameraRigs.cameraTransform.OrNull() is not { } head) return stick;
        var view = Yaw.Turn(Yaw.Of(head.Forward));
        var way = Vector3.Transform(Vector3.Normalize(new(stick.X, 0, stick.Y)), view);
        if (level.IsWayFree(way)) return stick;

        var floor = head.Position with { Y = GameGlobeData.planeLevel };
        var normal = Physics.Ray(head.Position, way, Feeler, out var wall, level.movementMask) ? wall.Normal
            : NavMesh.Ray(floor, floor + way * Feeler, out var edge, HeadRoom) ? edge.Normal : -way;
        var along = (way - normal * Vector3.Dot(way, normal)) with { Y = 0 };
        if (along.Length() < Oblique) along = RoundTheEdge(level, head.Position, way);
        if (along == default || !level.IsWayFree(Vector3.Normalize(along))) return stick;
        var aside = Vector3.Transform(Vector3.Normalize(along), Quaternion.Conjugate(view));
        return new(aside.X, aside.Z);
    }

    /// <summary>The side on which there is a way past; none before a wall.</summary>
    private static Vector3 RoundTheEdge(GameManager level, Vector3 head, Vector3 way)
    {
        var right = Vector3.Cross(Vector3.UnitY, way);
        for (float aside = Shoulder / 2; aside <= Shoulder; aside += Shoulder / 2)
            foreach (var side in (ReadOnlySpan<Vector3>)[right, -right])
            {
                var beside = head + side * aside;
                if (!Physics.Ray(beside, way, Feeler + Shoulder, out _, level.movementMask) && level.NavMeshRaycast(beside + way * (Feeler + Shoulder)))
                    return side;
            }
        return default;
    }
}
