namespace LastOrders;

/// <summary>Stays for good where it first touches something of certain layers.</summary>
public sealed class KinematicOnLayerCollisionComponent : ItemComponent
{
    public uint layerMask = Layers.Mask(Layers.Scene);

    protected override void OnContactBegin(Contact contact)
    {
        if (isActivated && ZUPUtils.InLayerMask(contact.OtherObject, layerMask) && baseItem?.mainRigidBody.OrNull() is { } body) body.IsKinematic = true;
    }
}
