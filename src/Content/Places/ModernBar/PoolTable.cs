namespace LastOrders.Content;

/// <summary>Somebody's game, left in the middle. The balls are as good as bottles.</summary>
public static class PoolTable
{
    private const float Felt = 2.415f, Rail = 0.112f, Radius = 0.108f;
    private const float Hole = 0.22f, Rim = 0.255f; // units

    private static readonly Vector3 middle = new(10.95f, Felt + Radius, -1.35f);

    /// <summary>Seen from the middle: right and ahead.</summary>
    private static readonly (Vector2 At, Vector3 Colour)[] balls =
    [
        (new(-0.2f, -0.24f), new(1, 1, 1)), (new(-0.6f, 2.2f), new(0.95f, 0.5f, 0.03f)), (new(-0.75f, -1.64f), new(0.7f, 0.04f, 0.03f)),
        (new(-0.36f, -1.3f), new(0.05f, 0.12f, 0.55f)), (new(0.41f, -1.96f), new(0.3f, 0.08f, 0.4f)), (new(0.95f, 1.83f), new(0.8f, 0.22f, 0.03f)),
        (new(-1.1f, 0.21f), new(0.03f, 0.3f, 0.12f)), (new(-0.94f, -1.1f), new(0.02f, 0.02f, 0.02f)),
    ];

    private static readonly Material leather = new("leather") { Colour = new(0.05f, 0.02f, 0.012f, 1), Roughness = 0.6f };
    private static readonly Mesh rim = Shapes.Turned(leather, 20,
        (Rail - 0.035f, Rim - 0.01f), (Rail - 0.03f, Rim), (Rail, Rim), (Rail + 0.014f, Rim - 0.012f), (Rail + 0.014f, Hole));
    private static readonly Mesh cap = Shapes.Turned(leather, 20, (Rail - 0.01f, 0.21f), (Rail + 0.005f, 0.2f), (Rail + 0.0055f, 0));
    private static readonly Mesh dark = Shapes.Turned(new Material("hole") { Colour = new(0.001f, 0.001f, 0.001f, 1), Roughness = 1 }, 20,
        (0, Rim - 0.01f), (Rail, Rim - 0.01f), (Rail + 0.008f, Hole + 0.01f), (Rail + 0.0081f, 0));

    public static IEnumerable<SceneObject> Set()
    {
        foreach (var (at, _) in balls)
            foreach (var part in Furniture.Laid(Furniture.PoolBall, middle + new Vector3(at.X, 0, at.Y))) yield return part;
        foreach (int side in (int[])[-1, 1])
            foreach (int end in (int[])[-1, 0, 1])
            {
                // cushions go all round: a ball falls in where it touches them
                var pocket = new SceneObject("pocket", new SphereCollider { Radius = 0.17f, IsTrigger = true }, new Pocket { drops = Sounds.WoodKnocks })
                {
                    LocalPosition = middle + new Vector3(side * (end == 0 ? 1.5f : 1.45f), 0, end * 3.03f), Layer = Layers.Scene,
                };
                foreach (var (mesh, outward) in ((Mesh, float)[])[(rim, 0), (dark, 0), (cap, 0.14f)])
                    pocket.Add(new SceneObject(mesh.Name, new MeshView(mesh)) { LocalPosition = new(side * outward, -Radius, end * outward) });
                yield return pocket;
            }
    }

    /// <summary>Of the ball that belongs there; elsewhere they are white.</summary>
    internal static Vector3 ColourAt(Vector3 place)
    {
        var at = new Vector2(place.X - middle.X, place.Z - middle.Z);
        if (MathF.Abs(place.Y - middle.Y) > 1) return Vector3.One;
        return balls.Where(ball => Vector2.Distance(ball.At, at) < 2 * Radius).Select(static ball => ball.Colour).FirstOrDefault(Vector3.One);
    }
}

/// <summary>A ball gets its colour from the place where it comes into the world, so that everybody sees the same, also when it returns.</summary>
public sealed class PoolPaint : Component
{
    protected override void OnStart()
    {
        var colour = PoolTable.ColourAt(Object.Position);
        if (colour == Vector3.One) return;
        foreach (var view in Object.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = new(colour, 1);
    }
}
