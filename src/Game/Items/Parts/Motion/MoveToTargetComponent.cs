namespace LastOrders;

/// <summary>Makes for a target: what the event has brought, or a place.</summary>
public sealed class MoveToTargetComponent : ItemComponent
{
    public ItemComponentTargetFilter? targetingFilter;

    /// <summary>The first target stays until it is dropped, or the newest counts.</summary>
    public bool canOverrideTarget, ClearTargetOnDisable;

    /// <summary>Added to where it is; and whether it first rises to that height.</summary>
    public Vector3 targetPositionOffset;
    public bool keepAboveTarget;

    public float MovementForce = 1;
    public ForceMode MovementForceMode;

    /// <summary>m/s at most.</summary>
    public float velocityLimit = float.PositiveInfinity;

    /// <summary>Turns its top to where it goes, or back to how it stood; how fast.</summary>
    public bool RotateToTarget, KeepRotationStable;
    public float rotateToDirectionForce = 30;

    /// <summary>Guests leave it to the host.</summary>
    public bool clientCanMove;

    private Quaternion TargetRotation;

    public SceneObject? TargetObject { get; private set; }
    public Vector3 TargetPosition { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        (TargetPosition, TargetRotation) = (Object.Position, Object.Rotation);
    }

    public override void ActivateComponent(object? target)
    {
        if (target is not null)
        {
            if (TargetObject.Exists() && !canOverrideTarget) return;
            var found = Objects(target).Where(static o => o.Exists()).Select(o => targetingFilter is null ? o : targetingFilter.FilterTarget(o)).FirstOrDefault(static o => o is not null);
            if (found is null) return;
            TargetObject = found;
        }
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (ClearTargetOnDisable) TargetObject = null;
        base.DeactivateComponent(target);
    }

    protected override void OnStep()
    {
        if (rb.OrNull() is not { } body || (IsGuest && !clientCanMove)) return;
        var at = body.Object.Position;
        if (TargetObject.Exists()) TargetPosition = TargetObject.Position + targetPositionOffset;
        var goal = keepAboveTarget && at.Y < TargetPosition.Y ? at with { Y = TargetPosition.Y } : TargetPosition;
        if (Vector3.Distance(goal, at) < 0.01f) return;
        var way = Vector3.Normalize(goal - at);
        if (RotateToTarget) Turn(body, Vector3.Cross(body.Object.Up, way));
        else if (KeepRotationStable) Turn(body, Rotations.Between(body.Object.Rotation, TargetRotation));
        body.Push(way * MovementForce, MovementForceMode);
        if (body.Velocity.Length() > velocityLimit) body.Velocity = Vector3.Normalize(body.Velocity) * velocityLimit;
    }

    private void Turn(RigidBody body, Vector3 by) => body.AngularVelocity = by * rotateToDirectionForce * 0.2f;
}
