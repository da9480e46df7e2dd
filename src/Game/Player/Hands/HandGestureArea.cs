namespace LastOrders;

/// <summary>An open hand in here shows something else than elsewhere: round a button it points.</summary>
[Heeds(Layers.Hands)]
public sealed class HandGestureArea : Component
{
    public HandGestures handGesture = HandGestures.Finger;

    private readonly List<EntityGrabber> hands = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<EntityGrabber>() is not { } hand || hands.Contains(hand)) return;
        hands.Add(hand);
        hand.SetOpenHandGesture(handGesture);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.Get<EntityGrabber>() is { } hand && hands.Remove(hand)) hand.SetOpenHandGesture(EntityGrabber.DefaultOpenHandGestures);
    }

    protected override void OnDisabled()
    {
        foreach (var hand in hands) if (hand.Exists()) hand.SetOpenHandGesture(EntityGrabber.DefaultOpenHandGestures);
        hands.Clear();
    }
}
