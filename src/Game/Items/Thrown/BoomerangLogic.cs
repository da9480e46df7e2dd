namespace LastOrders;

/// <summary>
/// Thrown hard enough it flies on without falling, bends its way towards somebody before it, turns home, and lands in the hand that
/// threw it, if that is free. Whatever it meets on the way ends the flight.
/// </summary>
public sealed class BoomerangLogic : Component
{
    public enum State { Idle, Grabbed, Tossed, FlyingAndSeeking, Returning }

    private const int FramesUntilFlight = 4;
    private const float FlightSpeed = 19;               // units a second on its way out
    private const float SpinPerSecond = 15;             // radians
    private const float CatchDistance = 1.3f;
    private const float Ahead = 0.8f, Bend = 0.25f;     // cosine; share of the way to him, in a step

    /// <summary>Of its speed, squared: a slower toss is an ordinary one.</summary>
    public float minimumFlightSpeed = 30;

    /// <summary>Units a second on its way home.</summary>
    public float maxReturnVelocity = 14;

    /// <summary>Units from the hand, where it turns.</summary>
    public float maxFlightDistance = 11;

    /// <summary>Seconds.</summary>
    public float maxFlightDuration = 4;

    /// <summary>Units within which it finds somebody.</summary>
    public float amountToSeek = 10;

    private objectController thing = null!;
    private RigidBody body = null!;
    private AudioSource? woosh;
    private InvisibleSeekerLogic seeker = null!;
    private SceneObject? soughtTarget;
    private EntityGrabber? hand;
    private float givesUpAt;
    private int frames;

    public State state { get; private set; }

    protected override void OnStart()
    {
        thing = Get<objectController>()!;
        body = Get<RigidBody>()!;
        woosh = Get<AudioSource>();
        seeker = Get<InvisibleSeekerLogic>() ?? Object.Add(new InvisibleSeekerLogic());
        seeker.distanceToSeek = amountToSeek;
    }

    protected override void OnStep()
    {
        if (thing.isGrabbed)
        {
            if (state is not (State.Idle or State.Grabbed)) ResetFlightRoutine();
            state = State.Grabbed;
            return;
        }
        switch (state)
        {
            case State.Grabbed when body.Velocity.LengthSquared() > minimumFlightSpeed: Toss(); break;
            case State.Grabbed: ResetFlightRoutine(); break;
            case State.Tossed when ++frames > FramesUntilFlight:
                body.UseGravity = false;
                state = State.FlyingAndSeeking;
                break;
            case State.FlyingAndSeeking:
                SeekTargets();
                Fly(Heading, FlightSpeed, 0.2f);
                if (!hand.Exists() || Vector3.Distance(hand.Object.Position, Object.Position) > maxFlightDistance) state = State.Returning;
                break;
            case State.Returning: ComeHome(); break;
        }
        if (state is State.FlyingAndSeeking or State.Returning && Time.Now > givesUpAt) ResetFlightRoutine();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (state is State.FlyingAndSeeking or State.Returning) ResetFlightRoutine();
    }

    /// <summary>Only somebody who stands ahead: it doesn't turn round for anybody but its thrower.</summary>
    public void SeekTargets()
    {
        if (seeker.foundObject.OrNull() is not { } found) return;
        bool isAhead = Vector3.Dot(Vector3.Normalize(found.Position - Object.Position), Vector3.Normalize(body.Velocity)) > Ahead;
        soughtTarget = isAhead ? found : null;
        if (!isAhead) seeker.Seek();
    }

    /// <summary>An ordinary thing again.</summary>
    public void ResetFlightRoutine()
    {
        body.UseGravity = true;
        woosh?.Stop();
        state = State.Idle;
    }

    private Vector3 Heading
    {
        get
        {
            var way = Vector3.Normalize(body.Velocity with { Y = body.Velocity.Y * 0.9f });
            return soughtTarget.OrNull() is { } target ? Vector3.Normalize(Vector3.Lerp(way, Vector3.Normalize(target.Position - Object.Position), Bend)) : way;
        }
    }

    private void Toss()
    {
        hand = Get<GrabbableEntity>()?.GetLastEntityGrabber();
        (givesUpAt, frames, state, soughtTarget) = (Time.Now + maxFlightDuration, 0, State.Tossed, null);
        seeker.Seek();
        woosh?.Play();
    }

    private void ComeHome()
    {
        if (hand.OrNull() is not { } home)
        {
            ResetFlightRoutine();
            return;
        }
        var way = home.Object.Position - Object.Position;
        Fly(Vector3.Normalize(way), maxReturnVelocity, 0.12f);
        if (way.Length() > CatchDistance) return;
        ResetFlightRoutine();
        if (home.playerBip is { isNetworked: false, isFallDown: false } && !home.IsAttached()) home.StartGrab(Get<GrabbableEntity>()!);
    }

    /// <param name="share">Of the change to the wanted speed, in a step: it flies a curve.</param>
    private void Fly(Vector3 way, float speed, float share)
    {
        body.Velocity = Vector3.Lerp(body.Velocity, way * speed, share);
        body.AngularVelocity = Object.Right * SpinPerSecond;
    }
}
