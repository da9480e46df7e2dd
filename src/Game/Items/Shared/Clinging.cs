namespace LastOrders;

/// <summary>
/// Holds a thing to another one as it met it: it goes along, and comes off when a hand takes it or its ground is gone. Darts, notes,
/// glue and burrs all cling by this; whether they do is decided by whoever calls.
/// </summary>
public sealed class Clinging : Component
{
    private RigidBody? body;
    private Vector3 localPosition;
    private Quaternion localRotation;

    public SceneObject? Ground { get; private set; }
    public bool IsStuck => Ground is not null;

    /// <summary>By a hand, or because its ground went away.</summary>
    public event Action? CameOff;

    protected override void OnCreated()
    {
        body = Get<RigidBody>();
        if (Get<GrabbableEntity>() is { } grip) grip.OnApplyGrab += ComeOff;
        Enabled = IsStuck;
    }

    public void StickTo(SceneObject ground)
    {
        var back = Quaternion.Conjugate(ground.Rotation);
        StickTo(ground, Vector3.Transform(Object.Position - ground.Position, back), back * Object.Rotation);
    }

    /// <param name="position">From the ground's place, as the ground is turned; its scale doesn't count.</param>
    public void StickTo(SceneObject ground, Vector3 position, Quaternion rotation)
    {
        (Ground, localPosition, localRotation) = (ground, position, rotation);
        if (body.Exists()) (body.Velocity, body.AngularVelocity, body.IsKinematic) = (default, default, true);
        SetLayer(Layers.Darts);
        Enabled = true;
    }

    public void ComeOff()
    {
        if (!IsStuck) return;
        Ground = null;
        Enabled = false;
        if (body.Exists()) body.IsKinematic = false;
        SetLayer(Layers.PropsLayer);
        CameOff?.Invoke();
    }

    protected override void OnLateFrame()
    {
        if (Ground.Exists() && Ground.IsActive) Object.SetPose(Ground.Position + Vector3.Transform(localPosition, Ground.Rotation), Ground.Rotation * localRotation);
        else ComeOff();
    }

    private void SetLayer(int layer)
    {
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Object.Layer = layer;
        Object.Layer = layer;
    }
}
