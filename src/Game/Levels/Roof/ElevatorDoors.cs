namespace LastOrders;

/// <summary>Two leaves that slide apart and together. Whatever lies between them opens them again: nobody is squeezed.</summary>
public sealed class ElevatorDoors : Component
{
    public required SceneObject leftDoor, rightDoor;

    /// <summary>They shall stand open, and are on their way there.</summary>
    public bool transitioning;

    /// <summary>Units that each leaf moves, and units a second.</summary>
    public float width = 2.7f, speed = 3.4f;

    /// <summary>The opening, in the object's axes.</summary>
    public Vector3 gap = new(5.6f, 6.6f, 1);

    /// <summary>Told once at the end of each way.</summary>
    public event Action? DoorsAreOpen, DoorsAreClosed;

    private const float Patience = 1.2f; // seconds that they wait for what is in the way

    private readonly List<Collider> between = [];
    private Vector3 left, right;
    private float way, wait;

    protected override void OnStart() => (left, right) = (leftDoor.Position, rightDoor.Position);

    protected override void OnStep()
    {
        wait -= World.StepSeconds;
        if (!transitioning && way > 0.02f && wait <= 0 && IsBlocked()) wait = Patience;
        float goal = transitioning || wait > 0 ? 1 : 0, step = speed / width * World.StepSeconds;
        if (way == goal) return;
        way = goal > way ? MathF.Min(goal, way + step) : MathF.Max(goal, way - step);
        var aside = Object.Right * (Eases.InOutSine(way) * width);
        leftDoor.Get<RigidBody>()!.MoveTo(left - aside, leftDoor.Rotation);
        rightDoor.Get<RigidBody>()!.MoveTo(right + aside, rightDoor.Rotation);
        if (way == 1) DoorsAreOpen?.Invoke();
        else if (way == 0) DoorsAreClosed?.Invoke();
    }

    private bool IsBlocked()
    {
        Physics.OverlapBox(Object.Position, new(gap.X * way / 2 + 0.15f, gap.Y / 2 - 0.15f, gap.Z / 2), Object.Rotation, between,
            Layers.Mask(Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole, Layers.Character));
        return between.Exists(c => c.Body is not { } body || body.Object != leftDoor && body.Object != rightDoor);
    }
}
