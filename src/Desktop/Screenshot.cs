using Raylib_cs;

namespace LastOrders.Desktop;

internal static class Screenshot
{
    /// <summary>Into the player's picture folder, named after the moment.</summary>
    public static void Save()
    {
        string folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.Create), "Last Orders");
        try { Save(Path.Combine(folder, $"{DateTime.Now:yyyy-MM-dd HH.mm.ss.ff}.png")); }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException) { Log.Warn("Screenshot", $"Not saved: {closed.Message}"); }
    }

    /// <summary>Right after drawing, before the picture is handed to the screen.</summary>
    public static void Save(string file)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder) Directory.CreateDirectory(folder);
        var image = Raylib.LoadImageFromScreen();
        bool saved = Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
        if (saved) Log.Info("Screenshot", file);
        else Log.Error("Screenshot", $"'{file}' can't be written.");
    }
}
