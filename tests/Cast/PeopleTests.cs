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

    /// <summary>They once went the way of the grimace and their own, and stood out of the face like lumps.</summary>
    [Theory, MemberData(nameof(Patrons))]
    public void WhoeverIsHitInTheEyesHasLidsThatCloseOnce(string name)
    {
        var face = Model.Load($"cast/{name}.glb").Build().Get<SkinView>()!;
        var shapes = face.Skin.Mesh.BlendShapes;
        foreach (int mood in new[] { "defeated", "pain", "angry" }.Select(mood => shapes.ToList().FindIndex(shape => shape.Name == mood)))
        {
            face.SetEyesShut(true);
            face.SetShape(mood, 1);
            var bent = face.BendFace(out int first);
            foreach (var lid in shapes.Where(static shape => shape.IsLid))
                for (int i = 0; i < bent.Length; i++)
                {
                    if (lid.Moves[i].Length() < 0.03f) continue;
                    float gone = Vector3.Dot(bent[i].Position - face.Skin.Mesh.Vertices[first + i].Position, lid.Moves[i]) / lid.Moves[i].LengthSquared();
                    Assert.InRange(gone, 0.9f, 1.1f);
                }
            face.SetShape(mood, 0);
        }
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
