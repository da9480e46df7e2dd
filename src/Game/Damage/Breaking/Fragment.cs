namespace LastOrders;

/// <summary>A piece of a broken thing: it clatters once, lies about, and goes when nobody looks.</summary>
public sealed class Fragment : Component
{
    private const float CheckSeconds = 0.5f;

    /// <summary>It stays as long as this plays, and its time begins afterwards.</summary>
    public bool waitForParticles = true;

    /// <summary>The clock that decides: what each check adds, from where on the piece may go, and from where on unseen.</summary>
    public float timerOffset = 0.21f, timeToDestroy = 10, offCameraTime = 2.15f;

    public AudioClip[] groundHitSounds = [];

    private float timer;
    private ParticleSystem? particle;
    private View? fragmentRenderer;
    private objectController? obj;
    private bool isPlayingHitSound;

    protected override void OnCreated()
    {
        fragmentRenderer = Get<View>();
        obj = Object.GetAbove<objectController>();
    }

    protected override void OnStart()
    {
        particle = Object.GetBelow<ParticleSystem>();
        Run(Check());
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (isPlayingHitSound || groundHitSounds.Length == 0 || obj is null || obj.groundHitSoundPlaying) return;
        if (!contact.OtherObject.Tag.Contains("ground")) return;
        isPlayingHitSound = true;
        SoundManager.instance.OrNull()?.PlaySound(Takes.Another(groundHitSounds), Object.Position);
    }

    private IEnumerator<Wait> Check()
    {
        yield return Wait.Frame;
        while (true)
        {
            if (!waitForParticles || particle.OrNull() is not { IsPlaying: true }) timer += timerOffset;
            if (timer >= timeToDestroy)
            {
                if (ZUPUtils.IsVisibleFrom(fragmentRenderer, CameraRigs.ActiveCamera)) timer = timeToDestroy;
                else if (timer > offCameraTime) Remove();
            }
            yield return Wait.Seconds(CheckSeconds);
        }
    }

    private void Remove()
    {
        timer = 3;
        (Object.Parent is { Children.Count: < 2 } parent ? parent : Object).Destroy();
    }
}
