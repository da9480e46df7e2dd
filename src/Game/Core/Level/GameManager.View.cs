namespace LastOrders;

/// <summary>Ways to move what is seen, when legs don't: the camera outside, and the eyes of somebody who lies there.</summary>
public sealed partial class GameManager
{
    private const float Waist = 3; // units above the floor

    /// <summary>What the camera outside goes along with, kept within the fight area.</summary>
    /// <param name="direction">"left", "right", "up" or "down", as that camera sees it.</param>
    public void MoveCameraTarget(string direction, float speed)
    {
        if (CameraRigs.RpgCamera is not { } camera) return;
        var ahead = ((playerBip.OrNull()?.GetRootPosition() ?? Object.Position) - camera.Object.Position) with { Y = 0 };
        if (ahead.Length() < 0.01f) return;
        ahead = Vector3.Normalize(ahead);
        camera.LeaveToHim();
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        var way = direction switch { "left" => -right, "right" => right, "up" => ahead, "down" => -ahead, _ => default };
        Object.Position = KeepIn(boundFightArea, Object.Position + way * speed, Object.Position + way * speed, speed);
    }

    /// <summary>Whoever lies there walks his view: no farther than people fight, and not through walls.</summary>
    public void MovePlayerAreaKnockout(Vector3 dir, float speed)
    {
        if (!GameGlobeData.enableMovement || CameraRigs.trackingBase.OrNull() is not { } area || CameraRigs.cameraTransform.OrNull() is not { } head
            || dir == default) return;
        var target = KeepIn(GameState >= GameState.Starting ? boundFightArea : streetSideArea, area.Position + dir * speed, head.Position, speed);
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
    public void MovePlayerAreaToTarget(Vector3 pos, float duration) => Run(startTeleport(pos, duration));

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
