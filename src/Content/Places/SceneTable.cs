namespace LastOrders.Content;

/// <summary>Which scenes can be opened, and the numbers of the oldest ones.</summary>
public static class SceneTable
{
    /// <summary>The index is the place in the list, so none ever moves. A new scene needs none: it is opened by its name.</summary>
    private static readonly string[] Names =
    [
        "splash", "Loading", "Setup", "Networking", "SP_MainMenu", "SP_ModernBar", "SP_SaloonBar", "SP_RooftopBar", "SP_Alley_miniBar",
        "SP_PC_RooftopBar", "SP_AlleyBar", "SP_WallMart", "SP_PC_WallMart", "SP_PoliceStation", "SP_Airport", "SP_Carnival", "ItemTestScene",
    ];

    public static int GetSceneIndex(string name) =>
        Array.IndexOf(Names, name) is >= 0 and var index ? index : throw new KeyNotFoundException($"'{name}' isn't in the list of scenes.");

    public static string GetSceneName(int index) => Names[index];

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
        Scenes.Register(new SceneEntry(name, build, preload));

    /// <summary>What may turn up anywhere: in a hand, on a back, in a drink, on a plate.</summary>
    private static readonly string[] Anywhere =
    [
        "moves/moves.glb", "moves/boss.glb", "phone/Phone.glb", "things/Mobile.glb", "things/StickyNote.glb", "things/Sunglasses.glb", "things/BalloonSkin.glb",
        "things/FreezePotion.glb", "things/SlowPotion.glb", "things/StrongPotion.glb", "things/MiniPotion.glb", "things/GiantPotion.glb",
        "things/SurprisePotion.glb",
        "things/Pint.glb", "things/BeerBottle.glb", "things/WhiskeyBottle.glb", "things/Donut.glb", "things/HotDog.glb", "things/PizzaSlice.glb",
        "things/OldFood.glb",
        "things/Cigarette.glb", "things/BigCigar.glb", "things/Coin.glb",
    ];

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
            () => ReadAll(Furniture.NeededBy(Model.Load($"places/{name}.glb")).Select(static thing => $"things/{thing.Name}.glb")
                .Where(static file => File.Exists(Assets.PathOf(file))).Distinct()), // some are parts of another model
            () =>
            {
                foreach (var patron in venue.Patrons) patron.Style.Style.Muscles?.LoadActionData();
            },
            () => ReadAll(PeopleIn(venue).Select(static person => $"cast/{person}.glb").Concat(venue.Models).Concat(Anywhere)
                .Concat(Players.All.Select(static player => $"hands/{player.characterPrefab.Name}.glb")).Distinct()));
    }

    private static IEnumerable<string> PeopleIn(Venues.Entry venue) =>
        Players.All.Select(static player => player.characterPrefab.Name).Concat(venue.Patrons.Select(static patron => patron.Name));

    private static void ReadAll(IEnumerable<string> models) =>
        Parallel.ForEach(models, new ParallelOptions { MaxDegreeOfParallelism = 4 }, static file =>
        {
            if (Model.Load(file).Skin is { } skin) OwnBodyIK.Measure(skin);
        });
}
