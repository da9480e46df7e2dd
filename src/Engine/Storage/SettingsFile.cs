using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace LastOrders.Engine;

/// <summary>
/// Settings on the disk. They are written to a file beside the last good one, which is replaced only when the new one is complete.
/// What this version of the game doesn't understand is kept.
/// </summary>
internal sealed class SettingsFile(string path)
{
    /// <summary>Of what the keys mean. A file from a later game is kept as it was before this one writes into it.</summary>
    private const int Version = 1;

    private const string VersionKey = "version";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    private bool isLocked; // for good: saving would destroy what is in there

    public string Path => path;

    /// <summary>What was saved; a file that can't be read is put aside.</summary>
    public JsonObject Open() => Alone(() =>
    {
        foreach (string left in Leftovers()) TryDelete(left);
        try { return ReadOrPutAside(); }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException)
        {
            PutAside(closed);
            return [];
        }
    });

    /// <summary>Brings the file up to date; null stands for a key that is gone.</summary>
    public bool Write(IReadOnlyDictionary<string, JsonNode?> changes) => !isLocked && Alone(() =>
    {
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
            var all = ReadOrPutAside();
            if (isLocked) return false;
            if (VersionOf(all) > Version) KeepCopy($"{path}.v{VersionOf(all)}");
            foreach (var (key, value) in changes) Apply(all, key, value);
            all[VersionKey] = Version;
            Replace(all);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn("Preferences", $"Settings and progress were not saved to {path}: {error.Message}");
            TryDelete(Fresh);
            return false;
        }
    });

    private string Fresh => path + ".new";

    private void Replace(JsonObject all)
    {
        using (var stream = new FileStream(Fresh, FileMode.Create))
        {
            using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true })) all.WriteTo(writer);
            stream.Flush(flushToDisk: true);
        }
        File.Move(Fresh, path, overwrite: true);
    }

    /// <summary>A value of another kind was written by hand or by another version: it moves aside within the file.</summary>
    private static void Apply(JsonObject all, string key, JsonNode? value)
    {
        if (all[key] is { } old && value is not null && old.GetValueKind() != value.GetValueKind()) all.TryAdd(key + ".kept", old.DeepClone());
        if (value is null) all.Remove(key);
        else all[key] = value.DeepClone();
    }

    private static int VersionOf(JsonObject all) => all[VersionKey] is JsonValue value && value.TryGetValue(out int version) ? version : 0;

    /// <summary>Only what is no settings file is put aside. One that can't be read just now may be whole: that is for the caller to judge.</summary>
    private JsonObject ReadOrPutAside()
    {
        if (!File.Exists(path)) return [];
        try
        {
            var all = JsonNode.Parse(File.ReadAllBytes(path)) as JsonObject ?? throw new JsonException("There are no settings in it.");
            _ = all.Count; // keys are only checked when they are first asked for
            return all;
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            PutAside(error);
            return [];
        }
    }

    private void PutAside(Exception reason)
    {
        string aside = path + ".broken";
        for (int i = 2; File.Exists(aside); i++) aside = $"{path}.broken{i}";
        try
        {
            File.Move(path, aside);
            Log.Warn("Preferences", $"{path} can't be read ({reason.Message}). It is kept as {aside}; the game starts with its defaults.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isLocked = true;
            Log.Warn("Preferences", $"{path} can't be read ({reason.Message}) nor moved aside ({error.Message}). Nothing will be saved.");
        }
    }

    private void KeepCopy(string copy)
    {
        if (File.Exists(copy)) return;
        File.Copy(path, copy);
        Log.Warn("Preferences", $"{path} was written by a later version of the game: it is kept as {copy}.");
    }

    /// <summary>Of programs that were killed while they saved.</summary>
    private string[] Leftovers()
    {
        string folder = System.IO.Path.GetDirectoryName(path)!;
        return Directory.Exists(folder) ? Directory.GetFiles(folder, System.IO.Path.GetFileName(path) + "*.new") : [];
    }

    private static void TryDelete(string file)
    {
        try { File.Delete(file); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>One window after the other reads and writes.</summary>
    private T Alone<T>(Func<T> work)
    {
        string name = "LastOrders." + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(path)))[..16];
        Mutex? mutex = null;
        bool isMine = false;
        try
        {
            mutex = new Mutex(false, name, new NamedWaitHandleOptions { CurrentUserOnly = true, CurrentSessionOnly = false });
            isMine = mutex.WaitOne(Patience);
        }
        catch (AbandonedMutexException) { isMine = true; } // the other one died: its turn is over
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or WaitHandleCannotBeOpenedException)
        {
            Log.Debug("Preferences", $"Nobody can be asked to wait: {error.Message}");
        }
        try { return work(); }
        finally
        {
            if (isMine) mutex!.ReleaseMutex();
            mutex?.Dispose();
        }
    }
}
