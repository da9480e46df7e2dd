namespace LastOrders;

/// <summary>A surface whose picture runs over it.</summary>
public sealed class ScrollMaterialTexture : Component
{
    /// <summary>By itself, the first picture of this object.</summary>
    public MeshView? targetRenderer;

    /// <summary>The way it runs on the picture, and shares of the picture in a second.</summary>
    public Vector2 movementMask = Vector2.UnitX;
    public float movementVelocity = 1;

    private Vector2 offset;

    protected override void OnStart()
    {
        targetRenderer ??= Object.GetBelow<MeshView>();
        if (targetRenderer?.Mesh is not { } mesh) return;
        var still = mesh.Vertices.ToArray();
        targetRenderer.Enabled = false;
        targetRenderer.Object.Add(new LiveView(mesh, (corners, _) =>
        {
            for (int i = 0; i < corners.Length; i++) corners[i].Uv = still[i].Uv + offset;
        })
        { isLocal = true, CastsShadow = false, Around = targetRenderer.Bounds });
    }

    protected override void OnFrame()
    {
        offset += movementMask * (movementVelocity * Time.Delta);
        offset -= new Vector2(MathF.Floor(offset.X), MathF.Floor(offset.Y)); // the picture repeats itself
    }
}
