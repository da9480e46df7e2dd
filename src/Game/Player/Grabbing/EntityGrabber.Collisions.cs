namespace LastOrders;

/// <summary>
/// What a hand holds lies within the hand and against the arm, so they pass through each other, and for a moment longer.
/// </summary>
public sealed partial class EntityGrabber
{
    public delegate void OnIgnoreCollision(Collider collider, bool ignore);

    /// <summary>Seconds after the release.</summary>
    private const float UntilFree = 0.1f;

    /// <summary>Colliders of one arm; the hand has one for its open and one for its closed shape.</summary>
    public sealed record PlayerArm(Collider? lowArmCollider = null, Collider? handOpenedCollider = null, Collider? handClosedCollider = null);

    public PlayerArm playerArm = new();

    /// <summary>A collider of the hand that is off while it holds something.</summary>
    public Collider? objectCollider;

    private Routine? _enableObjectColliderInstance, _reenableCollisionWithEntityRoutine;

    public event OnIgnoreCollision? onIgnoreCollision;

    public void PlayerIgnoreCollisionsWithEntityExtern(GrabbableEntity entity, bool value, bool ignoreWithPuppet)
    {
        foreach (var collider in entity.colliders) PlayerIgnoreCollisionsWithCollider(collider, value, ignoreWithPuppet);
    }

    public void PlayerIgnoreCollisionsWithCollider(Collider? collider, bool value, bool ignoreWithPuppet)
    {
        if (!collider.Exists() || collider.IsTrigger) return;
        onIgnoreCollision?.Invoke(collider, value);
        foreach (var part in new[] { playerArm.lowArmCollider, playerArm.handOpenedCollider, playerArm.handClosedCollider })
            if (part.Exists()) Physics.Ignore(collider, part, value);
        if (ignoreWithPuppet) playerBip.OrNull()?.SetObjectIgnoreCollisionWithPuppet(collider, value);
    }

    /// <summary>Cancels the return of collisions with what was just let go; they stay off.</summary>
    public void BreakReenableCollisionWithEntityRoutine()
    {
        _reenableCollisionWithEntityRoutine?.Stop();
        _reenableCollisionWithEntityRoutine = null;
    }

    private void CallIgnoreCollisionWithEntity(GrabbableEntity target, bool value)
    {
        if (_reenableCollisionWithEntityRoutine is not null)
        {
            BreakReenableCollisionWithEntityRoutine();
            if (target != _lastGrabbableEntity) PlayerIgnoreCollisionsWithEntity(_lastGrabbableEntity, false);
        }
        PlayerIgnoreCollisionsWithEntity(target, value);
    }

    private void PlayerIgnoreCollisionsWithEntity(GrabbableEntity? entity, bool value)
    {
        if (entity.Exists() && entity != _currentGrabbableEntity) PlayerIgnoreCollisionsWithEntityExtern(entity, value, true);
    }

    private void StopIgnoreCollisionWithEntity() =>
        _reenableCollisionWithEntityRoutine = Run(ZUPUtils.MethodAfter(() =>
        {
            _reenableCollisionWithEntityRoutine = null;
            PlayerIgnoreCollisionsWithEntity(_lastGrabbableEntity, false);
        }, Wait.Seconds(UntilFree)));

    private void ReenableHandObjectCollider()
    {
        if (!objectCollider.Exists()) return;
        _enableObjectColliderInstance?.Stop();
        objectCollider.Enabled = false;
        handPoint.OrNull()?.SetClosedHandPunchColliderEnabled(true);
    }

    private void CallEnableHandObjectCollider()
    {
        _enableObjectColliderInstance?.Stop();
        _enableObjectColliderInstance = Run(ZUPUtils.MethodAfter(() =>
        {
            if (objectCollider.Exists()) objectCollider.Enabled = true;
        }, Wait.Seconds(UntilFree)));
    }
}
