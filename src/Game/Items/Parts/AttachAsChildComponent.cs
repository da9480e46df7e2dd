namespace LastOrders;

/// <summary>Hangs the item on whatever the event is about, for as long as it is on.</summary>
public sealed class AttachAsChildComponent : ItemComponent
{
    /// <summary>
    /// First the item is moved to where the target is: turned as it was, or else as in a socket, so that the part this is on lies on the target.
    /// </summary>
    public bool snapToTransform, snapAsSocket;

    /// <summary>Raised with what it hangs on.</summary>
    public ActivationEventType? eventToCall;

    private Clinging? hold;

    /// <summary>From the beginning: whoever hasn't seen it stick is told by a friend's.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        if (baseItem is { Object: var thing }) hold = thing.Get<Clinging>() ?? thing.Add(new Clinging());
    }

    public override void ActivateComponent(object? target)
    {
        if (Objects(target) is not [var ground, ..] || !ground.Exists()) return;
        var thing = baseItem!.Object;
        baseItem.grabbableEntity?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);
        if (snapToTransform)
        {
            var (position, rotation) = (ground.Position, thing.Rotation);
            if (snapAsSocket) ZUPUtils.GetBaseItemSnappingPosition(ground, thing, Object, out position, out rotation);
            thing.SetPose(position, rotation);
        }
        hold!.StickTo(ground);
        if (eventToCall is { } type) Raise(type, new[] { ground });
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        hold?.ComeOff();
        base.DeactivateComponent(fromNetwork);
    }
}
