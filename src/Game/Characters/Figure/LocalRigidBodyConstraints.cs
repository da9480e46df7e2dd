namespace LastOrders;

/// <summary>Keeps an object near its first place below its parent: free within a range along some axes, held along the others.</summary>
public sealed class LocalRigidBodyConstraints : Component
{
    public RigidBody? rigidBody;
    public bool lockX, lockY, lockZ;

    /// <summary>Least and most, from the first place.</summary>
    public Vector2 xConstraints, yConstraints, zConstraints;

    private SceneObject Thing => rigidBody.OrNull()?.Object ?? Object;
    private Vector3 initialPos;

    protected override void OnStart() => initialPos = Thing.LocalPosition;

    protected override void OnFrame()
    {
        var now = Thing.LocalPosition;
        Thing.LocalPosition = new(
            lockX ? GetConstrainedPosition(now.X, xConstraints, initialPos.X) : initialPos.X,
            lockY ? GetConstrainedPosition(now.Y, yConstraints, initialPos.Y) : initialPos.Y,
            lockZ ? GetConstrainedPosition(now.Z, zConstraints, initialPos.Z) : initialPos.Z);
    }

    private static float GetConstrainedPosition(float current, Vector2 range, float initial) =>
        Math.Clamp(current, initial + range.X, initial + range.Y);
}
