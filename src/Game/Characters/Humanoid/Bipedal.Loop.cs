namespace LastOrders;

/// <summary>Each frame he decides whether he is a body or follows his clip; each physics step he acts on it.</summary>
public partial class Bipedal
{
    private const float AirTime = 0.4f; // seconds without floor
    private const float RoomWithin = 4;
    private const float StillMoving = 1; // units a second of the centre of mass
    private const float Unhurried = 5.5f;   // units a second, for the limbs of whoever gets up

    private float startInAirTimer;

    protected override void OnStep()
    {
        if (!characterIsReady) return;
        curves?.Push();
        if (actingThroughPhysics)
        {
            CarryOn();
            HangLoose();
            controller!.performPreTasks(SimGlobals.dt);
            controller.performPostTasks(SimGlobals.dt);
            if (isHurting && !isFallDown && Time.Now > standsAgain && controller.isCharacterStandUp()) HoldUpHips();
            if (isFallDown && landedAt <= Time.Now && !isDragging && !controller.hangs) LowerLegs();
            setRBStateFromEngine();
        }
        else
        {
            behaviour!.FeelFloor(floor);
            controller!.updateDAndV();
        }
    }

    /// <summary>Above the floor, and slow enough for the walls.</summary>
    private void setRBStateFromEngine()
    {
        foreach (var segment in character!.arbs)
        {
            segment.PullToFixedPosition();
            segment.ForceAboveGround();
            segment.PreventScenarioPenetration();
        }
    }

    protected override void OnFrame()
    {
        if (!characterIsReady) return;
        if (ForceFullRagdoll())
        {
            marionette!.PinWeight = 0;
            return;
        }
        actingThroughPhysics = false;
        CheckStanding();
        if (isHurting)
        {
            actingThroughPhysics = true;
            updateWhenHurting();
        }
        CheckInAir();
        if (isFallDown) UpdateFallen();
        else CheckFalling();
        actingThroughPhysics &= !isPropped || isFallDown;
        if (characterType != CharacterType.player)
            if (actingThroughPhysics) LetGo();
            else FollowAnimation();
        curves?.Update(follows: !actingThroughPhysics);
        CheckCaught();
        CheckArrival();
        UpdateHeadLook();
    }

    /// <summary>On his feet, is he steady? Who isn't stays a body, also when the reeling is over: a clip would snatch him upright.</summary>
    private void CheckStanding()
    {
        var state = (BipedalActions)controller!.currentStateID;
        isStanding = canFallDown && controller.isCharacterStandUp()
            && state is BipedalActions.stand_normal or BipedalActions.stand_defense or BipedalActions.hurt or BipedalActions.hurtEnd;
        isStableStanding = isStanding && !controller.stanceBelence;
        if (isStanding && !isStableStanding) actingThroughPhysics = true;
        bool staggers = marionette!.PinWeight == 0 && !isFallDown && state is BipedalActions.stand_normal or BipedalActions.stand_defense
            && (controller.stanceBelence || controller.comVelocity.Length() > StillMoving);
        if (staggers && characterType != CharacterType.player) actingThroughPhysics = true;
    }

    public virtual void CheckInAir()
    {
        bool isOnFloor = controller!.swingFootBaseNormal.Length() > 0.001f || controller.standFootBaseNormal.Length() > 0.001f;
        if (!characterIsReady || !GameGlobeData.isSettled || isOnFloor)
        {
            startInAirTimer = 0;
            isInAir = false;
            return;
        }
        startInAirTimer += Time.Delta;
        isInAir |= startInAirTimer > AirTime;
    }

    /// <summary>Only muscles and balance are left; the animator stays below the hips.</summary>
    private void LetGo()
    {
        if (!isWalkToAim && agent.Exists()) agent.Enabled = false;
        marionette!.PinWeight = 0;
        if (!marionette.InternalCollisions) marionette.InternalCollisions = true;
        syncAnimator();
    }

    private void FollowAnimation()
    {
        if (isInAir) return;
        marionette!.FastestLimb = isFallDown ? Unhurried : float.PositiveInfinity;
        foreach (var part in girth) part.Enabled = false;
        if (isNetworked) FollowWithFeet(); // another peer has called him back to his clip
        else if (marionette.PinWeight == 0) OnReturnFromPhysicsControl();
        if (!isFallDown && snapToGround) animator!.Object.Position = animator.Object.Position with { Y = GetFloorHeight() };
    }

