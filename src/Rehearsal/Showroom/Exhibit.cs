using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <summary>What can be shown: a thing from the catalogue, a patron of any bar, or anybody else of the cast.</summary>
internal static class Exhibit
{
    /// <summary>The names themselves, and for a shelf of the catalogue what stands on it.</summary>
    public static string[] AllOf(IEnumerable<string> names) =>
    [
        .. names.SelectMany(static name => Catalogue.All.Any(thing => thing.Family == name)
            ? Catalogue.All.Where(thing => thing.Family == name).Select(static thing => thing.Name) : [name]),
    ];

    private static Template? Agent(string name) => Agents.All.FirstOrDefault(one => one.Name == name);

    public static bool Has(string name) => Agent(name) is not null || File.Exists(Assets.PathOf($"cast/{name}.glb"))
        || Catalogue.All.Concat(OwnHats.All).Any(thing => thing.Name == name)
        || Venues.All.SelectMany(static venue => venue.Patrons).Any(who => who.Name == name);

    public static SceneObject Make(string name, Vector3 place, Quaternion turn)
    {
        if (Agent(name) is { } somebodyElse) return Employ(somebodyElse.Make(place, turn));
        if (Venues.All.SelectMany(static venue => venue.Patrons).FirstOrDefault(who => who.Name == name) is { } patron) return Invite(patron, place, turn);
        if (!File.Exists(Assets.PathOf($"cast/{name}.glb"))) return Catalogue.Named(name).Make(place, turn);
        var somebody = Figure.Build<PracticeFigure>(name);
        somebody.Object.Root.SetPose(place, turn);
        return Scenes.Add(somebody.Object.Root);
    }

    /// <summary>Alive, and fights on the spot: nothing of it hurts.</summary>
    private static SceneObject Employ(SceneObject made)
    {
        GameGlobeData.SetGodModeOn(true);
        var agent = made.GetBelow<AIAgent>(inactive: true)!;
        agent.canMove = false;
        agent.EnableAI();
        return made;
    }

    /// <summary>As a bar does it, with his habits, his voice and his temper.</summary>
    private static SceneObject Invite(Patron who, Vector3 place, Quaternion turn)
    {
        var night = GameManager.instance!;
        var made = who.Template(0).Make(place, turn);
        var patron = made.GetBelow<EnemyBip>(inactive: true)!;
        patron.SetOriginalTransform(place, turn, PositionOnGround.snapTo);
        patron.setLife(100, false);
        night.AddSceneEnemy(patron);
        if (night.getActionsData(1) is { } states && states.getStateCount() > 0) patron.initCharacter(states);
        return made;
    }
}
