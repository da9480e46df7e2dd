namespace LastOrders;

/// <summary>A coin that clinks where it lands, on a floor or on somebody, and then it is gone: somebody always finds them.</summary>
public sealed class coinCollisionSound : Component
{
    private const float Lies = 2; // seconds

    public AudioClip[] propHitSounds = [];

    private AudioSource? localAudioSource;

    protected override void OnStart() => localAudioSource = Get<AudioSource>();

    protected override void OnContactBegin(Contact contact)
    {
        var other = contact.Other.Object;
        if (!other.Tag.Contains("enemyTrunk") && !(other.Layer == Layers.Scene && other.Tag == "ground")) return;
        if (localAudioSource.Exists() && propHitSounds.Length > 0)
        {
            (localAudioSource.Clip, localAudioSource.Volume) = (Takes.Another(propHitSounds), 1);
            localAudioSource.Play();
        }
        Object.Destroy(after: Lies);
    }
}
