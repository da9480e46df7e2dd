using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>Nights of somebody who presses anything at any time: nothing may break, grow or stop being a number.</summary>
internal static class RestlessNights
{
    private static readonly Key[] keys =
    [
        Key.W, Key.W, Key.W, Key.A, Key.S, Key.D, Key.MouseLeft, Key.MouseLeft, Key.MouseRight, Key.MouseRight, Key.Q, Key.E, Key.C,
        Key.Space, Key.LeftControl, Key.Enter, Key.Tab, Key.Escape,
    ];

    public static void Run(int minutes, int seed)
    {
        Log.Lowest = LogLevel.Warn;
        Preferences.Open(null);
        using var world = new World(seed);
        SceneTable.Register();
        StartUp.Open("SP_ModernBar");
        var random = new Random(seed);
        HashSet<Key> held = [];
        for (int minute = 1; minute <= minutes; minute++)
        {
            if (GameGlobeData.currentScene == GameScene.MainMenu) SceneLoader.LoadScene(GameScene.ModernBar, 0);
            for (int i = 0; i < 60 * 5; i++)
            {
                var key = keys[random.Next(keys.Length)];
                if (held.Add(key)) Input.Press(key);
                else if (held.Remove(key)) Input.Release(key);
                Input.MoveMouse(random.Next(-200, 200), random.Next(-40, 40));
                world.Advance(0.2);
            }
            Check();
            Console.WriteLine($"minute {minute}: {GameGlobeData.currentScene}, {GameManager.instance.OrNull()?.GameState}, {world.Errors} errors, "
                + $"{Scenes.FindAll<Component>(inactive: true).Count} components, {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB");
        }

        static void Check()
        {
            foreach (var body in Scenes.FindAll<RigidBody>(inactive: true))
                if (!float.IsFinite(body.Object.Position.LengthSquared()) || !float.IsFinite(body.Velocity.LengthSquared()))
                    Console.WriteLine($"NOT A NUMBER: {body}");
        }
    }
}
