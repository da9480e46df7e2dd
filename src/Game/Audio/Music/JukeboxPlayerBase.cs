namespace LastOrders;

/// <summary>A radio: plays a station's song, then another station's, until somebody presses a button. Among friends all hear what the host's copy plays.</summary>
public abstract class JukeboxPlayerBase : EntityEventListener
{
    private const float Near = 1.5f, Volume0 = 0.2f;
    private const int Unlisted = 2; // stations that only a button finds

    /// <summary>How far apart the names beside the buttons stand: 0 is closer.</summary>
    public int type;

    public TextView? StationName, stationNamesButtons_Left, stationNamesButtons_Right;
    public AudioSource? RadioStaticNoise, radioMusicSource;

    /// <summary>What the place likes to hear first; −1 leaves it to chance.</summary>
    public int firstStation = -1;

    private int _currentStationNumber = -1;
    private float _volume = Volume0;
    private Routine? canPlayRoutine;

    public int CurrentStation => _currentStationNumber;

    /// <summary>As it was set; <see cref="ChangeVolume"/> leaves it.</summary>
    public float Volume => _volume;

    private static MusicSourceStatic? Stations => MusicSourceStatic.instance.OrNull();

    protected override void OnStart()
    {
        if (RadioStaticNoise.Exists()) RadioStaticNoise.Volume = _volume;
        if (radioMusicSource.Exists()) (radioMusicSource.SpatialBlend, radioMusicSource.MinDistance, radioMusicSource.Volume) = (1, Near, Volume0);
        updateNames();
        if (SoundManager.instance.Exists()) SoundManager.instance.canMusicPlay = true;
        if (_currentStationNumber >= 0) return; // the host has told already
        if (firstStation >= 0) PlayRadioStation(firstStation);
        else SetRandomStationToPlay();
    }

    /// <param name="stopPlayingMusic">Until the volume is changed again.</param>
    public virtual void ChangeVolume(float volume, bool stopPlayingMusic = false)
    {
        if (!radioMusicSource.Exists()) return;
        radioMusicSource.Volume = volume;
        if (stopPlayingMusic) radioMusicSource.Hold();
        else if (!radioMusicSource.IsPlaying && radioMusicSource.Position > 0) radioMusicSource.Resume();
    }

    public virtual void updateNames()
    {
        if (Stations is not { } source) return;
        int last = source.GetStationCount();
        if (stationNamesButtons_Left.Exists()) stationNamesButtons_Left.Text = Names(0, last / 2);
        if (stationNamesButtons_Right.Exists() && last >= 10) stationNamesButtons_Right.Text = Names(last / 2 + 1, last);

        string Names(int from, int until) =>
            string.Concat(Enumerable.Range(from, until - from + 1).Select(i => source.GetStation(i).Name + (type == 0 ? "\n \n" : "\n \n \n")));
    }

    /// <summary>On a guest's copy nothing happens: the host draws, and tells.</summary>
    public void SetRandomStationToPlay()
    {
        if (entity is not { IsAttached: true, IsOwner: false } && Stations is { } source) PlayRadioStation(Whim.Range(0, Math.Max(1, source.GetStationCount() - Unlisted + 1)));
    }

    public virtual void PlayRadioStation(int itemNumber) => PlayRadioStationFromButton(itemNumber, false);

    public virtual void PlayRadioStationFromButton(int itemNumber, bool fromButton)
    {
        if (radioMusicSource.Exists()) Run(PlayRadioStationCoroutine(itemNumber, fromButton));
    }

    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (!received.IsFromSelf && received.IsFromHost) PlayRadioStationFromButton(received.Index, false);
    }

    protected internal override void Met(Connection newcomer)
    {
        if (_currentStationNumber < 0) return;
        var told = BaseItemEventControllerRandomIndex.Create(entity);
        (told.Index, told.TargetConnection) = (_currentStationNumber, newcomer);
        told.Send();
    }

    public void StopRadio() => radioMusicSource.OrNull()?.Stop();

    private IEnumerator<Wait> PlayRadioStationCoroutine(int itemNumber, bool fromButton)
    {
        if (Stations is not { } source || itemNumber < 0 || itemNumber > source.GetStationCount() || itemNumber == _currentStationNumber) yield break;
        if (_currentStationNumber >= 0) source.GetStation(_currentStationNumber).arClips?.Release();
        _currentStationNumber = itemNumber;
        if (entity is { IsAttached: true, IsOwner: true }) BaseItemEventControllerRandomIndex.Post(entity, itemNumber);
        var station = source.GetStation(itemNumber);
        station.arClips?.Release();
        if (Load(station) is not { } song || radioMusicSource.OrNull() is not { } voice) yield break;
        float at = fromButton ? 0 : voice.Position % song.Seconds; // a station doesn't wait for its listeners
        voice.Clip = song;
        voice.Play();
        if (at > 0) voice.Position = at;
        canPlayRoutine?.Stop();
        canPlayRoutine = Run(WaitForSongEnd(song.Seconds));
        if (StationName.Exists()) StationName.Text = YOX_LanguageSystem.GetText(station.Name, station.Name);
        yield return Wait.Frame;
    }

    private static AudioClip? Load(MusicStation station)
    {
        try { return station.arClips?.Load(); }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error("Sound", $"There is only noise on '{station.Name}': {error.Message}");
            return null;
        }
    }

    private IEnumerator<Wait> WaitForSongEnd(float seconds)
    {
        if (SoundManager.instance.OrNull() is not { canMusicPlay: true } || !radioMusicSource.Exists()) yield break;
        yield return Wait.Seconds(seconds);
        SetRandomStationToPlay();
        yield return Wait.Frame;
        if (radioMusicSource.Exists()) radioMusicSource.Position = 0;
    }
}

/// <summary>It stands in the room, and everybody has an opinion about what it plays.</summary>
public sealed class JukeboxPlayer : JukeboxPlayerBase;
