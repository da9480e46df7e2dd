namespace LastOrders;

/// <summary>Under a hat hair lies flat, and so does any other hat: nothing stands through the crown.</summary>
internal sealed class HatHair
{
    private const float Air = 1.03f;    // of the skull
    private const float Soft = 0.12f;   // below the brim hair bends towards it

    private readonly SkinView view;
    private readonly Mesh before;

    /// <param name="brim">Height of the hat's edge, as the head's bone has it.</param>
    public HatHair(Bipedal wearer, float brim)
    {
        view = wearer.animator!.View;
        before = view.Mesh!;
        int head = view.Skin.IndexOf("head");
        if (!Matrix4x4.Invert(view.Skin.Rest[head], out var back)) return;
        var corners = (Vertex[])before.Vertices.Clone();
        Vector3 InHead(int corner) => Vector3.Transform(before.Vertices[corner].Position, view.Skin.Rest[head]);

        var skull = new Bounds(new(float.MaxValue), new(float.MinValue));
        foreach (int corner in CornersOf("face"))
            if (InHead(corner) is var p && p.Y > brim) skull = skull.Including(p);
        if (skull.Max.Y <= brim) return;
        var (middle, size) = (skull.Center with { Y = brim }, ((skull.Size / 2) with { Y = skull.Max.Y - brim }) * Air);
        foreach (int corner in CornersOf("hair"))
        {
            var at = InHead(corner);
            float covered = Math.Clamp((at.Y - brim) / Soft + 1, 0, 1);
            var out_ = (at - middle) / size;
            if (covered <= 0 || out_.Length() <= 1) continue;
            corners[corner].Position = Vector3.Transform(Vector3.Lerp(at, middle + out_ / out_.Length() * size, covered), back);
        }
        view.Mesh = new Mesh(before.Name, corners, before.Indices, before.Parts, before.Materials) { BlendShapes = before.BlendShapes, Bounds = before.Bounds };
    }

    public void Release()
    {
        if (view.Exists()) view.Mesh = before;
    }

    private IEnumerable<int> CornersOf(string part) => before.Parts.Where(p => p.Name == part)
        .SelectMany(p => before.Indices.Skip(p.FirstIndex).Take(p.IndexCount)).Distinct();
}
