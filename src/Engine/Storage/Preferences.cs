using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>
/// Settings and progress by key. They live in memory until they are saved. Only what was changed here is written: another window with
/// the same file keeps what it has earned.
/// </summary>
public static class Preferences
{
    private static readonly Lock gate = new(), writing = new();
    private static readonly Dictionary<string, JsonNode?> changes = []; // that the file doesn't have yet; null for what is gone
    private static JsonObject values = [];
    private static SettingsFile? file;

    /// <summary>Where this platform keeps the settings of its programs.</summary>
    public static string DefaultFile => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify), "LastOrders", "preferences.json");

    /// <summary>A file of another kind in the same place; null while nothing outlives the process.</summary>
    public static string? FileBeside(string name) => file is null ? null : Path.Combine(Path.GetDirectoryName(file.Path)!, name);

    /// <summary>The same file's name with another ending, for what belongs to its player but isn't a setting.</summary>
    public static string? FileEndingIn(string ending) => file is null ? null : Path.ChangeExtension(file.Path, ending);

    /// <summary>Counts them, for whoever remembers what he has found here.</summary>
    public static int Changes { get; private set; }

    /// <summary>Reads what was saved. Without a file, nothing outlives the process.</summary>
    public static void Open(string? path)
    {
        lock (writing)
            lock (gate)
            {
                changes.Clear();
                file = path is null ? null : new SettingsFile(Path.GetFullPath(path));
                values = file?.Open() ?? [];
                Changes++;
            }
    }

    // Anybody may have written into the file: whoever asks for a number says what it may be, and gets no other.

    private const int Most = 1_000_000_000; // so that whoever counts on from there never runs over

    public static int GetInt(string key, int fallback = 0, int least = -Most, int most = Most) => Math.Clamp(Get(key, fallback), least, most);
    public static float GetFloat(string key, float fallback, float least, float most) => Math.Clamp(Get(key, fallback), least, most);
    public static string GetString(string key, string fallback = "") => Get(key, fallback);

    public static void Set(string key, int value) => Change(key, value);
    public static void Set(string key, float value) => Change(key, float.IsFinite(value) ? value : 0);
    public static void Set(string key, string value) => Change(key, value);

    public static bool Has(string key) => values.ContainsKey(key);
    public static void Delete(string key) => Change(key, null);

    public static void DeleteAll()
    {
        foreach (string key in values.Select(static pair => pair.Key).ToArray()) Delete(key);
    }

    /// <summary>Something isn't on the disk yet.</summary>
    public static bool IsChanged => file is not null && changes.Count > 0;

    /// <summary>False if they could not be written; the last good file is then still there.</summary>
    public static bool Save()
    {
        lock (writing)
        {
            Dictionary<string, JsonNode?> news;
            lock (gate)
            {
                if (file is null || changes.Count == 0) return true;
                news = new(changes);
                changes.Clear();
            }
            if (file.Write(news)) return true;
            lock (gate)
                foreach (var (key, value) in news) changes.TryAdd(key, value);
            return false;
        }
    }

    /// <summary>The same beside the game: something was earned in the middle of a fight, and the disk may take its time.</summary>
    public static void SaveSoon()
    {
        if (file is not null) Task.Run(Save);
    }

    private static T Get<T>(string key, T fallback) =>
        values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : fallback;

    private static void Change(string key, JsonNode? value)
    {
        if (JsonNode.DeepEquals(values[key], value)) return;
        lock (gate)
        {
            changes[key] = value?.DeepClone();
            if (value is null) values.Remove(key);
            else values[key] = value;
            Changes++;
        }
    }
}
