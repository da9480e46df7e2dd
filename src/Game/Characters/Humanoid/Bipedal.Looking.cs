namespace LastOrders;

/// <summary>Where he looks and which way he turns.</summary>
public partial class Bipedal
{
    private const float FieldOfView = 70;          // degrees to each side
    private const float IdleTurn = 1.2f, IdleDistance = 5; // degrees a frame, units ahead

    public HeadLookState lookState;
    public SceneObject? lookObject;

    /// <summary>In the object's space; in the world without one.</summary>
    public Vector3 lookLocalPos;

    private float rootIdleTimer, lookTargetOffsetRange = 0.3f;

    public void setLookState(HeadLookState state, SceneObject? target, Vector3 localPoint)
    {
        lookState = state;
        if (state != HeadLookState.none && lookik.Exists()) lookik.Target = null;
        (lookObject, lookLocalPos) = (target, localPoint);
    }

    public bool canLookObject(SceneObject target) => MathLib.Angle(Facing, (target.Position - GetRootPosition()) with { Y = 0 }) < FieldOfView;

    private void UpdateHeadLook()
    {
        if (!lookik.Exists() || lookik.Target.Exists()) return;
        controller!.lookAtTargetPosition = lookState switch
        {
            HeadLookState.lookTarget => InWorld(lookObject, lookLocalPos),
            HeadLookState.idle => LookAbout(),
            _ => default,
        };
        controller.computeLookAtTarget(controller.lookAtTargetPosition);
    }

    /// <summary>His eyes wander in slow circles before him.</summary>
    private Vector3 LookAbout()
    {
        var (up, side) = (controller!.localUpAxisID, controller.localLeftAxisID);
        float angle = float.DegreesToRadians(rootIdleTimer);
        var ahead = character!.localFrontAxis * IdleDistance;
        ahead[up] += lookTargetOffsetRange * MathF.Sin(angle);
        ahead[side] += lookTargetOffsetRange * MathF.Cos(angle);
        rootIdleTimer += IdleTurn;
        if (rootIdleTimer > 360) (rootIdleTimer, lookTargetOffsetRange) = (0, Chance.Range(0.1f, 0.5f));
        return controller.head.Object.Position + controller.root.getWorldCoordinatesVector(ahead);
    }

    /// <summary>Faces a point at once.</summary>
    public void setDirectionWithTargetPosition(Vector3 point)
    {
        var direction = (point - GetRootPosition()) with { Y = 0 };
        if (direction.LengthSquared() > 1e-6f) animator!.Object.Rotation = MathLib.Look(direction, SimGlobals.upAxis);
    }

    /// <summary>From now on he keeps heading as he does.</summary>
    public IEnumerator<Wait> lockCurrentHeading()
    {
        yield return Wait.Seconds(0.3f);
        controller!.desiredHeading = controller.currentHeading;
        controller.isFreeHeading = false;
    }

    private static Vector3 InWorld(SceneObject? thing, Vector3 point) =>
        thing.Exists() ? thing.Position + Vector3.Transform(point, thing.Rotation) : point;
}
