namespace LastOrders;

/// <summary>Nobody can turn it over for long: free, it stands up again.</summary>
public sealed class ShoppingCartLogic : Component
{
    private const float Hurry = 12; // of its tilt, in a second

    private objectController? oc;
    private RigidBody? body;

    protected override void OnStart() => (oc, body) = (Get<objectController>(), Get<RigidBody>());

    protected override void OnStep()
    {
        if (oc is { isGrabbed: true } || body is null || body.IsKinematic || Object.Up.Y > 0.9995f) return;
        var up = Object.Up;
        var axis = Vector3.Cross(up, Vector3.UnitY);
        if (axis.LengthSquared() < 1e-6f) axis = Object.Forward;
        float tilt = MathF.Acos(Math.Clamp(up.Y, -1, 1));
        body.AngularVelocity = Vector3.Normalize(axis) * (tilt * Hurry) + Vector3.UnitY * body.AngularVelocity.Y; // where it looks is nobody's business
    }
}
