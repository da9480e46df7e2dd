namespace LastOrders;

/// <summary>Sounds whenever the thing hits something that isn't a person.</summary>
public sealed class ObjectHitSounds : PropSounds
{
    public AudioClip[] sounds = [];
    public float hitSoundVolume = 1;

    private objectController? controller;

    protected override void OnCreated() => controller = Get<objectController>();

    protected override void OnEnabled()
    {
        if (controller is not null) controller.OnObjectHit += Sound;
    }

    protected override void OnDisabled()
    {
        if (controller is not null) controller.OnObjectHit -= Sound;
    }

    private void Sound() => PlayAny(sounds, hitSoundVolume);
}
