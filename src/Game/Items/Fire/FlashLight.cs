namespace LastOrders;

/// <summary>Shines while it is held, half a minute in all. Then it flickers once more.</summary>
public sealed class FlashLight : Component, ISupply
{
    private const float LastFlicker = 0.3f; // seconds

    /// <summary>Switched on and off.</summary>
    public SceneObject? lighting;

    public AudioClip? click;

    /// <summary>Seconds of battery. Taking it in the hand costs one at once.</summary>
    public float Duration = 30;

    private objectController controller = null!;
    private Routine? durationCor;

    public float currentDuration { get; private set; }

    /// <inheritdoc/>
    public float Left { get => currentDuration / Duration; set => currentDuration = Duration * value; }

    protected override void OnCreated() => currentDuration = Duration;

    protected override void OnStart()
    {
        controller = Get<objectController>()!;
        lighting?.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (!controller.isGrabbed)
        {
            durationCor?.Stop();
            durationCor = null;
            lighting?.SetActive(false);
        }
        else if (currentDuration > 0 && durationCor is null)
        {
            lighting?.SetActive(true);
            SoundManager.instance.OrNull()?.playSound(click, Object.Position, 0.8f);
            durationCor = Run(Drain());
        }
    }

    private IEnumerator<Wait> Drain()
    {
        while (currentDuration > 0)
        {
            currentDuration--;
            yield return Wait.Seconds(1);
        }
        lighting?.SetActive(false);
        yield return Wait.Seconds(LastFlicker);
        lighting?.SetActive(true);
        yield return Wait.Seconds(LastFlicker);
        lighting?.SetActive(false);
    }
}
