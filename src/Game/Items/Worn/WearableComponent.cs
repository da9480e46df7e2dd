using static LastOrders.PropLocation;

namespace LastOrders;

/// <summary>Lets an item that is put together be worn, and tells it so. One place takes one such thing.</summary>
public sealed class WearableComponent : BaseWearable
{
    /// <summary>On the player's own head, on a patron's, and where others see it on a player.</summary>
    public LocationEnum _playerLocation, _enemyLocation, playerLocationMultiplayer = LocationEnum.BigCigarMP;

    /// <summary>It is worn as <see cref="BaseWearable.wearParameters"/> say, by the player or by patrons.</summary>
    public bool _useWearParametersOnPlayer, _useWearParametersOnEnemy;

    /// <summary>For a thing that hangs before the eyes, wherever one looks.</summary>
    public PropWearTransform offsetFromCameraParameters = new(default, Quaternion.Identity, Vector3.One);

    /// <summary>Raised on the item when it has been put on.</summary>
    public ItemComponent.ActivationEventType? onWearCustomActivationEvent;

    /// <summary>How the wearer's head sounds when it is struck.</summary>
    public AudioClip? bipedalDamageReceiveSoundEffect;

    public EventList PlayerWearEvents = new(), PlayerRemoveEvents = new(), EnemyWearEvents = new(), EnemyRemoveEvents = new();

    private BaseItem? _baseItem;
    private DamageReceiver? damageReceiver;
    private bool isOnPlayer, isPressed;

    protected override EntityGrabber? Hand => _baseItem?.grabbableEntity?.GetCurrentEntityGrabber().OrNull();

    protected override bool IsOffered => isPressed && Hand.Exists();

    protected override void OnCreated()
    {
        base.OnCreated();
        _baseItem = Get<BaseItem>();
        if (Get<GrabbableComponent>() is not { } grip) return;
        grip.TriggerDownEvent += () => isPressed = true;
        grip.TriggerUpEvent += () => isPressed = false;
    }

    public override void OnPlayerWear()
    {
        if (currentCharacter is not PlayerBip player) return;
        var place = player.isNetworked ? On(player, playerLocationMultiplayer) : GetLocalLocation(player, _playerLocation);
        if (!PutOn(place, _useWearParametersOnPlayer ? wearParameters : _playerLocation == LocationEnum.OffsetFromCamera ? offsetFromCameraParameters : null))
            return;
        if (_baseItem?.itemNetwork is { } network) network.ignoreNetworkPosition = true;
        isOnPlayer = true;
        ApplyMagicToPlayer();
        Tell(PlayerWearEvents);
    }

    public override void OnEnemyWear()
    {
        if (currentCharacter is not { } enemy || enemy is PlayerBip) return;
        enemy.WakeUp();
        (enemy as EnemyBip)?.ActivateEnemy(Object.Root, null);
        if (PutOn(On(enemy, _enemyLocation), _useWearParametersOnEnemy ? wearParameters : null)) Tell(EnemyWearEvents);
    }

    /// <summary>It falls out of the wearer's face.</summary>
    public override void SwitchPropPositionOnDeath() => TakeItOff();

    public override void SwitchPropPositionOnStand() { }

    public override void ResetProp()
    {
        bool wasWorn = isBeingWorn;
        RemoveBipedalDamageReceiverSoundEffect();
        if (_baseItem?.itemNetwork is { } network) network.ignoreNetworkPosition = false;
        base.ResetProp();
        if (wasWorn) (isOnPlayer ? PlayerRemoveEvents : EnemyRemoveEvents).Invoke();
        isOnPlayer = false;
    }

    public void ApplyBipedalDamageReceiverSoundEffect()
    {
        damageReceiver = currentCharacter?.getBodyByName("head")?.Get<DamageReceiver>();
        if (damageReceiver is not null) damageReceiver.impactAudio = damageReceiver.damageAudio = bipedalDamageReceiveSoundEffect;
    }

    public void RemoveBipedalDamageReceiverSoundEffect()
    {
        if (damageReceiver.OrNull() is { } head) head.impactAudio = head.damageAudio = null;
        damageReceiver = null;
    }

    private static SceneObject? GetLocalLocation(PlayerBip player, LocationEnum location) => location switch
    {
        LocationEnum.OffsetFromCamera => CameraRigs.cameraTransform,
        LocationEnum.Hat => player.playerHeadController?.hatPoint,
        LocationEnum.Face => player.playerHeadController?.maskPoint,
        LocationEnum.Eyes => player.playerHeadController?.glassPoint,
        LocationEnum.Nose => player.playerHeadController?.nosePoint,
        LocationEnum.Mouth => player.mouth,
        _ => null,
    };

    private bool PutOn(SceneObject? place, PropWearTransform? how)
    {
        if (!place.Exists() || place.Children.Any(static child => child.Has<BaseWearable>())) return false;
        AttachToWearPoint(place);
        if (!isBeingWorn) return false; // there is too much on him already
        if (how is not { } lies) return true;
        if (!lies.keepGlobalScale) Object.LocalScale = lies.scale;
        (Object.LocalPosition, Object.LocalRotation) = (lies.position, lies.rotation);
        return true;
    }

    private void Tell(EventList events)
    {
        if (bipedalDamageReceiveSoundEffect is not null) ApplyBipedalDamageReceiverSoundEffect();
        if (onWearCustomActivationEvent is { } type) _baseItem?.InvokeItemAction(type);
        events.Invoke();
    }
}
