namespace LastOrders;

/// <summary>Nobody looks for the other one of a pair: its thumb is on the side of whichever hand takes it.</summary>
public sealed class FitsEitherHand : Component
{
    public required SceneObject left, right;

    protected override void OnCreated()
    {
        right.SetActive(true);
        var thing = Get<GrabbableEntity>()!;
        thing.OnGrabbedEntity += () =>
        {
            if (thing.GetLastEntityGrabber() is not { } hand) return;
            left.SetActive(hand.IsLeft);
            right.SetActive(!hand.IsLeft);
        };
    }
}
