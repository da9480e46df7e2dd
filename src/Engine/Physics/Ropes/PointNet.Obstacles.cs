namespace LastOrders.Engine;

/// <summary>What is in the way of the points: balls, capsules and boxes of the physics world, moving evenly within the step.</summary>
public sealed partial class PointNet
{
    private struct Obstacle
    {
        public Vector3 A, B;        // ends of the middle line; of a box, its centre
        public Vector3 Half, Move;  // half a box's size; its way in this step
        public Quaternion Turn;
        public float Radius, Reach; // of a ball around all of it
        public bool IsBox;
    }

    private const int MostObstacles = 48;
    private const float Stirs = 0.006f; // units in a step: a slower neighbour leaves it in peace

    private readonly List<Collider> near = [];
    private readonly Obstacle[] all = new Obstacle[MostObstacles];
    private int obstacles;

    /// <summary>Half the thickness.</summary>
    public float Radius = 0.05f;

    /// <summary>Share of the way along a surface that is lost on it.</summary>
    public float Friction = 0.4f;

    public uint Layers = Physics.AllLayers;

    /// <summary>Never in its way: what it is tied to.</summary>
    public Predicate<Collider>? Passes;

    /// <summary>Finds what it can meet in the next physics step.</summary>
    /// <returns>Somebody has come, gone or moves there.</returns>
    /// <param name="rests">It has been still for a while, and needs to look only where something stirs.</param>
    public bool LookAround(bool rests, float room = 0.4f)
    {
        if (Layers == 0) return false;
        int before = obstacles;
        var box = Around(room);
        if (rests && Physics.IsCalm(box)) return false;
        Physics.Near(box, near, Layers);
        obstacles = 0;
        bool isStirred = false;
        foreach (var collider in near)
        {
            if (obstacles == MostObstacles || Passes?.Invoke(collider) == true || !Describe(collider, out all[obstacles])) continue;
            isStirred |= all[obstacles++].Move.LengthSquared() > Stirs * Stirs;
        }
        return isStirred || obstacles != before;
    }

    private static bool Describe(Collider collider, out Obstacle o)
    {
        var thing = collider.Object;
        var (center, scale) = (thing.ToWorld(collider.Center), thing.Scale);
        o = new Obstacle { A = center, B = center, Turn = thing.Rotation };
        if (collider.Body is { } body) o.Move = body.VelocityAt(center) * World.StepSeconds;
        switch (collider)
        {
            case SphereCollider ball: o.Radius = ball.Radius * scale.Y; break;
            case CapsuleCollider capsule: Round(ref o, thing.Rotation * capsule.Turn, capsule.Radius * scale.X, capsule.Height * scale.Y); break;
            case CylinderCollider can: Round(ref o, thing.Rotation, can.Radius * scale.X, can.Height * scale.Y); break;
            case BoxCollider box: (o.Half, o.IsBox) = (Vector3.Abs(box.Size * scale) / 2, true); break;
            default: return false;
        }
        o.Reach = o.IsBox ? o.Half.Length() : o.Radius + Vector3.Distance(o.A, o.B) / 2;
        return true;
    }

    private static void Round(ref Obstacle o, Quaternion turn, float radius, float height)
    {
        var along = Vector3.Transform(Vector3.UnitY, turn) * MathF.Max(0, height / 2 - radius);
        (o.A, o.B, o.Radius) = (o.A - along, o.A + along, radius);
    }

    private void PushOut(float share)
    {
        foreach (ref readonly var o in all.AsSpan(0, obstacles))
        {
            var back = o.Move * (share - 1); // it was looked at where it ends the step
            var (a, b) = (o.A + back, o.B + back);
            var (middle, drift) = ((a + b) / 2, o.Move / Steps);
            float reach = o.Reach + Radius;
            for (int i = 0; i < At.Length; i++)
            {
                if (Lightness[i] == 0 || Vector3.DistanceSquared(At[i], middle) > reach * reach) continue;
                if (!(o.IsBox ? IsInBox(in o, middle, At[i], out var place, out var up) : IsInCapsule(a, b, o.Radius, At[i], out place, out up))) continue;
                var way = place - old[i] - drift;
                At[i] = place - (way - up * Vector3.Dot(way, up)) * Friction;
            }
        }
    }

    /// <param name="place">The nearest one outside.</param>
    private bool IsInCapsule(Vector3 a, Vector3 b, float radius, Vector3 p, out Vector3 place, out Vector3 up)
    {
        var line = b - a;
        float length = line.LengthSquared();
        var nearest = length < 1e-8f ? a : a + line * Math.Clamp(Vector3.Dot(p - a, line) / length, 0, 1);
        (place, up) = (p, p - nearest);
        float distance = up.Length();
        if (distance >= radius + Radius || distance < 1e-6f) return false;
        up /= distance;
        place = nearest + up * (radius + Radius);
        return true;
    }

    /// <inheritdoc cref="IsInCapsule"/>
    private bool IsInBox(in Obstacle o, Vector3 middle, Vector3 p, out Vector3 place, out Vector3 up)
    {
        var local = Vector3.Transform(p - middle, Quaternion.Conjugate(o.Turn));
        var room = o.Half + new Vector3(Radius) - Vector3.Abs(local);
        (place, up) = (p, default);
        if (room.X <= 0 || room.Y <= 0 || room.Z <= 0) return false;
        int axis = room.X < room.Y && room.X < room.Z ? 0 : room.Y < room.Z ? 1 : 2;
        up[axis] = local[axis] < 0 ? -1 : 1;
        local[axis] += up[axis] * room[axis];
        (place, up) = (middle + Vector3.Transform(local, o.Turn), Vector3.Transform(up, o.Turn));
        return true;
    }
}
