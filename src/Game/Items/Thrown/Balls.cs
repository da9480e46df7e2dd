namespace LastOrders;

/// <summary>Sounds one way on the floor, another on things, and a third on its like; the harder, the louder.</summary>
public sealed class BouncyBallLogic : Component
{
    private const float Loudest = 50, SlowestOnBalls = 3, SlowestOnFloor = 2;   // m/s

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

/// <summary>Too heavy to be thrown far, so it gets a push when it is let go. Rolling it sweeps legs away; flying it takes people along.</summary>
public sealed class BowlingBallLogic : objectController
{
    private const float ReleasePush = 1500, Ground = 2, Felling = 7;

    private bool wasHeld;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (wasHeld && !isGrabbed && rb.OrNull() is { } body) body.AddForce(body.Velocity * ReleasePush);
        wasHeld = isGrabbed;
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
