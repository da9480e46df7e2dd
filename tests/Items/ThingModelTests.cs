namespace LastOrders.Tests;

/// <summary>The models that the workshop makes: what is cut open must still be all there.</summary>
public sealed class ThingModelTests
{
    public static TheoryData<string> Everything =>
        [.. Directory.GetFiles(Assets.PathOf("things"), "*.glb").Select(static file => Path.GetFileNameWithoutExtension(file)!)];

    [Theory, MemberData(nameof(Everything))]
    public void TheFragmentsMakeUpTheWholeThing(string name)
    {
        var model = Model.Load($"things/{name}.glb");
        var whole = model.Find("whole")!.Mesh!;
        var pieces = model.Nodes.Where(static node => node.Name.StartsWith("piece.", StringComparison.Ordinal)).ToList();
        bool isHeld = model.Nodes.Any(static node => node.Name.StartsWith("Grab Point", StringComparison.Ordinal)); // rats aren't
        Assert.True(!isHeld || model.Nodes.Any(static node => node.Name.StartsWith("col.", StringComparison.Ordinal)), "A hand finds nothing to hold.");
        if (pieces.Count == 0) return; // doesn't break

        Assert.InRange(pieces.Count, 6, 20);
        Assert.All(pieces, static piece => Assert.True(Volume(piece.Mesh!) > 0, $"{piece} is inside out"));
        float broken = pieces.Sum(static piece => Volume(piece.Mesh!)),
            moving = model.Nodes.Where(static node => node.Name.StartsWith("part.", StringComparison.Ordinal) && node.Mesh is not null)
                .Sum(static part => Volume(part.Mesh!));
        Assert.True(MathF.Abs(broken / Volume(whole) - 1) < 0.05f || MathF.Abs(broken / (Volume(whole) + moving) - 1) < 0.05f,
            $"{broken} of {Volume(whole)}, and {moving} that moves");
    }

    /// <summary>Of a closed surface: the pyramids from one point to each triangle, those facing it counted as negative.</summary>
    private static float Volume(Mesh mesh)
    {
        float sixfold = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 Corner(int which) => mesh.Vertices[mesh.Indices[i + which]].Position;
            sixfold += Vector3.Dot(Corner(0), Vector3.Cross(Corner(2), Corner(1)));
        }
        return sixfold / 6;
    }
}
