namespace LastOrders;

/// <summary>
/// What leaves the hand takes the hand's velocity, bent toward what the player looks at as far as the player's own throw allows.
/// </summary>
public sealed partial class EntityGrabber
{
    /// <summary>Points of the way that are tried, and how far it is followed over the floor.</summary>
    private const int PathPoints = 50;

    /// <summary>A throw closer to straight up than this is no throw (cosine).</summary>
    private const float TooSteep = 0.92f;

    /// <summary>Of the hand's speed: a whole person flies, but not as a bottle does.</summary>
    internal const float PersonShare = 0.8f;

    private static SettingsManager Settings => SettingsManager.instance;

    public void ApplyHandControlledThrow(RigidBody thrownBody)
    {
        if (!Settings.newThrowSystem) return;
        if (GetCurrentGrabbableEntity() is { GrabType: GrabbableEntity.GrabbableType.Body, enemyBip: { } person })
            person.Fling(_playerControllerNetworkPoint!.GetVelocity() * PersonShare);
        else
        {
            thrownBody.Velocity = GetHandControlledThrowVelocity(thrownBody);
            if (GetCurrentGrabbableEntity()?.itemGrabData is { overrideAngularVelocityMultiplier: true } own)
                thrownBody.AngularVelocity = Vector3.Cross(Vector3.UnitY, thrownBody.Velocity) * own.angularVelocityMultiplier;
        }
    }

    public Vector3 GetHandControlledThrowVelocity(RigidBody body)
    {
        var hand = _playerControllerNetworkPoint!;
        return GetHandControlledThrowVelocity(body, hand.GetPosition(), hand.GetVelocity(), hand.angularVelocity);
    }

    public Vector3 GetHandControlledThrowVelocity(RigidBody body, Vector3 handOrigin, Vector3 handVelocity, Vector3 handAngularVelocity)
    {
        var velocity = handVelocity;
        var arm = body.Object.ToWorld(body.CenterOfMass ?? default) - handOrigin;
        if (Settings.useFlickVelocityOnGrab && handAngularVelocity.Length() > 0.001f && arm.Length() > 0.001f)
            velocity += Vector3.Cross(handAngularVelocity * getAngularVelocityMultiplier(), arm);
        if (Settings.clampAbsToHandVelocity && velocity.Length() < handVelocity.Length() && velocity != default)
            velocity = Vector3.Normalize(velocity) * handVelocity.Length();

        bool looksAtSomething = PlayerLookTargeting.instance.Exists() && PlayerLookTargeting.lookObject.Exists();
        return looksAtSomething && Settings.LookAdjustPower > 0 ? TowardLookPoint(body.Middle, velocity) : velocity;
    }

    public float getAngularVelocityMultiplier() =>
        GetCurrentGrabbableEntity()?.itemGrabData is { overrideAngularVelocityMultiplier: true } data
            ? data.angularVelocityMultiplier : Settings.angularVelocityMultiplier;

    /// <summary>The farther away the player looks, the farther beside it a throw may land and still be meant for it.</summary>
    public static bool DistanceIsValidForThrowAdjustment(float distance) =>
        distance < MathF.Pow(PlayerLookTargeting.LookDistance, Settings.LookAdjustPower);

    public static bool ModifiedVelIsValid(Vector3 newVel) => Vector3.Normalize(newVel).Y < TooSteep;

    /// <summary>The velocity of the same speed that hits the target, unless it lies too far from the one thrown.</summary>
    public static bool TryAdjustThrowVelocity(Vector3 origin, Vector3 inputVelocity, Vector3 target, out Vector3 outVel)
    {
        outVel = default;
        if (!Ballistics.LaunchVelocities(origin, target, inputVelocity.Length(), out var low, out var high)) return false;
        float toLow = MathLib.Angle(low, inputVelocity), toHigh = MathLib.Angle(inputVelocity, high);
        if (toLow > Settings.TrhwoAdjustAngleLimit && toHigh > Settings.TrhwoAdjustAngleLimit) return false;
        outVel = toLow < toHigh ? low : high;
        return true;
    }

    private static Vector3 TowardLookPoint(Vector3 from, Vector3 velocity)
    {
        var path = Ballistics.Path(from, velocity, PathPoints, PathPoints);
        var aim = PlayerLookTargeting.lookPoint;
        if (!Ballistics.FirstHit(path, PlayerLookTargeting.instance!.checkMask, out var hit))
        {
            Log.Debug("Throw", $"No impact found for velocity from {from} with velocity {velocity}");
            return velocity;
        }
        bool isMeant = path.Prepend(hit.Point).Any(p => DistanceIsValidForThrowAdjustment(Vector3.Distance(p, aim)));
        if (!isMeant)
        {
            Log.Debug("Throw", $"{Vector3.Distance(aim, hit.Point)} is too far away from point");
            return velocity;
        }
        Vector3? steep = null;      // straight into the ceiling, or over somebody's head
        foreach (float faster in Speeds(velocity.Length()))
        {
            if (!TryAdjustThrowVelocity(from, velocity * faster, aim, out var adjusted) || !ModifiedVelIsValid(adjusted)) continue;
            if (IsFree(from, adjusted, aim)) return adjusted;
            steep ??= adjusted;
        }
        if (steep is { } other) return other;
        Log.Debug("Throw", "Couldn't find new velocity to hit target point - using initial velocity");
        return velocity;
    }

