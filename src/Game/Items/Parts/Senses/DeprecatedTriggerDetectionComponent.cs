using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>
/// Feels in a ball or a box around itself, in every step, for a few things at a time. It needs no collider; where there is one, take
/// <see cref="NewTriggerDetectionComponent"/>, which costs nothing while nothing comes.
/// </summary>
public sealed class DeprecatedTriggerDetectionComponent : ItemComponent
{
    private const int MostAtOnce = 5;

    public float triggerRadius = 1;

    /// <summary>Full size of a box along the world's axes; unset, it is a ball.</summary>
    public Vector3? triggerSize;

    public uint collisionMask;
    public string tagToIgnore = "";

    /// <summary>m/s; what has no body is never too slow.</summary>
    public float minimumVelocityToDetect;

    /// <summary>So many may be inside together; then it is blocked until all, or enough of them, have left.</summary>
    public int maxTriggerOverlaps = 1;
    public bool waitUntilNoOverlapsForReset = true;

    /// <summary>In its whole life; 0 for ever.</summary>
    public int maxActivations;

    /// <summary>Seconds after each in which it feels nothing.</summary>
    public float timeBetweenTriggerDetections;

    private readonly List<Collider> found = [];
    private readonly HashSet<SceneObject> here = [], inside = [];
    private readonly SceneObject[] passed = new SceneObject[1];
    private int detections;
    private float deadUntil;
    private bool isBlocked;

    public bool HasActivationsLeft => maxActivations == 0 || detections < maxActivations;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork) return;    // each peer feels for itself
        if (HasActivationsLeft) base.ActivateComponent(false);
        else Enabled = false;
    }

    protected override void OnStep()
    {
        if (!HasActivationsLeft || Time.Now < deadUntil) return;
        if (baseItem is not null) baseItem.TriggerDetection = (Object.Position, triggerSize is null ? triggerRadius : null);
        found.Clear();
        if (triggerSize is { } size) Physics.OverlapBox(Object.Position, size / 2, Quaternion.Identity, found, collisionMask);
        else Physics.OverlapSphere(Object.Position, triggerRadius, found, collisionMask);
        here.Clear();
        foreach (var collider in found.Take(MostAtOnce))
            if (!IsIgnored(collider)) here.Add(collider.Object);
        if (isBlocked) isBlocked = waitUntilNoOverlapsForReset ? found.Count > 0 : found.Count >= maxTriggerOverlaps;
        if (isBlocked) return;
        Enter();
        if (inside.RemoveWhere(o => !here.Contains(o)) > 0 && inside.Count == 0) Raise(OnCollisionTriggerExit);
        isBlocked = inside.Count >= maxTriggerOverlaps;
    }

    private void Enter()
    {
        foreach (var thing in here)
        {
            if (inside.Count >= maxTriggerOverlaps || !HasActivationsLeft) return;
            if (!inside.Add(thing)) continue;
            detections++;
            deadUntil = Time.Now + timeBetweenTriggerDetections;
            passed[0] = thing;
            Raise(OnCollisionTriggerEnter, passed);
            if (HasActivationsLeft) continue;
            Raise(OnTriggerActivationsEnd);
            DeactivateComponent();
        }
    }

    private bool IsIgnored(Collider collider) =>
        collider.Object == Object || collider.Object == Object.Parent || (tagToIgnore != "" && collider.Object.Tag == tagToIgnore)
        || collider.Body?.Velocity.Length() < minimumVelocityToDetect;
}
