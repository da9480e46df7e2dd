namespace LastOrders;

/// <summary>
/// What the player means when he looks roughly at it: the part of a body that a blow is for, and the thing that a hand shall take.
/// </summary>
internal sealed class DeskAim
{
    /// <summary>Radians. A blow bends by less than a head's width; more help would hit what was plainly not aimed at.</summary>
    private const float BlowCone = 9 * MathF.PI / 180, GrabCone = 14 * MathF.PI / 180;
    private const float GrabRange = 5.6f;

    private static readonly float widest = MathF.Cos(GrabCone);
    private static readonly uint Takable = Layers.Mask(Layers.Default, Layers.PropsLayer, Layers.EnemyRole);
    private readonly List<Collider> near = [];

    /// <summary>The head, chest or belly whose edge is nearest to the crosshair.</summary>
    public static CWRigidBody? Body(Vector3 eye, Vector3 look, float reach)
    {
        CWRigidBody? found = null;
        float best = float.MaxValue;
        foreach (var (part, radius) in Parts())
        {
            var way = CenterOf(part) - eye;
            float distance = way.Length();
            if (distance - radius > reach || distance < 0.1f) continue;
            float angle = MathF.Acos(Math.Clamp(Vector3.Dot(way / distance, look), -1, 1));
            float edge = Math.Max(0, angle - MathF.Asin(Math.Min(1, radius / distance)));
            float score = edge + angle * 0.25f + distance * 0.02f;
            if (edge <= BlowCone && score < best) (best, found) = (score, part);
        }
        return found;
    }

    public static Vector3 CenterOf(CWRigidBody part) => part.Object.Get<Collider>()?.Bounds.Center ?? part.Object.Position;

    /// <summary>The thing or body part with a free grab point near the crosshair and nothing in between.</summary>
    public GrabbableEntity? Thing(Vector3 eye, Vector3 look, PlayerHand hand)
    {
        GrabbableEntity? found = null;
        float best = float.MaxValue;
        bool hasLooked = false;
        var all = GrabbableEntity.Known;
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i] is not { isEnabled: true, isGrabbable: true, IsGrabbed: false } thing) continue;
            var points = thing.grabPoints.GetGrabPoints(hand);
            for (int p = 0; p < points.Count; p++)
            {
                var way = points[p].Position - eye;
                float distance = way.Length();
                if (distance > GrabRange || Vector3.Dot(way, look) < distance * widest) continue;
                float score = MathF.Acos(Math.Clamp(Vector3.Dot(way / distance, look), -1, 1)) + distance * 0.01f;
                if (score >= best) continue;
                if (!hasLooked) Physics.OverlapSphere(eye, GrabRange, near, Takable);
                hasLooked = true;
                if (IsNear(thing) && !IsHidden(eye, points[p].Position)) (best, found) = (score, thing);
            }
        }
        return found;
    }

    private bool IsNear(GrabbableEntity thing)
    {
        foreach (var collider in near)
            if (collider.Object.GetAbove<GrabbableEntity>() == thing) return true;
        return false;
    }

    private static bool IsHidden(Vector3 eye, Vector3 point) =>
        Physics.Line(eye, Vector3.Lerp(eye, point, 0.92f), out _, Layers.Mask(Layers.Scene));

    /// <summary>Of everybody but the players.</summary>
    private static IEnumerable<(CWRigidBody Part, float Radius)> Parts() =>
        Bipedal.Known.Where(static b => b is not PlayerBip && b.Exists() && b.Object.IsActive).SelectMany(static b => b.AimPoints);
}