    /// <summary>Whether the thing would reach its aim without hitting anything before.</summary>
    private static bool IsFree(Vector3 from, Vector3 velocity, Vector3 aim)
    {
        const int Points = 16;
        const float There = 1.5f;
        var path = Ballistics.Path(from, velocity, ((aim - from) with { Y = 0 }).Length(), Points);
        return !Ballistics.FirstHit(path, PlayerLookTargeting.instance!.checkMask, out var hit) || Vector3.Distance(hit.Point, aim) < There;
    }

    /// <summary>An earnest throw may go faster than the hand did.</summary>
    private static IEnumerable<float> Speeds(float speed)
    {
        if (speed > 5) yield return 1.5f;
        yield return 1;
        if (speed > 10) yield return 2;
    }

    // Letting go.

    /// <summary>The hand opens. A thing that wants to stay stays, unless it is forced out.</summary>
    public void OpenHand(ForceDropObject forceDropObject, bool updateDependencies)
    {
        if (GetCurrentGrabbableEntity() is { } held)
        {
            bool isThing = held.GrabType == GrabbableEntity.GrabbableType.Object;
            if (isThing && _objectControllerIGrabbable.OrNull() is { } logic)
            {
                logic.OnGrabUp();
                if (forceDropObject != ForceDropObject.force && (!logic.CanDropObject() || held.SticksToTheHand())) return;
            }
            bool isOurs = playerBip is not { isNetworked: true } && !held.IsFriend; // how somebody else throws is told by him
            if (isOurs && _playerControllerNetworkPoint.Exists() && held.rigidbody.Exists()) ApplyHandControlledThrow(held.rigidbody);
            if (_sendNetworkEvent && Told is { } told) TellRelease(told, held, forceDropObject);
            if (isThing && forceDropObject == ForceDropObject.force) held.objectController.OrNull()?.ResetGrab();
        }
        OnOpenHandAction?.Invoke();
        TryEndGrab();
        if (updateDependencies) ApplyOpenHandDependencies();
    }

    /// <summary>Something has pushed the thing that this hand held last: tells the other peers its new flight.</summary>
    public void TellFlight() => GameManager.instance.OrNull()?.Run(ZUPUtils.MethodAfter(() =>
    {
        if (this.Exists() && _sendNetworkEvent && Told is { } told && GetLastGrabbableEntity() is { IsGrabbed: false } thrown)
            TellRelease(told, thrown, ForceDropObject.dontForce, inFlight: true);
    }, Wait.Step)); // by then it flies as it was pushed

    /// <summary>Thrown, it flies everywhere from the same start.</summary>
    private void TellRelease(PlayerControllerNetwork told, GrabbableEntity held, ForceDropObject force, bool inFlight = false)
    {
        var thing = held.Object.GetAbove<ObjectNetwork>();
        if (thing is null && !held.enemyBip.Exists() || held.rigidbody.OrNull() is not { } body) HandDeeds.SendOpenHand(told, true);
        else
        {
            thing?.LeaveAlone();
            held.enemyBip.OrNull()?.network.OrNull()?.OnNetworkedEnemyStartDamage(isOwnBlow: true);
            var state = new GrabbableEntityReleaseState
            {
                position = body.Object.Position, rotation = body.Object.Rotation, velocity = body.Velocity, angularVelocity = body.AngularVelocity,
            };
            HandDeeds.SendReleaseEntity(playerBip!, playerHand, state, force, openHand: !inFlight, lastGrabbableEntity: inFlight);
            if (!inFlight) thing?.TellRest();
        }
    }

    public void TryEndGrab()
    {
        if (_currentGrabbableEntity is not null) EndGrab();
    }

    /// <summary>Things call it too when they break or tear themselves loose, and some call it again while they are told.</summary>
    public void EndGrab()
    {
        if (_currentGrabbableEntity is not { } held) return;
        _lastGrabbableEntity = held;
        _currentGrabbableEntity = null;
        OnEndGrabAction?.Invoke();
        held.OrNull()?.Release();
        if (_grabJoint?.GetAttachedConnectedBody() is { } body) body.Wake();
        _grabJoint?.DetachConnectedBody();
        if (fakeIKTarget is not null) ReleaseIK();

        var logic = _objectControllerIGrabbable.OrNull();
        _objectControllerIGrabbable = null;
        if (IsTriggerDown) logic?.OnTriggerUp(); // or it would still be pressed when the next hand takes it
        logic?.setIsGrabbed(false);
        Report(ItemEventType.Drop, logic);

        if (held.GrabType == GrabbableEntity.GrabbableType.Body) EndEnemyGrab(held);
        else
        {
            held.TellReleased();
            CallEnableHandObjectCollider();
        }
        StopIgnoreCollisionWithEntity();
        held.TellDetached();
    }
}
