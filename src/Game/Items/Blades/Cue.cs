namespace LastOrders;

/// <summary>A stick that also swings; at a ball on a table it is pushed, tip first.</summary>
public sealed class Cue : Component
{
    /// <summary>A guest's ball rolls on: until the host's does, it would be held back where it lay.</summary>
    protected override void OnContactBegin(Contact contact)
    {
        if (GameGlobeData.IsGuest && Object.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber() is { playerBip.isNetworked: false })
            contact.OtherBody?.Object.Get<ObjectNetwork>()?.LeaveAlone();
    }
}
