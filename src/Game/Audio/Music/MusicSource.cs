namespace LastOrders;

/// <summary>Where radios get their stations from.</summary>
public abstract class MusicSource : Component
{
    public virtual MusicStation GetStation(int i) => throw new NotImplementedException("GetStationName");
    public virtual IEnumerable<AudioClip> GetTracks(MusicStation station) => throw new NotImplementedException("GetStationName");
}

/// <summary>The stations that every radio of a place shares.</summary>
public sealed class MusicSourceStatic : MusicSource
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

    public override MusicStation GetStation(int i) =>
        i < Channels.Length ? Channels[i] : throw new ArgumentOutOfRangeException(nameof(i), i, $"There are {Channels.Length} stations.");

    /// <summary>One after the other, for ever.</summary>
    public override IEnumerable<AudioClip> GetTracks(MusicStation station)
    {
        while (station.Clips.Length > 0)
            foreach (var clip in station.Clips) yield return clip;
    }
}
