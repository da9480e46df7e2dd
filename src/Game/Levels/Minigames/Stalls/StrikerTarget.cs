namespace LastOrders;

/// <summary>
/// The pad of a high striker: a blow sends the slide up, and at the very top hangs a bell. Nobody is strong enough to ring it at once. But
/// the pad is sprung: struck just as the slide lands, it also gives back the height from which that came. Struck while it is in the air, it
/// does nothing.
/// </summary>
public sealed class StrikerTarget : FairTarget
{
    public required SceneObject slide, low, high;
    public AudioClip[] thuds = [];

    private const float ByTool = 0.45f, ByHand = 0.3f; // shares of the way up that a blow is good for
    private const float Strong = 40;                // units a second of a tool's head: more isn't better
    private const float GivesBack = 0.85f;          // of the height
    private const float Springs = 0.3f, Fades = 0.3f; // seconds after it landed
    private const float OnPad = 1.2f, Reach = 0.9f, Around = 2.6f; // units
    private const float Least = 6;                  // units a second
    private const float Remembered = 0.1f, Deaf = 0.3f; // seconds: what has met the pad is slow already
    private static readonly Vector3 Pad = new(0, 0.45f, 0);

    private readonly List<Collider> near = [];
    private float rise, speed, blow, fellFrom, landedAt, deafUntil;

    /// <summary>The slide is down.</summary>
    public bool IsReady => rise <= 0 && speed <= 0;

    /// <summary>Seconds until it is.</summary>
    public float LandsIn => IsReady ? 0 : (speed + MathF.Sqrt(speed * speed + 2 * Physics.Gravity * rise)) / Physics.Gravity;

    private float Way => high.Position.Y - low.Position.Y;

    protected override void OnStep()
    {
        if (!IsReady) Slide();
        if (Time.Now > deafUntil) Feel();
        slide.SetPose(low.Position + Vector3.UnitY * rise, low.Rotation);
    }

    private void Slide()
    {
        speed -= Physics.Gravity * World.StepSeconds;
        rise += speed * World.StepSeconds;
        if (rise >= Way)
        {
            (rise, speed) = (Way, -speed * 0.3f);
            fellFrom = 1;
            Count(high.Position);
        }
        if (rise > 0) return;
        (rise, speed, landedAt) = (0, 0, Time.Now);
    }

    /// <summary>How fast a hand, or what it holds, came: two steps of a swing are as long as the pad is wide.</summary>
    private void Feel()
    {
        var pad = Object.ToWorld(Pad);
        Physics.OverlapSphere(pad, Around, near);
        blow *= MathF.Exp(-World.StepSeconds / Remembered);
        bool hasMet = false;
        foreach (var collider in near)
        {
            if (collider.Body is not { IsKinematic: false } body) continue;
            var tool = body.Object.GetAbove<GrabbableEntity>();
            var part = collider.Bounds.Center;
            if (tool is { IsGrabbed: false } || body.VelocityAt(part).Length() is var fast && fast < Least) continue;
            blow = Math.Max(blow, Math.Min(1, fast * 2 / Strong) * (tool is null ? ByHand : ByTool));
            hasMet |= Vector3.Distance(part, pad) < Reach;
        }
        if (hasMet) Launch();
    }

    private void Launch()
    {
        deafUntil = Time.Now + Deaf;
        Begin();
        Takes.Play(thuds, Object.Position, 0.3f + blow);
        if (rise < OnPad)
        {
            float spring = !IsReady ? 1 : Math.Clamp(1 - (Time.Now - landedAt - Springs) / Fades, 0, 1);
            fellFrom = Math.Min(1.06f, blow + fellFrom * GivesBack * spring);
            speed = MathF.Sqrt(2 * Physics.Gravity * fellFrom * Way);
        }
        blow = 0;
    }
}

/// <summary>Lights rows of lamps as high as the slide of a high striker is.</summary>
public sealed class HighstrikerProgressSet : Component
{
    public required SceneObject lowLevel, highLevel;
    public SceneObject? striker;
    public GameLightGroup[] lightGroups = [];

    private float low, distance;

    public float progress { get; private set; }

    protected override void OnStart()
    {
        low = lowLevel.Position.Y;
        distance = MathF.Abs(highLevel.Position.Y - low);
    }

    protected override void OnFrame()
    {
        if (!striker.Exists()) return;
        progress = distance > 0 ? MathF.Abs(low - striker.Position.Y) / distance : 0;
        foreach (var group in lightGroups) group.progress = progress;
    }
}
