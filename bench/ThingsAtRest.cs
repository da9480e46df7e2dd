/*
 * Fills an empty room with a grid of things, lets them settle, and measures the processor time
 * that a second of the world then costs. Run does so for a fixed choice of simple things and for
 * the whole catalogue, each in a world of its own, so that neither run burdens the other.
 */
using System.Diagnostics;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What things cost that stand about: most of a bar does nothing but that.</summary>
internal static class ThingsAtRest
{
    private static readonly Template[] Simple =
    [
        Barware.BeerBottle, Barware.WineBottle, Barware.WhiskeyBottle, Barware.VodkaBottle, Barware.RumBottle, Barware.BeerGlass, Barware.Pint, Barware.Plate,
        Barware.Ashtray, Barware.NapkinBox, Barware.CashRegister, Furniture.Chair, Furniture.BarStool, Furniture.RoundTable, Furniture.PoolCue,
        Furniture.BaseballBat,
    ];

    public static void Run(int count, int seconds)
    {
        Measure("simple things", Simple, count, seconds);
        Measure("of the whole catalogue", Catalogue.All, count, seconds);
    }

    private static void Measure(string what, Template[] kinds, int count, int seconds)
    {
        using var world = new World();
        SceneTable.Register();
        Scenes.Register(new SceneEntry(900, "room", static _ => { }));
        Scenes.Load("room");
        // One unit high and centred at -0.5, the box has its upper face at zero, just below where
        // the things are put.
        Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(400, 1, 400), Center = new(0, -0.5f, 0) }) { Layer = Layers.Scene });
        world.Advance(0.1);
        // Rows of the square root of count, four units apart: 100 things make rows of 10, from -20
        // to 16. The kinds repeat in turn when there are more things than kinds.
        int across = (int)Math.Sqrt(count);
        for (int i = 0; i < count; i++)
            kinds[i % kinds.Length].Make(new Vector3(i % across - across / 2, 0.02f, i / across - across / 2) * 4, Quaternion.Identity);
        world.Advance(15);      // until everything has come to rest
        // The least of five rounds is kept, as disturbances such as garbage collection only ever
        // add time.
        double best = double.MaxValue;
        for (int i = 0; i < 5; i++)
        {
            var before = Process.GetCurrentProcess().TotalProcessorTime;    // other work on the machine doesn't count
            world.Advance(seconds);
            best = Math.Min(best, (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / seconds);
        }
        Console.WriteLine($"{count} {what} at rest: {best:0.00} ms a second");
    }
}
