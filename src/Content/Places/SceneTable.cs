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

    private static readonly Dictionary<string, Action<Scene>> Builders = new()
    {
        ["splash"] = StartUp.Splash,
        ["Loading"] = StartUp.Loading,
        ["Setup"] = StartUp.Setup,
        ["Networking"] = StartUp.Networking,
        ["SP_MainMenu"] = static scene => new MainMenu().Build(scene),
        ["SP_ModernBar"] = static scene => new ModernBar().Build(scene),
        ["ItemTestScene"] = static scene => new ItemTest().Build(scene),
    };

    /// <summary>Makes the scenes and tuning assets known to the present world.</summary>
    public static void Register()
    {
        for (int index = 0; index < Names.Length; index++)
            if (Builders.TryGetValue(Names[index], out var build))
                Scenes.Register(new SceneEntry(index, Names[index], build, PreloadOf(Names[index])));
        Tuning.Offer();
        Layers.Separate();
    }

    /// <summary>What a scene will need is read beside the picture, while the loading screen is up: nobody may walk in with a hitch.</summary>
    private static Action? PreloadOf(string name)
    {
        if (!File.Exists(Assets.PathOf($"places/{name}.glb"))) return null;
        IEnumerable<string> models = [$"places/{name}.glb", .. Players.All.Select(static p => $"cast/{p.characterPrefab.Name}.glb"), "moves/moves.glb"];
        if (name == "SP_ModernBar")
            models = models.Concat(Regulars.ModernBar.Select(static p => $"cast/{p.Name}.glb"))
                .Concat(Directory.GetFiles(Assets.PathOf("things"), "*.glb").Select(static f => "things/" + Path.GetFileName(f)));
        return () =>
        {
            if (World.Current.HasWindow) PictureFile.Load($"places/{name}.light.png");
            Parallel.ForEach(models, new ParallelOptions { MaxDegreeOfParallelism = 4 }, static file => Model.Load(file));
        };
    }
}
