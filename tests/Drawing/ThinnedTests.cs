namespace LastOrders.Tests;

public sealed class ThinnedTests
{
    /// <summary>A hole, a lost stick or a colour that has run over its edge would all show in how much surface each colour has.</summary>
    [Theory]
    [InlineData("BowlingBall", 0.5f)]
    [InlineData("Plunger", 0.5f)]
    [InlineData("BouncyBall", 0.7f)]
    [InlineData("Megaphone", 0.7f)]
    public void FromAfarThingsKeepTheirShapeAndColoursInFewerTriangles(string thing, float most)
    {
        var mesh = Model.Load($"things/{thing}.glb").Find("whole")!.Mesh!;
        var thin = Thinned.Of(mesh);

        Assert.InRange(thin.Indices.Length, 1, mesh.Indices.Length * most);
        Assert.Equal(mesh.Parts.Select(static part => (part.Name, part.Material)), thin.Parts.Select(static part => (part.Name, part.Material)));
        float whole = Surface(mesh).Values.Sum();
        foreach (var (slot, surface) in Surface(mesh)) Assert.Equal(surface, Surface(thin).GetValueOrDefault(slot), whole * 0.03f);
    }

    /// <summary>It lies on the bottle, and would sink into it.</summary>
    [Fact]
    public void ALabelStaysAsItIs()
    {
        var label = Model.Load("things/ChampagneBottle.glb").Find("part.print")!.Mesh!;
        Assert.Equal(label.Indices.Length, Thinned.Of(label).Indices.Length);
    }

    private static Dictionary<uint, float> Surface(Mesh mesh)
    {
        var surface = new Dictionary<uint, float>();
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
            surface[a.Slot] = surface.GetValueOrDefault(a.Slot) + Vector3.Cross(b.Position - a.Position, c.Position - a.Position).Length() / 2;
        }
        return surface;
    }
}
