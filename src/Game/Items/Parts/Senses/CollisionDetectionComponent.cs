/*
 * Turns physical contacts into item events. Contacts from the local simulation and overlaps
 * reported over the network both end in Meet, which filters them, raises the events and, for local
 * ones only, sends them on. Bodies already counted are remembered in rigidbodyIgnoreList.
 */
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Tells when the item touches something, and when it lets go of it.</summary>
public sealed class CollisionDetectionComponent : ItemComponent
{
    /// <summary>A mask; 0 lets everything count.</summary>
    public uint collisionLayers;

    public string[] tags = [];
    public bool ignoreTag;
    public ItemComponentTargetFilter? targetingFilter;

    /// <summary>m/s, of the item or of what it meets.</summary>
    public float minimumCollisionVelocity;
    public float maximumCollisionVelocity = float.PositiveInfinity;
    public bool useVelocityOfColliderAgent;

    /// <summary>Everybody counts once.</summary>
    public bool onlyActivateOncePerRigidbody;

    public ActivationEventType? customActivationEventTypeOnEnter;
    public bool sendNetworkEvents;
    public EventList CallOnCollision = new();

    private readonly HashSet<RigidBody> rigidbodyIgnoreList = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        if (sendNetworkEvents && baseItem?.itemNetwork is { } network) network.onOverlapFromNetwork += Replay;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (baseItem is not null) baseItem.EnableInteractionWithEnemies = true;
    }

    protected override void OnContactBegin(Contact contact)
    {
        // Something without a body gives -1, which fails even a minimum of 0; an item without a
        // body of its own counts as resting, at 0, and passes that.
        float speed = useVelocityOfColliderAgent ? contact.OtherBody?.VelocityBeforeStep.Length() ?? -1 : rb.OrNull()?.VelocityBeforeStep.Length() ?? 0;
        if (speed >= minimumCollisionVelocity && speed <= maximumCollisionVelocity) Meet(contact.OtherObject, contact.OtherBody, OnCollisionEnter, false);
    }

    /// <summary>
    /// Partings aren't tested for speed.
    /// </summary>
    protected override void OnContactEnd(Contact contact) => Meet(contact.OtherObject, contact.OtherBody, OnCollisionExit, false);

    /// <summary>
    /// Speed isn't tested here, but the filters in Meet still apply. Passing true keeps the report
    /// from being sent out again.
    /// </summary>
    private void Replay(ItemOverlap told)
    {
        if (told.Id == localID && told.Target.Exists()) Meet(told.Target, told.Target.Get<RigidBody>(), told.Enter ? OnCollisionEnter : OnCollisionExit, true);
    }

    private void Meet(SceneObject other, RigidBody? body, ActivationEventType what, bool fromNetwork)
    {
        if (!isActivated || other.Root == Object.Root) return;
        if (body is not null && rigidbodyIgnoreList.Contains(body)) return;
        if (collisionLayers != 0 && !ZUPUtils.InLayerMask(other, collisionLayers)) return;
        // With "Glass" listed and ignoreTag off, only glass passes; with it on, everything but
        // glass does. An empty list lets every tag through.
        if (tags.Length > 0 && tags.Contains(other.Tag) == ignoreTag) return;
        if (targetingFilter is not null && targetingFilter.FilterTarget(other) is null) return;

        // Runs for beginnings and partings alike, before the item's events.
        CallOnCollision.Invoke();
        SceneObject[] about = [other];
        if (what == OnCollisionEnter && customActivationEventTypeOnEnter is { } custom) Raise(custom, about);
        // From here on this body's partings are dropped too, by the check above. Things without a
        // body count each time.
        if (onlyActivateOncePerRigidbody && body is not null) rigidbodyIgnoreList.Add(body);
        Raise(what, about);
        if (sendNetworkEvents && !fromNetwork) SendOverlap(other, what == OnCollisionEnter);
    }
}
