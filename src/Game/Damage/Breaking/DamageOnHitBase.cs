namespace LastOrders;

/// <summary>Damages its own object when something strikes it hard enough.</summary>
public class DamageOnHitBase : Component
{
    private const float Loudness = 0.5f;

    /// <summary>Units a second.</summary>
    public float minVelocityForDamage = 1, minVelocityForSound = 1;

    /// <summary>Seconds from the first touch: a thing lands on one corner after the other, and has fallen once.</summary>
    public float oneBlow;

    public AudioClip[] nonBreakableHitSound = [], breakableHitSound = [];

    private IDamageable? destructible;
    private float struckUntil;

    protected override void OnCreated() => destructible = Get<IDamageable>();

    protected override void OnContactBegin(Contact contact)
    {
        if (!GameGlobeData.isSettled || GameGlobeData.isLoading) return;
        if (ShouldDealDamage(contact))
        {
            if (Time.Now < struckUntil) return;
            struckUntil = Time.Now + oneBlow;
            Play(breakableHitSound, contact.Point);
            destructible.OrNull()?.ReceiveDamage(GetDamageForce(contact), GetDamageVal(contact));
        }
        else if (contact.RelativeVelocity.Length() > minVelocityForSound) Play(nonBreakableHitSound, contact.Point);
    }

    /// <summary>The least that can happen to it, without a push.</summary>
    public void DealTestDamage() => destructible.OrNull()?.ReceiveDamage(default, 1);

    protected virtual bool ShouldDealDamage(Contact contact) => contact.RelativeVelocity.Length() > minVelocityForDamage;
    protected virtual int GetDamageVal(Contact contact) => 1;
    protected virtual Vector3 GetDamageForce(Contact contact) => contact.RelativeVelocity * (contact.OtherBody?.Mass ?? 1);

    private static void Play(AudioClip[] clips, Vector3 at)
    {
        Takes.Play(clips, at, Loudness);
    }
}

/// <summary>Only blows by a player's hand count, as hard as they are.</summary>
public sealed class DamageOnHandHit : DamageOnHitBase
{
    protected override bool ShouldDealDamage(Contact contact) => contact.OtherObject.Get<HandPoint>()?.handVelocity.Length() > minVelocityForDamage;
    protected override int GetDamageVal(Contact contact) => (int)(contact.OtherObject.Get<HandPoint>()?.GetAttackDamage() ?? 1);
}

/// <summary>Only strikes by things on certain layers count.</summary>
public class DamageOnHitLayer : DamageOnHitBase
{
    public uint desiredBreakLayerMask;

    protected override bool ShouldDealDamage(Contact contact) =>
        ZUPUtils.InLayerMask(contact.OtherObject, desiredBreakLayerMask) && base.ShouldDealDamage(contact);
}

/// <summary>Only heavy things count, thrown or swung in earnest.</summary>
public sealed class DamageOnItemHit : DamageOnHitBase
{
    private const float InHand = 0.75f; // seconds; before, it is still on its way into the hand

    /// <summary>kg; and kg·m²/s².</summary>
    public float minMassForBreak = 5, minForceForBreak;

    protected override bool ShouldDealDamage(Contact contact) =>
        contact.OtherObject.Get<objectController>() is { } thing && contact.OtherBody is { } body && !(thing.isGrabbed && thing.currentGrabTime <= InHand)
        && body.Mass > minMassForBreak && body.Mass * contact.RelativeVelocity.LengthSquared() > minForceForBreak && base.ShouldDealDamage(contact);

    protected override int GetDamageVal(Contact contact) => (int)(contact.OtherObject.Get<objectController>()?.GetCollisionDamageVal(contact) ?? 1);
    protected override Vector3 GetDamageForce(Contact contact) => contact.RelativeVelocity * (contact.OtherObject.Get<objectController>()?.EffectiveMass ?? 1);
}

/// <summary>Only people who fly into it count.</summary>
public sealed class DamageOnPuppetHit : DamageOnHitBase
{
    public bool destructibleByEnemy = true, destructibleByPlayer;

    protected override bool ShouldDealDamage(Contact contact) => base.ShouldDealDamage(contact) && contact.OtherObject.Get<CWRigidBody>()?.ownerBipedal switch
    {
        PlayerBip => destructibleByPlayer,
        EnemyBip => destructibleByEnemy,
        _ => false,
    };
}
