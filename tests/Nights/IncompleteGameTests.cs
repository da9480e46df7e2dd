using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class IncompleteGameTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("last-orders-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Somebody has tidied up his disk: what is missing costs itself alone, and is told once, by name.</summary>
    [Fact]
    public void TheNightGoesOnWithoutHalfOfItsFiles()
    {
        string[] missing =
        [
            "cast/Otis.glb", "things/BeerBottle.glb", "things/Chair.glb", "texts/ZUP_TEXTS.tsv", "sound/Crowd_Boo.opus", "moves/moves.json",
            "hands/Kai.glb", "hands/Paloma.glb", "hands/Todd.glb", "hands/Tracy.glb",
        ];
        string[] broken = ["cast/Todd.glb", "controllers/patron.txt"];
        foreach (string file in Directory.GetFiles(Assets.Folder, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(Assets.Folder, file).Replace('\\', '/'), copy = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (broken.Contains(name)) File.WriteAllBytes(copy, File.ReadAllBytes(file)[..1000]);
            else if (!missing.Contains(name)) File.CreateSymbolicLink(copy, file);
        }

        string incomplete = folder;
        string[] told = new Seat().Ask(() => PlayWith(incomplete));
        Assert.All(missing.Concat(broken).Except(["sound/Crowd_Boo.opus"]), name => Assert.Single(told, line => line.Contains(name)));
        Assert.Single(told, static line => line.Contains("Crowd_Boo"));
        Assert.DoesNotContain(told, static line => line.Contains("Exception"));
    }

    /// <summary>Things ask their models for caps, pins and wheels, and places for the things that belong to them: there is none of all that.</summary>
    [Fact]
    public void WhateverHasNoModelIsACrateAndEveryPlaceIsOpen()
    {
        foreach (string file in Directory.GetDirectories(Assets.Folder))
            if (Path.GetFileName(file) != "things") Directory.CreateSymbolicLink(Path.Combine(folder, Path.GetFileName(file)), file);
        string bare = folder;
        string[] wrong = new Seat().Ask(() => Without(bare));
        Assert.True(wrong.Length == 0, string.Join("\n", wrong));
    }

    /// <summary>Nobody is left in the dark: a host takes his friends back to the street, and without a street he reads why.</summary>
    [Theory]
    [InlineData("SP_SaloonBar", GameScene.SaloonBar)]
    [InlineData("SP_MainMenu", GameScene.MainMenu)]
    public void AHostWhoseNextPlaceIsMissingHearsOfIt(string missing, GameScene next)
    {
        string whole = Assets.Folder, incomplete = folder, places = Path.Combine(folder, "places");
        foreach (string part in Directory.GetDirectories(whole))
            if (Path.GetFileName(part) != "places") Directory.CreateSymbolicLink(Path.Combine(incomplete, Path.GetFileName(part)), part);
        Directory.CreateDirectory(places);
        foreach (string file in Directory.GetFiles(Path.Combine(whole, "places")))
            if (Path.GetFileName(file) != $"{missing}.glb") File.CreateSymbolicLink(Path.Combine(places, Path.GetFileName(file)), file);

        using var table = Table.Of(2);
        table[0].Do(() => Assets.Folder = incomplete);
        table[0].Do(Forget); // another night at this seat may have read the place already
        table[0].Do(() => SceneLoader.LoadScene(next, 0));
        Func<bool> hears = next == GameScene.MainMenu ? () => table[0].Ask(IsTold) : () => table.All(static () => Conduit.IsRunning && IsInTheStreet());
        try { table.RunUntil(hears, within: 60); }
        finally // the seat is used again
        {
            table[0].Do(() => Assets.Folder = whole);
            table[0].Do(Forget);
        }

        static void Forget()
        {
            for (int visit = 0; visit < 3; visit++) Library.BeginVisit();
            Library.EndVisit();
        }
        static bool IsTold() => Scenes.FindAll<TextView>().Exists(static text => text.Text.StartsWith("Files of the game are missing"));
        static bool IsInTheStreet() => Peer.IsReady && GameGlobeData.currentScene == GameScene.MainMenu;
    }

    /// <returns>What is none, and what went wrong.</returns>
    private static string[] Without(string assets)
    {
        Assets.Folder = assets;
        List<string> wrong = [];
        foreach (var venue in Venues.All)
        {
            using var silence = new Silence();
            try
            {
                using var night = Night.In(venue.Scene);
                night.ExpectsErrors = true; // they are looked at
                if (night.Manager.currentAliveEnemies.Count < Math.Min(2, venue.Patrons.Length)) wrong.Add($"{venue.Name} is empty");
                if (venue.Scene == GameScene.ModernBar)
                    wrong.AddRange(Catalogue.All.Where(template => !IsThere(template, night)).Select(static template => template.Name));
                night.Run(3);
            }
            catch (Exception closed) { wrong.Add($"{venue.Name} is closed: {closed}"); }
            wrong.AddRange(silence.Errors.Where(static line => line.Contains("Exception")));
        }
        return [.. wrong];
    }

    /// <summary>It can be seen, and taken unless it is a jukebox.</summary>
    private static bool IsThere(Template template, Night night)
    {
        var made = template.Make(new(0, 4, -3), Quaternion.Identity);
        night.Run(0.1);
        if (!made.Exists()) return true; // it has gone off
        bool isThere = made.HasBelow<MeshView>() && (made.Get<GrabbableEntity>() is not null || template == Furniture.Jukebox);
        made.DestroyNow();
        return isThere;
    }

    private static string[] PlayWith(string assets)
    {
        Assets.Folder = assets;
        using var silence = new Silence();
        using var night = Night.In(GameScene.ModernBar);
        Assert.True(night.Manager.playerBip.Exists());
        Assert.Equal(5, night.Manager.currentAliveEnemies.Count);
        Assert.Equal("Paused", YOX_LanguageSystem.GetText("ID_PAUSE_TITLE", "Paused"));
        Assert.All(Scenes.FindAll<RigidBody>(), static body => Assert.True(body.Object.Position.Y > -1));
        Scenes.KeepAcrossScenes(new SceneObject("stranger", new Rehearsal()));
        night.Run(20);
        Assert.All(Scenes.FindAll<objectController>(), static thing => Assert.True(thing.Object.Position.Y > -1, thing.Object.Name));
        return [.. silence.Errors];
    }
}
