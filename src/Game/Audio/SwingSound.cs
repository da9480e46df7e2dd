namespace LastOrders;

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
