namespace LastOrders;

/// <summary>
/// Walking and turning move the play area, not the player: his head stands wherever he has it in there. Input only queues;
/// a physics step carries out the latest request, so the speed doesn't depend on the frame rate.
/// </summary>
public sealed class PlayArea(GameManager night)
{
    /// <summary>Turns of more degrees than this are jumps, which a held thing must follow.</summary>
    private const float SnapTurn = 20;
    private const float BodyRayHeight = 2.5f;

    /// <summary>Walls are felt by rays; the floor only has to be there for a head, not for shoulders.</summary>
    private const float HeadRoom = 0.3f;

    /// <summary>How far from the head and from the body something solid stops a step.</summary>
    public float movementFaceRaycastDistance = 0.5f, movementBaseRaycastDistance = 0.3f;
    public float navMeshCastDistance = 0.5f;
    public uint movementMask = Layers.Walls | Layers.Mask(Layers.Pane);

    public event GameManager.OnSnapTurn? onSnapTurn;

    /// <summary>The player's own legs have moved the play area by so much.</summary>
    public event Action<Vector3>? Walked;

    private float nextRotDelta, nextMoveSpeed;
    private Vector3 nextMoveDir;
    private bool shouldRotate, shouldMove;

    /// <param name="speed">Units a second.</param>
    public void CallMovePlayerArea(Vector3 dir, float speed) => (nextMoveDir, nextMoveSpeed, shouldMove) = (dir, speed, true);

    /// <param name="rot">Degrees to the right.</param>
    public void CallRotatePlayerArea(float rot) => (nextRotDelta, shouldRotate) = (rot, true);

    /// <summary>Turns at once, about the head, unless that would put the player into something.</summary>
    public void RotatePlayerArea(float rot)
    {
        if (!MayMove(out var area, out var camera)) return;
        float angle = rot * TestSettings.instance.movementSpeedMultiplier;
        if (MathF.Abs(angle) > SnapTurn) TellSnapTurn();

        var (position, rotation) = (area.Position, area.Rotation);
        area.RotateAround(camera.Position, Vector3.UnitY, float.DegreesToRadians(angle));
        if (FaceMovementRaycast(area.Forward) || BaseMovementRaycast(camera.Forward with { Y = 0 }) || !NavMeshRaycast(camera.Position))
        {
            area.SetPose(position, rotation);
            return;
        }
        if (night.GameState is not (GameState.PlayerKO or GameState.GameEnd)) night.characterController.OrNull()?.TurnBody(angle);
    }

