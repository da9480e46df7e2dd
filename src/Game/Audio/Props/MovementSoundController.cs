namespace LastOrders;

/// <summary>What rolls, or is dragged over the floor, is heard for as long as it moves: louder when it is fast, and lower when it is slow.</summary>
public sealed class MovementSoundController : Component
{
    private const float Fast = 9, Slow = 3; // units a second: as loud as it gets; below, it sounds lower
    private const float Low = 0.7f;         // of its pitch, just before it stands

    /// <summary>Loops.</summary>
    public AudioClip[] shakingSounds = [];
    public float shakeSoundVolume = 1;

    /// <summary>Units a second from which it is heard.</summary>
    public float minimumShakeForce = 0.4f;

    /// <summary>A further condition, such as that somebody is dragged along; unset, there is none.</summary>
    public Func<bool>? sounds;

    private RigidBody? body;
    private AudioSource? voice;

    public bool IsHeard => voice is { IsPlaying: true };

    protected override void OnStart()
    {
        body = Get<RigidBody>();
        RouseWith(Object);
    }

    protected override void OnFrame()
    {
        if (body is null || shakingSounds.Length == 0) return;
        float speed = body.IsSleeping || !body.IsTouching || sounds?.Invoke() == false ? 0 : body.Velocity.Length();
        if (speed < minimumShakeForce)
        {
            voice?.Stop();
            if (body.IsSleeping) Doze();
            return;
        }
        voice ??= Object.Add(new SceneObject("moves"))
            .Add(new AudioSource { Clip = Whim.Pick(shakingSounds), Loop = true, SpatialBlend = 1, MinDistance = 3, MaxDistance = 60 });
        (voice.Volume, voice.Pitch) = (shakeSoundVolume * Math.Min(1, speed / Fast), float.Lerp(Low, 1, Math.Min(1, speed / Slow)));
        if (!voice.IsPlaying) voice.Play();
    }
}
