namespace LastOrders;

/// <summary>In here, an open hand shows something of its own.</summary>
public sealed class HandGestureArea : Component
{
    public HandGestures handGesture = HandGestures.Finger;
    public int layerValue = Layers.Hands;

    private readonly List<SceneObject> hands = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != layerValue) return;
        if (!hands.Contains(other.Object)) hands.Add(other.Object);
        Ask(other.Object, handGesture);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (hands.Remove(other.Object)) Ask(other.Object, HandGestures.None);
    }

    protected override void OnDisabled()
    {
        foreach (var hand in hands)
            if (hand.Exists()) Ask(hand, HandGestures.None);
    }

    private static void Ask(SceneObject hand, HandGestures gesture) => hand.Get<EntityGrabber>()?.SetOpenHandGesture(gesture);
}
