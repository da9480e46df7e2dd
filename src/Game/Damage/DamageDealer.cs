namespace LastOrders;

/// <summary>Turns what its object runs into into damage, if the blow is hard, rare and foreign enough; and into sound.</summary>
public sealed class DamageDealer : Component, IElemental
{
    public delegate void OnDamageResult(Damage.DamageResult result, Damage damage);

    public bool canDealDamage = true;
    public float forceMultiplier = 1;
    public float timeBetweenHits = 0.5f;
    public int damageVal = 20;
    public Damage.DamageType damageType = Damage.DamageType.Hit;
    public Damage.SourceType dealerSourceType = Damage.SourceType.Item;
    public Element damageElement { get; set; }
    public bool sendBaseItemFailureActivationEvents;
    public ItemComponent.ActivationEventType onFailure = ItemComponent.ActivationEventType.OnGrab;
    public bool sendBaseItemSuccessActivationEvents;
    public ItemComponent.ActivationEventType onSuccess = ItemComponent.ActivationEventType.OnGrab;

    /// <summary>The point of contact must move this fast (units a second); by default the settings say how fast.</summary>
    public bool requireVelocityForHit = true, useVelocityFromSettings = true;
    public float minVelocityForHit = 5;

    public Damage.DamageResult lastDamageResult;
    public bool _isEnabled = true;
    public float timeBetweenScenarioHit = 0.5f;
    public CollisionSoundList[] collisionSoundLists = [];
    public RigidBody? rb;
    public BaseItem? baseItem;
    public bool debugComponent;
    public GrabbableEntity? grabbableEntity;

    private float _timeOfLastHit, _timeOfLastScenarioHit;

    public event OnDamageResult? onDamageResult;

    public bool CanTryToDealDamage() => IsPast(_timeOfLastHit + timeBetweenHits);
    public bool CanMakeSceneSound() => IsPast(_timeOfLastScenarioHit + timeBetweenScenarioHit);

    protected override void OnCreated()
    {
        rb ??= Get<RigidBody>();
        baseItem ??= Get<BaseItem>();
        grabbableEntity ??= Get<GrabbableEntity>();
        if (useVelocityFromSettings) minVelocityForHit = SettingsManager.instance.defaultDamageDealerRequiredVelocity;
    }

    protected override void OnContactBegin(Contact contact)
    {
        LogDebug("Collision enter");
        if (!Enabled || !rb.Exists()) return;
        if (!_isEnabled) LogDebug("Disabled, returning");
        else if (contact.OtherObject.Layer == Layers.Scene) OnCollisionScenario(contact);
        else OnCollisionDamage(contact);
    }

    private void OnCollisionScenario(Contact contact)
    {
        const float Heard = 1; // units a second: what lies on two floors keeps touching one of them
        LogDebug("OnCollisionScenario");
        if (contact.RelativeVelocity.Length() < Heard || !CanMakeSceneSound()) return;
        _timeOfLastScenarioHit = Time.SinceSceneLoad;
        PlayCollisionSound(contact.Point - contact.Normal, Damage.DamageResult.Success, Damage.SourceType.Environment, objectController.LoudnessOf(contact));
    }

    private void OnCollisionDamage(Contact contact)
    {
        LogDebug("OnCollisionDamage");
        if (!canDealDamage)
        {
            LogDebug("Can't deal damage");
            return;
        }
        if (grabbableEntity.OrNull() is { IsHeldGently: true } || Offering.IsOffered(grabbableEntity, contact))
        {
            LogDebug("Held gently");
            return;
        }
        if (!CanTryToDealDamage())
        {
            LogDebug("TryToDealDamage returned false");
            return;
        }
        if (contact.Other.Object.Root == Object.Root)
        {
            LogDebug("Collision root is the same as root");
            return;
        }
        if (requireVelocityForHit && SpeedAt(contact.Point).Length() < minVelocityForHit)
        {
            LogDebug("Under required velocity");
            return;
        }
        if (grabbableEntity is { IsGrabbed: false } && contact.OtherObject.Has<CWRigidBody>() && Vector3.Dot(SpeedAt(contact.Point), contact.Normal) > 0)
        {
            LogDebug("Somebody has kicked it away");
            return;
        }
        var receiver = contact.Other.Object.Get<DamageReceiver>() ?? contact.OtherBody?.Get<DamageReceiver>();
        if (receiver is not { onlyShows: false })
        {
            LogDebug("No damage Receiver, returning");
            if (receiver?.TryReceiveDamage(RecordOf(contact, receiver, out _)) == Damage.DamageResult.Success) receiver.SendSuccessEvent(Object);
            OnCollisionScenario(contact);
            return;
        }
        LogDebug("Trying apply damage");
        var result = TryApplyDamage(contact, receiver);
        if (!receiver.blockDealerSound) PlayCollisionSound(contact.Point - contact.Normal, result, receiver.sourceType);
    }

