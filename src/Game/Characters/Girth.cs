using System.Collections.Concurrent;

namespace LastOrders;

/// <summary>
/// Bellies, backs and heads that are thicker than the segments inside them. They are solid only while somebody lies on them: on his
/// feet he would push the tables away.
/// </summary>
internal static class Girth
{
    private const float Outliers = 0.04f;              // share of the corners on each side: hair, buttons, a brim
    private const float Slim = 1.08f, Stoutest = 1.8f; // of the segment's own radius

    private static readonly ConcurrentDictionary<(string Person, string Segment), (float Back, float Front)> known = new();

    /// <returns>Switched off.</returns>
    public static Collider[] Of(string person, Model model, IReadOnlyList<Muscle> segments)
    {
        List<Collider> made = [];
        foreach (var muscle in segments.Take(4)) // the trunk and the head
        {
            if (muscle.Body.Get<CapsuleCollider>() is not { } inside) continue;
            var (back, front) = known.GetOrAdd((person, muscle.Name), _ => Measure(model.Skin!, muscle.Name));
            float radius = MathF.Min((front - back) / 2, Stoutest * inside.Radius);
            if (radius < Slim * inside.Radius) continue;
            var middle = inside.Center with { Z = (front + back) / 2 };
            made.Add(new CapsuleCollider { Radius = radius, Height = inside.Height + 2 * (radius - inside.Radius), Center = middle, Turn = inside.Turn, Enabled = false });
            muscle.Body.Object.Add(made[^1]);
        }
        return [.. made];
    }

    /// <summary>From the back to the front, in the bone's space.</summary>
    private static (float Back, float Front) Measure(Skin skin, string bone)
    {
        int joint = skin.IndexOf(bone);
        List<float> depths = [];
        foreach (var corner in skin.Mesh.Vertices)
            for (int i = 0; i < 32; i += 8)
                if ((corner.Joints >> i & 255) == joint && (corner.Weights >> i & 255) > 127) depths.Add(Vector3.Transform(corner.Position, skin.Rest[joint]).Z);
        if (depths.Count == 0) return default;
        depths.Sort();
        return (depths[(int)(depths.Count * Outliers)], depths[(int)(depths.Count * (1 - Outliers))]);
    }
}
