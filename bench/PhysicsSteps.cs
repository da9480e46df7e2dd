using System.Diagnostics;

namespace LastOrders.Bench;

/// <summary>What a physics step costs in a lively bar, and what a quiet one allocates.</summary>
internal static class PhysicsSteps
{
    public static void Run(int things, int seconds)
    {
        using var world = new World();
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Scenes.Add(Level(100, 0.6f));
        var random = new Random(1);
        var bodies = Scatter(things, random);
        Measure("falling", 3);
        Measure("at rest", seconds);
        foreach (var body in bodies.Take(things / 4))
        {
            body.IsContinuous = true;
            body.Velocity = new(random.NextSingle() * 20 - 10, 8, random.NextSingle() * 20 - 10);
        }
        Measure("a quarter flying, continuous", 1);

        void Measure(string what, int seconds)
        {
            world.Advance(0.1);
            long allocated = GC.GetAllocatedBytesForCurrentThread();
            var before = Process.GetCurrentProcess().TotalProcessorTime;    // other work on the machine doesn't count
            world.Advance(seconds);
            var spent = Process.GetCurrentProcess().TotalProcessorTime - before;
            Console.WriteLine($"{things} things {what}: {spent.TotalMilliseconds / seconds / 50:0.000} ms a step, "
                + $"{(GC.GetAllocatedBytesForCurrentThread() - allocated) / seconds / 50} bytes a step");
        }
    }

    internal static List<RigidBody> Scatter(int things, Random random)
    {
        List<RigidBody> bodies = [];
        for (int i = 0; i < things; i++)
        {
            var body = new RigidBody { Mass = 0.5f };
            Scenes.Add(new SceneObject("thing", new BoxCollider { Size = new(0.3f) }, body)
            {
                Position = new(random.NextSingle() * 30 - 15, random.NextSingle() * 3 + 0.5f, random.NextSingle() * 30 - 15),
            });
            bodies.Add(body);
        }
        return bodies;
    }

    /// <summary>Gentle hills of 2 n² triangles.</summary>
    internal static SceneObject Level(int n, float step)
    {
        List<Vector3> points = [];
        List<int> triangles = [];
        for (int i = 0; i <= n; i++)
            for (int j = 0; j <= n; j++) points.Add(new((i - n / 2) * step, MathF.Sin(i * 0.7f) * 0.1f, (j - n / 2) * step));
        for (int i = 0; i < n; i++)
            for (int j = 0; j < n; j++)
            {
                int a = i * (n + 1) + j, b = a + n + 1;
                triangles.AddRange([a, b, a + 1, b, b + 1, a + 1]);
            }
        return new SceneObject("level", new MeshCollider { Points = points, Triangles = triangles });
    }
}
