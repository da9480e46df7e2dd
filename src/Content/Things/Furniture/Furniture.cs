namespace LastOrders.Content;

/// <summary>What one sits on, plays with and hits people with.</summary>
public static class Furniture
{
    public static readonly Template Chair = new Thing("Chair", 4, Stuff.Wood) { BreaksAt = 5, Knocks = 3, Punch = 4, Hurt = 54, Grip = 20, Parts = Sweeps };
    public static readonly Template BarStool = new Thing("BarStool", 4, Stuff.Wood) { BreaksAt = 5, Knocks = 3, Punch = 4, Hurt = 14, Grip = 20, Parts = Sweeps };
    public static readonly Template RoundTable = new Thing("RoundTable", 14, Stuff.Wood) { Use = ItemUse.Carry, BreaksAt = 7, Knocks = 3, Punch = 3, Hurt = 25, Grip = 10 };
    public static readonly Template PoolCue = new Thing("PoolCue", 1, Stuff.Wood) { BreaksAt = 7, Knocks = 4, Punch = 8, Hurt = 10 };
    public static readonly Template BaseballBat = new Thing("BaseballBat", 1.5f, Stuff.Wood) { BreaksAt = 9, Knocks = 8, Punch = 8, Hurt = 8, Parts = Sweeps };
    public static readonly Template StoolLeg = new Thing("StoolLeg", 1, Stuff.Wood) { BreaksAt = 8, Knocks = 4, Punch = 8, Hurt = 14 };
    public static readonly Template Jukebox = new Thing("Jukebox", 120, Stuff.Metal) { Use = ItemUse.Carry, BreaksAt = 8, Knocks = 12, Grip = 3 };

    /// <summary>Breaks the glasses that it meets on its way.</summary>
    private static Component[] Sweeps(SceneObject thing) => [new BreakThingsOnCollision()];

    /// <summary>
    /// Puts everything where the place's author has marked it, by a kind or by the name of a thing in the catalogue. What is used up
    /// comes back while nobody looks.
    /// </summary>
    public static IEnumerable<SceneObject> Of(Markers room)
    {
        foreach (var (kind, choices) in (IEnumerable<(string, Template[])>)
        [
            ("stool", [BarStool]), ("chair", [Chair]), ("table", [RoundTable]), ("cue", [PoolCue]), ("bat", [BaseballBat]),
            ("bottle", Barware.Bottles), ("glass", [Barware.BeerGlass]), ("pint", [Barware.Pint]), ("plate", [Barware.Plate]),
            ("ashtray", [Barware.Ashtray]), ("napkins", [Barware.NapkinBox]), .. Catalogue.All.Select(static thing => (thing.Name, new[] { thing })),
        ])
        {
            var places = room[kind];
            for (int i = 0; i < places.Length; i++)
            {
                var thing = Put(choices[i % choices.Length], places[i]);
                yield return thing;
                yield return Restock(choices[i % choices.Length], thing);
            }
        }
        foreach (var place in room["register"]) yield return Put(Barware.CashRegister, place);
        foreach (var place in room["pane"]) yield return Put(Panes.Window, place);
        if (room.Has("jukebox")) yield return Put(Jukebox, room.One("jukebox"));
    }

    private static SceneObject Put(Template thing, SceneObject place)
    {
        var made = thing.Build();
        made.SetPose(place.Position, place.Rotation);
        if (thing == PoolCue) made.Add(new FixedJoint { BreakForce = 80 });     // hangs in its rack until somebody takes it
        return made;
    }

    private static SceneObject Restock(Template kind, SceneObject first)
    {
        var spawner = new ObjectSpawner { spawnPrefabs = [new(kind)], respawn = true, respawnOnlyInFreeSpace = true, staticSpawner = kind == PoolCue };
        spawner.SetSpawnedObject(first);
        return new SceneObject("spawner", spawner) { LocalPosition = first.Position, LocalRotation = first.Rotation };
    }
}
