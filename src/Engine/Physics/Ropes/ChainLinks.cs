namespace LastOrders.Engine;

/// <summary>Shows a rope as a chain: a rigid link between each two of its points, every other one turned by a quarter.</summary>
public sealed class ChainLinks : Component
{
    public required Rope rope;
    public required Mesh link;
    private readonly List<SceneObject> links = [];

    protected override void OnStart()
    {
        for (int i = 0; i + 1 < rope.points; i++) links.Add(Object.Add(new SceneObject("link", new MeshView(link))));
    }

    protected override void OnAfterSolver()
    {
        if (rope.IsStill) return;
        var (at, across) = (rope.Net.At, Vector3.UnitX);
        for (int i = 0; i < links.Count; i++)
        {
            var up = at[i + 1] - at[i];
            if (up.LengthSquared() < 1e-8f) continue;
            up = Vector3.Normalize(up);
            across = Tube.Across(across, up);
            var side = i % 2 == 0 ? across : Vector3.Cross(up, across);
            var ahead = Vector3.Cross(side, up);
            var turn = new Matrix4x4(side.X, side.Y, side.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1);
            links[i].SetPose((at[i] + at[i + 1]) / 2, Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(turn)));
        }
    }

    /// <summary>A long ring of wire, to be bent from a tube.</summary>
    public static Mesh Ring(float length, float width, Material material)
    {
        const int Corners = 12;
        var line = new Vector3[Corners + 1];
        for (int i = 0; i <= Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            line[i] = new Vector3(cos * width * 0.75f, sin * width * 0.75f + MathF.Sign(MathF.Round(sin, 3)) * (length / 2 - width), 0);
        }
        return new Tube(Corners + 1, new Tube.Look(width * 0.27f, Sides: 5, Cuts: 1)).Build(line, material);
    }
}
