/*
 * Builds a fish tank as three separate roots: the cabinet, the breakable pane and the tank with
 * its water, fish, gush and lamp. The cabinet comes first, because its water marker places the
 * other two. The pane comes before the tank, because FishtankLogic is given the glass along with
 * the water, the gush and the shoal it has to deal with.
 */
namespace LastOrders.Content;

/// <summary>A tank with sixty fish, two kinds of which have never been seen in the sea, and one sign that nobody heeds.</summary>
internal static class FishTanks
{
    private static readonly Vector3 Inside = new(6.1f, 2.1f, 1.6f);
    private static readonly Vector3 Turquoise = new(0.25f, 0.95f, 0.9f);

    private static readonly Material wet = new("tank water") { Colour = new(0.05f, 0.42f, 0.45f, 0.22f), Roughness = 0.05f, IsGlass = true };

    private static readonly AudioClip Rush = new("TankBursts", 4.5f, static () => new Sketch(4.5, 3)
        .Burst(0, 520, 0.4, 0.02, 1.4, 1).Burst(0.1, 1500, 0.6, 0.1, 1.1, 0.5).Burst(0.8, 300, 0.5, 0.2, 2, 0.5).Bubble(1.4, 300, 0.4).Bubble(2.1, 420, 0.4)
        .Bubble(2.9, 360, 0.3).Bubble(3.5, 500, 0.2).Faded().Loud(-13).Samples);

    private static Template Fish(string name) => new(name, () =>
    {
        var fish = new SceneObject(name);
        // Only the meshes are taken over, all onto one object. Poses of the model's nodes are
        // lost, so its parts must be modelled in place.
        foreach (var part in Model.Load($"things/{name}.glb").Build().GetAllBelow<MeshView>()) fish.Add(new MeshView(part.Mesh!) { CastsShadow = false });
        return fish;
    });

    /// <param name="at">On the floor, below its middle.</param>
    /// <param name="yaw">The way its glass looks, in radians.</param>
    public static SceneObject[] Standing(Vector3 at, float yaw)
    {
        var cabinet = Fittings.Of("FishTank", at, yaw);
        cabinet.Add(new NavObstacle { HalfSize = new(3.3f, 1.1f), Holds = true });

        var middle = cabinet.Child("marker.water")!;
        var pane = Model.Load("things/TankGlass.glb").Build();
        pane.Name = "TankGlass";
        // The pane's origin lies 1.22 below the water's middle and 0.9 along Forward, 0.1 more
        // than half the water's depth of 1.6.
        pane.SetPose(middle.Position.SubtractY(1.22f) + cabinet.Forward * 0.9f, cabinet.Rotation);
        var pieces = new Pieces(pane, mass: 4, Stuff.Glass);
        pieces.FlyFrom(new Vector3(0, 1.2f, -2));
        foreach (var part in pane.Children) if (part.Has<Collider>()) part.Layer = Layers.Scene;
        pane.Add(new RigidBody { IsKinematic = true });
        pane.Add(new ExploderObject { eforce = pieces.Push });
        var glass = pane.Add(new StaticDestructibleObject { explodeAudio = Sounds.GlassBreaks[0], StartShatteringVelocity = 4, leastHandSpeed = 2 });

        var gush = new ParticleSystem
        {
            shape = ParticleShape.Drop, playOnStart = false, rate = 420, most = 900, duration = 4, loop = false, life = (0.5f, 0.9f), speed = (4, 9),
            size = (0.10f, 0.34f), spread = 24,
            radius = 2.4f, gravity = 1, stretch = 0.07f, startColour = new(0.55f, 0.85f, 0.9f, 0.55f), endColour = new(0.6f, 0.85f, 0.9f, 0.1f),
        };
        // The margins leave the shoal a bound of 5.6 by 1.6 by 1.2 within the water. Onlookers and
        // FishtankLogic get this same object.
        var shoal = new App
        {
            templatePrefab = [Fish("Goldfish"), Fish("BlueFish"), Fish("StripedFish")], shoalBound2 = Inside - new Vector3(0.5f, 0.5f, 0.4f),
            numberOfEntities = 60,
        };
        var water = new SceneObject("water", new MeshView(Shapes.Box(Inside, wet)) { CastsShadow = false });
        var tank = new SceneObject("tank", shoal, new Onlookers { fishes = shoal },
            new FishtankLogic { fishes = shoal, glass = glass, water = water, gush = gush, waterRushSound = Rush });
        tank.Add(water);
        // Half the depth puts it at 0.8, on the face of the water, and it waits there to be
        // played.
        tank.Add(new SceneObject("gush", gush) { LocalPosition = new(0, -0.5f, Inside.Z / 2) });
        tank.Add(new SceneObject("lamp", new LightCone { colour = Turquoise, angle = 150, reach = 9, strength = 0.9f, haze = 0 })
        {
            LocalPosition = new(0, 0.6f, 1.1f),
        });
        // Children are placed locally, so one pose carries them all. Pane and tank are not
        // children of the cabinet, so moving it later leaves them behind.
        tank.SetPose(middle.Position, cabinet.Rotation);
        return [cabinet, pane, tank];
    }
}
