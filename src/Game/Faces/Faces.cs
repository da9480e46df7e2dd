using System.Collections.Concurrent;
using System.Text.Json;

namespace LastOrders;

/// <summary>
/// Who wears somebody else's face. The photo's cut, where the face is in it and what the player chose are kept beside the saved game, and
/// never leave this computer; the heads are made anew at each start, so later versions make better ones of the same photos.
/// </summary>
public static class Faces
{
    private const int CutWide = 576, CutTall = 640;

    private static readonly ConcurrentDictionary<string, Task<Skin?>> worn = [];
    private static readonly JsonSerializerOptions Readable = new() { IncludeFields = true, WriteIndented = true };

    /// <summary>One face as it is kept.</summary>
    private sealed record Kept(float[] Points, HeadWish Wish);

    private static string? Folder => Preferences.FileEndingIn("faces");

    private const int SeenWide = 140, SeenTall = 156;

    private static readonly ConcurrentDictionary<string, Picture> seen = [];

    /// <summary>Goes up with every face that comes or goes.</summary>
    public static int Version { get; private set; }

    private static readonly Dictionary<string, int> changed = []; // and with which version

    /// <summary>Whose face is another one than it was then.</summary>
    public static string[] ChangedSince(int version) => [.. changed.Where(one => one.Value > version).Select(static one => one.Key)];

    /// <summary>His new face, small, for a list.</summary>
    public static Picture? PictureOf(string patron) => seen.GetValueOrDefault(patron);

    /// <summary>Nothing has to be waited for.</summary>
    public static bool IsReady(string patron) => !worn.TryGetValue(patron, out var head) || head.IsCompleted;

    public static bool IsAnybodyChanged => !worn.IsEmpty;
    public static bool IsChanged(string patron) => worn.ContainsKey(patron);

    /// <summary>Begins to make all heads, beside whatever else happens.</summary>
    public static void Open()
    {
        worn.Clear();
        if (Folder is not { } folder || !Directory.Exists(folder)) return;
        foreach (string file in Directory.GetFiles(folder, "*.json"))
        {
            string patron = Path.GetFileNameWithoutExtension(file);
            if (File.Exists(Assets.PathOf($"cast/{patron}.glb"))) worn[patron] = Task.Run(() => Remember(patron, file));
        }
    }

    /// <summary>From now on he comes with this face.</summary>
    public static void Put(string patron, Picture photo, Vector2[] points, HeadWish wish)
    {
        var (cut, there) = Cut(photo, points);
        worn[patron] = Task.Run(() => Make(patron, cut, there, wish));
        changed[patron] = ++Version;
        if (Folder is not { } folder) return;
        try
        {
            Directory.CreateDirectory(folder);
            PictureFile.Save(Path.Combine(folder, patron + ".png"), cut);
            File.WriteAllText(Path.Combine(folder, patron + ".json"),
                JsonSerializer.Serialize(new Kept([.. there.SelectMany(static p => (float[])[p.X, p.Y])], wish), Readable));
        }
        catch (Exception full) when (full is IOException or UnauthorizedAccessException)
        {
            Log.Warn("Faces", $"{patron}'s new face lasts for today: {full.Message}");
        }
    }

    /// <summary>Everybody his own again; the photos are deleted.</summary>
    public static void Reset()
    {
        Version++;
        foreach (string patron in worn.Keys) changed[patron] = Version;
        worn.Clear();
        if (Folder is not { } folder || !Directory.Exists(folder)) return;
        try { Directory.Delete(folder, recursive: true); }
        catch (Exception kept) when (kept is IOException or UnauthorizedAccessException)
        {
            Log.Error("Faces", $"Photos are still in {folder}, and the faces come back at the next start: {kept.Message}");
        }
    }

    /// <summary>The patron as he comes in today.</summary>
    public static Model Of(Model patron, string name) => worn.TryGetValue(name, out var head) && head.Result is { } skin ? patron.With(skin) : patron;

    private static Skin? Make(string patron, Picture photo, Vector2[] points, HeadWish wish)
    {
        seen[patron] = FaceBooth.Shrunk(photo, SeenWide, SeenTall);
        try { return Model.Load($"cast/{patron}.glb").Skin is { } own ? HeadMaker.Make(own, photo, points, wish) : null; }
        catch (Exception error)
        {
            Log.Warn("Faces", $"{patron} keeps his own face: {error.Message}");
            return null;
        }
    }

    private static Skin? Remember(string patron, string file)
    {
        try
        {
            var kept = JsonSerializer.Deserialize<Kept>(File.ReadAllText(file), Readable);
            if (kept is not { Points.Length: 136, Wish: not null }) throw new InvalidDataException("there is no face in it");
            if (PhotoFile.Read(Path.ChangeExtension(file, "png"), out var photo) is not PhotoFault.None and var fault)
                throw new InvalidDataException($"its photo: {fault}");
            Vector2[] points = [.. Enumerable.Range(0, 68).Select(i => new Vector2(kept.Points[2 * i], kept.Points[2 * i + 1]))];
            if (!Array.TrueForAll(kept.Points, static figure => MathF.Abs(figure) < 2 * CutTall)) throw new InvalidDataException("the face isn't in the photo");
            return Make(patron, photo!, points, kept.Wish);
        }
        catch (Exception broken) // his own face is always there
        {
            Log.Warn("Faces", $"{patron}'s new face can't be read: {broken.Message}");
            return null;
        }
    }

    /// <summary>The face with its hair, and nothing else of the photo.</summary>
    private static (Picture Cut, Vector2[] Points) Cut(Picture photo, Vector2[] points)
    {
        float wide = Vector2.Distance(points[0], points[16]) * 2.3f, scale = CutWide / wide;
        var corner = (points[0] + points[16]) / 2 - new Vector2(wide / 2, wide * 0.5f);
        byte[] pixels = new byte[CutWide * CutTall * 4];
        Parallel.For(0, CutTall, y =>
        {
            for (int x = 0; x < CutWide; x++)
            {
                var at = corner + new Vector2(x + 0.5f, y + 0.5f) / scale;
                if (!Photo.Holds(photo, at)) continue; // nothing there: it lets everything through
                var colour = Photo.Colour(photo, at, 1 / scale);
                int to = (y * CutWide + x) * 4;
                (pixels[to], pixels[to + 1], pixels[to + 2], pixels[to + 3]) = (Photo.ToByte(colour.X), Photo.ToByte(colour.Y), Photo.ToByte(colour.Z), 255);
            }
        });
        return (new Picture("cut", CutWide, CutTall, pixels), [.. points.Select(p => (p - corner) * scale)]);
    }
}
