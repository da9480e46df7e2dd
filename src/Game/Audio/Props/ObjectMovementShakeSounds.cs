namespace LastOrders;

/// <summary>A whoosh when a thing is swung, or a rattle when it is stopped short.</summary>
public sealed class ObjectMovementShakeSounds : PropSounds
{
    public enum SoundCondition { swing, shake }

    public SoundCondition soundCondition;
    public AudioClip[] sounds = [];
    public float shakeSoundVolume = 1;
    public float minimumSwingForce;

    /// <summary>It rattles when it loses more speed than this within a frame.</summary>
    public float shakeSensitivity = 1;

    private RigidBody? rb;
    private float previousSpeed, silentUntil;

    protected override void OnCreated() => rb = Get<RigidBody>();

    protected override void OnFrame()
    {
        if (!rb.Exists()) return;
        float speed = rb.Velocity.Length();
        bool isLoud = soundCondition == SoundCondition.swing ? speed > minimumSwingForce : previousSpeed - speed > shakeSensitivity;
        if (isLoud && Time.Now >= silentUntil) silentUntil = Time.Now + PlayAny(sounds, shakeSoundVolume);
        previousSpeed = speed;
    }
}
