using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Lets a hand hold an item that is put together. It is on for as long as it is held; switched off, it leaves the hand.</summary>
public sealed class GrabbableComponent : ItemComponent, IGrabbable
{
    /// <summary>Where one key does both, hold and use, things may stay in the open hand.</summary>
    public bool dropOnOpenHand = true;

    /// <summary>Held, it may hit people.</summary>
    public bool reenableGrabOnActivated = true;

    /// <summary>The hand says nothing to the other peers while it holds this, and again when it has dropped it.</summary>
    public bool disableSendNetworkEventOnGrab, enableSendNetworkEventOnDrop;

    public GrabbableEntity? grabbableEntity;

    /// <summary>One is heard when a hand closes on it.</summary>
    public AudioClip[] grabSoundClips = [];

    private EntityGrabber? _entityGrabber;
    private bool isHeld;

    /// <summary>What the hand's buttons do while it is held.</summary>
    public event Action? GrabDownEvent, GrabUpEvent, TriggerDownEvent, TriggerUpEvent;

    public Vector3 grabV { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        grabbableEntity ??= Get<GrabbableEntity>();
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (isActivated) return;
        base.ActivateComponent(fromNetwork);
        if (reenableGrabOnActivated && baseItem is not null)
        {
            baseItem.EnableInteractionWithEnemies = true;
            baseItem.SetIsGrabbed(true);
        }
        if (!fromNetwork && disableSendNetworkEventOnGrab) _entityGrabber.OrNull()?.SetSendNetworkEvent(false);
        Raise(OnGrab);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (!isActivated) return;
        base.DeactivateComponent(fromNetwork);
        if (fromNetwork || _entityGrabber.OrNull() is not { } hand) return;
        if (hand.GetCurrentGrabbableEntity() == grabbableEntity) hand.EndGrab();
        if (disableSendNetworkEventOnGrab && enableSendNetworkEventOnDrop) hand.SetSendNetworkEvent(true);
    }

    public void SetEntityGrabber(EntityGrabber? entityGrabber) => _entityGrabber = entityGrabber;

    public void setIsGrabbed(bool isGrabbed)
    {
        if (isGrabbed) StartGrab();
        else EndGrab();
    }

    public void StartGrab()
    {
        isHeld = true;
        Takes.Play(grabSoundClips, Object.Position, 1);
        ActivateComponent();
    }

    /// <summary>The hand tells it, also when it was the component that had let go: the item hears of one drop.</summary>
    public void EndGrab()
    {
        if (!isHeld) return;
        isHeld = false;
        DeactivateComponent();
        baseItem.OrNull()?.CallDropAction();
    }

    public bool CanDropObject() =>
        SettingsManager.instance.UseSeparateGrabGrip || grabbableEntity.OrNull()?.itemGrabData?.GetIsKeepGrab() == true ? dropOnOpenHand : true;

    public void EnableHit(bool enable) { }
    public void EnableExplode() { }
    public void OnGrabDown() => GrabDownEvent?.Invoke();
    public void OnGrabUp() => GrabUpEvent?.Invoke();
    public void OnTriggerDown() => TriggerDownEvent?.Invoke();
    public void OnTriggerUp() => TriggerUpEvent?.Invoke();
}
