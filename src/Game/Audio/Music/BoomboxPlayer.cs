namespace LastOrders;

/// <summary>A radio that is carried about. Of several only the one whose range the player has entered last takes orders.</summary>
public sealed class BoomboxPlayer : JukeboxPlayerBase
{
    public override void PlayRadioStation(int itemNumber) => PlayRadioStation(itemNumber, fromSync: false);

    /// <param name="fromSync">It takes over what another one plays.</param>
    public void PlayRadioStation(int itemNumber, bool fromSync)
    {
        if (fromSync || AudioSync.Instance.OrNull() is not { } sync || sync.currentBoombox == this) base.PlayRadioStation(itemNumber);
    }

    public void UpdateCurrentBoombox() => AudioSync.Instance.OrNull()?.UpdateCurrentBoombox(this);
}

/// <summary>Hands the song on from boombox to boombox as the player goes from one to the next.</summary>
public sealed class AudioSync : Component
{
    public static AudioSync? Instance;

    public BoomboxPlayer? currentBoombox;

    static AudioSync() => World.Renews(typeof(AudioSync));

    protected override void OnCreated()
    {
        if (Instance.Exists()) Destroy();
        else Instance = this;
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    /// <summary>The earlier one plays on.</summary>
    public void UpdateCurrentBoombox(BoomboxPlayer newBoomBox)
    {
        if (currentBoombox.OrNull() is { } old && old != newBoomBox)
        {
            if (old.radioMusicSource.OrNull() is { } from && newBoomBox.radioMusicSource.OrNull() is { } to) (to.Position, to.Volume) = (from.Position, from.Volume);
            Log.Info("Sound", $"a musica que vai tocar é: {old.CurrentStation}");
            newBoomBox.PlayRadioStation(old.CurrentStation, fromSync: true);
        }
        currentBoombox = newBoomBox;
    }
}

/// <summary>Around a boombox: whoever puts his head in wants to hear it.</summary>
[Heeds(Layers.PlayerRole)]
public sealed class MusicPlayerRange : Component
{
    public required BoomboxPlayer boombox;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag.Contains("playerTrunk") && other.Object.Name.Contains("head")) boombox.UpdateCurrentBoombox();
    }
}
