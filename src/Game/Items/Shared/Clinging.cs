namespace LastOrders;

/// <summary>
/// Holds a thing to another one as it met it: it goes along, and comes off when a hand takes it or its ground is gone. Darts, notes,
/// glue and burrs all cling by this; whether they do is decided by whoever calls. Whichever peer sees it first tells the others to what,
/// and how; where two have seen different things, the host is right.
/// </summary>
public sealed class Clinging : EntityEventListener
{
    private const int Clings = -1;          // in place of a part's number: all of it
    private const float Announced = 0.1f;   // seconds until everybody knows of what was just made
    private const float Doubt = 1;          // second: by then the host has seen it, too
    private const float Patience = 15;      // real seconds for somebody whose body isn't there yet
    private const float Near = 0.4f, Reach = 6; // units

    private RigidBody? body;
    private Vector3 localPosition;
    private Quaternion localRotation;
    private float tellsAt = float.PositiveInfinity, doubtedAt = float.PositiveInfinity;
    private bool isWithHosts; // its ground isn't shared, and may fall elsewhere here
    private Routine? waiting;

    public SceneObject? Ground { get; private set; }
    public bool IsStuck => Ground is not null;

    /// <summary>Every peer finds its place by what it sticks to, so it needn't be told.</summary>
    public bool KnowsItsPlace => IsStuck && !isWithHosts;

    /// <summary>To this, whoever has seen it.</summary>
    public event Action<SceneObject>? Stuck;

    /// <summary>By a hand, or because its ground went away.</summary>
    public event Action? CameOff;

    protected override void OnCreated()
    {
        body = Get<RigidBody>();
        if (Get<GrabbableEntity>() is { } grip) grip.OnApplyGrab += LetGo; // everybody is told of the hand
        Enabled = IsStuck;
    }

    public void StickTo(SceneObject ground)
    {
        var seen = Seen(ground);
        var back = Quaternion.Conjugate(seen.Rotation);
        StickTo(ground, Vector3.Transform(Object.Position - seen.Position, back), back * Object.Rotation);
    }

    /// <param name="position">From the ground's place, as the ground is turned; its scale doesn't count.</param>
    public void StickTo(SceneObject ground, Vector3 position, Quaternion rotation)
    {
        Hold(ground, position, rotation);
        if (GameGlobeData.isNetwork) tellsAt = Time.Now + Announced;
    }

    /// <summary>As it looks from here: unless the host says so, too, it comes off again.</summary>
    public void SeemToStickTo(SceneObject ground)
    {
        StickTo(ground);
        (tellsAt, doubtedAt) = (float.PositiveInfinity, Time.Now + Doubt);
    }

    private void Hold(SceneObject ground, Vector3 position, Quaternion rotation)
    {
        (Ground, localPosition, localRotation, isWithHosts) = (ground, position, rotation, false);
        doubtedAt = float.PositiveInfinity;
        if (body.Exists()) (body.Velocity, body.AngularVelocity, body.IsKinematic) = (default, default, true);
        Layers.Put(Object, Layers.Darts);
        Enabled = true;
        Stuck?.Invoke(ground);
    }

    /// <summary>By itself; in company where the host says so.</summary>
    public void ComeOff()
    {
        if (IsStuck && Conduit.IsHost) Tell(null, sticks: false);
        LetGo();
    }

    private void LetGo()
    {
        waiting?.Stop();
        if (!IsStuck) return;
        Ground = null;
        Enabled = false;
        if (body.Exists()) body.IsKinematic = false;
        Layers.Put(Object, Layers.PropsLayer);
        CameOff?.Invoke();
    }

    protected override void OnLateFrame()
    {
        if (!Ground.Exists() || Seen(Ground) is not { IsActive: true } seen || Time.Now > doubtedAt)
        {
            ComeOff();
            return;
        }
        if (!isWithHosts) Object.SetPose(seen.Position + Vector3.Transform(localPosition, seen.Rotation), seen.Rotation * localRotation);
        if (Time.Now < tellsAt) return;
        tellsAt = float.PositiveInfinity;
        Tell(null, sticks: true);
    }

