namespace LastOrders;

/// <summary>Moves something to and fro, or round and round, along drawn curves: one for each axis, from 0 to 1 and back.</summary>
public abstract class AnimationByCurveComponent : ItemComponent
{
    public Func<float, float>? xAxis, yAxis, zAxis;

    /// <summary>Unset, the component's own object.</summary>
    public SceneObject? targetObject;

    /// <summary>Seconds for one pass; and then back again, or from the start.</summary>
    public float timeScaleMovement = 1;
    public bool repeatInverted = true, doOnce;

    /// <summary>-1 runs backwards, 2 twice as fast.</summary>
    public float timeDirection = 1;

    /// <summary>All peers see it at the same place: by the clock that they share, or because the host alone moves it.</summary>
    public bool useNetworkTime, OnlyHostAuthority;

    private float currentTime;

    protected SceneObject Target => targetObject ??= Object;

    protected override void OnFrame()
    {
        if (OnlyHostAuthority && Conduit.IsGuest) return;
        float passes = (useNetworkTime && GameGlobeData.isNetwork ? ZUPUtils.GetRealTimeSinceStart() * timeDirection : currentTime) / timeScaleMovement,
            way = passes - MathF.Floor(passes);
        if (repeatInverted && (int)MathF.Floor(passes) % 2 != 0) way = 1 - way;
        if (doOnce && MathF.Abs(passes) >= 1) Enabled = false;
        else RunAnimation(new(xAxis?.Invoke(way) ?? 0, yAxis?.Invoke(way) ?? 0, zAxis?.Invoke(way) ?? 0));
        currentTime += Time.Delta * timeDirection * Pace;
    }

    protected virtual float Pace => 1;

    protected abstract void RunAnimation(Vector3 at);
}

/// <summary>Moves it from its place, by as much as the curves say, along its own axes.</summary>
public sealed class MoveAnimationByCurveComponent : AnimationByCurveComponent
{
    /// <summary>From a place in the world, whatever it hangs on.</summary>
    public bool useGlobalPosition;

    private Vector3 startPos;

    protected override void OnStart()
    {
        base.OnStart();
        startPos = useGlobalPosition ? Target.Position : Target.LocalPosition;
    }

    protected override void RunAnimation(Vector3 at)
    {
        if (useGlobalPosition) Target.Position = startPos + Vector3.Transform(at, Target.Rotation);
        else Target.LocalPosition = startPos + Vector3.Transform(at, Target.LocalRotation);
    }
}

/// <summary>Turns it by degrees around x, y and z.</summary>
public sealed class RotateAnimationByCurveComponent : AnimationByCurveComponent
{
    /// <summary>Adds to the turn in every frame, instead of setting it.</summary>
    public bool incrementCurrentRotation;

    /// <summary>One pass for each unit that the item goes, times the other; slower than a limit it stands.</summary>
    public bool useRigidBodyVelocity;
    public float rotateMultiplier = 1, minValueVelocityToRotate;

    /// <summary>From how it stands in the world when it is first switched on, and y around the world's vertical, whatever it hangs on.</summary>
    public bool useGlobalRotation;

    private Quaternion startRot;

    protected override void OnCreated()
    {
        base.OnCreated();
        startRot = Target.LocalRotation;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (useGlobalRotation) startRot = Target.Rotation;
    }

    protected override float Pace =>
        !useRigidBodyVelocity ? 1 : rb.OrNull()?.Velocity.Length() is { } speed && speed > minValueVelocityToRotate ? speed * rotateMultiplier : 0;

