namespace LastOrders;

/// <summary>
/// Nobody sees into somebody else, nor into a large thing that has fallen on him: whatever of it comes too near to the eyes pushes them softly away,
/// and a fist that arrives throws them back.
/// The head stays where it is; only what is seen moves.
/// </summary>
[Order(100)] // after everybody has moved
public sealed class EyeRoom : Component
{
    private const float OfATrunk = 0.62f, OfALimb = 0.36f;   // units from the segment inside: clothes, and what is too near to be drawn
    private const float OfAThing = 0.26f;                    // units: beyond the corners of what is too near to be drawn
    private const float Farthest = 1.1f, FromWalls = 0.3f;   // units
    private const float Back = 2.5f;                         // units a second; away they go at once
    private const float Steep = -0.9f;                       // height of a direction
    private const int Tries = 4;                             // out of one they may get into the next

    private static readonly uint Patrons = Layers.Mask(Layers.EnemyRole, Layers.Character), People = Patrons | Layers.Mask(Layers.PlayerRole);
    private readonly List<Collider> near = [], things = [];
    private Vector3 pushed; // in the world

    protected override void OnLateFrame()
    {
        if (Object.Parent is not { } head) return;
        var (home, wanted) = (head.Position, Vector3.Zero);
        Physics.OverlapSphere(home, Farthest + OfATrunk, near, GameGlobeData.isNetwork ? People : Patrons); // his own limbs are the nearest
        near.RemoveAll(IsOwn);
        Physics.OverlapSphere(home, OfAThing, things, Layers.Mask(Layers.Default, Layers.PropsLayer));
        foreach (var part in things)
            if (part.Body is { } body && Shrug.IsLarge(body)) near.Add(part);
        for (int i = 0; i < Tries && near.Count > 0; i++)
        {
            var more = Push(home + wanted, -head.Forward);
            if (more == default) break;
            wanted += more;
        }
        wanted = wanted.AtMost(Farthest);
        if (wanted != default && Physics.SphereCast(home, FromWalls, wanted, wanted.Length(), out var wall, Layers.Walls))
            wanted *= wall.Distance / wanted.Length();
        float left = pushed.Length() - Back * Time.RealDelta;
        pushed = wanted.Length() >= left ? wanted : Vector3.Normalize(wanted + pushed) * left;
        Object.Position = home + pushed;
    }

    /// <summary>Out of whoever is nearest, or deepest round the eyes.</summary>
    private Vector3 Push(Vector3 eye, Vector3 back)
    {
        var (most, way) = (0f, Vector3.Zero);
        foreach (var body in near)
        {
            float room = things.Contains(body) ? OfAThing : IsTrunk(body) ? OfATrunk : OfALimb;
            var soon = (body.Body.OrNull()?.Velocity ?? default) * World.StepSeconds; // a fist flies farther between two pictures than there is room
            Vector3 now = eye - body.ClosestPoint(eye), then = eye - soon - body.ClosestPoint(eye - soon);
            var from = then.LengthSquared() < now.LengthSquared() ? then : now;
            float away = from.Length();
            if (away < 1e-3f) (from, away) = (back, 0);
            if (room - away <= most) continue;
            (most, way) = (room - away, Vector3.Normalize(from));
            if (way.Y < 0) way = MathLib.Direction((way.Y < Steep ? back : way) with { Y = 0 }); // lower down he would have his own neck before him
        }
        return way * most;
    }

    private static bool IsTrunk(Collider body) => body.Object.Name is "torso" or "waist" or "pelvis" or "head" || body.Object.Layer == Layers.Character;

    private static bool IsOwn(Collider body) => body.Object.GetAbove<CWRigidBody>()?.ownerBipedal is PlayerBip { isNetworked: false };
}
