namespace LastOrders;

/// <summary>A step when a foot comes down to the floor, as it sounds there. Who shifts his weight isn't heard, nor who is far away.</summary>
public sealed class FootEffectController : Component
{
    private const float Stride = 0.7f, Fidgets = 0.15f, Heard = 20; // units

    public AudioSource? audioSource;
    public required Func<Surface, AudioClip[]> soundsOn;
    public float basePitch = 1, pitchRandom = 0.05f;
    public float distanceToGround = 0.1f;

    public uint scenarioMask = Layers.Mask(Layers.Scene);

    /// <summary>What feels the floor for this foot anyway.</summary>
    public FloorIK? floor;

    /// <summary>How many were heard.</summary>
    public int Steps { get; private set; }

    private bool grounded = true;
    private Vector3 feltAt = new(float.NaN), stoodAt = new(float.NaN), soundedAt;

    protected override void OnFrame()
    {
        if ((Time.Frame + Id) % 3 != 0 || Object.Position == feltAt) return; // ears aren't quicker
        feltAt = Object.Position;
        if (!IsHeard() || Vector3.DistanceSquared(feltAt, stoodAt) < Fidgets * Fidgets) return;
        bool isDown = floor?.LevelAt(feltAt) is { } level ? feltAt.Y - level < distanceToGround
            : Physics.Ray(feltAt, -Vector3.UnitY, distanceToGround, out _, scenarioMask);
        if (isDown && !grounded && Vector3.DistanceSquared(feltAt, soundedAt) > Stride * Stride) Sound();
        grounded = isDown;
        stoodAt = isDown ? feltAt : new(float.NaN);
    }

    private bool IsHeard() => CameraRigs.cameraTransform.OrNull() is not { } ear || Vector3.DistanceSquared(ear.Position, feltAt) < Heard * Heard;

    private void Sound()
    {
        soundedAt = feltAt;
        if (!audioSource.Exists()) return;
        var surface = Physics.Ray(feltAt + Vector3.UnitY * distanceToGround, -Vector3.UnitY, 4 * distanceToGround, out var ground, scenarioMask)
            ? ground.Collider.Surface : Surface.Default;
        audioSource.Pitch = basePitch + Whim.Range(-pitchRandom, pitchRandom);
        audioSource.PlayOneShot(Takes.Another(soundsOn(surface)));
        Steps++;
    }
}

/// <summary>Something that hangs and creaks as it swings. Pushed too hard, it may tear loose.</summary>
public sealed class SwingSound : Component
{
    private const float Stillness = 0.1f;

    public RigidBody? bone;
    public Joint? joint;
    public AudioSource? audioS;
    public AudioClip[] sounds = [];

    /// <summary>It tears loose 1.5 s after it has swung faster than this.</summary>
    public bool isFall;
    public float breakMagnitude = 1;

    private bool _canPlaySound;

    protected override void OnStart() => After(2, () => _canPlaySound = true);

    protected override void OnStep()
    {
        if (!bone.Exists() || !audioS.Exists()) return;
        float speed = bone.Velocity.Length();
        if (!audioS.IsPlaying && speed > Stillness && _canPlaySound && sounds.Length > 0)
        {
            audioS.Clip = Takes.Another(sounds);
            audioS.Play();
            return;
        }
        audioS.Volume = Math.Clamp(0.204f * speed - 0.0204f, 0, 1);
        if (speed <= breakMagnitude || !isFall || !joint.Exists()) return;
        isFall = false;
        joint.Destroy(after: 1.5f);
    }
}

/// <summary>The higher it is, the higher it sounds.</summary>
public sealed class SetPitchByHeight : Component
{
    public AudioSource? audioSource;
    public float minHeight = 0.25f, maxHeight = 2;
    public float minPitch = 0.25f, maxPitch = 2;

    protected override void OnFrame()
    {
        if (!audioSource.Exists()) return;
        float share = Math.Clamp((Object.Position.Y - minHeight) / (maxHeight - minHeight), 0, 1);
        audioSource.Pitch = float.Lerp(minPitch, maxPitch, share);
    }
}
