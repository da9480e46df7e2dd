namespace LastOrders;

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
