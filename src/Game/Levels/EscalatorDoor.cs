namespace LastOrders;

/// <summary>Opens for whoever of one layer stands before it, and shuts behind the last of them.</summary>
public sealed class EscalatorDoor : Component
{
    public int _interactionLayer = Layers.PlayerRole;
    public ElevatorDoors? _animator;

    private readonly List<SceneObject> before = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer == _interactionLayer && !before.Contains(other.Object)) before.Add(other.Object);
    }

    protected override void OnTriggerExit(Collider other) => before.Remove(other.Object);

    /// <summary>Those who are taken out of the world leave without a step.</summary>
    protected override void OnFrame()
    {
        before.RemoveAll(static body => !body.Exists() || !body.IsActive);
        if (_animator.OrNull() is { } doors) doors.transitioning = before.Count > 0;
    }
}
