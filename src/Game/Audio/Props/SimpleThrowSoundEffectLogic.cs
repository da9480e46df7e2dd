namespace LastOrders;

/// <summary>A sound at the moment a held thing is let go.</summary>
public sealed class SimpleThrowSoundEffectLogic : Component
{
    public AudioClip[] throwAudioSFX = [];

    private AudioSource? throwAudioSource;
    private objectController? objectControllerLogic;
    private bool hasBeenGrabbed;

    protected override void OnStart()
    {
        throwAudioSource = Get<AudioSource>();
        objectControllerLogic = Get<objectController>();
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