    protected override void RunAnimation(Vector3 at)
    {
        at *= MathF.PI / 180;
        if (useGlobalRotation)
        {
            Target.Rotation = Yaw.Turn(at.Y) * (incrementCurrentRotation ? Target.Rotation : startRot) * Quaternion.CreateFromYawPitchRoll(0, at.X, at.Z);
            return;
        }
        var turn = Quaternion.CreateFromYawPitchRoll(at.Y, at.X, at.Z);
        Target.LocalRotation = (incrementCurrentRotation ? Target.LocalRotation : startRot) * turn;
    }
}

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

    /// <summary>Share of the way to its full force that it gets nearer in a second: 0 begins with all of it.</summary>
    public float velocityLerp;

    /// <summary>Otherwise nothing can stop it, or be pushed: it goes that share of the way in a second.</summary>
    public bool UsePhysicsToMove = true;

    /// <summary>Units a second at most.</summary>
    public float velocityLimit = float.PositiveInfinity;

    /// <summary>Turns its top to where it goes, or back to how it stood; how fast.</summary>
    public bool RotateToTarget, KeepRotationStable;
    public float rotateToDirectionForce = 30;

    /// <summary>Guests leave it to the host.</summary>
    public bool clientCanMove;

    private Quaternion TargetRotation;
    private float _lerpedMovementForce;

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
            var found = Objects(target).Where(static o => o.Exists()).Select(o => targetingFilter is null ? o : targetingFilter.FilterTarget(o))
                .FirstOrDefault(static o => o is not null);
            if (found is null) return;
            TargetObject = found;
        }
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (ClearTargetOnDisable) TargetObject = null;
        _lerpedMovementForce = 0;
        base.DeactivateComponent(target);
    }

    protected override void OnStep()
    {
        if (rb.OrNull() is not { } body || (Conduit.IsGuest && !clientCanMove)) return;
        var at = body.Object.Position;
        if (TargetObject.Exists()) TargetPosition = TargetObject.Position + targetPositionOffset;
        var goal = keepAboveTarget && at.Y < TargetPosition.Y ? at with { Y = TargetPosition.Y } : TargetPosition;
        if (Vector3.Distance(goal, at) < 0.01f) return;
        if (!UsePhysicsToMove)
        {
            body.MoveTo(Vector3.Lerp(at, goal, Math.Min(1, MovementForce * World.StepSeconds)), body.Object.Rotation);
            return;
        }
        var way = Vector3.Normalize(goal - at);
        if (RotateToTarget) Turn(body, Vector3.Cross(body.Object.Up, way));
        else if (KeepRotationStable) Turn(body, Rotations.Between(body.Object.Rotation, TargetRotation));
        _lerpedMovementForce = velocityLerp > 0
            ? float.Lerp(_lerpedMovementForce, MovementForce, Math.Min(1, velocityLerp * World.StepSeconds)) : MovementForce;
        body.Push(way * _lerpedMovementForce, MovementForceMode);
        if (body.Velocity.Length() > velocityLimit) body.Velocity = Vector3.Normalize(body.Velocity) * velocityLimit;
    }

    private void Turn(RigidBody body, Vector3 by) => body.AngularVelocity = by * rotateToDirectionForce * 0.2f;
}

/// <summary>Grows or shrinks something each time it is asked, and tells when it has become too big.</summary>
public sealed class ScaleModifierComponent : ItemComponent
{
    public SceneObject? target;
    public float scaleModifierFactor = 1.1f, maxScale = float.PositiveInfinity;

    /// <summary>1 for the axes that grow, 0 for those that stay.</summary>
    public Vector3 axes = Vector3.One;

    public float speedTransition = 5;
    public bool OnlyHostAuthority;

    private Vector3 initialScale, targetScale;

    protected override void OnCreated()
    {
        base.OnCreated();
        targetScale = initialScale = (target ??= Object).LocalScale;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (OnlyHostAuthority && Conduit.IsGuest) return;
        base.ActivateComponent(fromNetwork);
        ChangeScale();
    }

    public void ChangeScale()
    {
        targetScale = target!.LocalScale * (Vector3.One + axes * (scaleModifierFactor - 1));
        if (target.LocalScale.X > maxScale) Raise(ActivationEventType.OnCustomActionOne);
    }

    public void ChangeXScale(float factor) => ChangeAlong(Vector3.UnitX, factor);
    public void ChangeYScale(float factor) => ChangeAlong(Vector3.UnitY, factor);

    /// <summary>At once.</summary>
    public void ResetScale()
    {
        if (target.Exists() && !(OnlyHostAuthority && Conduit.IsGuest)) target.LocalScale = targetScale = initialScale;
    }