    /// <summary>Moves at once by <paramref name="speed"/> units, never up or down.</summary>
    public void MovePlayerArea(Vector3 dir, float speed)
    {
        if (!MayMove(out var area, out _) || dir == Vector3.Zero || !IsWayFree(dir)) return;
        float length = speed * TestSettings.instance.movementSpeedMultiplier;
        var way = ((dir + OffTheWalls(dir)) * length) with { Y = 0 };
        area.Position += way;
        Walked?.Invoke(way);
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.PLAYERDONTMOVE);
    }

    /// <summary>Who grazes a wall is led away from it, or he would look into it. Share of his step.</summary>
    private Vector3 OffTheWalls(Vector3 dir)
    {
        const float Room = 0.45f, Most = 0.6f, Steep = 3; // units beside the player's eyes; of his step; so that he comes hardly nearer
        var (eyes, side, away) = (CameraRigs.cameraTransform!.Position, Vector3.Cross(Vector3.UnitY, Vector3.Normalize(dir)), Vector3.Zero);
        foreach (var aside in (ReadOnlySpan<Vector3>)[side, -side])
            if (Physics.Ray(eyes, aside, Room, out var wall, movementMask)) away -= aside * Math.Min(1, Steep * (1 - wall.Distance / Room));
        return away * Most;
    }

    /// <summary>Ground that moves takes the player along, wherever his own legs go.</summary>
    public void CarryPlayerArea(Vector3 way)
    {
        if (!MayMove(out var area, out _)) return;
        if (way != default && IsWayFree(way)) area.Position += way with { Y = 0 };
    }

    /// <summary>Nothing before the eyes, nothing heavy before the legs, and floor half a metre ahead.</summary>
    public bool IsWayFree(Vector3 dir) =>
        !FaceMovementRaycast(dir) && !IsHeldBack(dir) && night.playerBip.OrNull()?.shins.OrNull()?.Stops(dir) != true
        && NavMeshRaycast(CameraRigs.cameraTransform!.Position + Vector3.Normalize(dir) * 0.5f);

    /// <summary>The blade in one of the player's hands is in a wall, and somebody on it.</summary>
    public bool IsHeldBack(Vector3 dir)
    {
        return night.playerBip.OrNull() is { } player && (Stops(player.leftTEntityGrabber) || Stops(player.rightEntityGrabber));

        bool Stops(EntityGrabber? hand) => hand.OrNull()?.GetCurrentGrabbableEntity().OrNull()?.Get<Sword>()?.Stops(dir) == true;
    }

    /// <summary>Something stands in front of the eyes.</summary>
    public bool FaceMovementRaycast(Vector3 direction) =>
        Physics.Ray(CameraRigs.cameraTransform!.Position, direction, movementFaceRaycastDistance, out _, movementMask);

    /// <summary>Something stands in front of the chest, or below the eyes at that height.</summary>
    public bool BaseMovementRaycast(Vector3 direction)
    {
        if (night.playerBip.OrNull()?.animator is { } body
            && Physics.Ray(body.Object.Position with { Y = BodyRayHeight }, direction, movementBaseRaycastDistance, out _, movementMask)) return true;
        return Physics.Ray(CameraRigs.cameraTransform!.Position with { Y = BodyRayHeight }, direction, movementFaceRaycastDistance, out _, movementMask);
    }

    /// <summary>There is floor to stand on.</summary>
    public bool NavMeshRaycast(Vector3 newPosition) =>
        NavMesh.Nearest(newPosition with { Y = GameGlobeData.planeLevel }, navMeshCastDistance, out _, NavMesh.Walkable, HeadRoom);

    /// <summary>Carries out what was asked for since the last step.</summary>
    public void Step()
    {
        if (shouldRotate)
        {
            shouldRotate = false;
            RotatePlayerArea(nextRotDelta);
        }
        if (shouldMove)
        {
            shouldMove = false;
            if (night.playerBip.OrNull() is not { isFallDown: true }) MovePlayerArea(nextMoveDir, nextMoveSpeed * night.rules.pace * World.StepSeconds);
            else if (night.KnockOut.ownFall is { IsOver: true } && !GameManager.IsByHimself)
            {
                MovePlayerAreaKnockout(nextMoveDir, nextMoveSpeed * World.StepSeconds);
                KeepEyesOut();
            }
            // else the player has only himself to look at, and the board with the ways on, and stays where both are seen
        }
    }

    private static bool MayMove([NotNullWhen(true)] out SceneObject? area, [NotNullWhen(true)] out SceneObject? camera)
    {
        area = CameraRigs.trackingBase.OrNull();
        camera = CameraRigs.cameraTransform.OrNull();
        return area is not null && camera is not null && GameGlobeData.enableMovement && GameGlobeData.inputEnable;
    }

    private void TellSnapTurn()
    {
        onSnapTurn?.Invoke();
        if (!night.playerBip.Exists()) return;
        night.playerBip.GetHoldingItem()?.Get<IItem>()?.SnapTurnItem();
        if (night.playerBip.IsHoldingSomethingOnBothHands()) night.Run(night.playerBip.IgnoreHoldingObjectsCollision());
    }

    private const float Waist = 3; // units above the floor

    /// <summary>What the camera outside goes along with, kept within the fight area.</summary>
    /// <param name="direction">"left", "right", "up" or "down", as that camera sees it.</param>
    public void MoveCameraTarget(string direction, float speed)
    {
        if (CameraRigs.RpgCamera is not { } camera) return;
        var ahead = ((night.playerBip.OrNull()?.GetRootPosition() ?? night.Object.Position) - camera.Object.Position) with { Y = 0 };
        if (ahead.Length() < 0.01f) return;
        ahead = Vector3.Normalize(ahead);
        camera.LeaveToHim();
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        var way = direction switch { "left" => -right, "right" => right, "up" => ahead, "down" => -ahead, _ => default };
        var target = night.Object.Position + way * speed;
        night.Object.Position = KeepIn(night.boundFightArea, target, target, speed);
    }

    /// <summary>Whoever lies there walks his view: no farther than people fight, and not through walls.</summary>
    public void MovePlayerAreaKnockout(Vector3 dir, float speed)
    {
        if (!GameGlobeData.enableMovement || CameraRigs.trackingBase.OrNull() is not { } area || CameraRigs.cameraTransform.OrNull() is not { } head
            || dir == default) return;
        var room = night.GameState >= GameState.Starting ? night.boundFightArea : night.streetSideArea;
        var target = KeepIn(room, area.Position + dir * speed, head.Position, speed);
        var axis = Vector3.Normalize(dir with { Y = 0 });
        var from = area.Position with { Y = GameGlobeData.planeLevel + Waist };
        if (!Physics.Line(from, from + axis, out _, Layers.Walls)) area.Position = target with { Y = area.Position.Y };
    }

    /// <summary>Whoever only watches has no shoulders that keep his eyes out of cabinets and walls: they are led away, softly.</summary>
    private static void KeepEyesOut()
    {
        const float Room = 0.6f, Share = 0.3f; // units; of the way, in each step
        const int Directions = 8;
        var (eyes, away) = (CameraRigs.cameraTransform!.Position, Vector3.Zero);
        for (int i = 0; i < Directions; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / Directions));
            if (Physics.Ray(eyes, way, Room, out var wall, Layers.Mask(Layers.Scene, Layers.PropsLayer))) away -= way * (Room - wall.Distance);
        }
        CameraRigs.trackingBase!.Position += away * Share;
    }

    /// <summary>Puts the head above a place, at once or after some seconds.</summary>
    public void MovePlayerAreaToTarget(Vector3 pos, float duration) => night.Run(startTeleport(pos, duration));

    private static IEnumerator<Wait> startTeleport(Vector3 position, float duration)
    {
        if (duration > 0) yield return Wait.Seconds(duration);
        if (CameraRigs.trackingBase.OrNull() is not { } area || CameraRigs.cameraTransform.OrNull() is not { } head) yield break;
        area.Position += (position - head.Position) with { Y = 0 };
    }

    /// <summary>A step that leads out of the box is taken back.</summary>
    /// <param name="measured">What has to stay inside.</param>
    private static Vector3 KeepIn(SceneObject? box, Vector3 target, Vector3 measured, float speed)
    {
        if (box.OrNull()?.Get<BoxCollider>() is not { } area) return target;
        var (local, at, half) = (area.Object.ToLocal(target), area.Object.ToLocal(measured), area.Size / 2);
        local.X += at.X < -half.X ? speed : at.X > half.X ? -speed : 0;
        local.Z += at.Z > half.Z ? -speed : at.Z < -half.Z ? speed : 0;
        return area.Object.ToWorld(local);
    }
}
