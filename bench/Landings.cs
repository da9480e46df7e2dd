using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>Everybody's own short blows at a player who just stands there: whoever always misses is no danger to anybody.</summary>
internal static class Landings
{
    private static readonly float[] Distances = [2.4f, 2.8f, 3.2f, 3.8f];

    /// <returns>False if one of them misses.</returns>
    public static bool Run(string name, int height)
    {
        int missed = 0;
        Log.Lowest = LogLevel.Error;
        foreach (var guest in Venues.All.SelectMany(static venue => venue.Patrons).DistinctBy(static patron => patron.Name))
        {
            if (name != "" && !name.Split(',').Contains(guest.Name)) continue;
            Console.Write($"{guest.Name,-10}");
            foreach (var blow in guest.Style.Offense.Where(static blow => blow.range == 1).Distinct())
            {
                int landed = Distances.Count(from => Sparring.Lands(guest, blow, from, height));
                missed += Distances.Length - landed;
                Console.Write($"{blow.name,22} {landed}");
            }
            Console.WriteLine($"  of {Distances.Length}");
        }
        Console.WriteLine($"{missed} missed");
        return missed == 0;
    }
}
