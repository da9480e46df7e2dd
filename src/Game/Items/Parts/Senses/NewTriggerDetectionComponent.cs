using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Notices what comes into the trigger on its own object, and what leaves it.</summary>
public sealed class NewTriggerDetectionComponent : ItemComponent
{
    [Flags] public enum DetectionType { None = 0, Enter = 1, Exit = 2 }

    public DetectionType detectionType = DetectionType.Enter | DetectionType.Exit;
    public ActivationEventType onCollisionTriggerEnter = OnCollisionTriggerEnter, onCollisionTriggerExit = OnCollisionTriggerExit;

    /// <summary>So many are followed at once, and so many noticed in its whole life; 0 for ever.</summary>
    public int collidersSize = 1, maxActivations = 1;

    /// <summary>Raised as well when it has noticed the last.</summary>
    public ActivationEventType? customActivationEventTypeOnEnter;

    /// <summary>Other triggers count, too.</summary>
    public bool intersectWithTriggers;

    /// <summary>A mask; 0 lets everything in.</summary>
    public uint layers;

    /// <summary>Only what has one of these tags, or, with <see cref="ignoreTag"/>, only what has none.</summary>
    public string[] tags = [];
    public bool ignoreTag;

    public ItemComponentTargetFilter? filter;

    /// <summary>Not what hangs on the same thing; only what a hand can take, or only what none can; only what moves.</summary>
    public bool ignoreSameRoot = true, onlyGrabbableEntities, ignoreGrabbableEntities, useOnlyRigidBodyCollsion;

    /// <summary>Tells the other peers, who then notice the same.</summary>
    public bool sendNetworkEvents;

    /// <summary>Where nobody sees the item, nothing happens.</summary>
    public bool requireVisibilityForLocalActivation;

    private readonly List<Collider> _intersectingColliders = [];
    private int _currentActivations;
    private Collider? own;

    public bool HasActivationsLeft => maxActivations == 0 || _currentActivations < maxActivations;

    protected override void OnCreated()
    {
        own = Get<Collider>();
        base.OnCreated();
        if (own is not null) own.Enabled = isActivated;
        if (sendNetworkEvents && baseItem?.itemNetwork is { } network) network.onOverlapFromNetwork += Replay;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork) return;
        if (!HasActivationsLeft)
        {
            Enabled = false;
            return;
        }
        if (own is not null) own.Enabled = true;
        base.ActivateComponent(false);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        if (own is not null) own.Enabled = false;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!isActivated || !HasActivationsLeft || _intersectingColliders.Count >= collidersSize || !Accepts(other)) return;
        _intersectingColliders.Add(other);
        if (!detectionType.HasFlag(DetectionType.Enter)) return;
        Notice(other.Object, fromNetwork: false);
        _currentActivations++;
        if (HasActivationsLeft) return;
        Raise(OnTriggerActivationsEnd);
        if (customActivationEventTypeOnEnter is { } last) Raise(last);
        DeactivateComponent();
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (_intersectingColliders.Remove(other) && HasActivationsLeft && detectionType.HasFlag(DetectionType.Exit))
            Raise(onCollisionTriggerExit, new[] { other.Object });
    }

    private void Notice(SceneObject thing, bool fromNetwork)
    {
        if (!fromNetwork && requireVisibilityForLocalActivation && baseItem?.CameraBehaviour is { IsVisible: false }) return;
        if (own is not null && baseItem is not null)
            baseItem.TriggerDetection = (own.Bounds.Center, own is SphereCollider ball ? ball.Radius * Object.Scale.X : null);
        if (!fromNetwork && sendNetworkEvents) SendOverlap(thing, onEnter: true);
        Raise(onCollisionTriggerEnter, new[] { thing });
    }

    private void Replay(ItemOverlap told)
    {
        if (told.Id != localID) return;
        baseItem!.LastOverlap = told;
        if (told.Target.Exists()) Notice(told.Target, fromNetwork: true);
    }

    private bool Accepts(Collider other)
    {
        var thing = other.Object;
        if ((other.IsTrigger && !intersectWithTriggers) || (layers != 0 && !ZUPUtils.InLayerMask(thing, layers))) return false;
        if (useOnlyRigidBodyCollsion && other.Body is null) return false;
        if (ignoreSameRoot && thing.Root == Object.Root) return false;
        bool isGrabbable = other.Body?.Get<GrabbableEntity>() is not null;
        if (isGrabbable ? ignoreGrabbableEntities : onlyGrabbableEntities) return false;
        if (tags.Length > 0) return tags.Contains(thing.Tag) != ignoreTag;
        return filter is null || filter.FilterTarget(thing) is not null;
    }
}
