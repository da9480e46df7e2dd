using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Makes an item something that one presses: shots, or seconds, that are used up. What then happens, others do.</summary>
public sealed class GunTriggerComponent : ItemComponent, ISupply
{
    public GrabbableComponent? grabbableComponent;

    /// <summary>Shots that are left; or seconds, if it runs while it is pressed.</summary>
    public float uses = 5;
    public bool isTimeLimited;

    /// <summary>Letting go shoots, not pressing.</summary>
    public bool consumeAmmoOnTriggerUp;

    /// <summary>Otherwise the first press only takes hold of it: where trigger and grip are two keys, and where they are one.</summary>
    public bool useFirstTriggerAsTrigger = true, useFirstGrabAsTrigger;

    /// <summary>Where one key does both, the hand keeps it until it is empty and pressed once more.</summary>
    public bool dropOnAdditionalPress;

    private bool _isFirstGrab = true;
    private float full;
    private float? pressedAt; // by a friend, whose copy this is

    /// <inheritdoc/>
    public float Left
    {
        get => uses / full;
        set
        {
            uses = isTimeLimited ? full * value : MathF.Round(full * value);
            foreach (var display in (baseItem?.componentsList ?? []).OfType<BaseGunMagazineDisplayComponent>()) display.Show();
        }
    }

    private static bool SeparateGrip => SettingsManager.instance.UseSeparateGrabGrip;

    protected override void OnCreated()
    {
        base.OnCreated();
        full = uses;
        grabbableComponent ??= Object.GetAbove<GrabbableComponent>();
        if (grabbableComponent is not { } hold) return;
        if (SeparateGrip)
        {
            hold.TriggerDownEvent += ActivateComponent;
            hold.TriggerUpEvent += DeactivateComponent;
        }
        else
        {
            hold.dropOnOpenHand = false;
            hold.GrabDownEvent += ActivateComponent;
        }
        hold.GrabUpEvent += DeactivateComponent;
    }

    /// <summary>Whoever holds it shoots; the others see what comes of it, and how much is left for them.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork)
        {
            if (isTimeLimited) pressedAt = Time.Now;
            else uses = Math.Max(0, uses - 1);
            return;
        }
        base.ActivateComponent(false);
        bool counts = !_isFirstGrab || (SeparateGrip ? useFirstTriggerAsTrigger : useFirstGrabAsTrigger);
        _isFirstGrab = false;
        if (!counts) return;
        if (uses > 0)
        {
            if (!isTimeLimited && !consumeAmmoOnTriggerUp) DecreaseUses();
            Raise(OnGunTriggerStart);
        }
        else if (!SeparateGrip && dropOnAdditionalPress) grabbableComponent!.dropOnOpenHand = true;
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (fromNetwork && pressedAt is { } since) (uses, pressedAt) = (Math.Max(0, uses - (Time.Now - since)), null);
        if (fromNetwork || !isActivated) return;
        base.DeactivateComponent(false);
        Raise(OnGunTriggerEnd);
        if (uses <= 0)
        {
            if (SeparateGrip || !dropOnAdditionalPress) grabbableComponent!.dropOnOpenHand = true;
            Raise(OnAmmoEnd);
        }
        else if (consumeAmmoOnTriggerUp) DecreaseUses();
    }

    public void DecreaseUses()
    {
        if (--uses > 0) return;
        uses = 0;
        Raise(OnAmmoEnd);
    }

    protected override void OnFrame()
    {
        if (!isTimeLimited) return;
        if (uses > 0) uses -= Time.Delta;
        else if (SeparateGrip) DeactivateComponent(false);
        else grabbableComponent!.DeactivateComponent();
    }
}

/// <summary>Shows how much is left, each time it is switched on.</summary>
public abstract class BaseGunMagazineDisplayComponent : ItemComponent
{
    public GunTriggerComponent? thisGunTrigger;

    private float _maxAmmo;

    protected float _currentAmmoFraction { get; private set; } = 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        thisGunTrigger ??= baseItem?.Object.GetBelow<GunTriggerComponent>();
        _maxAmmo = thisGunTrigger?.uses ?? 1;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        Show();
    }

    internal virtual void Show() => _currentAmmoFraction = (thisGunTrigger?.uses ?? 0) / _maxAmmo;
}

/// <summary>A magazine that slides in as it empties.</summary>
public sealed class MovableGunMagazineComponent : BaseGunMagazineDisplayComponent
{
    public SceneObject? magazineObject;

    /// <summary>From where it is when full.</summary>
    public Vector3 wayToEmpty;

    /// <summary>Seconds.</summary>
    public float MovementTime;

    private Vector3 fullAmmoPosition;
    private Tween? moving;

    protected override void OnCreated()
    {
        base.OnCreated();
        fullAmmoPosition = magazineObject?.LocalPosition ?? default;
    }

    internal override void Show()
    {
        base.Show();
        moving?.Stop();
        if (magazineObject.Exists()) moving = Tween.MoveLocal(magazineObject, fullAmmoPosition + wayToEmpty * (1 - _currentAmmoFraction), MovementTime);
    }
}
