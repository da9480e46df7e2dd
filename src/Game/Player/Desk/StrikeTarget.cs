namespace LastOrders;

/// <summary>A thing that is there to be struck: at a desk, blows find it as they find heads.</summary>
public sealed class StrikeTarget : Component
{
    private static readonly List<StrikeTarget> known = [];

    static StrikeTarget() => World.OnFresh(known.Clear);

    public float radius = 0.36f;

    /// <summary>Seen from its object.</summary>
    public Vector3 middle;

    /// <summary>A cue is pushed at it, and not swung.</summary>
    public bool isCued;

    /// <summary>All in the world that are switched on.</summary>
    public static Listed<StrikeTarget> Known => new(known);

    public Vector3 Center => Object.ToWorld(middle);

    protected override void OnEnabled() => known.Add(this);
    protected override void OnDisabled() => known.Remove(this);
}

/// <summary>What a blow is for: a part of somebody's body, a thing that is there to be struck, or a place on a pane.</summary>
internal readonly record struct BlowAim(CWRigidBody? Part, StrikeTarget? Mark = null, StaticDestructibleObject? Pane = null, Vector3 Place = default)
{
    public bool Exists => Part.Exists() || Mark.Exists() || Pane.Exists();
    public Vector3 Center => Part.Exists() ? Part.Object.Get<Collider>()?.Bounds.Center ?? Part.Object.Position : Mark.OrNull()?.Center ?? Place;
    public Bipedal? Victim => Part.OrNull()?.ownerBipedal.OrNull();
}
