namespace LastOrders;

/// <summary>Nobody looks for the other one of a pair: its thumb is on the side of whichever hand takes it.</summary>
public sealed class FitsEitherHand : Component
{
    /// <summary>None without a model.</summary>
    public required SceneObject? left, right;

    protected override void OnCreated()
    {
        if (left is null || right is null) return;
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
