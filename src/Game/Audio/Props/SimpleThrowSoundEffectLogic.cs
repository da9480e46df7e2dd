namespace LastOrders;

/// <summary>A sound at the moment a held thing is let go.</summary>
public sealed class SimpleThrowSoundEffectLogic : Component
{
    public AudioClip[] throwAudioSFX = [];

    /// <summary>The thing that it belongs to; else the one on the same object.</summary>
    public objectController? objectControllerLogic;

    private AudioSource? throwAudioSource;
    private bool hasBeenGrabbed;

    protected override void OnStart()
    {
        throwAudioSource = Get<AudioSource>();
        objectControllerLogic ??= Get<objectController>();
    }

    protected override void OnFrame()
    {
        if (objectControllerLogic is null) return;
        if (hasBeenGrabbed && !objectControllerLogic.isGrabbed && throwAudioSource.Exists() && throwAudioSFX.Length > 0)
        {
            throwAudioSource.Clip = Takes.Another(throwAudioSFX);
            throwAudioSource.Loop = false;
            throwAudioSource.Play();
        }
        hasBeenGrabbed = objectControllerLogic.isGrabbed;
    }
}
