namespace LastOrders;

/// <summary>Each frame he decides whether he is a body or follows his clip; each physics step he acts on it.</summary>
public partial class Bipedal
{
    private const float SettlingTime = 2, AirTime = 0.4f; // seconds after a place was loaded, seconds without floor
    private const float RoomWithin = 4;
    private const float StillMoving = 1; // m/s of the centre of mass

    private float startInAirTimer;

    protected override void OnStep()
    {
        if (!characterIsReady) return;
        if (actingThroughPhysics)
        {
            controller!.performPreTasks(SimGlobals.dt);
            controller.performPostTasks(SimGlobals.dt);
            if (isHurting && !isFallDown && controller.isCharacterStandUp()) HoldUpHips();
            setRBStateFromEngine();
        }
        else
        {
            behaviour!.FeelFloor();
            controller!.updateDAndV();
        }
    }

    /// <summary>Above the floor, and slow enough for the walls.</summary>
    public void setRBStateFromEngine()
    {
        foreach (var segment in character!.arbs)
        {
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
        if (characterType != CharacterType.player)
            if (actingThroughPhysics) LetGo();
            else FollowAnimation();
        CheckArrival();
        UpdateHeadLook();
        if (hatPoint.Exists() && hat.Exists()) hat.SetPose(hatPoint.Position, hatPoint.Rotation);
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
        if (!characterIsReady || Time.SinceSceneLoad < SettlingTime || isOnFloor)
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
        if (marionette!.PinWeight == 0 && !isNetworked) OnReturnFromPhysicsControl();
        if (!isFallDown && snapToGround) animator!.Object.Position = animator.Object.Position with { Y = GetFloorHeight() };
    }

    /// <summary>The first frame in which he follows his clip again: it must begin where and how he stands or lies.</summary>
    public virtual void OnReturnFromPhysicsControl()
    {
        if (agent.Exists()) agent.Enabled = true;
        marionette!.PinWeight = GameGlobeData.maxPinWeight;
        marionette.InternalCollisions = false;
        if (bipedIK.Exists())
        {
            bipedIK.LeftFoot.PositionWeight = bipedIK.LeftFoot.RotationWeight = bipedIK.LeftLeg.Weight = 0;
            bipedIK.RightFoot.PositionWeight = bipedIK.RightFoot.RotationWeight = bipedIK.RightLeg.Weight = 0;
        }
        syncAnimator();
        if (isFallDown) MakeRoom();
        resetBodyVelocity();
        if (agent.Exists()) agent.Warp(animator!.Object.Position);
        animator!.Object.Rotation = MathLib.Look(isFallDown ? GetUpDirection() : Facing, SimGlobals.upAxis);
    }

    /// <summary>Half under a table, on it or against a wall nobody could get up: he does so where hips and chest have room.</summary>
    private void MakeRoom()
    {
        const float toChest = 1.6f, chestRoom = 0.9f;
        var hips = animator!.Object.Position;
        var chest = hips + MathLib.Direction((controller!.head.Object.Position - controller.root.Object.Position) with { Y = 0 }) * toChest;
        if (!NavMesh.Nearest(chest, RoomWithin, out var free, radius: chestRoom)) return;
        if (!NavMesh.Nearest(hips + (free - chest), RoomWithin, out var room) || Vector3.Distance(room, hips) < 0.1f) return;
        animator.Object.Position = room;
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

    private bool IsOnBack => Vector3.Dot(Vector3.Transform(character!.localFrontAxis, controller!.characterFrame), SimGlobals.upAxis) > 0;
}
