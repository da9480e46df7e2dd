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
        Assert.Equal((-7, 1.7f, "Otis \"The Wall\"\n"), (Preferences.GetInt("whole"), Preferences.GetFloat("part"), Preferences.GetString("text")));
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
        Assert.Contains(Settings, Assert.Single(silence.Errors));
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
        Directory.CreateDirectory($"{Settings}.{Environment.ProcessId}.new");
        Preferences.Set("kos", 13);

        Assert.False(Preferences.Save());
        Assert.Single(silence.Errors);
        Preferences.Open(Settings);
        Assert.Equal(12, Preferences.GetInt("kos"));
    }

    /// <summary>A value of another kind, put there by hand, counts as none.</summary>
    [Fact]
    public void AValueOfTheWrongKindGivesTheDefault()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Settings)!);
        File.WriteAllText(Settings, """{ "ZUP_Height": "tall", "ZUP_God_Mode": 1.5, "x": null }""");
        Preferences.Open(Settings);
        Assert.Equal((50f, 0, 4), (Preferences.GetFloat("ZUP_Height", 50), Preferences.GetInt("ZUP_God_Mode"), Preferences.GetInt("x", 4)));
    }
}
