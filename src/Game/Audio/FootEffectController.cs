namespace LastOrders;

/// <summary>A step when a foot comes down to the floor.</summary>
public sealed class FootEffectController : Component
{
    public AudioSource? audioSource;
    public AudioClip[] footSounds = [];
    public float basePitch = 1, pitchRandom = 0.05f;
    public float distanceToGround = 0.1f;

    /// <summary>Least pause between two steps of this foot.</summary>
    public float soundDelay = 0.25f;

    public uint scenarioMask = Layers.Mask(Layers.Scene);

    private bool grounded = true;
    private Vector3 feltAt = new(float.NaN);
    private float silentUntil;

    protected override void OnFrame()
    {
        if (Object.Position == feltAt) return;
        feltAt = Object.Position;
        bool isDown = Physics.Ray(Object.Position, -Vector3.UnitY, distanceToGround, out _, scenarioMask);
        if (isDown && !grounded && Time.Now >= silentUntil && footSounds.Length > 0 && audioSource.Exists())
        {
            audioSource.Pitch = basePitch + Whim.Range(-pitchRandom, pitchRandom);
            audioSource.PlayOneShot(Takes.Another(footSounds));
            silentUntil = Time.Now + soundDelay;
        }
        grounded = isDown;
    }
}
