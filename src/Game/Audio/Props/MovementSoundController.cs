namespace LastOrders;

/// <summary>Sounds as long as a thing moves fast enough, lower when it barely does.</summary>
public sealed class MovementSoundController : PropSounds
{
    public AudioClip[] shakingSounds = [];
    public float shakeSoundVolume = 1;
    public float minimumShakeForce;

    /// <summary>Breaks the sound off when the thing slows down.</summary>
    public bool shakeSoundOff;

    private float silentUntil;

    protected override void OnFrame()
    {
        if (shakingSounds.Length == 0) return;
        float speed = Get<RigidBody>()?.Velocity.Length() ?? 0;
        if (localAudioSource.Exists()) localAudioSource.Pitch = speed < minimumShakeForce + 3 ? 0.5f : 1;
        if (speed > minimumShakeForce)
        {
            if (Time.Now >= silentUntil) silentUntil = Time.Now + PlayAny(shakingSounds, shakeSoundVolume);
        }
        else if (shakeSoundOff)
        {
            silentUntil = 0;
            if (useLocalAudioSource) localAudioSource.OrNull()?.Stop();
        }
    }
}
