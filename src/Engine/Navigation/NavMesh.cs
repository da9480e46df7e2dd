namespace LastOrders.Engine;

/// <summary>
/// The walkable floor of a venue, built from its fixed colliders (those without a body) when the scene starts. One to a scene.
/// </summary>
[Order(-1000)]
public sealed partial class NavMesh : Component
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
}

/// <summary>Marks the floor that an object's colliders make: 0 to 31, asked for by masks.</summary>
public sealed class NavArea : Component
{
    public byte area;
}
