namespace LastOrders;

/// <summary>What is near the hand, and how fast the hand moves.</summary>
public sealed partial class EntityGrabber
{
    /// <summary>How far a grab point may be beyond the touch radius.</summary>
    private const float ExtraReach = 3;

    public float touchRadius = 0.75f;

    /// <summary>Where it is set, the hand takes only what this allows, instead of whatever is nearest.</summary>
    public Predicate<SceneObject>? mayTake;

    private readonly List<SceneObject> _touchingObjects = [];
    private SceneObject? _touchedObject;
    private Vector3 _currentPos, _currentVelocity;

    /// <summary>Within the play area, so that walking adds nothing.</summary>
    public Vector3 GetCurrentCurrentVelocity() => _currentVelocity;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Body?.Object is { } thing && !_touchingObjects.Contains(thing)
            && thing.Children.Any(static c => c.Name.Contains(GrabbableEntity.GrabPointName))) _touchingObjects.Add(thing);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Body?.Object is { } thing) _touchingObjects.Remove(thing);
    }

    private void FindNearest()
    {
        _touchingObjects.RemoveAll(static t => !t.Exists() || !t.IsActive);
        _touchedObject = null;
        float best = touchRadius + ExtraReach;
        string name = IsLeft ? GrabbableEntity.GrabPointLeft : GrabbableEntity.GrabPointRight;
        foreach (var thing in _touchingObjects)
            foreach (var point in thing.Children)
            {
                if (mayTake?.Invoke(thing) == false || !point.Name.Contains(name)) continue;
                float distance = Vector3.Distance(Object.Position, point.Position);
                if (distance < best) (best, _touchedObject) = (distance, thing);
            }
    }

    private void MeasureVelocity()
    {
        if (playerBip.OrNull() is not { isPhoneVisible: false, isFallDown: false } || !CameraRigs.trackingBase.Exists()) return;
        var last = _currentPos;
        _currentPos = Object.Position - CameraRigs.trackingBase.Position;
        if (Time.Delta > 0) _currentVelocity = (_currentPos - last) / Time.Delta;
        if (_objectControllerIGrabbable.OrNull() is { } held) held.grabV = _currentVelocity;
    }
}
