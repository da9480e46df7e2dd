namespace LastOrders;

/// <summary>Sounds one way on the floor, another on things, and a third on its like; the harder, the louder.</summary>
public sealed class BouncyBallLogic : Component
{
    private const float Loudest = 50, SlowestOnBalls = 3, SlowestOnFloor = 2;   // units a second

    public AudioClip[] propHitSounds = [], groundHitSounds = [], hitBallSounds = [];

    private readonly Dictionary<AudioClip[], float> quietUntil = [];

    protected override void OnContactBegin(Contact contact)
    {
        float speed = contact.RelativeVelocity.Length();
        var other = contact.OtherObject;
        if (other.Has<BouncyBallLogic>()) Sound(hitBallSounds, speed, SlowestOnBalls);
        else if (contact.OtherBody is not null && !other.Has<ProjectileBehavior>()) Sound(propHitSounds, speed, 0);
        if (other.Layer == Layers.Scene) Sound(groundHitSounds, speed, SlowestOnFloor);
    }

    /// <summary>The next of its kind waits until the last is over.</summary>
    private void Sound(AudioClip[] clips, float speed, float slowest)
    {
        if (clips.Length == 0 || speed <= slowest || Time.Now < quietUntil.GetValueOrDefault(clips)) return;
        var clip = Takes.Another(clips);
        quietUntil[clips] = Time.Now + clip.Seconds;
        SoundManager.instance.OrNull()?.playSound(clip, Object.Position, Math.Clamp(speed / Loudest, 0, 1));
    }
}

/// <summary>
/// Too heavy to be thrown far, so it gets a push when it is let go. Meant for the floor or somebody's feet it is bowled: it rolls, bends
/// its way a little towards the nearest legs and sweeps them away. Flying it takes people along.
/// </summary>
public sealed class BowlingBallLogic : objectController
{
    private const float ReleasePush = 1500, Ground = 2, Felling = 7;
    private const float Knee = 1.5f;                    // above the floor
    private const float Rolls = 17;                     // units a second that it leaves the hand with when it is bowled
    private const float Slowest = 4, Bend = 15, InAStep = 0.6f, Sees = 40; // units a second; degrees

    private InvisibleSeekerLogic? seeker;
    private float bent;
    private bool wasHeld, seeks;

    /// <summary>What the player looks at is low enough to be rolled at.</summary>
    public static bool IsBowled => PlayerLookTargeting.lookObject.Exists() && PlayerLookTargeting.lookPoint.Y < GameGlobeData.planeLevel + Knee;

    protected override void Init()
    {
        base.Init();
        seeker = Get<InvisibleSeekerLogic>();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isGrabbed) seeks = false;
        if (wasHeld && !isGrabbed && rb.OrNull() is { } body) Push(body);
        wasHeld = isGrabbed;
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (seeks) SeekEnemies();
    }

    /// <summary>Its throw was reckoned without it: it still lands where the player looks.</summary>
    private void Push(RigidBody body)
    {
        var goal = PlayerLookTargeting.lookPoint;
        float speed = Math.Min(body.MaxSpeed, body.Velocity.Length() * (1 + ReleasePush * World.StepSeconds / body.Mass));
        bool isThrown = grabbableEntity.OrNull()?.GetLastEntityGrabber()?.playerBip is { isNetworked: false } && body.Velocity.Length() > 2
            && PlayerLookTargeting.lookObject.Exists();
        if (!isThrown)
        {
            body.AddForce(body.Velocity * ReleasePush);
            return;
        }
        var ahead = (goal - Object.Position) with { Y = 0 };
        if (IsBowled && ahead.Length() > 0.5f)
        {
            body.Velocity = Vector3.Normalize(ahead) * Rolls - Vector3.UnitY;
            (bent, seeks) = (0, true);
            seeker?.Seek();
        }
        else if (Ballistics.LaunchVelocities(Object.Position, goal, speed, out var flat, out _)) body.Velocity = flat;
        else body.Velocity = Vector3.Normalize(body.Velocity) * speed;
    }

    /// <summary>By so many degrees, and no more.</summary>
    private void SeekEnemies()
    {
        if (rb.OrNull() is not { } body || seeker is null || bent >= Bend || (body.Velocity with { Y = 0 }).Length() < Slowest)
        {
            seeks = false;
            return;
        }
        if (seeker.foundObject.OrNull() is not { } found) return;
        var (way, wanted) = (body.Velocity with { Y = 0 }, (found.Position - Object.Position) with { Y = 0 });
        float off = float.RadiansToDegrees(MathF.Atan2(wanted.X, wanted.Z) - MathF.Atan2(way.X, way.Z));
        off = MathF.IEEERemainder(off, 360);
        if (MathF.Abs(off) > Sees)
        {
            seeker.Seek(); // past him: the next
            return;
        }
        float turn = Math.Clamp(off, -InAStep, InAStep);
        bent += MathF.Abs(turn);
        body.Velocity = Vector3.Transform(body.Velocity, Yaw.Turn(float.DegreesToRadians(turn)));
    }

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        if (rb.OrNull() is not { } body || body.VelocityBeforeStep.Length() < Felling) return blow;
        blow.Answer = BlowAnswer.Fall;
        if (Physics.Ray(Object.Position, -Vector3.UnitY, Ground, out _, Layers.Mask(Layers.Scene))) blow.Impulse += Vector3.UnitY * blow.Impulse.Length() / 2;
        return blow;
    }
}