    /// <summary>The first frame in which he follows his clip again: it must begin where and how he stands or lies.</summary>
    public virtual void OnReturnFromPhysicsControl()
    {
        if (agent.Exists()) agent.Enabled = true;
        marionette!.PinWeight = GameGlobeData.maxPinWeight;
        marionette.MuscleWeight = 1;
        marionette.InternalCollisions = false;
        FollowWithFeet();
        syncAnimator();
        marionette.JoinsFirst = isFallDown;
        float turn = isFallDown ? MakeRoom() : 0;
        if (!isFallDown) StepClear();
        resetBodyVelocity();
        if (agent.Exists()) agent.Warp(animator!.Object.Position);
        animator!.Object.Rotation = Yaw.Turn(turn) * MathLib.Look(isFallDown ? GetUpDirection() : Facing, SimGlobals.upAxis);
    }

    /// <summary>They no longer stand where he last caught himself.</summary>
    private void FollowWithFeet()
    {
        if (bipedIK.OrNull() is not { } reach) return;
        reach.LeftFoot.PositionWeight = reach.LeftFoot.RotationWeight = reach.LeftLeg.Weight = 0;
        reach.RightFoot.PositionWeight = reach.RightFoot.RotationWeight = reach.RightLeg.Weight = 0;
    }

    /// <summary>What still lacks room when he gets up is drawn to where there is some.</summary>
    /// <returns>How far he turns for it.</returns>
    private float MakeRoom()
    {
        const float Slides = 0.6f; // units: so far he gets along the furniture
        if (Room.Find(IsOnBack, crossesFurniture: true) is not var (place, turn)) return 0;
        marionette!.SlipsThrough = Vector3.Distance(place, animator!.Object.Position) > Slides;
        animator.Object.Position = place;
        return turn;
    }

    /// <summary>His hips are over a bench or the edge of a stage, and his feet beside it: there he stands.</summary>
    private void StepClear()
    {
        const float Within = 2, Even = 0.5f; // units
        if (agent is not { IsRunning: true }) return;
        var (hips, feet) = (animator!.Object.Position, (controller!.lFoot.getWorldBottomPosition() + controller.rFoot.getWorldBottomPosition()) / 2);
        if (!FindFloor(feet with { Y = HighestStep })) return;
        float floor = floorRaycast.Point.Y;
        if (agent.IsOnMesh && MathF.Abs(floor - hips.Y) < Even) return;
        var back = MathLib.Direction((feet - hips) with { Y = 0 }) * NavMesh.Person;
        if (!NavMesh.Nearest(feet + back, Within, out var free) || MathF.Abs(free.Y - floor) > Even) return;
        animator.Object.Position = free;
        marionette!.SlipsThrough = true;
    }

    private Vector3 Facing => Vector3.Transform(character!.initalFront, controller!.currentHeading) with { Y = 0 };

    /// <summary>The clips for getting up begin with the feet ahead on the back, and with the head ahead on the front.</summary>
    private Vector3 GetUpDirection()
    {
        var length = (controller!.head.Object.Position - controller.root.Object.Position) with { Y = 0 };
        if (length.LengthSquared() < 0.01f) return Facing;
        return IsOnBack ? -length : length;
    }

    protected bool IsOnBack => Vector3.Dot(Vector3.Transform(character!.localFrontAxis, controller!.characterFrame), SimGlobals.upAxis) > 0;

    // Walking to a place.

    private const float ArrivedWithin = 0.6f, LastStep = 0.25f; // units, seconds
    private const float CrawlSpeed = 4, CaughtAt = 0.8f, WaitsAfter = 0.5f; // units a second, units, units
    private const float Hesitates = 0.1f; // share of his speed: on his feet he doesn't wait for ever

    private Vector3 idealAgentDestination;
    public string walkToAimAnimation = "";

