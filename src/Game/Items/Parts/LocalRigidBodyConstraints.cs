namespace LastOrders;

/// <summary>Keeps a loose thing in its track, seen from where it was at first, until a hand lifts it out.</summary>
public sealed class LocalRigidBodyConstraints : Component
{
    public required RigidBody rigidBody;

    /// <summary>An axis that is named may move within its range; any other stays where it is.</summary>
    public bool lockX, lockY, lockZ;

    /// <summary>Units to both sides.</summary>
    public Vector2 xConstraints, yConstraints, zConstraints;

    private Vector3 initialPos;

    protected override void OnStart()
    {
        initialPos = Object.LocalPosition;
        if (Get<GrabbableEntity>() is { } grip) grip.OnGrabbedEntity += () => Destroy();
    }

    protected override void OnFrame()
    {
        var now = Object.LocalPosition;
        var targetPos =
            new Vector3(Held(now.X, xConstraints, initialPos.X, lockX), Held(now.Y, yConstraints, initialPos.Y, lockY),
                Held(now.Z, zConstraints, initialPos.Z, lockZ));
        if (targetPos == now) return;
        var speed = rigidBody.Velocity;
        for (int axis = 0; axis < 3; axis++)
            if (targetPos[axis] != now[axis]) speed[axis] = 0;
        rigidBody.Teleport(Object.Parent?.ToWorld(targetPos) ?? targetPos, Object.Rotation);
        rigidBody.Velocity = speed;
    }

    private static float Held(float now, Vector2 range, float initial, bool moves) => moves ? GetConstrainedPosition(now, range, initial) : initial;

    public static float GetConstrainedPosition(float current, Vector2 range, float initial) => Math.Clamp(current, range.X + initial, range.Y + initial);
}

/// <summary>
/// Rails to both sides of what moves along a table: whatever has this name and comes to lie there stays between them, until it is lifted or
/// leaves at an end.
/// </summary>
public sealed class Track : Component
{
    private const float Play = 0.06f, High = 0.25f; // units: to each side, and upwards

    public required string kind;

    /// <summary>In the table's own axes.</summary>
    public Vector3 along = Vector3.UnitZ;

    private readonly List<LocalRigidBodyConstraints> held = [];

    private bool RunsAlongX => MathF.Abs(Vector3.Transform(along, Object.Rotation).X) > 0.5f;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Other.Body is not { IsKinematic: false } body || body.Object.Name != kind || !IsOver(body.Object.Position)) return;
        if (body.Object.Has<LocalRigidBodyConstraints>() || body.Object.Get<GrabbableEntity>() is { IsGrabbed: true }) return;
        Vector2 free = new(-100, 100), tight = new(-Play, Play);
        var rails = new LocalRigidBodyConstraints
        {
            rigidBody = body, lockX = true, lockY = true, lockZ = true,
            xConstraints = RunsAlongX ? free : tight, yConstraints = new(-100, High), zConstraints = RunsAlongX ? tight : free,
        };
        body.Object.Add(rails);
        held.Add(rails);
    }

    protected override void OnFrame()
    {
        foreach (var rails in held)
            if (rails.Exists() && !IsOver(rails.Object.Position)) rails.Destroy();
        held.RemoveAll(static rails => !rails.Exists());
    }

    private bool IsOver(Vector3 place)
    {
        var table = Object.GetBelow<BoxCollider>()!.Bounds;
        return RunsAlongX ? place.X > table.Min.X && place.X < table.Max.X : place.Z > table.Min.Z && place.Z < table.Max.Z;
    }
}
