namespace LastOrders;

/// <summary>Looks along a ray while it is on, and tells when something comes into it or leaves it.</summary>
public sealed class RaycastComponent : ItemComponent
{
    /// <summary>It looks along this object's forward axis; unset, its own.</summary>
    public SceneObject? origin;

    public float maxDistance;
    public uint layerMask = Physics.AllLayers;
    public bool triggers;

    /// <summary>Only what never moves counts.</summary>
    public bool ignoreRigidBodyObjects;

    public EventList onHitBegin = new(), onHitEnd = new();

    public RayHit hit { get; private set; }

    public bool IsHitting
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            (value ? onHitBegin : onHitEnd).Invoke();
        }
    }

    protected override void OnFrame() => CastRay();

    public void CastRay()
    {
        var from = origin.OrNull() ?? Object;
        bool met = Physics.Ray(from.Position, from.Forward, maxDistance, out var found, layerMask, triggers);
        hit = found;
        IsHitting = met && !(ignoreRigidBodyObjects && found.Collider.Body is not null);
    }
}
