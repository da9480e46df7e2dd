namespace LastOrders;

/// <summary>The gate in front of everything that can be hit: who may hurt it, from where and how hard.</summary>
public sealed class DamageReceiver : Component
{
    /// <summary>How closely a blow must follow the accepted direction (cosine).</summary>
    private const float DirectionAccuracy = 0.75f;

    public Damage.SourceType damageVulnerabilities = Damage.SourceType.Everything;
    public Element element = Element.None;

    /// <summary>What this is, for the dealer's choice of sound.</summary>
    public Damage.SourceType sourceType;

    /// <summary>Forces (N·s) above which the blow is heard, and above which it counts.</summary>
    public float impactForSound = 1, impactForDamage = 1.5f;

    public bool onlyReceiveFromDirection;

    // How a held thing hits this; the dealer asks.
    public bool useVelocityFromHandPoint, onlyGrabbedItems, useLargerBetweenHandAndCollision;

    /// <summary>The faster the blow, the more it takes.</summary>
    public bool useCollisionVelocityAsDamage;

    public bool sendBaseItemFailureActivationEvents;
    public ItemComponent.ActivationEventType onFailure = ItemComponent.ActivationEventType.OnGrab;
    public bool sendBaseItemSuccessActivationEvents;
    public ItemComponent.ActivationEventType onSuccess = ItemComponent.ActivationEventType.OnGrab;
    public float clipVolume = 0.5f;

    /// <summary>Seconds after a hit in which further ones push, but take nothing.</summary>
    public float enableDamageDelay = 0.5f;

    /// <summary>Where accepted blows go, in the world.</summary>
    public Vector3 receivedFromDirection;

    public BaseItem? baseItem;
    public bool blockDealerSound;
    public AudioClip? impactAudio, damageAudio;

    /// <summary>Seconds from one flame or spark to the next, if there is a pause.</summary>
    public float minDelayBetweenEffects = 1.5f;
    public bool hasMinDelayBetweenEffects;

    /// <summary>On things that count their knocks themselves: one sees and hears the blow, and the item's events are raised, but it takes nothing.</summary>
    public bool onlyShows;

    private float _timeOfLastEffect = float.NegativeInfinity;
    private bool _canBeDamaged = true;
    private IDamageable? _damageable;

    public bool GetUseVelocityFromHandPoint() => useVelocityFromHandPoint;
    public bool GetUseLargerVelocity() => useLargerBetweenHandAndCollision;
    public bool GetOnlyGrabbedItems() => onlyGrabbedItems;

    /// <summary>Every kind of the source must be accepted; a source of no kind always is.</summary>
    public bool IsVulnerableToSourceType(Damage.SourceType sourceType) => (damageVulnerabilities & sourceType) == sourceType;

    protected override void OnCreated()
    {
        GetDamageable();
        baseItem ??= Object.GetAbove<BaseItem>();
        receivedFromDirection = MathLib.Direction(receivedFromDirection) * impactForDamage;
    }

    public void GetDamageable()
    {
        if (!onlyShows && !_damageable.Exists()) _damageable = Get<IDamageable>();
    }

    public Damage.DamageResult TryReceiveDamage(Damage damage)
    {
        if (!IsVulnerableToSourceType(damage.dealerSourceType)) return Damage.DamageResult.Failure;
        if (useCollisionVelocityAsDamage)
        {
            damage.force = damage.impactVelocity;
            damage.damageValue = (int)damage.impactVelocity.Length() + 1 - (int)impactForDamage;
        }
        Log.Debug("Damage", $"Damage value {damage.damageValue}");

        float impact = damage.force.Length();
        if (impact > impactForSound) Play(impactAudio, damage);
        if (onlyReceiveFromDirection && Vector3.Dot(MathLib.Direction(damage.force), MathLib.Direction(receivedFromDirection)) < DirectionAccuracy)
            return Damage.DamageResult.Failure;
        if (!(impact > impactForDamage) && damage.damageType != Damage.DamageType.Explosion) return Damage.DamageResult.Failure;

        if (!_canBeDamaged) damage.damageValue = 0;
        CallVisualReactionForElement(damage.damageElement, damage.position);
        _damageable.OrNull()?.ReceiveDamage(damage);
        EnableDamageDelay();
        Play(damageAudio, damage);
        return Damage.DamageResult.Success;
    }

    /// <param name="at">Where it was struck; without it, where it is.</param>
    public void CallVisualReactionForElement(Element damageElement, Vector3? at = null)
    {
        if (damageElement == Element.None || (hasMinDelayBetweenEffects && Time.Now < _timeOfLastEffect + minDelayBetweenEffects)) return;
        if (DamageElementReactionTable.instance.GetReactionForElements(damageElement, element) is not { } reaction) return;
        _timeOfLastEffect = Time.Now;
        DamageElementReactionTable.ApplyReaction(reaction, this, at ?? Object.Position);
    }

    public void SendSuccessEvent(SceneObject dealer)
    {
        if (sendBaseItemSuccessActivationEvents) baseItem.OrNull()?.InvokeItemAction(onSuccess, new[] { dealer });
    }

    public void SendFailureEvent(SceneObject dealer)
    {
        if (sendBaseItemFailureActivationEvents) baseItem.OrNull()?.InvokeItemAction(onFailure, new[] { dealer });
    }

    /// <summary>
    /// Every hit starts a wait of its own, so that the end of an earlier one may already open the gate again. The level manager counts, for the
    /// thing may be put away meanwhile.
    /// </summary>
    public void EnableDamageDelay()
    {
        _canBeDamaged = false;
        (GameManager.instance.OrNull() as Component ?? this).Run(ZUPUtils.MethodAfter(() => _canBeDamaged = true, Wait.RealSeconds(enableDamageDelay)));
    }

    private void Play(AudioClip? clip, Damage damage) => SoundManager.instance.OrNull()?.playSound(clip, damage.position, clipVolume);
}

/// <summary>Passes the damage of one object on to another, such as a handle's to its door.</summary>
public sealed class DamageableReceiver : Component, IDamageable
{
    public SceneObject? targetDestructibleObj;
    public IDamageable? targetDestructible;

    protected override void OnCreated() => targetDestructible = targetDestructibleObj?.Get<IDamageable>();

    public void ReceiveDamage(int val) => targetDestructible.OrNull()?.ReceiveDamage(val);
    public void ReceiveDamage(Vector3 force, int damage) => targetDestructible.OrNull()?.ReceiveDamage(force, damage);
    public void ReceiveDamage(Damage damage) => throw new NotImplementedException($"{this} passes on values only.");
    public void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} passes on values only.");
}

/// <summary>
/// Whatever can be hurt or broken. Damage arrives in four forms; who has no use for one says so by throwing, and content
/// only joins those that fit.
/// </summary>
public interface IDamageable
{
    void ReceiveDamage(int val);
    void ReceiveDamage(Vector3 force, int damage);
    void ReceiveDamage(Damage damage);
    void ReceiveDamage(int damage, EffectInstance modifierData);
}
