using System.Diagnostics;

namespace LastOrders.Bench;

/// <summary>Random evenings of people who are nothing but walkers: who gets stuck, how long trips take, what a frame costs.</summary>
internal static class Jams
{
    public static void Run(int count, int people)
    {
        List<float> trips = [];
        int stuck = 0, errors = 0;
        var watch = new Stopwatch();
        for (int seed = 0; seed < count; seed++)
        {
            using var evening = new Evening(seed, people);
            watch.Start();
            evening.Run(60);
            watch.Stop();
            trips.AddRange(evening.Trips);
            stuck += evening.Stuck.Count;
            errors += evening.Errors;
            foreach (string complaint in evening.Stuck) Console.WriteLine($"evening {seed}: {complaint}");
        }
        trips.Sort();
        double frame = watch.Elapsed.TotalMilliseconds / count / 60 / World.FramesPerSecond;
        Console.WriteLine($"{count} evenings with {people} patrons: {stuck} stuck, {errors} errors, {trips.Count} trips; "
            + $"trip time over free walk: median {trips[trips.Count / 2]:0.00}, 95 % {trips[trips.Count * 95 / 100]:0.00}; {frame:0.000} ms a frame");
    }
}
