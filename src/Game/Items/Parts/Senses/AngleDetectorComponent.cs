using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Tells when the item is tilted out of a cone around one of the world's axes, and when it comes back.</summary>
public sealed class AngleDetectorComponent : ItemComponent
{
    public enum RotationAxis { X, Y, Z }

    /// <summary>Degrees from one side of the cone to the other, and by which it leans away from the axis.</summary>
    public float detectionRange = 90, angleOrigin = 1;

    public RotationAxis currentAxis;

    private ActivationEventType? currentEvent;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        Look();
    }

    protected override void OnFrame() => Look();

    private void Look()
    {
        var (own, world, leansAbout) = currentAxis switch
        {
            RotationAxis.X => (Object.Right, Vector3.UnitX, Vector3.UnitZ),
            RotationAxis.Y => (Object.Up, Vector3.UnitY, Vector3.UnitX),
            _ => (Object.Forward, Vector3.UnitZ, Vector3.UnitY),
        };
        var middle = Vector3.Transform(world, Quaternion.CreateFromAxisAngle(leansAbout, float.DegreesToRadians(angleOrigin)));
        bool isInside = Vector3.Dot(own, middle) > MathF.Cos(float.DegreesToRadians(detectionRange / 2));
        var now = isInside ? OnActivationAngleEnter : OnActivationAngleExit;
        if (now == currentEvent) return;
        currentEvent = now;
        Raise(now);
    }
}
