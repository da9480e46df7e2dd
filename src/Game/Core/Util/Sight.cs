namespace LastOrders;

/// <summary>What the players see. While there is no camera everything counts as seen, so that nothing vanishes.</summary>
public static class Sight
{
    /// <summary>The point lies in the player's picture; what stands before it doesn't matter.</summary>
    public static bool IsInView(Vector3 point) =>
        CameraRigs.ActiveCamera.OrNull()?.ToPicture(point) is not { } at || (at.X is > 0 and < 1 && at.Y is > 0 and < 1 && at.Z > 0);

    /// <summary>Some of this room lies in the picture, be it through the player's eyes or from outside.</summary>
    public static bool IsInView(Bounds room) =>
        CameraRigs.ActiveCamera.OrNull() is not { } eyes || eyes.Sees(room) || (Camera.Main.OrNull() is { } window && window != eyes && window.Sees(room));

    /// <summary>Some of it lies in the picture: of a cue perhaps only its end.</summary>
    public static bool IsInView(SceneObject thing) => IsInView(thing.Position) || RoomOf(thing) is { } room && IsInView(room);

    /// <summary>
    /// The player has it in his picture, or a friend has it in his: what the host clears away, brings or moves while nobody looks would vanish
    /// before a guest's eyes.
    /// </summary>
    public static bool IsSeen(Vector3 point) => IsInView(point) || IsBeforeAFriend(point, 0);

    /// <inheritdoc cref="IsSeen(Vector3)"/>
    public static bool IsSeen(Bounds room) => IsInView(room) || IsBeforeAFriend(room);

    /// <inheritdoc cref="IsSeen(Vector3)"/>
    public static bool IsSeen(SceneObject thing) => IsSeen(thing.Position) || RoomOf(thing) is { } room && IsSeen(room);

    /// <summary>A friend has some of it in his picture.</summary>
    public static bool IsBeforeAFriend(Bounds room) => IsBeforeAFriend(room.Center, room.Size.Length() / 2);

    private static bool IsBeforeAFriend(Vector3 middle, float radius)
    {
        const float Corner = 50; // degrees from the middle of a picture
        if (!GameGlobeData.isNetwork) return false;
        foreach (var friend in GameManager.instance.OrNull()?.players ?? [])
        {
            if (friend is not { isNetworked: true } || !friend.Exists() || friend.playerHeadController.OrNull()?.Object is not { } head) continue;
            var way = middle - head.Position;
            if (MathLib.Angle(head.Forward, way) < Corner + float.RadiansToDegrees(MathF.Atan2(radius, way.Length()))) return true;
        }
        return false;
    }

    /// <summary>What its solid parts take; null when it has none.</summary>
    public static Bounds? RoomOf(SceneObject thing)
    {
        Bounds? room = null;
        foreach (var solid in thing.GetAllBelow<Collider>())
            if (!solid.IsTrigger) room = room is { } had ? had.Including(solid.Bounds.Min).Including(solid.Bounds.Max) : solid.Bounds;
        return room;
    }
}