    private void ChangeAlong(Vector3 axis, float factor)
    {
        if (!target.Exists() || (OnlyHostAuthority && Conduit.IsGuest)) return;
        targetScale *= Vector3.One + axis * (factor - 1); // it may still be growing
        SetComponentActivated(true);
    }

    protected override void OnFrame()
    {
        var thing = target!;
        thing.LocalScale = Vector3.Lerp(thing.LocalScale, targetScale, Math.Min(1, speedTransition * Time.Delta));
        if (Vector3.Distance(thing.LocalScale, targetScale) > 0.01f) return;
        thing.LocalScale = targetScale;
        DeactivateComponent(fromNetwork: true);
    }
}

/// <summary>Takes something through a row of places, one each time it is asked: drawers, gears, a lid.</summary>
public sealed class SetTransformPosRotComponent : ItemComponent
{
    /// <param name="At">Below its parent.</param>
    /// <param name="Speed">Units a second, and a hundredth of it in degrees; 0 is there at once.</param>
    /// <param name="Like">Takes its place from where this one is then, instead.</param>
    public readonly record struct Step(Vector3 At, Quaternion Turn, float Speed = 0, SceneObject? Like = null);

    public Step[] steps = [];
    public SceneObject? targetTransform;

    /// <summary>Deaf until it has arrived.</summary>
    public bool waitForStepEnding;

    private Tween? moving, turning;

    public int currentStep { get; private set; }
    private bool IsBusy => waitForStepEnding && moving is { IsDone: false };

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        ExecuteStep();
    }

    /// <summary>Chooses one; it goes there when it is switched on.</summary>
    public void SetStep(int index)
    {
        if (!IsBusy) currentStep = Math.Clamp(index, 0, Math.Max(0, steps.Length - 1));
    }

    public void ExecuteStep()
    {
        if (steps.Length == 0 || IsBusy) return;
        moving?.Stop();
        turning?.Stop();
        var (thing, step) = (targetTransform ?? Object, steps[currentStep]);
        var (at, turn) = step.Like.OrNull() is { } other && thing.Parent is { } parent
            ? (parent.ToLocal(other.Position), Quaternion.Conjugate(parent.Rotation) * other.Rotation) : (step.At, step.Turn);
        float seconds = step.Speed > 0 ? Vector3.Distance(thing.LocalPosition, at) / step.Speed : 0;
        moving = Tween.MoveLocal(thing, at, seconds);
        turning = Tween.TurnLocal(thing, turn, seconds);
    }
}

/// <summary>Keeps something where a ray ends: the red dot of a pointer.</summary>
public sealed class PositionOnRaycastComponent : ItemComponent
{
    public SceneObject? TransformToMove, raycastOrigin;

    /// <summary>In the origin's frame.</summary>
    public Vector3 raycastLocalDirection = Vector3.UnitZ;
    public float maxDistance;
    public uint layerMask = Physics.AllLayers;

    protected override void OnFrame()
    {
        var from = raycastOrigin.OrNull() ?? Object;
        if (TransformToMove.Exists()
            && Physics.Ray(from.Position, Vector3.Transform(raycastLocalDirection, from.Rotation), maxDistance, out var hit,
            layerMask)) TransformToMove.Position = hit.Point;
    }
}

/// <summary>Turns to where the item flies: a nose, an arrow, a propeller.</summary>
public sealed class DirectionBySpeedComponent : ItemComponent
{
    public float AjustDirectionSpeed = 10;

    /// <summary>By its spin: a body that is turned by hand in every picture is held up on its way.</summary>
    protected override void OnStep()
    {
        if (rb.OrNull() is { IsKinematic: false, Velocity: var way } body && way.LengthSquared() > 0.01f)
            body.AngularVelocity = Rotations.Between(Object.Rotation, Rotations.Facing(way)) * AjustDirectionSpeed;
    }
}

/// <summary>Keeps a body at one height, right above or below itself.</summary>
public sealed class MantainHeightComponent : ItemComponent
{
    public float targetHeight = 5;
    public RigidBody? rigidbody;

    protected override void OnFrame()
    {
        if ((rigidbody ?? rb).OrNull() is { } body) body.Object.Position = Object.Position with { Y = targetHeight };
    }
}
