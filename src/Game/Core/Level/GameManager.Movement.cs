namespace LastOrders;

/// <summary>
/// Walking and turning move the play area, not the player: his head stands wherever he has it in there. Input only queues;
/// a physics step carries out the latest request, so the speed doesn't depend on the frame rate.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Turns of more degrees than this are jumps, which a held thing must follow.</summary>
    private const float SnapTurn = 20;
    private const float BodyRayHeight = 2.5f;

    /// <summary>Walls are felt by rays; the floor only has to be there for a head, not for shoulders.</summary>
    private const float HeadRoom = 0.3f;

    /// <summary>How far from the head and from the body something solid stops a step.</summary>
    public float movementFaceRaycastDistance = 0.5f, movementBaseRaycastDistance = 0.3f;
    public float navMeshCastDistance = 0.5f;
    public uint movementMask = Layers.Mask(Layers.Scene);

    public event OnSnapTurn? onSnapTurn;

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
        if (GameState is not (GameState.PlayerKO or GameState.GameEnd)) characterController.OrNull()?.TurnBody(angle);
    }

    /// <summary>Moves at once by <paramref name="speed"/> units, never up or down.</summary>
    public void MovePlayerArea(Vector3 dir, float speed)
    {
        if (!MayMove(out var area, out _) || dir == Vector3.Zero || !IsWayFree(dir)) return;
        var target = area.Position + dir * (speed * TestSettings.instance.movementSpeedMultiplier);
        area.Position = target with { Y = area.Position.Y };
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.PLAYERDONTMOVE);
    }

    /// <summary>Ground that moves takes the player along, wherever his own legs go.</summary>
    public void CarryPlayerArea(Vector3 way, float radians)
    {
        if (!MayMove(out var area, out var camera)) return;
        if (radians != 0) area.RotateAround(camera.Position, Vector3.UnitY, radians);
        if (way != default && IsWayFree(way)) area.Position += way with { Y = 0 };
    }

    /// <summary>Nothing before the eyes, and floor half a metre ahead.</summary>
    public bool IsWayFree(Vector3 dir) =>
        !FaceMovementRaycast(dir) && NavMeshRaycast(CameraRigs.cameraTransform!.Position + Vector3.Normalize(dir) * 0.5f);

    /// <summary>Something stands in front of the eyes.</summary>
    public bool FaceMovementRaycast(Vector3 direction) =>
        Physics.Ray(CameraRigs.cameraTransform!.Position, direction, movementFaceRaycastDistance, out _, movementMask);

    /// <summary>Something stands in front of the chest, or below the eyes at that height.</summary>
    public bool BaseMovementRaycast(Vector3 direction)
    {
        if (playerBip.OrNull()?.animator is { } body
            && Physics.Ray(body.Object.Position with { Y = BodyRayHeight }, direction, movementBaseRaycastDistance, out _, movementMask)) return true;
        return Physics.Ray(CameraRigs.cameraTransform!.Position with { Y = BodyRayHeight }, direction, movementFaceRaycastDistance, out _, movementMask);
    }

    /// <summary>There is floor to stand on.</summary>
    public bool NavMeshRaycast(Vector3 newPosition) =>
        NavMesh.Nearest(newPosition with { Y = GameGlobeData.planeLevel }, navMeshCastDistance, out _, NavMesh.Walkable, HeadRoom);

    public void transferPlayerPosition(SceneObject tf, bool movePuppet) => transferPlayerPosition(tf.Position, tf.Rotation, movePuppet);

    /// <summary>Puts the play area somewhere else, and the body with it or not.</summary>
    public void transferPlayerPosition(Vector3 pos, Quaternion qua, bool movePuppet)
    {
        CameraRigs.SetCameraTfm(pos, qua);
        if (!movePuppet || !playerBip.Exists()) return;
        playerBip.setRootPosition(pos, qua);
        characterController.OrNull()?.ResetLimberTimer();
    }

    public void ResetPlayerAreaPosition() => ResetPlayerAreaPosition(GameGlobeData.getPlayerInitialPosition(0));
    public void ResetPlayerAreaPosition(SceneObject tfm) => transferPlayerPosition(tfm, true);

    private void ApplyQueuedMovement()
    {
        if (shouldRotate)
        {
            shouldRotate = false;
            RotatePlayerArea(nextRotDelta);
        }
        if (shouldMove)
        {
            shouldMove = false;
            if (playerBip.OrNull() is { isFallDown: true } && KnockOut.ownFall is { IsOver: true }) MovePlayerAreaKnockout(nextMoveDir,
                nextMoveSpeed * World.StepSeconds);
            else MovePlayerArea(nextMoveDir, nextMoveSpeed * rules.pace * World.StepSeconds);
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
        if (!playerBip.Exists()) return;
        playerBip.GetHoldingItem()?.Get<IItem>()?.SnapTurnItem();
        if (playerBip.IsHoldingSomethingOnBothHands()) Run(playerBip.IgnoreHoldingObjectsCollision());
    }

    // Fighters don't crowd onto one point: they share the half circle in front of the player, clipped by the walls of the fight area.

    private const float StraightDistance = 3.5f;
    private const int ZonesInArc = 4;

    /// <summary>Numbers the fighters from 0 in the order in which they came; everybody else gets -1.</summary>
    public void updateEnemyZoneID()
    {
        int next = 0;
        foreach (var enemy in currentAliveEnemies)
            if (enemy.Exists()) enemy.zoneID = enemy.State == EnemyState.Combat ? next++ : -1;
    }

    /// <param name="angle">The width of the slice that this fighter has for himself, in degrees.</param>
    public Vector3 GetEnemyStartCombatPosition(EnemyBip enemy, out float angle, bool isCheckSpots, bool straightForward)
    {
        bool hadTarget = enemy.targetPlayer.Exists();
        if (!hadTarget) enemy.TargetClosestPlayer();
        var head = enemy.targetPlayer.OrNull()?.getPlayerHeadPosition() ?? enemy.Object.Position;
        var home = enemy.OriginalPosition;
        if (straightForward)
        {
            angle = 0;
            var ahead = (head + StraightDistance * Towards(head, home)) with { Y = home.Y };
            return NavMesh.Nearest(ahead, 0.25f, out var near) ? near : ahead;
        }
        if (!hadTarget || enemy.zoneID is < 0 or >= ZonesInArc || !boundFightArea.Exists())
        {
            angle = 180;
            var point = isCheckSpots ? AmendEnemyStartCombatPosition(head) : head;
            return NavMesh.Nearest(point, 0.25f, out var near) ? near : point;
        }

        int fighters = getFightingEnemyCount();
        var place = InTheArc(head with { Y = home.Y }, enemy.farHitDistance.Y, fighters, enemy.zoneID, out angle) with { Y = home.Y };
        if (isCheckSpots) place = AmendEnemyStartCombatPosition(place);
        return NavMesh.Nearest(place, fighters < 1 ? 0.25f : 1.25f, out var found) ? found : enemy.agent?.Object.Position ?? place;
    }

    /// <summary>Keeps a point a step away from where somebody has his place, and inside the fight area.</summary>
    public Vector3 AmendEnemyStartCombatPosition(Vector3 position)
    {
        if (currentAliveEnemies.Find(e => e.Exists() && Vector3.Distance(e.OriginalPosition, position) < 1) is { } tooClose)
            position = tooClose.OriginalPosition + Towards(tooClose.OriginalPosition, position);
        if (!boundFightArea.Exists()) return position;

        var local = IntoArea(position);
        var half = AreaSize / 2;
        if (local.X < -half.X) local.X = 0.5f - half.X;
        else if (local.X > half.X) local.X = half.X - 0.5f;
        else if (local.Z < -half.Z) local.Z = 0.5f - half.Z;
        else if (local.Z > half.Z) local.Z = half.Z - 0.5f;
        return OutOfArea(local);
    }

    private Vector3 InTheArc(Vector3 player, float radius, int fighters, int zone, out float angle)
    {
        float halfWidth = AreaSize.X / 2;
        var p = IntoArea(player);
        p.X = Math.Clamp(p.X, -halfWidth, halfWidth);
        var left = ArcEnd(p, radius, -1, halfWidth) - p;
        var right = ArcEnd(p, radius, 1, halfWidth) - p;
        float arc = MathF.Acos(Math.Clamp(Vector3.Dot(left, right) / (radius * radius), -1, 1));
        float slice = arc / Math.Max(1, fighters);
        float turn = fighters < 1 ? arc / 2 : slice / 2 + slice * zone;
        angle = float.RadiansToDegrees(slice);
        return OutOfArea(p + Vector3.Transform(left, Yaw.Turn(turn)));
    }

    /// <summary>Straight to the side where there is room; else on the wall, as far in front as the radius asks.</summary>
    private static Vector3 ArcEnd(Vector3 p, float radius, int side, float halfWidth)
    {
        float toWall = halfWidth - side * p.X;
        return radius <= toWall
            ? p + new Vector3(side * radius, 0, 0)
            : p + new Vector3(side * toWall, 0, MathF.Sqrt(radius * radius - toWall * toWall));
    }

    /// <summary>Not in the door, nor behind the counter.</summary>
    public bool IsInFightArea(Vector3 point)
    {
        if (!boundFightArea.Exists()) return true;
        var (inside, half) = (IntoArea(point), AreaSize / 2);
        return MathF.Abs(inside.X) < half.X && MathF.Abs(inside.Z) < half.Z;
    }

    private Vector3 AreaSize => boundFightArea!.Get<BoxCollider>()!.Size;
    private Vector3 IntoArea(Vector3 point) =>
        Vector3.Transform(point - boundFightArea!.Position, Quaternion.Conjugate(boundFightArea.Rotation));
    private Vector3 OutOfArea(Vector3 local) => boundFightArea!.Position + Vector3.Transform(local, boundFightArea.Rotation);

    private static Vector3 Towards(Vector3 from, Vector3 to) => from == to ? Vector3.UnitZ : Vector3.Normalize(to - from);
}
