namespace LastOrders;

/// <summary>Photos in a folder, and what the player makes of one: whose face it is, where it sits, and what hair goes with it.</summary>
public sealed class FaceBooth
{
    public const int Thumb = 148; // pixels
    private const int MostPhotos = 60;
    private const float Narrowest = 100; // pixels of a face: below that it is a blur

    private static readonly string[] Kinds = [".jpg", ".jpeg", ".png", ".jfif"];
    private static readonly Lazy<FaceFinder> finder = new(static () => new FaceFinder());

    private int reading;
    private string? searched;

    /// <summary>As the shelf shows it: small, or why it can't be used.</summary>
    public sealed class Photo(string file)
    {
        public string File => file;
        public Picture? Small { get; internal set; }
        public PhotoFault? Fault { get; internal set; }
    }

    public string Patron = "";
    public HeadWish Wish = new(false);
    public IReadOnlyList<Photo> Photos { get; private set; } = [];
    public Picture? Chosen { get; private set; }
    public IReadOnlyList<FoundFace> Found { get; private set; } = [];
    public Vector2[] Points { get; private set; } = [];

    /// <summary>Goes up with whatever has arrived from another thread; the page is built anew then.</summary>
    public int Version { get; private set; }

    private const string FolderKey = "ZUP_Photos";

    /// <summary>The player's own choice, then his pictures; on a computer without such a folder one beside the settings.</summary>
    public static string Folder
    {
        get
        {
            foreach (string folder in (string[])[Preferences.GetString(FolderKey), Environment.GetFolderPath(Environment.SpecialFolder.MyPictures)])
                if (folder != "" && Directory.Exists(folder)) return folder;
            return Directory.CreateDirectory(Preferences.FileBeside("Photos") ?? Path.Combine(Path.GetTempPath(), "Last Orders Photos")).FullName;
        }
        set => Preferences.Set(FolderKey, value);
    }

    /// <summary>How many have been looked at.</summary>
    public int Read => Photos.Count(static photo => photo.Fault is not null);

    public void LookIntoTheFolder()
    {
        FoundNothing = false;
        LookInto(Folder);
    }

    public bool IsSearching { get; private set; }

    /// <summary>The last search brought no picture: perhaps its address is wrong.</summary>
    public bool FoundNothing { get; private set; }

    /// <summary>What a picture search finds lands in a folder of its own.</summary>
    public async Task Search(string text)
    {
        ForgetSearch();
        string folder = Directory.CreateTempSubdirectory("last-orders-pictures-").FullName;
        (searched, IsSearching) = (folder, true);
        Version++;
        try { await PictureSearch.Find(text, folder); }
        catch (Exception full) when (full is IOException or UnauthorizedAccessException) { Log.Warn("Pictures", $"The search ends early: {full.Message}"); }
        if (searched != folder) return; // the player has put the tablet back meanwhile, or searches for somebody else
        (IsSearching, FoundNothing) = (false, !Directory.EnumerateFiles(folder).Any());
        LookInto(FoundNothing ? Folder : folder);
    }

    /// <summary>Deletes the photos of the last search.</summary>
    public void ForgetSearch()
    {
        IsSearching = false;
        if (searched is null || !Directory.Exists(searched)) return;
        try { Directory.Delete(searched, recursive: true); }
        catch (Exception busy) when (busy is IOException or UnauthorizedAccessException) { } // the system clears it away some day
        searched = null;
    }

    /// <summary>Newest first. They are read one after another: a large one takes much memory for a moment.</summary>
    private void LookInto(string folder)
    {
        FileInfo[] files = [];
        try
        {
            if (Directory.Exists(folder))
                files = [.. new DirectoryInfo(folder).EnumerateFiles()
                    .Where(static file => Array.Exists(Kinds, kind => file.Name.Contains(kind, StringComparison.OrdinalIgnoreCase)))
                    .OrderByDescending(static file => file.LastWriteTimeUtc).Take(MostPhotos)];
        }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException) { } // as good as empty
        var photos = files.Select(static file => new Photo(file.FullName)).ToArray();
        Photos = photos;
        Version++; // an empty folder has something to show, too
        int turn = Interlocked.Increment(ref reading);
        Task.Run(() =>
        {
            foreach (var photo in photos)
            {
                if (turn != reading) return;
                var fault = PhotoFile.Read(photo.File, out var picture);
                if (picture is not null) photo.Small = Shrunk(picture, Thumb, Thumb);
                photo.Fault = fault; // from now on it counts as read
                Version++;
            }
        });
    }

    /// <summary>Looks for faces in it; <see cref="Found"/> stays empty if there are none, and the player sets the points himself.</summary>
    /// <param name="turns">Quarter turns to the right.</param>
    public Task<PhotoFault> Choose(string file, int turns = 0) => Task.Run(() =>
    {
        var fault = PhotoFile.Read(file, out var picture);
        if (picture is null) return fault;
        picture = PhotoFile.Upright(picture, (turns % 4) switch { 1 => 6, 2 => 3, 3 => 8, _ => 1 });
        var faces = finder.Value.Find(picture);
        (Chosen, Found) = (picture, faces);
        Points = faces is [var first, ..] ? first.Points : FaceChart.FromFour([.. FaceChart.Four(FaceChart.Points).Select(p => InTheMiddle(picture, p))]);
        Version++;
        return PhotoFault.None;
    });

    public bool IsBlurred => Vector2.Distance(Points[0], Points[16]) < Narrowest;

    /// <summary>In a group everybody's turn comes, the largest first.</summary>
    public void TakeNextFace()
    {
        if (Found.Count < 2) return;
        int now = Found.ToList().FindIndex(face => face.Points == Points);
        Points = Found[(now + 1) % Found.Count].Points;
    }

    /// <summary>The player has moved some of the four: the others go with them.</summary>
    public void Correct(Vector2[] four) => Points = FaceChart.Corrected(Points, four);

    public void SendIn() => Faces.Put(Patron, Chosen!, Points, Wish);

    /// <summary>A picture that fits, with nothing cut off.</summary>
    public static Picture Shrunk(Picture photo, int wide, int tall) =>
        Part(photo, new(photo.Width / 2f, photo.Height / 2f), Math.Max((float)photo.Width / wide, (float)photo.Height / tall), wide, tall);

    /// <param name="scale">Pixels of the photo for one of the result.</param>
    public static Picture Part(Picture photo, Vector2 middle, float scale, int wide, int tall)
    {
        byte[] pixels = new byte[wide * tall * 4];
        for (int y = 0; y < tall; y++)
            for (int x = 0; x < wide; x++)
            {
                var at = middle + (new Vector2(x + 0.5f, y + 0.5f) - new Vector2(wide, tall) / 2) * scale;
                if (!LastOrders.Photo.Holds(photo, at)) continue;
                var colour = LastOrders.Photo.Colour(photo, at, scale);
                int to = (y * wide + x) * 4;
                (pixels[to], pixels[to + 1], pixels[to + 2], pixels[to + 3]) = (LastOrders.Photo.ToByte(colour.X), LastOrders.Photo.ToByte(colour.Y),
                    LastOrders.Photo.ToByte(colour.Z), 255);
            }
        return new Picture("photo", wide, tall, pixels);
    }

    private static Vector2 InTheMiddle(Picture photo, Vector2 chart) =>
        new(photo.Width / 2f + chart.X * photo.Height * 3, photo.Height / 2f - chart.Y * photo.Height * 3);
}
