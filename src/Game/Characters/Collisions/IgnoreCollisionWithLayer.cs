namespace LastOrders;

/// <summary>After the first touch a collider passes through whatever carries one of some tags.</summary>
public sealed class IgnoreCollisionWithLayer : Component
{
    public List<string> ignoreTags = [];
    public Collider? bodyCollider;

    protected override void OnCreated() => bodyCollider ??= Get<Collider>();

    protected override void OnContactBegin(Contact contact) =>
        Physics.Ignore(bodyCollider!, contact.Other, ignoreTags.Contains(contact.Other.Object.Tag));
}
