namespace LastOrders;

/// <summary>What there is on the air.</summary>
public sealed class MusicData
{
    public MusicStation[] Channels = [];
}

/// <summary>One frequency. Its songs are only in memory while somebody plays them.</summary>
public sealed class MusicStation
{
    /// <summary>As it stands beside a radio's buttons; the key of its name in every language.</summary>
    public string Name = "";

    /// <summary>Its songs, which it plays in turns.</summary>
    public ClipReference[] Clips = [];

    /// <summary>The one that plays, or played last.</summary>
    public ClipReference? arClips;
}

/// <summary>A stored song that is opened when it is wanted, and forgotten when it isn't.</summary>
/// <param name="file">Below the assets.</param>
public sealed class ClipReference(string file)
{
    public AudioClip? Asset { get; private set; }

    /// <exception cref="IOException"/>
    /// <exception cref="InvalidDataException">The file is none of the game's songs.</exception>
    public AudioClip Load() => Asset = OpusFile.Open(Assets.PathOf(file), Path.GetFileNameWithoutExtension(file));

    /// <summary>Whoever still hears it hears it to its end.</summary>
    public void Release() => Asset = null;
}

/// <summary>The stations that every radio of a place shares.</summary>
public sealed class MusicSourceStatic : Component
{
    public static MusicSourceStatic? instance;

    public MusicStation[] Channels = [];
    public MusicData? musicData;

    private readonly Dictionary<int, int> played = [];

    static MusicSourceStatic() => World.Renews(typeof(MusicSourceStatic));

    protected override void OnCreated()
    {
        if (instance.Exists())
        {
            Destroy();
            return;
        }
        instance = this;
        if (musicData is not null) Channels = musicData.Channels;
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    /// <summary>The highest number of a station: one less than there are.</summary>
    public int GetStationCount() => Channels.Length - 1;

    public MusicStation GetStation(int i) =>
        i < Channels.Length ? Channels[i] : throw new ArgumentOutOfRangeException(nameof(i), i, $"There are {Channels.Length} stations.");

    /// <summary>The station's songs, again and again.</summary>
    public IEnumerable<ClipReference> GetTracks(MusicStation station)
    {
        while (station.Clips.Length > 0)
            foreach (var song in station.Clips) yield return song;
    }

    /// <summary>Each time that somebody tunes in to a station it is at its next song. None for a station that there isn't.</summary>
    public int? NextTrack(int station)
    {
        if (station < 0 || station >= Channels.Length) return null;
        int track = played.GetValueOrDefault(station) % Math.Max(1, Channels[station].Clips.Length);
        played[station] = track + 1;
        return track;
    }
}
