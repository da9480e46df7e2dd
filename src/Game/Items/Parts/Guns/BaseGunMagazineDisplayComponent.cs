/*
 * Turns the uses left in a trigger into a share of what it held at creation; subclasses draw from
 * that share, which is refreshed on activation.
 */
namespace LastOrders;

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
        // Without a trigger the share becomes 0 / 1 = 0.
        _maxAmmo = thisGunTrigger?.uses ?? 1;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        _currentAmmoFraction = (thisGunTrigger?.uses ?? 0) / _maxAmmo;
    }
}
