namespace LastOrders;

/// <summary>Damages its own object when something strikes it hard enough.</summary>
public class DamageOnHitBase : Component
{
    private const float CalmAtStart = 2, Loudness = 0.5f;

    /// <summary>m/s.</summary>
    public float minVelocityForDamage = 1, minVelocityForSound = 1;

    public AudioClip[] nonBreakableHitSound = [], breakableHitSound = [];

    private IDamageable? destructible;

    protected override void OnCreated() => destructible = Get<IDamageable>();

    protected override void OnContactBegin(Contact contact)
    {
        if (Time.SinceSceneLoad < CalmAtStart || GameGlobeData.isLoading) return;
        if (ShouldDealDamage(contact))
        {
            Play(breakableHitSound, contact.Point);
            destructible.OrNull()?.ReceiveDamage(GetDamageForce(contact), GetDamageVal(contact));
        }
        else if (contact.RelativeVelocity.Length() > minVelocityForSound) Play(nonBreakableHitSound, contact.Point);
    }

    protected virtual bool ShouldDealDamage(Contact contact) => contact.RelativeVelocity.Length() > minVelocityForDamage;
    protected virtual int GetDamageVal(Contact contact) => 1;
    protected virtual Vector3 GetDamageForce(Contact contact) => contact.RelativeVelocity * (contact.OtherBody?.Mass ?? 1);

    private static void Play(AudioClip[] clips, Vector3 at)
    {
        if (clips.Length > 0) SoundManager.instance.OrNull()?.playSound(Takes.Another(clips), at, Loudness);
    }
}
