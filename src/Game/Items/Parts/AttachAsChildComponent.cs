namespace LastOrders;

/// <summary>Hangs the item on whatever the event is about, for as long as it is on.</summary>
public sealed class AttachAsChildComponent : ItemComponent
{
    /// <summary>Its own place comes to lie on the target's.</summary>
    public bool snapToTransform;

    /// <summary>Raised with what it hangs on.</summary>
    public ActivationEventType? eventToCall;

    private Clinging? hold;

    public override void ActivateComponent(object? target)
    {
        if (Objects(target) is not [var ground, ..] || !ground.Exists()) return;
        var thing = baseItem!.Object;
        baseItem.grabbableEntity?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);
        if (snapToTransform)
        {
            ZUPUtils.GetBaseItemSnappingPosition(ground, thing, Object, out var position, out var rotation);
            thing.SetPose(position, rotation);
        }
        hold ??= thing.Add(new Clinging());
        hold.StickTo(ground);
        if (eventToCall is { } type) Raise(type, new[] { ground });
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        hold?.ComeOff();
        base.DeactivateComponent(fromNetwork);
    }
}
