namespace LastOrders;

/// <summary>A frame that everybody walks through. It tells the whole hall who carries metal, held, worn or thrown.</summary>
public sealed class MetalDetector : Component
{
    public required Surface metal;
    public required SceneObject alarm;
    public required AudioClip beep;

    private const float Lasts = 1.5f, Flash = 0.25f; // seconds

    private float until;

    public bool IsSounding => Time.Now < until;

    protected override void OnStart() => alarm.SetActive(false);

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Surface != metal || IsSounding) return;
        until = Time.Now + Lasts;
        Get<AudioSource>()?.PlayOneShot(beep);
    }

    protected override void OnFrame()
    {
        bool isLit = IsSounding && (until - Time.Now) % Flash > Flash / 2;
        if (alarm.IsActive != isLit) alarm.SetActive(isLit);
    }
}
