namespace LastOrders.Tests;

public sealed class PeopleTests
{
    public static TheoryData<string> Everybody =>
        [.. Directory.GetFiles(Assets.PathOf("cast"), "*.glb").Select(static file => Path.GetFileNameWithoutExtension(file)!)];

    /// <summary>The police machine has no eyelids, and comes alone.</summary>
    public static TheoryData<string> Patrons => [.. Everybody.Select(static row => row.Data).Where(static name => name != "Boss")];

    /// <summary>Clips are made once for all: a joint that rests at another angle in one file would be twisted in every movement.</summary>
    [Theory, MemberData(nameof(Everybody))]
    public void EveryMovementFits(string name)
    {
        var (skeleton, movements) = (Skeleton.Of(Model.Load($"cast/{name}.glb")), Skeleton.Of(Model.Load("moves/moves.glb")));
        Assert.Equal(movements.Names, skeleton.Names);
        Assert.Equal(movements.Parents, skeleton.Parents);
        for (int i = 0; i < skeleton.Count; i++)
            Assert.True(MathF.Abs(Quaternion.Dot(movements.Turns[i], skeleton.Turns[i])) > 0.99999f, skeleton.Names[i]);
    }

    [Theory, MemberData(nameof(Patrons))]
    public void TheFaceBlinksWhereReactionsLookForTheEyelids(string name)
    {
        var shapes = Model.Load($"cast/{name}.glb").Skin!.Mesh.BlendShapes;
        Assert.Equal(("eyelidL", "eyelidR"), (shapes[5].Name, shapes[6].Name));
        Assert.All(shapes, static shape => Assert.Contains(shape.Moves, static move => move.Length() > 0.01f));
    }

    /// <summary>A full bar has fourteen of them.</summary>
    [Theory, MemberData(nameof(Patrons))]
    public void NobodyIsTooMuchToDraw(string name)
    {
        var skin = Model.Load($"cast/{name}.glb").Skin!;
        Assert.InRange(skin.Mesh.Indices.Length / 3, 8000, 14000);
        Assert.InRange(skin.FarMesh!.Indices.Length / 3, 800, 1300);
    }
}
