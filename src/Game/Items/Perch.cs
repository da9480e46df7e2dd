namespace LastOrders;

public enum PerchKind { chair, stool }

/// <summary>On a thing that one can sit on. Whoever sits there is its weight.</summary>
public sealed class Perch : Component
{
    private const float Weight = 60;         // kg
    private const float Slips = 0.7f, Leans = 0.9f, Tips = 0.75f; // units, heights of its upward axis: nobody takes it, nobody stays on it
    private const float Jerk = 6;            // units a second
    private const float Still = 0.05f, Upright = 0.999f; // units, height of its upward axis: as good as in its place
    private const float Pull = 8, Grip = 3;  // times a second that it comes back, units a second in each step that his feet can hold

    private const float Wide = 0.9f;         // units: that is the seat, not the back
    private const float Thigh = 0.24f, Soft = 0.07f; // units from the bone to the skin, and how deep that sinks in
    private const float Lowest = 0.8f, Little = 0.01f, Gives = 6; // shares of its height, and how much of it in a second

    public PerchKind kind;

    private const float Brushed = 0.3f;      // seconds that it keeps upright after whoever walks by in peace has touched it
    private const float Shoved = 2.5f;       // units a second that it goes aside then

    private Vector3 place;
    private float settled, shovedUntil;
    private bool stands;
    private Collider[] solid = [];
    private GrabbableEntity? entity;
    private RigidBody? body;
    private SceneObject? picture;
    private float seat;

    public EnemyBip? Sitter { get; private set; }

    /// <summary>Upright, and nobody's.</summary>
    public bool IsFree => !Sitter.Exists() && Object is { IsActive: true, Up.Y: > Leans } && entity is { IsGrabbed: false };

    /// <summary>Pulled away, kicked over or broken: it doesn't bear anybody any more.</summary>
    public bool IsLost => !this.Exists() || entity is not { IsGrabbed: false } || Object.Up.Y < Tips
        || (Time.Now > settled && Vector3.Distance(Object.Position, place) > Slips);

    /// <summary>It went with a jerk: that was meant. Whoever walks against a table only shoves the chairs behind it.</summary>
    public bool IsKicked => body is not null && body.Velocity.Length() > Jerk;

    /// <summary>The player who holds it.</summary>
    public PlayerBip? Taker => entity.OrNull()?.GetCurrentEntityGrabber().OrNull()?.playerBip;

    protected override void OnStart()
    {
        (entity, body) = (Get<GrabbableEntity>(), Get<RigidBody>());
        solid = [.. Object.GetAllBelow<Collider>().Where(static c => !c.IsTrigger)];
        seat = solid.OfType<BoxCollider>().Where(static box => box.Size.X > Wide && box.Size.Z > Wide)
            .Select(static box => box.Object.LocalPosition.Y + box.Size.Y / 2).DefaultIfEmpty().Max();
        picture = Object.Child("whole");
    }

    /// <summary>It is drawn as low as whoever sits on it needs it: all sit down alike, and short legs would be in the wood.</summary>
    protected override void OnLateFrame()
    {
        if (picture is null || seat == 0) return;
        float wanted = Sitter.Exists() ? Math.Clamp((Under(Sitter.animator!) - Object.Position.Y + Soft) / seat, Lowest, 1) : 1;
        float missing = wanted - picture.LocalScale.Y, step = Gives * Time.Delta;
        if (MathF.Abs(missing) > Little) picture.LocalScale += Vector3.UnitY * Math.Clamp(missing, -step, step);
    }

    /// <summary>Where the sitter's thighs lie on the seat's edge.</summary>
    private static float Under(Animator his) => MathF.Min(
        his.Bone("lUpperLeg").Position.Y + his.Bone("lLowerLeg").Position.Y,
        his.Bone("rUpperLeg").Position.Y + his.Bone("rLowerLeg").Position.Y) / 2 - Thigh;

    protected override void OnContactBegin(Contact contact) => OnContactStay(contact);

    /// <summary>Whoever walks by in peace shoves it aside, however his arms swing: only a fight topples it.</summary>
    protected override void OnContactStay(Contact contact)
    {
        if (stands && contact.OtherBody.OrNull()?.Get<CWRigidBody>()?.ownerBipedal is EnemyBip
            { IsInControl: true, State: EnemyState.Hangingout or EnemyState.Coming or EnemyState.ChangingSpot }) shovedUntil = Time.Now + Brushed;
    }

    /// <summary>Who sits there holds it with his feet: no knee that passes takes it from him, but a kick does.</summary>
    protected override void OnStep()
    {
        if (IsFree && Time.Now < shovedUntil && body is { IsSleeping: false })
        {
            var aside = body.Velocity with { Y = 0 };
            body.Velocity = aside.AtMost(Shoved) with { Y = MathF.Min(0, body.Velocity.Y) };
            body.AngularVelocity += (Vector3.Cross(Object.Up, Vector3.UnitY) * Pull - body.AngularVelocity).AtMost(Grip);
        }
        stands = IsFree && body is { } its && its.Velocity.Length() < Jerk / 2;
        if (!Sitter.Exists() || Sitter.isNetworked || IsKicked || Time.Now < settled
            || body is not { IsSleeping: false } || entity is not { IsGrabbed: false }) return;
        var missing = (place - Object.Position) with { Y = 0 };
        if (missing.Length() < Still && Object.Up.Y > Upright) return; // it comes to rest, and costs nothing
        body.Velocity += ((missing * Pull - body.Velocity) with { Y = 0 }).AtMost(Grip);
        body.AngularVelocity += (Vector3.Cross(Object.Up, Vector3.UnitY) * Pull - body.AngularVelocity).AtMost(Grip);
    }

    /// <param name="at">Where it stands a second later.</param>
    public void Bear(EnemyBip sitter, Vector3 at)
    {
        (Sitter, place, settled) = (sitter, at, Time.Now + 1);
        if (body is not null) body.Mass += Weight;
        if (Get<objectController>() is { } thing) thing.isNeeded = true;
        Parting.LetPass(sitter, solid, true);
    }

    /// <summary>The sitter is up, or on the floor. They meet again as soon as neither is inside the other.</summary>
    /// <param name="push">Sends it away with him.</param>
    public void LetGo(Vector3 push)
    {
        var sitter = Sitter;
        Sitter = null;
        if (!this.Exists() || !sitter.Exists()) return;
        if (Get<objectController>() is { } thing) thing.isNeeded = false;
        if (body is not null)
        {
            body.Mass -= Weight;
            if (push != default) (body.Velocity, body.AngularVelocity) = (push, Vector3.Cross(Vector3.UnitY, push) / 2);
        }
        Run(Parting.MeetAgain(sitter, solid, stays: () => Sitter == sitter));
    }
}
