namespace LastOrders;

/// <summary>Hangs the item on whatever the event is about, for as long as it is on.</summary>
public sealed class AttachAsChildComponent : ItemComponent
{
    /// <summary>Its own place comes to lie on the target's.</summary>
    public bool snapToTransform;

    /// <summary>Raised with what it hangs on.</summary>
    public ActivationEventType? eventToCall;

    private bool isAttached;

    private SceneObject Thing => baseItem!.Object;

    public override void ActivateComponent(object? target)
    {
        if (Objects(target) is not [var ground, ..] || !ground.Exists()) return;
        if (snapToTransform)
        {
            ZUPUtils.GetBaseItemSnappingPosition(ground, Thing, Object, out var position, out var rotation);
            Thing.SetPose(position, rotation);
        }
        if (rb.OrNull() is { } body) body.IsKinematic = true;
        Thing.SetParent(ground);
        isAttached = true;
        if (eventToCall is { } type) Raise(type, new[] { ground });
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (!isAttached) return;
        isAttached = false;
        Thing.SetParent(null);
        if (rb.OrNull() is { } body) body.IsKinematic = false;
        base.DeactivateComponent(fromNetwork);
    }
}
