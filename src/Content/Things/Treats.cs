namespace LastOrders.Content;

/// <summary>
/// What guests have left on counters and tables: food on the plates, something to smoke in the ashtrays, and between the glasses whatever
/// else they had on them. It all comes back while nobody looks.
/// </summary>
internal static class Treats
{
    private const float ForBottles = 0.4f, ForHats = 0.7f; // room round each
    private const float Farthest = 2.8f;                   // between two things that stand on the same top
    private const float Fall = 0.12f;                 // onto what is below

    private static readonly Template[] eaten = [Food.Donut, Food.HotDog, Food.PizzaSlice, Food.OldFood];
    private static readonly Template[] smoked = [Worn.Cigarette, BigCigars.Cigar];
    private static readonly Template[] lost = [Worn.Sunglasses, Condiments.Ketchup, Worn.PartyHat, Condiments.Mustard, Worn.Glasses, Worn.PigMask, Worn.DevilMask, Worn.CowboyHat, Worn.TopHat];

    /// <param name="taken">Places of what else is put there.</param>
    public static IEnumerable<SceneObject> On(Markers room, params IEnumerable<Vector3> taken)
    {
        foreach (var (places, things) in new[] { (room["plate"], eaten), (room["ashtray"], smoked) })
            for (int i = 0; i < places.Length; i++) yield return Lay(things[i % things.Length], places[i].Position + Vector3.UnitY * Fall, i);

        Vector3[] bottles = [.. Gaps(room, taken, ForBottles).Take(Potions.Kinds)];
        if (bottles.Length > 0) yield return Potions.Among(bottles);
        foreach (var (i, place) in Gaps(room, taken.Concat(bottles), ForHats).Index()) yield return Lay(lost[i % lost.Length], place, i);
    }

    private static SceneObject Lay(Template thing, Vector3 at, float turn) =>
        new("treat", new ObjectSpawner { spawnPrefabs = [new(thing)], respawn = true, respawnOnlyInFreeSpace = true }) { LocalPosition = at, LocalRotation = Yaw.Turn(turn) };

    /// <summary>Halfway between two things on the same top there is a top, too.</summary>
    private static IEnumerable<Vector3> Gaps(Markers room, IEnumerable<Vector3> taken, float clear)
    {
        Vector3[] standing = [.. new[] { "bottle", "WhiskeyBottle", "WineBottle", "pint", "glass", "plate", "ashtray", "napkins", "Lantern" }.SelectMany(kind => room[kind]).Select(static place => place.Position)];
        List<Vector3> full = [.. standing, .. taken];
        for (int i = 0; i < standing.Length; i++)
            for (int j = i + 1; j < standing.Length; j++)
            {
                var (a, b) = (standing[i], standing[j]);
                var middle = (a + b) / 2;
                if (MathF.Abs(a.Y - b.Y) > 0.02f || Vector3.Distance(a, b) > Farthest || full.Exists(other => Vector3.Distance(other, middle) < clear)) continue;
                full.Add(middle);
                yield return middle;
            }
    }
}
