namespace LastOrders;

/// <summary>
/// The inside of a drawer. What lies in it when the place opens rides along, and can be taken while the drawer is open; from then on it
/// is a thing like any other.
/// </summary>
public sealed class DrawerTrigger : Component
{
    public required DeskDrawer deskDrawer;
    public required GrabbableEntity grabbableEntity;

    /// <summary>Marks the inside.</summary>
    public required Collider attachItemsBounds;

    private const float Longest = 2.5f, Between = 0.5f; // units that a drawer can be out; seconds

    private float nextLook;

    /// <summary>What lies in it, and where.</summary>
    private readonly Dictionary<GrabbableEntity, Vector3> places = [];
    private bool _initialized;
    private int carried;

    public IReadOnlyCollection<GrabbableEntity> drawerItems => places.Keys;

    public GrabbableEntity GetGrabbableEntity() => grabbableEntity;

    protected override void OnCreated() => deskDrawer.setDrawerStateDelegate += OnSetDrawerState;

    protected override void OnStart()
    {
        if (deskDrawer.Get<ConduitEntity>() is { } shared) shared.UpdateRate = 1; // everybody sees at once how far it is out
        Init();
    }

    /// <summary>Switched off, the drawer doesn't notice any more what is taken out of it.</summary>
    protected override void OnDisabled()
    {
        foreach (var item in places.Keys)
            if (item.Exists()) item.OnGrabbedEntity -= LeaveDrawer;
    }

    /// <summary>Only the first time.</summary>
    public void Init()
    {
        if (_initialized) return;
        _initialized = true;
        Run(Gather());
    }

    private IEnumerator<Wait> Gather()
    {
        List<Collider> found = [];
        var inside = attachItemsBounds.Bounds;
        Physics.OverlapBox(inside.Center, inside.Size / 2, Quaternion.Identity, found);
        foreach (var item in found.Select(static part => part.Object.GetAbove<GrabbableEntity>()).Distinct())
            if (item is { GrabType: GrabbableEntity.GrabbableType.Object } && item != grabbableEntity && item.Get<DeskDrawer>() is null
                && HasMiddleIn(inside, item)) StickToDrawer(item);
        if (Conduit.IsGuest) yield break; // how far it is out, the host says
        yield return Wait.Frame;
        deskDrawer.CloseDrawer();
    }

    /// <summary>Only things whose middle is inside count: those on the counter above may reach in.</summary>
    private static bool HasMiddleIn(Bounds inside, GrabbableEntity item)
    {
        var whole = item.GetPhysicalColliders().Select(static part => part.Bounds)
            .Aggregate(static (one, other) => one.Including(other.Min).Including(other.Max));
        return inside.Contains(whole.Center);
    }

    public void StickToDrawer(GrabbableEntity item)
    {
        if (places.ContainsKey(item)) return;
        item.SetRigidbodyIsKinematic(true);
        item.Object.SetParent(Object);
        places[item] = item.Object.LocalPosition;
        if (item.Get<ObjectNetwork>() is { } shared) shared.isPart = true;
        ActivateGrab(false);
        SetShouldIgnoreCollider(item.colliders, true);
        item.OnGrabbedEntity += LeaveDrawer;
    }

    /// <summary>Whether what lies in it can be taken.</summary>
    public void ActivateGrab(bool value)
    {
        foreach (var item in places.Keys)
            if (item.Exists()) item.isGrabbable = value;
    }

    public void OnSetDrawerState(bool isOpen) => ActivateGrab(isOpen);

    public void SetShouldIgnoreCollider(IEnumerable<Collider> toIgnoreCol, bool ignore)
    {
        foreach (var (board, part) in from board in grabbableEntity.GetPhysicalColliders() from part in toIgnoreCol where part.Exists() select (board, part))
            Physics.Ignore(board, part, ignore);
    }

    private void LeaveDrawer()
    {
        foreach (var item in places.Keys.ToArray())
        {
            if (item is not { IsGrabbed: true } && item.GetCurrentEntityGrabber() is null && !IsGone(item)) continue;
            places.Remove(item);
            item.isGrabbable = true;
            item.Object.SetParent(null);
            item.SetRigidbodyIsKinematic(false);
            SetShouldIgnoreCollider(item.colliders, false);
            if (item.Get<ObjectNetwork>() is { } shared) shared.isPart = false;
            item.OnGrabbedEntity -= LeaveDrawer;
        }
    }

    /// <summary>Somebody took it before this player came: his host has it somewhere else.</summary>
    private static bool IsGone(GrabbableEntity item) =>
        item.OrNull()?.Get<ObjectNetwork>()?.PlaceAtTheHosts is { } place && Vector3.Distance(place, item.Object.Position) > Longest;

    /// <summary>Bodies that are held still don't notice that what they lie in has moved.</summary>
    protected override void OnStep()
    {
        if (Conduit.IsGuest && Time.Now >= nextLook)
        {
            nextLook = Time.Now + Between;
            if (places.Keys.Any(IsGone)) LeaveDrawer();
        }
        if (carried == Object.PoseVersion) return;
        carried = Object.PoseVersion;
        foreach (var (item, place) in places)
            if (item.Exists()) item.Object.LocalPosition = place;
    }
}
