using System.Text.Json;
using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>
/// Settings and progress by key. They live in memory until <see cref="Save"/> writes them: first to a file beside the last
/// good one, which is replaced only when the new one is complete on the disk.
/// </summary>
public static class Preferences
{
    private static JsonObject values = [];
    private static string? file;

    /// <summary>Where this platform keeps the settings of its programs.</summary>
    public static string DefaultFile => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify), "LastOrders", "preferences.json");

    /// <summary>A file of another kind in the same place; null while nothing outlives the process.</summary>
    public static string? FileBeside(string name) => file is null ? null : Path.Combine(Path.GetDirectoryName(file)!, name);

    /// <summary>Reads what was saved. Without a file, nothing outlives the process.</summary>
    public static void Open(string? path)
    {
        (file, values) = (path, []);
        if (path is null || !File.Exists(path)) return;
        try
        {
            values = JsonNode.Parse(File.ReadAllBytes(path)) as JsonObject ?? throw new JsonException("There are no settings in it.");
            _ = values.Count; // keys are only checked when they are first asked for
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException or ArgumentException)
        {
            values = [];
            KeepAside(path, error);
        }
    }

    public static int GetInt(string key, int fallback = 0) => Get(key, fallback);
    public static float GetFloat(string key, float fallback = 0) => Get(key, fallback);
    public static string GetString(string key, string fallback = "") => Get(key, fallback);

    public static void Set(string key, int value) => values[key] = value;
    public static void Set(string key, float value) => values[key] = float.IsFinite(value) ? value : 0;
    public static void Set(string key, string value) => values[key] = value;

    public static bool Has(string key) => values.ContainsKey(key);
    public static void Delete(string key) => values.Remove(key);
    public static void DeleteAll() => values.Clear();

    /// <summary>False if they could not be written; the last good file is then still there.</summary>
    public static bool Save()
    {
        if (file is null) return true;
        string fresh = $"{file}.{Environment.ProcessId}.new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            using (var stream = new FileStream(fresh, FileMode.Create))
            {
                using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true })) values.WriteTo(writer);
                stream.Flush(flushToDisk: true);
            }
            File.Move(fresh, file, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("Preferences", $"Settings and progress were not saved to {file}: {error.Message}");
            try { File.Delete(fresh); }
            catch (Exception again) when (again is IOException or UnauthorizedAccessException) { }
            return false;
        }
    }

    private static T Get<T>(string key, T fallback) =>
        values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : fallback;

    private static void KeepAside(string path, Exception reason)
    {
        string aside = path + ".broken";
        try
        {
            File.Move(path, aside, overwrite: true);
            Log.Error("Preferences", $"{path} can't be read ({reason.Message}). It is kept as {aside}; the game starts with its defaults.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            file = null; // saving would destroy what is in there
            Log.Error("Preferences", $"{path} can't be read ({reason.Message}) nor moved aside ({error.Message}). Nothing will be saved.");
        }
    }
}
