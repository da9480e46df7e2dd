namespace LastOrders.Content;

/// <summary>A fridge came in it. Somebody found it roomy.</summary>
internal static class Carton
{
    private const float Half = 1.45f, Tall = 5.9f, Thick = 0.06f; // units

    private static readonly Material Cardboard = new("cardboard") { Colour = new(0.33f, 0.20f, 0.095f, 1), Roughness = 0.9f };
    private static readonly Vector4 Ink = new(0.09f, 0.045f, 0.02f, 1);

    private static readonly AudioClip Tears = new("CartonTears", 0.5f, static () =>
    {
        var s = new Sketch(0.5, 7);
        for (int i = 0; i < 7; i++) s.Burst(0.03 * i, 900 + 260 * i, 0.9, 0.002, 0.05, 0.7 - 0.06 * i);
        return s.Strike(0, [95, 170, 260], 0.06, 1, 0.2).Faded().Loud(-10).Samples;
    });

    /// <summary>Four walls and a lid round somebody's place, who isn't seen until it bursts.</summary>
    /// <param name="patron">His number.</param>
    public static SceneObject Around(CharacterSpot home, int patron)
    {
        home.startsHidden = true;
        var carton = new SceneObject("Carton") { LocalPosition = home.Object.Position, LocalRotation = home.Object.Rotation, Layer = Layers.PropsLayer };
        SceneObject[] walls =
        [
            Wall(new(0, Tall / 2, Half), new(2 * Half, Tall, Thick), written: true), Wall(new(0, Tall / 2, -Half), new(2 * Half, Tall, Thick), written: true),
            Wall(new(Half, Tall / 2, 0), new(Thick, Tall, 2 * Half)), Wall(new(-Half, Tall / 2, 0), new(Thick, Tall, 2 * Half)),
            Wall(new(0, Tall, 0), new(2 * Half, Thick, 2 * Half)),
        ];
        foreach (var wall in walls) carton.Add(wall);
        carton.Add(new RigidBody { IsKinematic = true });
        carton.Add(new NavObstacle { HalfSize = new(Half) });
        carton.Add(new NPCActivator { spot = home, npcID = patron, walls = walls, tears = [Tears] });
        return carton;
    }

    private static SceneObject Wall(Vector3 at, Vector3 size, bool written = false)
    {
        var wall = new SceneObject("cardboard", new MeshView(Shapes.Box(size, Cardboard)), new BoxCollider { Size = size, Surface = Stuff.Wood.Surface })
        {
            LocalPosition = at, Layer = Layers.PropsLayer,
        };
        if (!written) return wall;
        float side = MathF.Sign(at.Z);
        foreach (var (line, y) in (ReadOnlySpan<(string, float)>)[("FRIDGE", 1.1f), ("THIS SIDE UP", 0.3f)])
        {
            var print = new TextView
            {
                Text = YOX_LanguageSystem.Sign(line), height = 0.42f, size = new(2 * Half - 0.3f, 0.6f), align = Align.Centre, colour = Ink,
                isHeadline = true,
            };
            wall.Add(new SceneObject("print", print)
            {
                LocalPosition = new(0, y, side * (Thick / 2 + 0.01f)), LocalRotation = Yaw.Turn(side > 0 ? MathF.PI : 0),
            });
        }
        return wall;
    }
}
