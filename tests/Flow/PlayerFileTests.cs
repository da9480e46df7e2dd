using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>
/// Whatever somebody has written into the files beside his saved game, by hand or by accident: he can play, and reads why something isn't as he wrote it.
/// </summary>
public sealed class PlayerFileTests : IDisposable
{
    private const string Settings = "game.json", Keys = "controls.txt", Face = "game.faces/Otis.json", Photo = "game.faces/Otis.png";

    private readonly string folder = Directory.CreateTempSubdirectory("last-orders-").FullName;
    private readonly Silence silence = new();

    public void Dispose()
    {
        Preferences.Open(null);
        silence.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(Settings, """{ "ZUP_Height": 2147483647, "ZUP_Volume_MAIN": 1e30, "ZUP_Next_Tip": -7, "ZUP_Screen_Scale": -1e9, "ZUP_total_time": 2147483647 }""")]
    [InlineData(Settings, """{ "ZUP_Height": -3e38, "ZUP_Friends": "1\t99999\tX\n\t\t\n18446744073709551615\t-5\t", "ZUP_Service": "gopher://", "ZUP_Photos": "\u0000" }""")]
    [InlineData(Settings, "\0\0\0\0\0\0\0\0", "game.json")]
    [InlineData(Settings, """[{ "ZUP_Height": {} }]""", "game.json")]
    [InlineData(Keys, "Guard = \n= Q\nForward = W = S\nMouseSpeed = 1e99\n\0\0\0", "controls.txt")]
    [InlineData(Keys, "{ \"Jab\": 7 }", "controls.txt")]
    [InlineData(Face, """{ "Points": [136 ZEROS], "Wish": null }""", "Otis")]
    [InlineData(Face, """{ "Points": [136 ZEROS], "Wish": { "IsWoman": false, "Lighter": 1e38 } }""", "Otis")]
    [InlineData(Face, """{ "Points": [1e38], "Wish": {} }""", "Otis")]
    [InlineData(Face, "it was a nice face", "Otis")]
    [InlineData(Photo, "no picture at all", "Otis")]
    public void ANightCanBePlayedWithIt(string file, string content, string? named = null)
    {
        string there = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(there)!);
        if (file == Photo) File.WriteAllText(Path.Combine(folder, Face), $$"""{ "Points": [{{Zeros}}], "Wish": { "IsWoman": true } }""");
        File.WriteAllText(there, content.Replace("136 ZEROS", Zeros));

        Preferences.Open(Path.Combine(folder, Settings));
        Faces.Open();
        using var world = new World();
        SceneTable.Register();
        StartUp.Open("SP_ModernBar");
        world.Advance(3);

        Assert.Equal(0, world.Errors);
        Assert.InRange(CameraRigs.cameraTransform!.Position.Y, 3, 9);
        Assert.Equal(5, GameManager.instance!.currentAliveEnemies.Count);
        Assert.All(silence.Errors, static line => Assert.DoesNotContain("Exception", line));
        if (named is not null) Assert.Contains(silence.Warnings, line => line.Contains(named));
    }

    private static string Zeros => string.Join(',', Enumerable.Repeat(0, 136));
}
