namespace LastOrders;

/// <summary>What there is on the air.</summary>
public sealed class MusicData
{
    public MusicStation[] Channels = [];
}

/// <summary>One frequency. Its song is only in memory while somebody plays it.</summary>
public sealed class MusicStation
{
    /// <summary>As it stands beside a radio's buttons; the key of its name in every language.</summary>
    public string Name = "";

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
