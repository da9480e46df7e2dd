namespace LastOrders.Tests;

/// <summary>What splashes and cracks cover of the room.</summary>
public sealed class MarkTests : IDisposable
{
    private const float Thick = 0.3f;

    private readonly World world = new();

    public MarkTests()
    {
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Stand(new(Thick, 6, Thick), new(0, 3, 0));
        Stand(new(8, 6, 0.1f), new(0, 3, 0.8f)); // a wall behind the post
    }

    public void Dispose() => world.Dispose();

    private static void Stand(Vector3 size, Vector3 middle)
    {
        var box = Shapes.Box(size, new Material("wood"));
        Scenes.Add(new SceneObject("box", new MeshView(new Mesh("box", box.Vertices, box.Indices, box.Parts, box.Materials) { HasBakedLight = true }))
        {
            Position = middle,
        });
    }

    [Fact]
    public void ACrackEndsWithThePost()
    {
        Decals.Add(new Decal(DecalShape.Crack, new(0.05f, 3, -Thick / 2), -Vector3.UnitZ, new(1.6f), Vector4.One) { Up = Vector3.UnitY });
        var pieces = world.Views.Marks.All[0].Pieces;
        Assert.NotEmpty(pieces);
        foreach (var (place, seen) in pieces)
        {
            Assert.InRange(place.X, -Thick / 2 - 0.001f, Thick / 2 + 0.001f);
            Assert.InRange(place.Z, -Thick / 2 - 0.001f, -Thick / 2 + 0.001f);
            Assert.Equal(Vector2.Distance(seen, default) * 0.8f, Vector3.Distance(place, new(0.05f, 3, -Thick / 2)), 0.001f);
        }
        Assert.Equal(1.6f, pieces.Max(static corner => corner.Place.Y) - pieces.Min(static corner => corner.Place.Y), 0.001f);
    }

    [Fact]
    public void OnAWallItIsWhole()
    {
        Decals.Add(new Decal(DecalShape.Splat, new(2, 3, 0.75f), -Vector3.UnitZ, new(1, 2), Vector4.One) { Up = Vector3.UnitY });
        var places = world.Views.Marks.All[0].Pieces.Select(static corner => corner.Place).ToArray();
        Assert.Equal((1.5f, 2.5f), (places.Min(static place => place.X), places.Max(static place => place.X)));
        Assert.Equal((2, 4), (places.Min(static place => place.Y), places.Max(static place => place.Y)));
    }
}
