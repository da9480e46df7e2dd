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

/// <summary>The stations that every radio of a place shares.</summary>
public sealed class MusicSourceStatic : Component
{
    public static MusicSourceStatic? instance;

    public MusicStation[] Channels = [];
    public MusicData? musicData;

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
}

/// <summary>Beside a radio: it falls silent when somebody big is announced, and has a song for his fight.</summary>
public sealed class BossMusicController : Component
{
    private const int BossStation = 1;

    protected override void OnStart()
    {
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Add(FallSilent);
        boss.onBossFightStart.Add(PlayBossSong);
    }

    protected override void OnDestroyed()
    {
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Remove(FallSilent);
        boss.onBossFightStart.Remove(PlayBossSong);
    }

    private void FallSilent()
    {
        Get<JukeboxPlayer>()?.StopRadio();
        Get<BoomboxPlayer>()?.StopRadio();
    }

    private void PlayBossSong()
    {
        if (Get<BoomboxPlayer>() is not { } boombox) return;
        if (boombox.radioMusicSource.Exists()) boombox.radioMusicSource.Volume = 1;
        boombox.PlayRadioStation(BossStation);
    }
}
