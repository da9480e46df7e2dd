namespace LastOrders;

/// <summary>
/// Something to hit, fill or sink in a stall. What it is worth stands beside it as <see cref="MinigameScoreAddComponent"/>: one for each
/// way of hitting it. In company every peer may see the same hit, which counts once.
/// </summary>
public abstract class FairTarget : Component
{
    /// <summary>Seconds until it can be hit again.</summary>
    public float rests = 0.3f;

    public AudioClip[] sounds = [];

    private float restsUntil;

    /// <summary>Before it counts: the first one begins the game.</summary>
    public event Action? Touched;

    public MinigameScoreAddComponent[] Worth { get; private set; } = [];
    public bool IsUp => Time.Now >= restsUntil;

    /// <summary>Where it is, is the host's business.</summary>
    protected bool IsFollower => Get<ConduitEntity>() is { IsOwner: false };

    protected override void OnCreated()
    {
        Worth = [.. Object.GetAllBelow<MinigameScoreAddComponent>(inactive: true)];
        foreach (var worth in Worth)
        {
            worth.activateEvents.Add(Fall);
            worth.activateEvents.Add(() => worth.SetComponentActivated(false)); // else it would fall again for whoever comes later
        }
    }

    /// <summary>By a ray, a jet or whatever else touches nothing.</summary>
    /// <param name="seconds">For which a jet has been on it; 0 for a shot.</param>
    public virtual void Shot(Vector3 point, float seconds) { }

    protected void Begin() => Touched?.Invoke();

    protected static bool IsHit(RigidBody thing) => thing.Get<ObjectNetwork>() is not { IsSteered: true };

    /// <param name="way">Which of the things that it may be worth.</param>
    protected void Count(Vector3 where, int way = 0)
    {
        if (!IsUp) return;
        Begin();
        Takes.Play(sounds, where, 0.9f);
        Worth[way].ActivateComponent();
    }

    /// <summary>Somebody has hit it, here or elsewhere.</summary>
    protected virtual void Fall() => restsUntil = Time.Now + rests;
}

/// <summary>Bursts, or falls over, when something fast meets it; after its rest there is another one. It may run to and fro.</summary>
[Heeds(Layers.Default, Layers.PlayerRole, Layers.EnemyRole, Layers.PropsLayer, Layers.Hands, Layers.Darts, Layers.Debris)]
public sealed class KnockTarget : FairTarget, IClockwork
{
    private const float Falls = 0.12f; // seconds

    /// <summary>Units a second.</summary>
    public float fromSpeed = 5;

    /// <summary>Falls over backwards instead of bursting.</summary>
    public bool isTin;

    /// <summary>Width of its run, units a second (below 0 to the left), and the share of the way that it is ahead of others.</summary>
    public float run, speed, ahead;

    public Template? burst;

    private Vector3 home, across;
    private Quaternion stands;
    private float fallen;
    private bool isShown = true;

    protected override void OnStart()
    {
        (home, stands) = (Object.Position, Object.Rotation);
        across = Vector3.Transform(Vector3.UnitX, stands);
        if (speed < 0) stands *= Yaw.Turn(MathF.PI);
    }

    protected override void OnStep()
    {
        if (IsUp != isShown) Show(IsUp);
        float now = IClockwork.Now;
        var at = home + Vector3.UnitY * (MathF.Sin(now * 2.1f + home.X + home.Y * 3) * 0.05f);
        if (run > 0) at += across * MathF.IEEERemainder(now * speed + ahead * run, run);
        fallen = Math.Clamp(fallen + World.StepSeconds / (IsUp ? -Falls : Falls), 0, 1);
        float back = isTin ? fallen * fallen * (speed < 0 ? -1.5f : 1.5f) : 0;
        Get<RigidBody>()!.MoveTo(at, stands * Quaternion.CreateFromAxisAngle(Vector3.UnitX, back));
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Body is { IsKinematic: false } body && body.Velocity.Length() > fromSpeed && IsHit(body)) Count(Object.Position);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is { IsKinematic: false } body && contact.RelativeVelocity.Length() > fromSpeed && IsHit(body)) Count(contact.Point);
    }

    public override void Shot(Vector3 point, float seconds)
    {
        if (seconds == 0) Count(point);
    }

    protected override void Fall()
    {
        base.Fall();
        burst?.Make(Object.Position, Quaternion.Identity);
    }

    private void Show(bool up)
    {
        isShown = up;
        if (isTin) return;
        foreach (var view in Object.GetAllBelow<MeshView>()) view.IsShown = up;
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Enabled = up;
    }
}

/// <summary>Rings that are worth more the nearer they lie to the middle. What can fly point first stays in it.</summary>
public sealed class RingTarget : FairTarget
{
    private const float Slowest = 6; // units a second

    /// <summary>Radii from the middle outwards, best first: as many as it has worths.</summary>
    public float[] rings = [0.195f, 0.42f, 0.66f, 0.93f, 1.26f];

    /// <summary>Somebody at this computer has hit the innermost one.</summary>
    public event Action? MiddleHit;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherBody is not { IsKinematic: false } body || contact.RelativeVelocity.Length() < Slowest || !IsHit(body)) return;
        Shot(contact.Point, 0);
        if (body.Get<SnappableGrabbableItem>() is not null) (body.Get<Clinging>() ?? body.Object.Add(new Clinging())).StickTo(Object);
    }

    public override void Shot(Vector3 point, float seconds)
    {
        float off = (Object.ToLocal(point) with { Z = 0 }).Length(); // its boards are thick
        int ring = Array.FindIndex(rings, r => off < r);
        if (seconds != 0 || ring < 0) return;
        if (ring == 0 && IsUp) MiddleHit?.Invoke();
        Count(point, ring);
    }
}

/// <summary>Drinks what is squirted into its mouth; the balloon on its hat swells until it bursts.</summary>
public sealed class ThirstTarget : FairTarget, IClockwork
{
    /// <summary>Seconds of water until it bursts, and how near to its mouth it must come.</summary>
    public float seconds = 1.1f, reach = 0.42f;

    /// <summary>Radians to each side.</summary>
    public float turns = 0.5f;

    /// <summary>Its mouth, in its own axes.</summary>
    public Vector3 mouth;

    public SceneObject? balloon;
    public Template? burst;

    private Quaternion stands;
    private float full;

    public Vector3 Mouth => Object.ToWorld(mouth);

    protected override void OnStart() => stands = Object.Rotation;

    protected override void OnStep()
    {
        full = Math.Max(0, full - World.StepSeconds * 0.12f); // it leaks
        if (balloon is not null) balloon.LocalScale = new(IsUp ? 0.18f + 1.25f * full : 0.01f);
        float looks = MathF.Sin(IClockwork.Now * 1.1f + Object.Position.X + Object.Position.Z) * turns;
        Get<RigidBody>()!.MoveTo(Object.Position, stands * Yaw.Turn(looks));
    }

    public override void Shot(Vector3 point, float duration)
    {
        if (duration == 0 || !IsUp || Vector3.Distance(point, Mouth) > reach) return;
        full += duration / seconds;
        if (full >= 1) Count(balloon?.Position ?? Mouth);
    }

    protected override void Fall()
    {
        base.Fall();
        full = 0;
        burst?.Make(balloon?.Position ?? Mouth, Quaternion.Identity);
    }
}
