namespace LastOrders.Tests;

public sealed class PreferencesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("last-orders-").FullName;
    private readonly Silence silence = new();

    private string Settings => Path.Combine(folder, "sub", "preferences.json");

    public void Dispose()
    {
        silence.Dispose();
        Preferences.Open(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void EverythingSurvivesARestart()
    {
        Preferences.Open(Settings);
        Preferences.Set("whole", -7);
        Preferences.Set("part", 1.7f);
        Preferences.Set("text", "Otis \"The Wall\"\n");
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Assert.True(Preferences.Save());
        Preferences.Set("never saved", 1);

        Preferences.Open(Settings);
        Assert.Equal((-7, 1.7f, "Otis \"The Wall\"\n"), (Preferences.GetInt("whole"), Preferences.GetFloat("part", 0, 0, 9), Preferences.GetString("text")));
        Assert.Equal(3, Preferences.GetInt("gone", 3));
        Assert.False(Preferences.Has("never saved"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"whole\": 1, ")]
    [InlineData("somebody was here")]
    [InlineData("[1, 2]")]
    [InlineData("{ \"whole\": 1, \"whole\": 2 }")]
    public void AScribbledFileIsKeptAsideAndTheGameStartsWithItsDefaults(string scribble)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Settings)!);
        File.WriteAllText(Settings, scribble);
        Preferences.Open(Settings);

        Assert.Equal(5, Preferences.GetInt("whole", 5));
        Assert.Equal(scribble, File.ReadAllText(Settings + ".broken"));
        Assert.Contains(Settings, Assert.Single(silence.Warnings));
        Preferences.Set("whole", 6);
        Assert.True(Preferences.Save());
    }

    [Fact]
    public void ASaveThatCannotBeFinishedLeavesTheLastGoodFile()
    {
        Preferences.Open(Settings);
        Preferences.Set("kos", 12);
        Preferences.Save();
        // Stands in for a full disk: nothing can be written where the new file would go.
        Directory.CreateDirectory(Settings + ".new");
        Preferences.Set("kos", 13);

        Assert.False(Preferences.Save());
        Assert.Single(silence.Warnings);
        Preferences.Open(Settings);
        Assert.Equal(12, Preferences.GetInt("kos"));
    }

    [Fact]
    public void WhileSomebodyElseHoldsTheFileNothingInItIsLost()
    {
        Preferences.Open(Settings);
        Preferences.Set("earned", 12);
        Preferences.Save();
        Preferences.Set("kos", 13);
        using (new FileStream(Settings, FileMode.Open, FileAccess.Read, FileShare.None)) Assert.False(Preferences.Save());
        Assert.True(Preferences.Save());

        Preferences.Open(Settings);
        Assert.Equal((12, 13), (Preferences.GetInt("earned"), Preferences.GetInt("kos")));
    }

    [Fact]
    public void ASecondBrokenFileDoesNotDestroyTheFirst()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Settings)!);
        foreach (string scribble in (string[])["first", "second", "third"])
        {
            File.WriteAllText(Settings, scribble);
            Preferences.Open(Settings);
        }
        Assert.Equal(["first", "second", "third"], Directory.GetFiles(Path.GetDirectoryName(Settings)!, "*.broken*").Order().Select(File.ReadAllText));
    }

    /// <summary>A later version of the game has been here, and the player goes back to this one.</summary>
    [Fact]
    public void WhatIsNotUnderstoodIsKept()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Settings)!);
        File.WriteAllText(Settings, """{ "version": 7, "pets": { "dog": 1 }, "kos": [3, 4], "height": 40 }""");
        File.WriteAllText(Settings + ".4711.new", "{ \"version\"");
        Preferences.Open(Settings);
        Preferences.Set("kos", 5);
        Preferences.Set("height", 41.5f);
        Assert.True(Preferences.Save());

        Assert.Equal("""{"version":1,"pets":{"dog":1},"kos":5,"height":41.5,"kos.kept":[3,4]}""",
            File.ReadAllText(Settings).Replace(" ", "").Replace("\n", "").Replace("\r", ""));
        Assert.Contains("7", File.ReadAllText(Settings + ".v7"));
        Assert.Equal(2, Directory.GetFiles(Path.GetDirectoryName(Settings)!).Length); // no leftovers
    }

    [Fact]
    public void TwoWindowsKeepWhatTheOtherHasEarned()
    {
        string settings = Settings;
        Preferences.Open(settings);
        Preferences.Set("first bar", 1);
        Preferences.Set("kos", 3);
        Preferences.Save();

        var other = new Seat();
        other.Do(() => Preferences.Open(settings));
        Preferences.Set("second bar", 1);
        Preferences.Delete("kos");
        Preferences.Save();
        other.Do(static () =>
        {
            Preferences.Set("third bar", 1);
            Preferences.Save();
        });

        Preferences.Open(settings);
        Assert.Equal((1, 1, 1, 0),
            (Preferences.GetInt("first bar"), Preferences.GetInt("second bar"), Preferences.GetInt("third bar"), Preferences.GetInt("kos")));
    }

    /// <summary>A value of another kind, put there by hand, counts as none.</summary>
    [Fact]
    public void AValueOfTheWrongKindGivesTheDefault()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Settings)!);
        File.WriteAllText(Settings, """{ "ZUP_Height": "tall", "ZUP_God_Mode": 1.5, "x": null }""");
        Preferences.Open(Settings);
        Assert.Equal((50f, 0, 4), (GameGlobeData.GetPlayerHeight(), Preferences.GetInt("ZUP_God_Mode"), Preferences.GetInt("x", 4)));
    }
}
