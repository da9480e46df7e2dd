namespace LastOrders;

/// <summary>A desk is solid all through; its drawers, which hang below this object, slide in it as if it were hollow.</summary>
public sealed class DeskIgnoreDrawerColliders : Component
{
    protected override void OnStart()
    {
        List<Collider> desk = [];
        foreach (var drawer in Object.GetAllBelow<DeskDrawer>())
            foreach (var board in drawer.Object.GetAllBelow<Collider>())
            {
                Physics.Near(board.Bounds, desk, Layers.Mask(Layers.Scene));
                foreach (var part in desk) Physics.Ignore(board, part);
            }
    }
}
