namespace LastOrders;

/// <summary>One hand holds the fork, the other lays something small into the pouch, draws, and lets go.</summary>
public sealed class Slingshot : objectController, IDrawn
{
    private SlingshotRubber rubber = null!;

    protected override void OnAwake() => rubber = Object.GetBelow<SlingshotRubber>()!;

    public SceneObject? Seat => rubber.HasBands ? rubber.HoldPoint : null;
    public SceneObject? Sight => rubber.HasBands ? rubber.ShootPoint : null;
    public float FullDraw => 1.05f;
    public bool IsLaden => rubber.isHoldingObject;
    public bool Takes(GrabbableEntity thing) => thing.objectController.OrNull() is { shootable: true };

    public override void DeleteItem()
    {
        base.DeleteItem();
        rubber.OrNull()?.Object.Destroy();
    }
}
