using System.Runtime.InteropServices;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>A night as a row of numbers: where two versions of the game print the same, every body has gone the same way.</summary>
internal static class NightHash
{
    public static void Run(int seeds, int seconds, string venue)
    {
        Log.Lowest = LogLevel.Error;
        for (int seed = 1; seed <= seeds; seed++)
        {
            Preferences.Open(null);
            using var world = new World(seed);
            SceneTable.Register();
            StartUp.Open(SceneLoader.GetLevelName(Enum.Parse<GameScene>(venue)));
            world.RunFrames(10);
            Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal { alertness = 1 - seed % 3 * 0.2f }));
            ulong hash = 14695981039346656037;
            List<string> marks = [];
            for (int second = 1; second <= seconds; second++)
            {
                world.Advance(1);
                foreach (var body in Scenes.FindAll<RigidBody>())
                    foreach (int part in MemoryMarshal.Cast<Vector3, int>([body.Object.Position, body.Velocity, body.AngularVelocity]))
                        hash = (hash ^ (uint)part) * 1099511628211;
                if (second % 20 == 0 || second == seconds) marks.Add($"{(uint)(hash >> 32):x8}");
            }
            Console.WriteLine($"{venue} {seed}, every 20 s: {string.Join(' ', marks)}, last chance {world.Random.Next():x8}, errors {world.Errors}");
        }
    }
}
