/*
 * Slides the magazine object along wayToEmpty as the share falls, measured from its place at
 * creation, so repeated activations don't add up.
 */
namespace LastOrders;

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

    public override void ActivateComponent(bool fromNetwork)
    {
        // Must come first, as it refreshes the share: with 0.25 left, the target lies 0.75 of the
        // way.
        base.ActivateComponent(fromNetwork);
        moving?.Stop();
        if (magazineObject.Exists()) moving = Tween.MoveLocal(magazineObject, fullAmmoPosition + wayToEmpty * (1 - _currentAmmoFraction), MovementTime);
    }
}
