/*
 * Joins a host's room and steps the world by the real time that passed, until the given seconds
 * are over. Once the local player has been ready for three seconds, he is either struck down or
 * handed to a Rehearsal.
 */
using System.Diagnostics;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>A guest without a window, in real time: he joins whoever hosts, and fights, or falls and waits for help.</summary>
internal static class Visitor
{
    public static void Run(string host, int seconds, bool falls)
    {
        Preferences.Open(null);
        using var world = new World(Environment.TickCount);
        SceneTable.Register();
        StartUp.Meet($"{GameGlobeData.RoomInvitePrefix}_{host}", GameScene.MainMenu);
        var clock = Stopwatch.StartNew();
        double last = 0, isThereFor = 0;
        while (clock.Elapsed.TotalSeconds is var now && now < seconds)
        {
            // After a hitch of half a second the world moves on by only 0.1 s; the rest is
            // dropped.
            double passed = Math.Min(now - last, 0.1);
            world.Advance(passed);
            last = now;
            bool isThere = PlayerBip.Local is { characterIsReady: true } && !GameGlobeData.isLoading;
            double was = isThereFor;
            isThereFor = isThere ? isThereFor + passed : 0;
            // True only in the step that crosses three seconds. Loading sets the count to zero, so
            // it can come true again in the next place.
            if (was < 3 && isThereFor >= 3)
            {
                if (falls) PlayerBip.Local!.DealLethalDamage();
                else if (Scenes.Find<Rehearsal>() is null) Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
            }
            Thread.Sleep(1);
        }
        Conduit.Shutdown();
        Console.WriteLine($"{world.Errors} errors");
    }
}
