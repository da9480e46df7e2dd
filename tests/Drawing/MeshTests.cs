namespace LastOrders.Tests;

public sealed class MeshTests : IDisposable
{
    private readonly World world = new();

    public MeshTests()
    {
        Scenes.Register(new SceneEntry("here", static _ => { }));
        Scenes.Load("here");
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void PiecesBecomeOneMeshWithAPartForEachMaterial()
    {
        var (wood, iron) = (new Material("wood"), new Material("iron"));
        var all = new MeshCombiner();
        var top = Scenes.Add(new SceneObject("bench", all) { LocalPosition = new(5, 0, 0), LocalRotation = Yaw.Turn(1) });
        foreach (var (at, stuff) in new[] { (0, wood), (2, iron), (4, new Material("wood")) })
            top.Add(new SceneObject("piece", new MeshView(Shapes.Box(new(1, 2, 3), stuff))) { LocalPosition = new(at, 0, 0) });
        all.combineMeshes();
        var mesh = top.Get<MeshView>()!.Mesh!;
        Assert.Equal([wood, iron], mesh.Materials);
        Assert.Equal([(0, 72), (72, 36)], mesh.Parts.Select(static part => (part.FirstIndex, part.IndexCount)));
        Assert.All(mesh.Parts, part => Assert.All(mesh.Indices[part.FirstIndex..(part.FirstIndex + part.IndexCount)],
            corner => Assert.Equal((uint)part.Material, mesh.Vertices[corner].Slot)));
        Assert.True(Vector3.Distance(new(-0.5f, -1, -1.5f), mesh.Bounds.Min) + Vector3.Distance(new(4.5f, 1, 1.5f), mesh.Bounds.Max) < 1e-4f);
    }

    [Fact]
    public void HeavyPiecesComeWhenTheyAreAskedForAndGoAgain()
    {
        MeshView seat = new(), nothing = new(Shapes.Missing);
        var loader = new MeshLoader { pieces = [(seat, "things/Chair.glb", "whole"), (nothing, "things/Chair.glb", "wing")] };
        Scenes.Add(new SceneObject("chair", loader, seat, nothing));
        var reading = loader.Run(loader.LoadAssets());
        for (int i = 0; i < 2000 && !reading.IsDone; i++)
        {
            Thread.Sleep(5);
            world.RunFrames();
        }
        Assert.NotNull(seat.Mesh);
        Assert.Null(nothing.Mesh);
        loader.UnloadMesh();
        Assert.Null(seat.Mesh);
    }
}
