namespace LastOrders.Bench;

/// <summary>How deep heads, hands and feet of those who lie are in the floor, or in what they lie on.</summary>
internal sealed class Sunken
{
    private const float Deepest = 0.3f; // units that are looked at
    private const float Brim = 0.55f;   // units from the bone: what sticks out farther is a hat's, and bends

    private static readonly string[] bones = ["head", "lHand", "rHand", "lFoot", "rFoot"];
    private static readonly Dictionary<(Skin, string), Vector3[]> corners = [];

    private readonly Dictionary<string, List<float>> depths = new() { ["head"] = [], ["Hand"] = [], ["Foot"] = [] };

    /// <summary>Of somebody who has come to rest.</summary>
    public void Look(Bipedal he)
    {
        var skin = he.animator!.View.Skin;
        foreach (string bone in bones)
        {
            var body = he.animator.Bone(bone);
            float deepest = 0;
            foreach (var corner in Corners(skin, bone))
            {
                var at = body.ToWorld(corner);
                if (Physics.Ray(at + Vector3.UnitY * Deepest, -Vector3.UnitY, Deepest, out var over, Layers.Mask(Layers.Scene)) && over.Normal.Y > 0.9f)
                    deepest = MathF.Max(deepest, Deepest - over.Distance);
            }
            depths[bone.TrimStart('l', 'r')].Add(deepest);
        }
    }

    public override string ToString() => string.Join(", ", depths.Where(static part => part.Value.Count > 0).Select(static part =>
    {
        var sorted = part.Value.Order().ToArray();
        return $"{part.Key} {sorted[sorted.Length / 2]:0.00} (one in twenty {sorted[sorted.Length * 19 / 20]:0.00}, at worst {sorted[^1]:0.00})";
    }));

    /// <summary>Some of the skin that only this bone moves, in its space.</summary>
    private static Vector3[] Corners(Skin skin, string bone)
    {
        if (corners.TryGetValue((skin, bone), out var known)) return known;
        int joint = skin.IndexOf(bone);
        List<Vector3> found = [];
        foreach (var corner in skin.Mesh.Vertices)
            for (int i = 0; i < 32; i += 8)
                if ((corner.Joints >> i & 255) == joint && (corner.Weights >> i & 255) > 200
                    && Vector3.Transform(corner.Position, skin.Rest[joint]) is var at && (at with { Y = 0 }).Length() < Brim) found.Add(at);
        return corners[(skin, bone)] = [.. found.Where((_, i) => i % Math.Max(1, found.Count / 80) == 0)];
    }
}
