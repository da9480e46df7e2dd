namespace LastOrders.Engine;

/// <summary>
/// The walkable floor of a venue, built from its fixed colliders (those without a body) when the scene starts. One to a scene.
/// </summary>
[Order(-1000)]
public sealed class NavMesh : Component
{
    /// <summary>An open place inside the door. Whatever can't be reached from here is no floor.</summary>
    public Vector3 insideTheDoor;

    private NavField? field;

    protected override void OnStart() => Build();

    /// <summary>Builds it now, or again after the venue has changed.</summary>
    public void Build()
    {
        List<NavTriangle> triangles = [];
        foreach (var collider in Scenes.FindAll<Collider>())
            if (!collider.IsTrigger && collider.Enabled && collider.Body is null) NavShapes.Add(collider, triangles);
        field = NavFieldBuilder.Build(triangles, insideTheDoor);
        World.Current.Crowd.Open(field);
    }

    protected override void OnDestroyed()
    {
        if (field is not null && World.Current.Crowd.Field == field) World.Current.Crowd.Open(null);
    }

    // Questions about the present venue's floor. Masks have one bit for each kind of floor.

    public const uint AllAreas = uint.MaxValue;

    /// <summary>Areas 0, 1, 2, 3 and 5: where a player may go.</summary>
    public const uint Walkable = 47;

    /// <summary>Room that a standing person needs.</summary>
    public const float Person = 0.6f;

    private static NavField? Field => World.Current.Crowd.Field;

    /// <summary>There is a floor to ask about.</summary>
    public static bool IsReady => Field is not null;

    /// <summary>The nearest place within a distance where somebody of this radius can stand and get to.</summary>
    public static bool Nearest(Vector3 point, float within, out Vector3 found, uint areas = AllAreas, float radius = Person)
    {
        found = point;
        return Field?.Nearest(point, within, radius, areas, out found) ?? false;
    }

    /// <summary>The nearest floor is one on which no player walks.</summary>
    public static bool IsForOthers(Vector3 point, float within) =>
        Nearest(point, within, out var floor) && (!Nearest(point, within, out var own, Walkable)
            || Vector3.DistanceSquared(point, own) > Vector3.DistanceSquared(point, floor) + 0.01f);

    /// <summary>Walks straight from one point toward another. True when an edge stops somebody of this radius.</summary>
    public static bool Ray(Vector3 from, Vector3 to, out NavHit hit, float radius = Person)
    {
        hit = new(to, default, Vector3.Distance(from, to));
        return Field?.Ray(from, to, radius, out hit) ?? false;
    }

    /// <summary>
    /// Where somebody of this radius gets by a step: he slides along what is built there, and never into it. Who stands nearer to it is led away bit by
    /// bit, and who isn't on the floor goes where he likes.
    /// </summary>
    public static Vector3 Slide(Vector3 from, Vector3 to, float radius)
    {
        const float Bit = 0.03f;
        if (Field is not { } field || field.ClearanceAt(from, bare: true) is not (> 0 and var room)) return to;
        radius = Math.Min(radius, room + Bit);
        return field.ClearanceAt(to, bare: true) >= radius ? to : field.Move(from, new(to.X - from.X, to.Z - from.Z), radius, bare: true) with { Y = to.Y };
    }

    /// <summary>Room round a point up to the nearest edge or obstacle, 2.5 at most; 0 off the floor.</summary>
    public static float RoomAt(Vector3 point) => Field?.ClearanceAt(point) ?? 0;

    /// <summary>From there one can walk off, if need be after a step away from what one stands against.</summary>
    public static bool LeadsOut(Vector3 point) => Field?.FindRoom(point, Person, out _) ?? true;

    /// <summary>The widest person that can get to a point from inside the door.</summary>
    public static float WayTo(Vector3 point) => Field?.NodeNear(point) is >= 0 and var node ? Field.Way[node] : 0;
}

/// <summary>Marks the floor that an object's colliders make: 0 to 31, asked for by masks.</summary>
public sealed class NavArea : Component
{
    public byte area;
}
