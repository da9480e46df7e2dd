namespace LastOrders;

/// <summary>Draws on whatever its tip is led over while a hand holds it: walls, tables, foreheads.</summary>
public sealed class Pencil : Component
{
    private const float Shortest = 0.03f, Longest = 0.6f; // of a stroke; after a jump it begins anew
    private const float Behind = 0.25f, Ahead = 0.12f; // of the tip, where a surface counts as touched
    private const float Width = 0.035f, Seconds = 240;

    public Vector4 colour = new(0.02f, 0.018f, 0.025f, 0.95f);

    private objectController controller = null!;
    private SceneObject tip = null!;
    private Collider? ground;
    private Vector3 last; // as the ground sees it: people walk about with half a line

    protected override void OnCreated()
    {
        controller = Get<objectController>()!;
        tip = Object.Below("marker.tip") ?? Object;
    }

    protected override void OnStep()
    {
        var way = tip.Forward;
        if (!controller.isGrabbed || !Physics.Ray(tip.Position - way * Behind, way, Behind + Ahead, out var hit, GunController.Hittable))
        {
            ground = null;
            return;
        }
        var from = ground == hit.Collider ? hit.Collider.Object.ToWorld(last) : hit.Point;
        float length = Vector3.Distance(from, hit.Point);
        if (ground == hit.Collider && length < Shortest) return;
        if (length is > 0 and < Longest) Paint.On(hit.Collider, Decal.Line(from, hit.Point, hit.Normal, Width, colour, Seconds));
        (ground, last) = (hit.Collider, hit.Collider.Object.ToLocal(hit.Point));
    }
}
