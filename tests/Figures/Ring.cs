namespace LastOrders.Tests;

/// <summary>A bare floor with people on it, their muscles and their balance, and nobody else's will.</summary>
internal sealed class Ring : IDisposable
{
    private readonly SimBodyData states = new();

    public Ring(int seed = 1)
    {
        World = new World(seed);
        Resources.Offer("SettingsManager", static () => new SettingsManager());
        Scenes.Register(new SceneEntry("ring", static _ => { }, null));
        Scenes.Load("ring");
        Put(new Vector3(60, 2, 60), new(0, -1, 0)).Tag = "ground";
        states.loadFromFile(Resources.ReadText("controllers/patron.txt"), "patron.txt");
    }

    public World World { get; }

    public SceneObject Put(Vector3 size, Vector3 at) =>
        Scenes.Add(new SceneObject("", new BoxCollider { Size = size }) { LocalPosition = at, Layer = Layers.Scene });

    /// <summary>Somebody who stands there, looking along +z.</summary>
    public PracticeFigure Enter(string person = "Otis", Vector3 at = default, float yaw = 0) => Enter<PracticeFigure>(person, at, yaw);

    public T Enter<T>(string person = "Otis", Vector3 at = default, float yaw = 0) where T : Bipedal, new()
    {
        var figure = Figure.Build<T>(person);
        figure.Object.Root.SetPose(at, Yaw.Turn(yaw));
        Scenes.Add(figure.Object.Root);
        World.RunFrames(2);
        figure.initCharacter(states);
        return figure;
    }

    /// <param name="degrees">Where the blow drives him: 0 forward, 90 to his right.</param>
    public static void Strike(Bipedal who, float degrees, float impulse, string segment = "torso", int damage = 0)
    {
        var limb = who.getBodyByName(segment)!;
        var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(float.DegreesToRadians(degrees)) * who.animator!.Object.Rotation);
        who.OnReceiveDamage(new Damage(way * impulse, damage, Damage.DamageType.Hit, Damage.SourceType.Player, Damage.SourceType.Enemy,
            limb.Object.ToWorld(new(0, 0.5f, 0)), Element.None, way), limb);
    }

    public void Run(float seconds) => World.Advance(seconds);

    /// <summary>Runs and looks after every physics step.</summary>
    public void Watch(float seconds, Action<float> look)
    {
        for (int step = 1; step <= seconds / World.StepSeconds; step++)
        {
            World.Advance(World.StepSeconds);
            look(step * World.StepSeconds);
        }
    }

    public void Dispose()
    {
        Assert.Equal(0, World.Errors);
        World.Dispose();
    }
}

internal static class Looks
{
    /// <summary>How far the segment farthest from its place in the pose is off.</summary>
    public static float OffPose(this Bipedal who) =>
        who.marionette!.Muscles.Max(static m => Vector3.Distance(m.Body.Object.Position, m.Last.Position));

    public static float Fastest(this Bipedal who) => who.marionette!.Muscles.Max(static m => m.Body.Velocity.Length());
    public static float Lowest(this Bipedal who) => who.marionette!.Muscles.Min(static m => m.Body.Object.Position.Y);
    public static bool IsHeld(this Bipedal who) => who.marionette!.PinWeight == 1;
    public static Vector3 Sole(this Bipedal who, bool left) => (left ? who.controller!.lFoot : who.controller!.rFoot).getWorldBottomPosition();
}