    /// <summary>Offers the blow to what was struck and tells everybody how it went. Even a refused one starts the pause between hits.</summary>
    public Damage.DamageResult TryApplyDamage(Contact contact, DamageReceiver damageReceiver)
    {
        var damage = RecordOf(contact, damageReceiver, out bool isHeld);
        lastDamageResult = damageReceiver.GetOnlyGrabbedItems() && !isHeld
            ? Damage.DamageResult.Failure : damageReceiver.TryReceiveDamage(damage);

        if (lastDamageResult == Damage.DamageResult.Success)
        {
            if (isHeld && contact.Other.Object.Has<CWRigidBody>() && grabbableEntity!.GetCurrentEntityGrabber() is { playerBip.isNetworked: false } holder)
                holder.GetHandPoint()?.Feel(contact, new HitFeedback { force = damage.force, damage = damageVal });
            damageReceiver.SendSuccessEvent(Object);
            SendSuccessEvent(contact.OtherObject);
        }
        else
        {
            damageReceiver.SendFailureEvent(Object);
            SendFailureEvent(contact.OtherObject);
        }
        onDamageResult?.Invoke(lastDamageResult, damage);
        _timeOfLastHit = Time.SinceSceneLoad;
        return lastDamageResult;
    }

    private Damage RecordOf(Contact contact, DamageReceiver damageReceiver, out bool isHeld)
    {
        isHeld = grabbableEntity.Exists() && grabbableEntity.GetCurrentEntityGrabber().Exists();
        var impact = SpeedAt(contact.Point);
        var velocity = impact;
        if (damageReceiver.GetUseVelocityFromHandPoint() && HandVelocity() is { } hand)
        {
            velocity = hand;
            if (damageReceiver.GetUseLargerVelocity() && hand.Length() > impact.Length()) impact = hand;
        }
        return new Damage(velocity * rb!.Mass * forceMultiplier, damageVal, damageType, dealerSourceType,
            damageReceiver.sourceType, contact.Point, damageElement, impact)
        {
            by = grabbableEntity.OrNull()?.GetCurrentEntityGrabber().OrNull()?.playerBip,
            bowlsOver = !isHeld && Blow.BowlsOver(rb),
            isAccident = !isHeld && grabbableEntity.Exists() && !grabbableEntity.GetLastEntityGrabber().Exists(),
        };
    }

    /// <summary>The first list that has something to play for this contact plays it.</summary>
    public void PlayCollisionSound(Vector3 damagePosition, Damage.DamageResult damageResult, Damage.SourceType sourceType, float loudness = 1)
    {
        foreach (var list in collisionSoundLists)
            if (list.TryPlayCollisionSound(damagePosition, Object, damageResult, sourceType, loudness)) return;
    }

    public void SendSuccessEvent(SceneObject target)
    {
        if (sendBaseItemSuccessActivationEvents) baseItem.OrNull()?.InvokeItemAction(onSuccess, new[] { target });
    }

    public void SendFailureEvent(SceneObject target)
    {
        if (sendBaseItemFailureActivationEvents) baseItem.OrNull()?.InvokeItemAction(onFailure, new[] { target });
    }

    public void LogDebug(string message)
    {
        if (debugComponent) Log.Info("Damage", $"{Object.Name} DamageDealer: {message}");
    }

    private Vector3? HandVelocity() =>
        grabbableEntity.OrNull()?.GetCurrentEntityGrabber().OrNull()?.GetHandPoint().OrNull()?.handVelocity;

    /// <summary>From before the solver, which has already stopped the blow when the contact is told.</summary>
    private Vector3 SpeedAt(Vector3 point) => rb!.VelocityAt(point) - rb.Velocity + rb.VelocityBeforeStep;

    private static bool IsPast(float time) =>
        !GameGlobeData.isGamePaused && GameGlobeData.isSettled && Time.SinceSceneLoad >= time;
}
