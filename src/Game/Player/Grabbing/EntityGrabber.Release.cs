namespace LastOrders;

/// <summary>Letting go.</summary>
public sealed partial class EntityGrabber
{
    /// <summary>The hand opens. A thing that wants to stay stays, unless it is forced out.</summary>
    public void OpenHand(ForceDropObject forceDropObject, bool updateDependencies)
    {
        if (GetCurrentGrabbableEntity() is { } held)
        {
            bool isThing = held.GrabType == GrabbableEntity.GrabbableType.Object;
            if (isThing && _objectControllerIGrabbable.OrNull() is { } logic)
            {
                logic.OnGrabUp();
                if (forceDropObject != ForceDropObject.force && !logic.CanDropObject()) return;
            }
            if (_playerControllerNetworkPoint.Exists() && held.rigidbody.Exists()) ApplyHandControlledThrow(held.rigidbody);
            if (isThing && forceDropObject == ForceDropObject.force) held.objectController.OrNull()?.ResetGrab();
        }
        OnOpenHandAction?.Invoke();
        TryEndGrab();
        if (updateDependencies) ApplyOpenHandDependencies();
    }

    public void TryEndGrab()
    {
        if (_currentGrabbableEntity is not null) EndGrab();
    }

    /// <summary>Things call it too when they break or tear themselves loose, and some call it again while they are told.</summary>
    public void EndGrab()
    {
        if (_currentGrabbableEntity is not { } held) return;
        _lastGrabbableEntity = held;
        _currentGrabbableEntity = null;
        OnEndGrabAction?.Invoke();
        held.OrNull()?.Release();
        if (_grabJoint?.GetAttachedConnectedBody() is { } body) body.Wake();
        _grabJoint?.DetachConnectedBody();
        if (ShouldUseHandGrabIK(held)) ReleaseIK();

        var logic = _objectControllerIGrabbable.OrNull();
        _objectControllerIGrabbable = null;
        logic?.setIsGrabbed(false);

        if (held.GrabType == GrabbableEntity.GrabbableType.Body) EndEnemyGrab(held);
        else
        {
            held.TellReleased();
            CallEnableHandObjectCollider();
        }
        StopIgnoreCollisionWithEntity();
        held.TellDetached();
    }
}
