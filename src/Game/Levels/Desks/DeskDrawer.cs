namespace LastOrders;

/// <summary>A drawer that a hand pulls out: it knows whether it is open, and lets go of a hand that walks away with it.</summary>
public sealed class DeskDrawer : Component
{
    private const float OpensAt = 0.25f; // of its way

    /// <summary>From the drawer to the hand that holds it.</summary>
    public float maximumDistanceThreashold = 2.5f;

    /// <summary>Where it is when shut, and when it is as far out as it gets. They hang beside it.</summary>
    public required SceneObject startPoint, endPoint;

    public required DrawerTrigger drawerTrigger;

    private GrabbableEntity _grabbableEntity = null!;

    /// <summary>Opened or shut.</summary>
    public event Action<bool>? setDrawerStateDelegate;

    public bool isOpen { get; private set; }

    public bool CheckIfIsFarAway(EntityGrabber? entityGrabber) =>
        entityGrabber.OrNull() is { } hand && Vector3.Distance(hand.Object.Position, Object.Position) > maximumDistanceThreashold;

    public void CloseDrawer()
    {
        isOpen = false;
        setDrawerStateDelegate?.Invoke(false);
        Get<RigidBody>()!.Teleport(startPoint.Position, startPoint.Rotation);
    }

    protected override void OnStart() => _grabbableEntity = drawerTrigger.GetGrabbableEntity();

    protected override void OnFrame()
    {
        if (_grabbableEntity is { IsGrabbed: true } && _grabbableEntity.GetCurrentEntityGrabber() is { } hand && CheckIfIsFarAway(hand))
            hand.OpenHand(ForceDropObject.dontForce, true);
        float way = Vector3.Distance(Object.Position, startPoint.Position), whole = Vector3.Distance(endPoint.Position, startPoint.Position);
        if (way > OpensAt * whole == isOpen) return;
        isOpen = !isOpen;
        setDrawerStateDelegate?.Invoke(isOpen);
    }
}
