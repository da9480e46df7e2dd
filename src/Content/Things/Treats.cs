namespace LastOrders.Content;

/// <summary>
/// What patrons have left on counters and tables: food on the plates, something to smoke in the ashtrays, and between the glasses whatever
/// else they had on them. It all comes back while nobody looks.
/// </summary>
internal static class Treats
{
    private const float ForBottles = 0.4f, ForDrinks = 0.5f, ForPrizes = 0.55f, ForHats = 0.7f; // room round each
    private const int Drinks = 6;
    private const float Farthest = 2.8f;                   // between two things that stand on the same top
    private const float Till = 1.1f;                       // from its middle: it is the widest thing on a counter
    private const float Fall = 0.12f;                      // onto what is below

    private static readonly Template[] eaten = [Food.Donut, Food.HotDog, Food.PizzaSlice, Food.OldFood];
    private static readonly Template[] smoked = [Worn.Cigarette, BigCigars.Cigar];
    private static readonly Template[] lost = [Worn.Sunglasses, Condiments.Ketchup, Worn.PartyHat, Condiments.Mustard, Worn.Glasses];

    /// <param name="prizes">Won elsewhere, as many as there is room for.</param>
    /// <param name="taken">Places of what else is put there.</param>
    public static IEnumerable<SceneObject> On(Markers room, (Template Thing, int Victories)[] prizes, params IEnumerable<Vector3> taken)
    {
        foreach (var (places, things) in new[] { (room["plate"], eaten), (room["ashtray"], smoked) })
            for (int i = 0; i < places.Length; i++) yield return Lay(things[i % things.Length], places[i].Position + Vector3.UnitY * Fall, i);

        Vector3[] bottles = [.. Gaps(room, taken, ForBottles).Take(Potions.Kinds)];
        if (bottles.Length > 0) yield return Potions.Among(bottles);
        Vector3[] shown = [.. Gaps(room, taken.Concat(bottles), ForPrizes).Take(prizes.Length)];
        foreach (var ((thing, victories), place) in prizes.Zip(shown)) yield return Prizes.At(place + Vector3.UnitY * Fall, thing, victories);
        Vector3[] hats = [.. Gaps(room, [.. taken, .. bottles, .. shown], ForHats)];
        foreach (var (i, place) in hats.Index()) yield return Lay(lost[i % lost.Length], place, i);
        yield return Round(Gaps(room, [.. taken, .. bottles, .. shown, .. hats], ForDrinks).OrderBy(place => OffAPatron(room, place)).Take(Drinks));
    }

    /// <summary>How far a place is from where somebody's hand would have his glass.</summary>
    private static float OffAPatron(Markers room, Vector3 place)
    {
        const float Before = 1.2f; // units from his middle
        return room["spot"].Select(spot => MathF.Abs(Vector3.Distance(spot.Position with { Y = 0 }, place with { Y = 0 }) - Before)).DefaultIfEmpty().Min();
    }

    /// <summary>On the house for those who stand there: the better the player is known, the better the drinks.</summary>
    private static SceneObject Round(IEnumerable<Vector3> places)
    {
        (Template Drink, int Victories)[] served = [(Barware.Pint, 0), (Barware.WhiskeyBottle, 3), (Champagne.Bottle, 8)];
        var round = new SceneObject("Drinks");
        foreach (var place in places) round.Add(new SceneObject("place") { LocalPosition = place });
        round.Add(new EnemyAssignedDrinks
        {
            drinks = [.. round.Children.Select((place, i) =>
            new AssignedDrinks(served[i % 3].Drink, place, served[i % 3].Victories))]
        });
        return round;
    }

    private static SceneObject Lay(Template thing, Vector3 at, float turn) =>
        new("treat", new ObjectSpawner { spawnPrefabs = [new(thing)], respawn = true, respawnOnlyInFreeSpace = true })
        {
            LocalPosition = at, LocalRotation = Yaw.Turn(turn),
        };

    /// <summary>Between two things on the same top there is a top, too.</summary>
    private static IEnumerable<Vector3> Gaps(Markers room, IEnumerable<Vector3> taken, float clear)
    {
        Vector3[] standing =
            [.. new[] { "bottle", "WhiskeyBottle", "WineBottle", "pint", "glass", "plate", "ashtray", "napkins", "Lantern" }.SelectMany(kind => room[kind])
                .Select(static place => place.Position)];
        List<Vector3> full = [.. Furniture.Places(room), .. taken];
        Vector3[] tills = [.. room["register"].Select(static till => till.Position)];
        foreach (float share in (float[])[0.5f, 0.3f, 0.7f])
            for (int i = 0; i < standing.Length; i++)
                for (int j = i + 1; j < standing.Length; j++)
                {
                    var (a, b) = (standing[i], standing[j]);
                    var between = Vector3.Lerp(a, b, share);
                    if (MathF.Abs(a.Y - b.Y) > 0.02f || Vector3.Distance(a, b) > Farthest || full.Exists(other => Vector3.Distance(other, between) < clear)
                        || tills.Any(till => Vector3.Distance(till with { Y = between.Y }, between) < Till)) continue;
                    full.Add(between);
                    yield return between;
                }
    }
}
