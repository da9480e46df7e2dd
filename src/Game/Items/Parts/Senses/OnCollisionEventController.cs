namespace LastOrders;

/// <summary>Whoever touches this sets a whole group of items going.</summary>
public sealed class OnCollisionEventController : Component
{
    /// <summary>Of the group's controller.</summary>
    public int id;

    public uint layerMask = Layers.Mask(Layers.PropsLayer);

    protected override void OnContactBegin(Contact contact) => Tell(contact, onBegin: true);
    protected override void OnContactEnd(Contact contact) => Tell(contact, onBegin: false);

    private void Tell(Contact contact, bool onBegin)
    {
        if (ZUPUtils.InLayerMask(contact.OtherObject, layerMask)) GameManager.instance.OrNull()?.SendEventToController(id, onBegin);
    }
}
