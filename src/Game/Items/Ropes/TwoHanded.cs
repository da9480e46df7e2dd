namespace LastOrders;

/// <summary>A thing with a second place to hold: the end of a lash, a pouch, the other cuff. It is a thing of its own, and the free hand takes it.</summary>
public class TwoHanded : objectController
{
    public GrabbableEntity? other;

    public override GrabbableEntity? OtherGrip => other is { IsGrabbed: false } free && free.Exists() ? free : null;

    public override void DeleteItem()
    {
        base.DeleteItem();
        other.OrNull()?.Object.Destroy();
    }
}
