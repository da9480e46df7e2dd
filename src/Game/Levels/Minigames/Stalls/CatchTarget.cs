namespace LastOrders;

/// <summary>A ring or a mouth: what is thrown through it counts. It may move from side to side, and a jaw may shut it.</summary>
public sealed class CatchTarget : FairTarget
{
    private const int SwaysFrom = 3; // scores

    public float radius = 0.6f;

    /// <summary>The way through, in its own axes.</summary>
    public Vector3 way = -Vector3.UnitY;

    /// <summary>How far it moves to each side once somebody has scored some.</summary>
    public float sway;

    /// <summary>Shuts the mouth when it is up; open it hangs this far below.</summary>
    public RigidBody? jaw;
    public float gape = 1;

    /// <summary>The more one has scored, the harder it gets.</summary>
    public MinigameControlComponent? game;

    /// <summary>Gets what went through; else it flies on.</summary>
    public Action<SceneObject>? swallow;

    private readonly Dictionary<RigidBody, float> before = [];
    private readonly List<Collider> near = [];
    private Vector3 home, jawHome;
    private float swayed, bite;

    public bool IsOpen => jaw is null || bite < 0.3f;

    private int Scored => game is { IsPlaying: true } ? game.currentScore : 0;

    protected override void OnStart() => (home, jawHome) = (Object.Position, jaw?.Object.Position ?? default);

    protected override void OnStep()
    {
        if (sway > 0 && !IsFollower) Sway();
        if (jaw is not null) Chew(jaw);
        Watch();
    }

    private void Sway()
    {
        if (Scored >= SwaysFrom) swayed += World.StepSeconds;
        var aside = Vector3.Transform(Vector3.UnitX, Object.Rotation) * (MathF.Sin(swayed * 0.9f) * sway);
        Get<RigidBody>()!.MoveTo(home + aside, Object.Rotation);
    }

    /// <summary>Shut for a moment, then wide open.</summary>
    private void Chew(RigidBody teeth)
    {
        float beat = IClockwork.Now * (0.32f + 0.04f * Scored) % 1;
        bite += Math.Clamp((beat < 0.3f ? 1 : 0) - bite, -World.StepSeconds * 7, World.StepSeconds * 11);
        teeth.MoveTo(jawHome - Vector3.UnitY * (gape * (1 - bite)), teeth.Object.Rotation);
    }

    /// <summary>By where things are: what flies through the middle of a ring touches nothing.</summary>
    private void Watch()
    {
        Physics.OverlapSphere(Object.Position, radius * 2.5f, near, Layers.Mask(Layers.PropsLayer));
        var through = Vector3.Transform(way, Object.Rotation);
        foreach (var collider in near)
        {
            if (collider.Body is not { IsKinematic: false } body) continue;
            var from = body.Object.Position - Object.Position;
            float now = Vector3.Dot(from, through);
            bool isIn = before.TryGetValue(body, out float then) && then < 0 && now >= 0 && (from - through * now).Length() < radius;
            before[body] = now;
            if (!isIn || body.Get<GrabbableEntity>() is { IsGrabbed: true }) continue;
            Count(Object.Position);
            swallow?.Invoke(body.Object);
        }
        if (before.Count > 40) before.Clear();
    }
}
