namespace LastOrders;

/// <summary>Keeps something where a ray ends: the red dot of a pointer.</summary>
public sealed class PositionOnRaycastComponent : ItemComponent
{
    public SceneObject? TransformToMove, raycastOrigin;
    public float maxDistance;
    public uint layerMask = Physics.AllLayers;

    protected override void OnFrame()
    {
        var from = raycastOrigin.OrNull() ?? Object;
        if (TransformToMove.Exists() && Physics.Ray(from.Position, from.Forward, maxDistance, out var hit, layerMask)) TransformToMove.Position = hit.Point;
    }
}
