namespace LastOrders;

/// <summary>What an arm passes through on its way to a thing, and until it is back.</summary>
internal sealed class WayThrough(DeskHand hand, DesktopDevice desk)
{
    private const float InTheWay = 2.2f; // units round the last part of the way
    private const float Follows = 0.4f;  // seconds by which an arm may come after where it is meant to be

    private readonly List<Collider> passed = [];
    private readonly List<(Collider Own, Collider Other)> freed = [];
    private float left;

    /// <param name="reaches">The hand is on its way there or back.</param>
    public void Advance(float seconds, bool reaches)
    {
        left -= seconds;
        if (reaches) left = Follows;
        else if (left < 0 && passed.Count > 0) Close();
    }

    /// <summary>
    /// Through whatever is loose, through what the thing stands on, and through the thing itself: the arm would push it off its hook.
    /// </summary>
    /// <param name="place">Where it ends, in the play area.</param>
    /// <param name="isFriend">Who lies there may have others lying on him.</param>
    public void Open(Vector3 place, bool isFriend = false)
    {
        Close();
        var middle = desk.ToWorld(Vector3.Lerp(hand.Fist, place, 0.6f));
        uint loose = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.Scene);
        Physics.OverlapSphere(middle, InTheWay, passed, isFriend ? loose | Layers.Mask(Layers.EnemyRole) : loose);
        DesktopDevice.Pass(hand.Which, passed, true);
        if (Physics.Line(desk.ToWorld(desk.Head.Eye), desk.ToWorld(place), out var door, Layers.Mask(Layers.PropsLayer)))
            door.Object.GetAbove<SwingDoor>()?.Pull();
    }

    /// <summary>
    /// What lay on a table comes up through its top, if it has to: caught below, it would lift the table. Nor does it sweep its neighbours down;
    /// only a tray keeps what stands on it.
    /// </summary>
    public void Free(GrabbableEntity taken)
    {
        const float Furniture = 8; // kilograms
        if (taken.GrabType != GrabbableEntity.GrabbableType.Object) return;
        bool isTray = taken.Get<TrayLoad>() is not null;
        foreach (var body in passed.Where(static c => c.Exists()).Select(static c => c.Body).OfType<RigidBody>().Distinct().ToArray())
        {
            if ((body.Mass < Furniture && isTray) || body.Object.Root == taken.Object.Root) continue;
            foreach (var other in body.Object.GetAllBelow<Collider>())
                foreach (var own in taken.colliders)
                {
                    if (!own.Exists() || Physics.IsIgnored(own, other)) continue;
                    Physics.Ignore(own, other);
                    freed.Add((own, other));
                }
        }
    }

    public void Close()
    {
        foreach (var (own, other) in freed) if (own.Exists() && other.Exists()) Physics.Ignore(own, other, false);
        freed.Clear();
        if (hand.Held is { } held) passed.RemoveAll(c => held.colliders.Contains(c)); // until it is let go
        if (hand.Held?.Get<TrayLoad>() is { } load) passed.RemoveAll(load.Carries); // the fingers lie between the drinks
        if (passed.Count > 0) DesktopDevice.Pass(hand.Which, passed, false);
        passed.Clear();
    }

    /// <summary>And that of the other hand.</summary>
    public void CloseBoth()
    {
        Close();
        desk.OtherHand(hand).Through.Close();
    }
}