    /// <summary>The limbs of somebody who is half asleep stay where they were, while his picture nods and scratches its ear.</summary>
    private static SceneObject Seen(SceneObject ground) =>
        ground.Get<CWRigidBody>() is { ownerBipedal: { Object.IsActive: false, animator: { } picture } } ? picture.Bone(ground.Name) : ground;

    // ---- in company

    /// <summary>What hung there when the night began hangs there for a newcomer, too, also if somebody has taken it off since.</summary>
    protected internal override void Met(Connection newcomer) => Tell(newcomer, sticks: Ground.Exists());

    private void Tell(Connection? only, bool sticks)
    {
        if (entity is not { IsAttached: true }) return;
        var told = ItemTriggerOverlap.Create(entity);
        (told.id, told.enter, told.targetObjectRotation) = (Clings, sticks, Quaternion.Identity);
        if (sticks && Ground is { } ground)
        {
            var whole = ground.GetAbove<ConduitEntity>();
            (told.targetEntity, told.targetName) = (whole, whole is null ? "" : PathTo(ground, whole.Object));
            isWithHosts = whole is null && !Conduit.IsHost;
            (told.targetObjectPosition, told.targetObjectRotation) = (Seen(ground).Position, Seen(ground).Rotation);
        }
        (told.baseItemPosition, told.baseItemRotation) = (Object.Position, Object.Rotation);
        if (only is not null) told.TargetConnection = only;
        told.Send();
    }

    public override void OnEvent(ItemTriggerOverlap received)
    {
        if (received.IsFromSelf || received.id != Clings || IsStuck && !received.IsFromHost) return;
        if (!received.IsFromHost && Vector3.Distance(received.baseItemPosition, Object.Position) > Reach) return; // no friend has such arms
        if (!received.enter)
        {
            LetGo();
            return;
        }
        var (whole, path) = (received.targetEntity, received.targetName ?? "");
        var (at, turn) = (received.baseItemPosition, received.baseItemRotation);
        bool isHosts = received.IsFromHost;
        (Vector3 Position, Quaternion Rotation)? then = whole is null ? null : (received.targetObjectPosition, received.targetObjectRotation);
        waiting?.Stop();
        waiting = GameManager.instance.OrNull()?.Run(Follow());

        IEnumerator<Wait> Follow()
        {
            SceneObject? ground = null;
            if (!Find()) yield return ConduitUtils.Until(Find, Patience);
            if (ground is null || !this.Exists() || Get<GrabbableEntity>() is { IsGrabbed: true }) yield break;
            var (from, turned) = then ?? (ground.Position, ground.Rotation);
            if (!isHosts && Vector3.Distance(from, ground.Position) > Reach) yield break; // nor sticks it to somebody at the other end of the room
            var back = Quaternion.Conjugate(turned);
            Hold(ground, Vector3.Transform(at - from, back), back * turn);
            isWithHosts = whole is null && !Conduit.IsHost;
            if (isWithHosts) Object.SetPose(at, turn);

            bool Find() => (ground = whole is null ? WallAt(at) : whole.OrNull()?.Object is { } top ? Along(path, top) : null) is not null;
        }
    }

    /// <summary>The wall at a place: walls have no numbers by which peers could name them.</summary>
    private static SceneObject? WallAt(Vector3 place)
    {
        List<Collider> met = [];
        Physics.OverlapSphere(place, Near, met, Layers.Mask(Layers.Default, Layers.Scene));
        return met.MinBy(wall => Vector3.DistanceSquared(wall.ClosestPoint(place), place))?.Object ?? GameManager.instance.OrNull()?.Object;
    }

    /// <summary>Names from one to the other: his picture and his body both have a chest.</summary>
    private static string PathTo(SceneObject part, SceneObject whole)
    {
        List<string> names = [];
        for (var at = part; at != whole; at = at!.Parent) names.Add(at!.Name);
        names.Reverse();
        return string.Join('/', names);
    }

    private static SceneObject? Along(string path, SceneObject? from)
    {
        foreach (string name in path == "" ? [] : path.Split('/')) from = from?.Child(name);
        return from;
    }
}
