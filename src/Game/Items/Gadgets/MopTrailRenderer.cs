namespace LastOrders;

/// <summary>Leaves the floor wet behind it, as long as its head is near enough.</summary>
public sealed class MopTrailRenderer : ItemComponent
{
    private const float Piece = 0.35f, Width = 0.85f, Seconds = 40;

    /// <summary>Of its head, which looks for the floor below.</summary>
    public required SceneObject mopPosition;
    public float raycastDistance = 1;

    /// <summary>Also where it isn't the floor.</summary>
    public bool ignoreGroundTag;
    public uint collisionLayers = Layers.Mask(Layers.Scene);
    public SoundEffectComponent? _soundEffect;
    public Vector4 wet = new(0.05f, 0.06f, 0.08f, 0.4f);

    private Vector3? last;

    public override void DeactivateComponent(bool fromNetwork)
    {
        EndStroke();
        base.DeactivateComponent(fromNetwork);
    }

    protected override void OnFrame()
    {
        if (isActivated && Physics.Ray(mopPosition.Position, -Vector3.UnitY, raycastDistance, out var hit, collisionLayers) && (ignoreGroundTag || hit.Collider.Object.Tag == "ground")) Draw(hit);
        else EndStroke();
    }

    private void Draw(RayHit hit)
    {
        last ??= hit.Point;
        if (Vector3.Distance(last.Value, hit.Point) < Piece) return;
        Paint.On(hit.Collider, Decal.Line(last.Value, hit.Point, hit.Normal, Width, wet, Seconds));
        last = hit.Point;
        _soundEffect?.ActivateComponent();
    }

    private void EndStroke()
    {
        if (last is null) return;
        last = null;
        _soundEffect?.DeactivateComponent();
    }
}
