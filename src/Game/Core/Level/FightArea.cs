namespace LastOrders;

/// <summary>
/// Where people fight. Fighters don't crowd onto one point: they share the half circle in front of the player, clipped by the walls of
/// the area.
/// </summary>
public sealed class FightArea(GameManager night)
{
    private const float StraightDistance = 3.5f;
    private const int ZonesInArc = 4;

    /// <summary>Numbers the fighters from 0 in the order in which they came; everybody else gets -1.</summary>
    public void updateEnemyZoneID()
    {
        int next = 0;
        foreach (var enemy in night.currentAliveEnemies)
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
        if (!hadTarget || enemy.zoneID is < 0 or >= ZonesInArc || !night.boundFightArea.Exists())
        {
            angle = 180;
            var point = isCheckSpots ? AmendEnemyStartCombatPosition(head) : head;
            return NavMesh.Nearest(point, 0.25f, out var near) ? near : point;
        }

        int fighters = night.Quarrel.getFightingEnemyCount();
        var place = InTheArc(head with { Y = home.Y }, enemy.farHitDistance.Y, fighters, enemy.zoneID, out angle) with { Y = home.Y };
        if (isCheckSpots) place = AmendEnemyStartCombatPosition(place);
        return NavMesh.Nearest(place, fighters < 1 ? 0.25f : 1.25f, out var found) ? found : enemy.agent?.Object.Position ?? place;
    }

    /// <summary>Keeps a point a step away from where somebody has his place, and inside the fight area.</summary>
    public Vector3 AmendEnemyStartCombatPosition(Vector3 position)
    {
        foreach (var other in night.currentAliveEnemies)
        {
            if (!other.Exists() || Vector3.Distance(other.OriginalPosition, position) >= 1) continue;
            position = other.OriginalPosition + Towards(other.OriginalPosition, position);
            break;
        }
        if (!night.boundFightArea.Exists()) return position;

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
            ? p.AddX(side * radius)
            : p + new Vector3(side * toWall, 0, MathF.Sqrt(radius * radius - toWall * toWall));
    }

    /// <summary>Not in the door, nor behind the counter.</summary>
    public bool IsInFightArea(Vector3 point)
    {
        if (!night.boundFightArea.Exists()) return true;
        var (inside, half) = (IntoArea(point), AreaSize / 2);
        return MathF.Abs(inside.X) < half.X && MathF.Abs(inside.Z) < half.Z;
    }

    /// <summary>Nobody fights in the door: whoever comes first walks to where there is room for it.</summary>
    public bool HasComeIn(EnemyBip enemy) =>
        enemy.State != EnemyState.Coming || enemy.animator is not { } walker || IsInFightArea(walker.Object.Position);

    private Vector3 AreaSize => night.boundFightArea!.Get<BoxCollider>()!.Size;
    private Vector3 IntoArea(Vector3 point) =>
        Vector3.Transform(point - night.boundFightArea!.Position, Quaternion.Conjugate(night.boundFightArea.Rotation));
    private Vector3 OutOfArea(Vector3 local) => night.boundFightArea!.Position + Vector3.Transform(local, night.boundFightArea.Rotation);

    private static Vector3 Towards(Vector3 from, Vector3 to) => from == to ? Vector3.UnitZ : Vector3.Normalize(to - from);
}
