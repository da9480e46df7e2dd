namespace LastOrders;

/// <summary>Changes a thing when a hand takes it.</summary>
public abstract class GrabAction : Component
{
    public objectController? controller;

    /// <summary>It is in a hand.</summary>
    public bool onHand { get; private set; }

    protected override void OnCreated()
    {
        controller ??= Get<objectController>();
        if (controller is null) return;
        controller.OnGrab += OnGrabAction;
        controller.OnDrop += OnDropAction;
    }

    /// <summary>From now on nothing happens any more.</summary>
    public virtual void DetachAction()
    {
        if (controller is null) return;
        controller.OnGrab -= OnGrabAction;
        controller.OnDrop -= OnDropAction;
    }

    protected virtual void OnGrabAction() => onHand = true;
    protected virtual void OnDropAction() => onHand = false;
}

/// <summary>The price tag comes off: once, it looks different.</summary>
public sealed class ChangeMaterialOnGrab : GrabAction, ISetOff
{
    public Material? newMaterial;

    /// <summary>The name of the one that it replaces.</summary>
    public string material = "";

    public event Action? WasSetOff;

    public bool IsSetOff { get; private set; }

    protected override void OnGrabAction()
    {
        SetOff();
        WasSetOff?.Invoke();
    }

    public void SetOff()
    {
        if (IsSetOff) return;
        IsSetOff = true;
        if (newMaterial is not null && Object.GetBelow<View>()?.OwnMaterial(material) is { } own)
            (own.Colour, own.Glow, own.Roughness, own.Metal) = (newMaterial.Colour, newMaterial.Glow, newMaterial.Roughness, newMaterial.Metal);
        DetachAction();
    }
}

/// <summary>Comes off its hook: from the first grab on it is loose, and for a moment it passes what it hung between.</summary>
public sealed class ChangeRigidBodyOnGrab : GrabAction
{
    public bool isKinematic, isTrigger;

    /// <summary>Seconds.</summary>
    public float disableColliderForSeconds;

    protected override void OnGrabAction()
    {
        base.OnGrabAction();
        if (Get<RigidBody>() is { } body) body.IsKinematic = isKinematic;
        var colliders = Object.GetAllBelow<Collider>();
        foreach (var collider in colliders) (collider.IsTrigger, collider.Enabled) = (isTrigger, disableColliderForSeconds <= 0);
        if (disableColliderForSeconds > 0)
            After(disableColliderForSeconds, () => colliders.ForEach(static c => c.Enabled = true));
    }
}

/// <summary>What held it in its place, such as a joint, is gone once it has been taken.</summary>
public sealed class DestroyComponentOnGrab : GrabAction
{
    public List<Component> components = [];

    protected override void OnGrabAction()
    {
        foreach (var component in components) component.OrNull()?.Destroy();
        DetachAction();
        Destroy();
    }
}

/// <summary>Passes through everything while it is held: a magnifying glass, a long pole.</summary>
public sealed class ChangeCollidersToTriggerWhenGrabbed : Component
{
    public GrabbableEntity? grabbableEntity;
    public List<Collider> bodyColliders = [];

    protected override void OnStart()
    {
        if ((grabbableEntity ??= Get<GrabbableEntity>()) is not { } grip) return;
        grip.OnApplyGrab += () => SetFelt(true);
        grip.OnReleaseEntity += () => SetFelt(false);
    }

    private void SetFelt(bool value) => bodyColliders.ForEach(c => c.IsTrigger = value);
}

/// <summary>Shakes the controller in the hand that holds the item, or whatever has struck it, of the player at this machine.</summary>
public sealed class VibrationComponent : ItemComponent
{
    public VibrationForce vibrationForce = VibrationForce.Medium;

    /// <summary>Share of the controller's strength, and how fast it shakes (Hz), where it has a choice.</summary>
    public float? amplitude;
    public float frequency = 75;

    /// <summary>Seconds; or as long as it is on.</summary>
    public float duration = 3;
    public bool loop = true;

    private const float Pulse = 0.1f; // seconds, one after the other

    private Routine? shaking;

    /// <summary>Only the player at this computer feels it, so it isn't counted and no peer is told.</summary>
    public override void ActivateComponent(object? target)
    {
        var held = Objects(target).Select(static o => o.GetBelow<DamageDealer>()?.grabbableEntity ?? o.GetBelow<objectController>()?.grabbableEntity)
            .FirstOrDefault(static grip => grip is not null);
        if ((held ?? baseItem?.grabbableEntity)?.GetCurrentEntityGrabber() is not { playerBip.isNetworked: false } hand) return;
        if (CameraRigs.trackingBase.OrNull()?.GetBelow<VRCharacterController>()?.GetMotionController(hand) is not { } controller) return;
        shaking?.Stop();
        shaking = Run(Shake(controller));
    }

    public override void DeactivateComponent(bool fromNetwork) => shaking?.Stop();

    private IEnumerator<Wait> Shake(BaseMotionController controller)
    {
        do
        {
            controller.Vibrate(vibrationForce, (loop ? Pulse : duration) * World.FramesPerSecond, amplitude, frequency);
            yield return Wait.Frame;
        }
        while (loop);
    }
}
