namespace LastOrders;

/// <summary>
/// What one plays with lies on the counter, and comes back there: at once what was thrown into the stall, and what somebody has dropped
/// elsewhere as soon as nobody looks. What is gone for good its spawner replaces.
/// </summary>
public sealed class ToolRack : Component
{
    private const float InTheStall = 1.4f, Elsewhere = 6; // seconds

    public required ObjectSpawner[] places;

    /// <summary>The stall behind the counter.</summary>
    public Vector3 middle;
    public float reach = 12;

    private float[] loose = [];

    public IEnumerable<SceneObject> Tools => places.Select(static place => place.GetSpawnedObject()).OfType<SceneObject>();

    protected override void OnStart() => loose = new float[places.Length];

    protected override void OnStep()
    {
        if (GameGlobeData.IsGuest) return;
        for (int i = 0; i < places.Length; i++)
        {
            if (places[i].GetSpawnedObject() is not { } tool) continue;
            if (tool.Get<objectController>() is { } prop) prop.shouldDestroyNotLook = false;
            bool isInPlace = Vector3.Distance(tool.Position, places[i].Object.Position) < 0.7f;
            loose[i] = isInPlace || tool.Get<GrabbableEntity>() is { IsGrabbed: true } ? 0 : loose[i] + World.StepSeconds;
            if (IsInStall(tool) ? loose[i] > InTheStall : loose[i] > Elsewhere && !ZUPUtils.IsInView(tool.Position)) Return(tool);
        }
    }

    public void Return(SceneObject tool)
    {
        int i = Array.FindIndex(places, place => place.GetSpawnedObject() == tool);
        if (i < 0 || GameGlobeData.IsGuest) return;
        loose[i] = 0;
        tool.Get<Clinging>()?.ComeOff();
        var body = tool.Get<RigidBody>()!;
        body.IsKinematic = false;
        body.Teleport(places[i].Object.Position, places[i].Object.Rotation);
        (body.Velocity, body.AngularVelocity) = (default, default);
    }

    private bool IsInStall(SceneObject tool) => ((tool.Position - middle) with { Y = 0 }).Length() < reach;
}
