namespace LastOrders.Content;

/// <summary>Somebody's game, left in the middle. The balls are as good as bottles.</summary>
public static class PoolTable
{
    private const float Felt = 2.415f, Radius = 0.108f;

    private static readonly Vector3 middle = new(10.95f, Felt + Radius, -1.35f);

    /// <summary>Seen from the middle: right and ahead.</summary>
    private static readonly (Vector2 At, Vector3 Colour)[] balls =
    [
        (new(-0.2f, -0.24f), new(1, 1, 1)), (new(-0.6f, 2.2f), new(0.95f, 0.5f, 0.03f)), (new(-0.75f, -1.64f), new(0.7f, 0.04f, 0.03f)),
        (new(-0.36f, -1.3f), new(0.05f, 0.12f, 0.55f)), (new(0.41f, -1.96f), new(0.3f, 0.08f, 0.4f)), (new(0.95f, 1.83f), new(0.8f, 0.22f, 0.03f)),
        (new(-1.1f, 0.21f), new(0.03f, 0.3f, 0.12f)), (new(-0.94f, -1.1f), new(0.02f, 0.02f, 0.02f)),
    ];

    public static IEnumerable<SceneObject> Set()
    {
        foreach (var (at, colour) in balls)
            foreach (var part in Furniture.Laid(Painted(colour), middle + new Vector3(at.X, 0, at.Y))) yield return part;
        foreach (int side in (int[])[-1, 1])
            foreach (int end in (int[])[-1, 0, 1])
                yield return new SceneObject("pocket", new SphereCollider { Radius = 0.2f, IsTrigger = true }, new Pocket { drops = Sounds.WoodKnocks })
                {
                    LocalPosition = middle + new Vector3(side * (end == 0 ? 1.5f : 1.45f), 0, end * 3.03f), Layer = Layers.Scene,
                };
    }

    private static Template Painted(Vector3 colour) => new(Furniture.PoolBall.Name, () =>
    {
        var ball = Furniture.PoolBall.Build();
        foreach (var view in ball.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = new(colour, 1);
        return ball;
    });
}
