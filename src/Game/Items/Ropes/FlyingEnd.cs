namespace LastOrders;

/// <summary>
/// What flies at the end of a chain: the head of a mace, the other half of a nunchaku. It is a body of its own, held by nothing but its
/// chain; while the hand strikes, it is drawn towards whoever is meant. What it does to him is another component's. Torn off, it is so for
/// everybody.
/// </summary>
public sealed class FlyingEnd : Component, ISetOff
{
    private const float Bends = 0.45f;          // share of the way beside the goal that it makes up for in a step
    private const float Slowest = 6, Far = 5;   // units a second, and from the goal
    private const float Flying = 0.1f, Hanging = 0.9f; // share of its speed lost in a second: between strokes it comes to rest
    private const float Near = 0.5f;            // what passes within a hand's breadth was meant to hit
    private const float Sight = 0.9f, Nape = 1.6f, Room = 0.95f; // units before and behind the eyes, and round that line
    private const float Shoves = 6;             // units a second, out of there

    /// <summary>Where the chain is made fast, on both.</summary>
    public required SceneObject from, to;

    public float length = 1;
    public int links = 8;
    public required Material iron;

    private objectController handle = null!;
    private Swung? swung;
    private RigidBody body = null!;

    /// <summary>Null until it hangs.</summary>
    public Rope? Chain { get; private set; }

    public GrabbableEntity? Handle => handle.OrNull()?.grabbableEntity;

    /// <summary>No friend had it last: his blows wear it out at his own place, and he tells when it tears.</summary>
    public bool IsOurs => Handle?.GetLastEntityGrabber().OrNull()?.playerBip is not { isNetworked: true };

    public bool IsSetOff { get; private set; }

    public event Action? WasSetOff;

    public void SetOff()
    {
        IsSetOff = true;
        Chain.OrNull()?.Tear();
    }

    /// <summary>The hand has drawn back and hasn't come to rest yet.</summary>
    private bool IsStriking => swung.OrNull() is { } at && Time.Now - at.Started > at.keys[1].Time + 0.05f && Time.Now - at.Started < at.keys[2].Time + 0.3f;

    protected override void OnStart()
    {
        handle = from.GetAbove<objectController>()!;
        if (handle is TwoHanded both) both.other = Get<GrabbableEntity>();
        if (Get<DamageEnemyOnCollide>() is { } harm) harm.striker = handle.grabbableEntity;
        Object.SetParent(null);
        if (Get<objectController>() is { } half) (half.isGrabbed, half.entityGrabber) = (false, null); // taken at once, it was still a part of the other
        Chain = new Rope
        {
            from = new Pin(from), to = new Pin(to), Length = length, points = links + 1, thickness = 0.03f, massPerUnit = 0.6f,
            layers = Layers.Mask(Layers.Scene),
        };
        Chain.Torn += () =>
        {
            IsSetOff = true;
            WasSetOff?.Invoke();
        };
        if (IsSetOff) Chain.Tear(); // before this player came
        float each = length / links;
        Scenes.Add(new SceneObject("chain", Chain, new ChainLinks { rope = Chain, link = ChainLinks.Ring(each * 1.32f, each * 0.42f, iron) }));
        handle.onDestroyObject += () => Object.OrNull()?.Destroy();
        swung = handle.Get<Swung>();
        body = Get<RigidBody>()!;
        body.IsContinuous = true; // a bottle is thin
        foreach (var own in handle.Object.GetAllBelow<Collider>())
            foreach (var part in Object.GetAllBelow<Collider>()) Physics.Ignore(own, part);
    }

    protected override void OnDestroyed() => Chain.OrNull()?.Object.Destroy();

    protected override void OnStep()
    {
        bool flies = handle.isGrabbed && !Chain!.IsTorn && IsStriking;
        float damping = flies ? Flying : Hanging;
        if (body.Damping != damping) body.Damping = damping;
        if (flies) Seek();
        if (!Chain!.IsTorn && Handle?.GetCurrentEntityGrabber().OrNull()?.playerBip is { isNetworked: false }) PassEyes();
    }

    /// <summary>Towards whoever is meant.</summary>
    private void Seek()
    {
        float speed = body.Velocity.Length();
        var way = swung!.Goal - Object.Position;
        if (speed < Slowest || way.Length() > Far || Vector3.Dot(way, body.Velocity) < 0) return;
        var bent = Vector3.Lerp(body.Velocity, Vector3.Normalize(way) * speed, Bends);
        if (Physics.SphereCast(Object.Position, Near, bent, speed * World.StepSeconds, out var hit, Layers.Mask(Layers.EnemyRole, Layers.Character)))
            bent = hit.Point - Object.Position;
        if (bent.LengthSquared() > 1e-6f) body.Velocity = Vector3.Normalize(bent) * speed;
    }

    /// <summary>Over and round the player's own head, never through his eyes.</summary>
    private void PassEyes()
    {
        if (Get<GrabbableEntity>() is { IsGrabbed: true } || CameraRigs.cameraTransform.OrNull() is not { } eyes) return;
        var next = Object.Position + body.Velocity * World.StepSeconds - eyes.Position;
        var off = next - eyes.Forward * Math.Clamp(Vector3.Dot(next, eyes.Forward), -Nape, Sight);
        float inside = Room - off.Length();
        if (inside <= 0) return;
        var away = MathLib.Direction(off);
        float outward = Vector3.Dot(body.Velocity, away);
        float wanted = Math.Min(Shoves, outward + inside / World.StepSeconds);
        if (wanted > outward) body.Velocity += away * (wanted - outward);
    }
}
