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
