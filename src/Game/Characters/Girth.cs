using System.Collections.Concurrent;

namespace LastOrders;

/// <summary>
/// Bellies, backs, heads and heels that are thicker than the segments inside them. They are solid only while somebody lies on them: on his
/// feet he would push the tables away.
/// </summary>
internal static class Girth
{
    private const float Outliers = 0.04f, OfAHead = 0.01f; // share of the corners on each side: hair, buttons, a brim
    private const float Slim = 0.025f;                     // units that may sink into the floor
    private const float Stoutest = 1.8f;                   // of the segment's own radius

    private static readonly ConcurrentDictionary<(string Person, string Segment), Bounds> known = new();

    /// <returns>Switched off.</returns>
    public static Collider[] Of(string person, Model model, IReadOnlyList<Muscle> segments)
    {
        List<Collider> made = [];
        foreach (var muscle in segments.Take(4)) // the trunk and the head
        {
            if (muscle.Body.Get<CapsuleCollider>() is not { } inside) continue;
            var (back, front) = (Size(muscle).Min.Z, Size(muscle).Max.Z);
            if (front < inside.Center.Z + inside.Radius + Slim && back > inside.Center.Z - inside.Radius - Slim) continue;
            float radius = MathF.Min((front - back) / 2, Stoutest * inside.Radius);
            var middle = inside.Center with { Z = (front + back) / 2 };
            made.Add(new CapsuleCollider
            {
                Radius = radius, Height = inside.Height + 2 * (radius - inside.Radius), Center = middle, Turn = inside.Turn, Enabled = false,
            });
            muscle.Body.Object.Add(made[^1]);
        }
        foreach (var foot in segments.Where(static muscle => muscle.Name.EndsWith("Foot", StringComparison.Ordinal)))
            made.Add(foot.Body.Object.Add(new BoxCollider { Size = Size(foot).Size, Center = Size(foot).Center, Enabled = false }));
        return [.. made];

        Bounds Size(Muscle muscle) => known.GetOrAdd((person, muscle.Name), _ => Measure(model.Skin!, muscle.Name));
    }

    /// <summary>Of what only this bone moves, in its space.</summary>
    private static Bounds Measure(Skin skin, string bone)
    {
        int joint = skin.IndexOf(bone);
        List<Vector3> corners = [];
        foreach (var corner in skin.Mesh.Vertices)
            for (int i = 0; i < 32; i += 8)
                if ((corner.Joints >> i & 255) == joint && (corner.Weights >> i & 255) > 127) corners.Add(Vector3.Transform(corner.Position, skin.Rest[joint]));
        if (corners.Count == 0) return default;
        int left = (int)(corners.Count * (bone is "pelvis" or "waist" or "torso" ? Outliers : bone == "head" ? OfAHead : 0));
        float Low(int axis) => corners.Select(corner => corner[axis]).Order().ElementAt(left);
        float High(int axis) => corners.Select(corner => corner[axis]).OrderDescending().ElementAt(left);
        return new(new(Low(0), Low(1), Low(2)), new(High(0), High(1), High(2)));
    }
}