    public virtual void StartWalkToAim(Vector3 destination, string animation)
    {
        if (GameGlobeData.isGamePaused)
        {
            Run(WalkAfterPause(destination, animation));
            return;
        }
        if (isNetworked) return;
        if (agent.Exists()) agent.Enabled = true;
        isFallDown = false;
        if (isHurting) endHurt();
        idealAgentDestination = destination with { Y = GetFloorHeight() };
        if (walkToAimAnimation == "Crawl") marionette!.SlipsThrough = false;
        isWalkToAim = true;
        walkToAimAnimation = animation;
        currWalkDirection = DefenseWalkDirection.none;
        if (agent is { IsOnMesh: true })
        {
            agent.ResetPath();
            agent.IsStopped = false;
            SetNavmeshAgentTarget(idealAgentDestination);
            (agent.Speed, agent.AngularSpeed) = (SpeedOf(animation), animation switch { "Run" => 400, "Crawl" => 100, _ => 200 });
            animator!.RootMotion = false;
        }
        else
        {
            animation = "WalkF";
            animator!.RootMotion = true;
        }
        switchAnimationFixedFade(animation, (int)BipedalActions.forward_walk, true, 0, 0);
        if (animation == "Run") startRun(true);
        else startWalk(true);
    }

    /// <summary>
    /// His way is free, but at a corner his body isn't: before it stays there without him, it gets through. Where
    /// somebody else is in his way, he waits for it.
    /// </summary>
    private void CheckCaught()
    {
        if (!isWalkToAim || isNetworked) return;
        float behind = HorizontalPuppetToColliderDistance() - CaughtAt;
        if (behind > 0 && !isDragging && !marionette!.SlipsThrough) marionette.SlipsThrough = true;
        if (agent.Exists()) agent.Speed = SpeedOf(walkToAimAnimation) * Math.Clamp(1 - behind / WaitsAfter, walkToAimAnimation == "Crawl" ? 0 : Hesitates, 1);
    }

    private static float SpeedOf(string gait) => gait switch { "Crawl" => CrawlSpeed, "Run" => 7, _ => 5 };

    private IEnumerator<Wait> WalkAfterPause(Vector3 destination, string animation)
    {
        yield return Wait.Until(static () => !GameGlobeData.isGamePaused);
        StartWalkToAim(destination, animation);
    }

    private void SetNavmeshAgentTarget(Vector3 point)
    {
        idealAgentDestination = point;
        if (agent.Exists()) agent.Destination = point;
    }

    public virtual void walkToAimEnd()
    {
        if (isNetworked) return;
        isWalkToAim = false;
        marionette!.SlipsThrough = false;
        if (agent is { IsOnMesh: true }) agent.IsStopped = true;
        animator!.RootMotion = true;
    }

    /// <summary>Measured along the floor: the goal's height was taken elsewhere. The last bit is a small step, not a jump.</summary>
    private void CheckArrival()
    {
        if (!isWalkToAim || isNetworked || agent is not { IsRunning: true }) return;
        var goal = idealAgentDestination;
        var left = (goal - animator!.Object.Position) with { Y = 0 };
        bool isThere = left.Length() < ArrivedWithin;
        if (!isThere && !agent.HasArrived) return;
        walkToAimEnd(); // perhaps the start of the next walk
        if (isThere && !isWalkToAim) Tween.Move(animator.Object, goal with { Y = animator.Object.Position.Y }, LastStep);
    }

    // Where he looks and which way he turns.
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

    /// <summary>His head turns that far.</summary>
    public bool canLookObject(SceneObject thing)
    {
        const float Farthest = 70; // degrees from where he faces
        var me = animator!.Object;
        return MathLib.Angle(me.Forward with { Y = 0 }, (thing.Position - me.Position) with { Y = 0 }) < Farthest;
    }

    private void UpdateHeadLook()
    {
        if (!lookik.Exists() || lookik.Target.Exists()) return;
        controller!.computeLookAtTarget(lookState switch
        {
            HeadLookState.lookTarget => InWorld(lookObject, lookLocalPos),
            HeadLookState.idle => LookAbout(),
            _ => default,
        });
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

    private static Vector3 InWorld(SceneObject? thing, Vector3 point) =>
        thing.Exists() ? thing.Position + Vector3.Transform(point, thing.Rotation) : point;
}
