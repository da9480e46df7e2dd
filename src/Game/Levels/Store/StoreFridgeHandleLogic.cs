namespace LastOrders;

/// <summary>The seal of a fridge: as the door leaves it, cold air falls out and the motor starts to complain.</summary>
public sealed class StoreFridgeHandleLogic : Component
{
    /// <summary>Name of the collider that lies at the seal while the door is shut.</summary>
    public const string Marker = "OpenDoorCollider";

    public required AudioClip openClip, openLoopClip, closeClip;
    public required ParticleSystem coldFX;
    public bool isTurnedOn { get; private set; }

    private AudioSource? audioSource;
    private Routine? co;

    protected override void OnStart() => audioSource = Get<AudioSource>();

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Name != Marker || isTurnedOn) return;
        isTurnedOn = true;
        Play(openClip, loop: false);
        coldFX.Play();
        co = Run(Open());
        Log.Info("Fridge", "FreezerOpen");
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Name != Marker || !isTurnedOn) return;
        co?.Stop();
        Play(closeClip, loop: false);
        coldFX.Stop();
        isTurnedOn = false;
        Log.Info("Fridge", "FreezerClosed");
    }

    private IEnumerator<Wait> Open()
    {
        yield return Wait.Seconds(0.5f);
        Play(openLoopClip, loop: true);
        Log.Info("Fridge", "FreezerOpeeeeen");
    }

    private void Play(AudioClip clip, bool loop)
    {
        if (audioSource is null) return;
        (audioSource.Clip, audioSource.Loop) = (clip, loop);
        audioSource.Play();
    }
}
