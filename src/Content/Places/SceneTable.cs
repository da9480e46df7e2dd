namespace LastOrders.Content;

/// <summary>Every scene by its fixed index, and which of them can be opened.</summary>
public static class SceneTable
{
    /// <summary>The index is the place in the list; peers name scenes by it, so none ever moves.</summary>
    private static readonly string[] Names =
    [
        "splash", "Loading", "Setup", "Networking", "SP_MainMenu", "SP_ModernBar", "SP_SaloonBar", "SP_RooftopBar", "SP_Alley_miniBar",
        "SP_PC_RooftopBar", "SP_AlleyBar", "SP_WallMart", "SP_PC_WallMart", "SP_PoliceStation", "SP_Airport", "SP_Carnival", "ItemTestScene",
    ];

    /// <summary>Makes the scenes and tuning assets known to the present world.</summary>
    public static void Register()
    {
        Offer("splash", StartUp.Splash);
        Offer("Loading", StartUp.Loading);
        Offer("Setup", StartUp.Setup);
        Offer("Networking", StartUp.Networking);
        foreach (var venue in Venues.All) Offer(venue.Name, venue.Build, PreloadOf(venue));
        Tuning.Offer();
        PeerPrefabs.Offer();
        Layers.Separate();
    }

    private static void Offer(string name, Action<Scene> build, Action? preload = null) =>
        Scenes.Register(new SceneEntry(Array.IndexOf(Names, name), name, build, preload));

    /// <summary>What a place will need is read beside the picture, while the loading screen is up: nobody may walk in with a hitch.</summary>
    private static Action? PreloadOf(Venues.Entry venue)
    {
        string name = venue.Name;
        if (!File.Exists(Assets.PathOf($"places/{name}.glb"))) return null;
        return () => Parallel.Invoke(
            () =>
            {
                if (World.Current.HasWindow) PlaceLight.Preload($"places/{name}");
            },
            () => ReadAll(Furniture.NeededBy(Model.Load($"places/{name}.glb")).Select(static thing => $"things/{thing.Name}.glb").Distinct()),
            () => ReadAll(PeopleIn(venue).Select(static person => $"cast/{person}.glb").Concat(venue.Models).Append("moves/moves.glb").Append("moves/boss.glb").Distinct()));
    }

    private static IEnumerable<string> PeopleIn(Venues.Entry venue) =>
        Players.All.Select(static player => player.characterPrefab.Name).Concat(venue.Guests.Select(static guest => guest.Name));

    private static void ReadAll(IEnumerable<string> models) =>
        Parallel.ForEach(models, new ParallelOptions { MaxDegreeOfParallelism = 4 }, static file => Model.Load(file));
}
