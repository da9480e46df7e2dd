namespace LastOrders;

/// <summary>The joint by which somebody holds a player, and how he lets go.</summary>
public sealed class PlayerCharacterDrag : Component
{
    /// <summary>The segment that is held.</summary>
    public SceneObject? GrabObject;

    public SpringJoint? grabJoint;
    public bool isGrab;

    public void startDrag() => isGrab = true;

    public void endDrag()
    {
        isGrab = false;
        if (!grabJoint.Exists() || !GrabObject.Exists()) return;
        if (GrabObject.Get<CWRigidBody>()?.AFParent is Character { ownerObject: { } owner }) owner.Get<PlayerBip>()?.setIsDragging(false);
        grabJoint.Destroy();
        (grabJoint, GrabObject) = (null, null);
    }
}
