namespace LastOrders;

/// <summary>A button for the fist: pressed once, when a hand closes on it.</summary>
public sealed class HandPressComponent : ItemComponent
{
    public EventList onSinglePress = new();

    private readonly List<EntityGrabber> _entityGrabbers = [];
    private bool _alreadyPressed;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.GetAbove<EntityGrabber>() is { } hand && !_entityGrabbers.Contains(hand)) _entityGrabbers.Add(hand);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.GetAbove<EntityGrabber>() is { } hand) _entityGrabbers.Remove(hand);
    }

    protected override void OnFrame()
    {
        if (_alreadyPressed || !_entityGrabbers.Exists(static hand => hand.Exists() && hand.IsHandClosed)) return;
        _alreadyPressed = true;
        onSinglePress.Invoke();
    }
}
