namespace LastOrders;

/// <summary>
/// A radio: plays a station's song, then another station's, until somebody presses a button. A station has several songs and plays them
/// in turns. Among friends all hear what the host's copy plays.
/// </summary>
public abstract class JukeboxPlayerBase : EntityEventListener
{
    private const int Unlisted = 2; // stations that only a button finds
    private const float Static = 0.5f; // seconds between two stations

    /// <summary>How far apart the names beside the buttons stand: 0 is closer.</summary>
    public int type;

    public TextView? StationName, stationNamesButtons_Left, stationNamesButtons_Right;
    public AudioSource? RadioStaticNoise, radioMusicSource;

    /// <summary>What the place likes to hear first; −1 leaves it to chance.</summary>
    public int firstStation = -1;

    private int _currentStationNumber = -1;
    private float _volume = 0.54f, _recedes = 1;
    private Routine? canPlayRoutine, tuning;

    public int CurrentStation => _currentStationNumber;

    /// <summary>Which of its station's songs plays.</summary>
    public int CurrentTrack { get; private set; }

    /// <summary>As the dial stands, whatever has silenced it for a while.</summary>
    public float Volume => _volume;

    /// <summary>Share of its volume that is left beside another radio's song.</summary>
    public float Recedes
    {
        get => _recedes;
        set
        {
            _recedes = value;
            if (radioMusicSource is { Volume: > 0 }) radioMusicSource.Volume = _volume * value;
        }
    }

    /// <summary>One song again and again: nobody draws another.</summary>
    public bool StaysOn { get; set; }

    private static MusicSourceStatic? Stations => MusicSourceStatic.instance.OrNull();

    protected override void OnStart()
    {
        if (radioMusicSource.Exists()) radioMusicSource.Volume = _volume;
        updateNames();
        if (SoundManager.instance.Exists()) SoundManager.instance.canMusicPlay = true;
        if (_currentStationNumber < 0) Begin(); // else the host has told already
    }

    /// <summary>What it plays when nobody has chosen yet.</summary>
    protected virtual void Begin()
    {
        if (firstStation >= 0) PlayRadioStation(firstStation);
        else SetRandomStationToPlay();
    }

    /// <param name="stopPlayingMusic">Until the volume is changed again; the dial stays where it is.</param>
    public virtual void ChangeVolume(float volume, bool stopPlayingMusic = false)
    {
        if (!stopPlayingMusic) _volume = volume;
        if (!radioMusicSource.Exists()) return;
        radioMusicSource.Volume = volume * _recedes;
        if (stopPlayingMusic) radioMusicSource.Hold();
        else if (!radioMusicSource.IsPlaying && radioMusicSource.Position > 0) radioMusicSource.Resume();
    }

    /// <summary>Goes on as the dial stands, after something has silenced it.</summary>
    public void PlayOn() => ChangeVolume(_volume);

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
        if (entity is not { IsAttached: true, IsOwner: false } && Stations is { } source)
            PlayRadioStation(Whim.Range(0, Math.Max(1, source.GetStationCount() - Unlisted + 1)));
    }

    public virtual void PlayRadioStation(int itemNumber) => PlayRadioStationFromButton(itemNumber, false);

    public virtual void PlayRadioStationFromButton(int itemNumber, bool fromButton)
    {
        if (itemNumber != _currentStationNumber && Stations?.NextTrack(itemNumber) is { } track) Tune(itemNumber, track, fromButton);
    }

    /// <summary>The station's first song from its beginning, and nothing else until <see cref="StaysOn"/> is taken back.</summary>
    public void PlayAlone(int station)
    {
        (StaysOn, _currentStationNumber) = (true, -1);
        Tune(station, 0, fromButton: true);
    }

    /// <summary>Plays what another one plays, where that one is.</summary>
    protected void PlayAlong(JukeboxPlayerBase other)
    {
        if (radioMusicSource.OrNull() is not { } voice || other.radioMusicSource.OrNull() is not { } from) return;
        StopTuning();
        canPlayRoutine?.Stop();
        (_currentStationNumber, CurrentTrack) = (other._currentStationNumber, other.CurrentTrack);
        if (voice.Clip != from.Clip) voice.Clip = from.Clip;
        if (!from.IsPlaying) voice.Hold();
        else
        {
            if (!voice.IsPlaying) voice.Play();
            voice.Position = from.Position;
        }
        if (StationName.Exists() && _currentStationNumber >= 0 && Stations?.GetStation(_currentStationNumber).Name is { } name)
            StationName.Text = YOX_LanguageSystem.GetText(name, name);
    }

    /// <summary>Stations and their songs are told as one number. What a guest chooses on his copy plays on the host's, and so everywhere.</summary>
    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (received.IsFromSelf || Stations is not { } source || received.Index < 0) return;
        var (track, station) = Math.DivRem(received.Index, source.Channels.Length);
        track %= Math.Max(1, source.GetStation(station).Clips.Length); // whatever a peer says: its songs are counted through until that one
        if (received.IsFromHost || entity is { IsOwner: true }) FollowOthers(station, track);
    }

    /// <summary>On another peer's copy this one has been chosen.</summary>
    protected virtual void FollowOthers(int station, int track) => Tune(station, track, fromButton: false);

    protected internal override void Met(Connection newcomer)
    {
        if (_currentStationNumber < 0) return;
        var told = BaseItemEventControllerRandomIndex.Create(entity);
        (told.Index, told.TargetConnection) = (SongNumber, newcomer);
        told.Send();
    }

    public void StopRadio()
    {
        StopTuning();
        radioMusicSource.OrNull()?.Stop();
    }

    private void StopTuning()
    {
        tuning?.Stop();
        RadioStaticNoise.OrNull()?.Stop();
    }

    private int SongNumber => _currentStationNumber + CurrentTrack * (Stations?.Channels.Length ?? 0);

    private void Tune(int station, int track, bool fromButton)
    {
        if (!radioMusicSource.Exists() || (station, track) == (_currentStationNumber, CurrentTrack)) return; // it may still be on its way
        bool wasOn = radioMusicSource.IsPlaying || RadioStaticNoise is { IsPlaying: true };
        StopTuning();
        tuning = Run(PlayRadioStationCoroutine(station, track, fromButton, wasOn));
    }

    private IEnumerator<Wait> PlayRadioStationCoroutine(int itemNumber, int track, bool fromButton, bool wasOn)
    {
        if (Stations is not { } source || itemNumber < 0 || itemNumber > source.GetStationCount()) yield break;
        if (_currentStationNumber >= 0) source.GetStation(_currentStationNumber).arClips?.Release();
        (_currentStationNumber, CurrentTrack) = (itemNumber, track);
        if (entity is { IsAttached: true } && (entity.IsOwner || fromButton)) BaseItemEventControllerRandomIndex.Post(entity, SongNumber);
        var station = source.GetStation(itemNumber);
        station.arClips?.Release();
        station.arClips = source.GetTracks(station).ElementAtOrDefault(track);
        if (Load(station.arClips, station.Name) is not { } song || radioMusicSource.OrNull() is not { } voice) yield break;
        if (StationName.Exists()) StationName.Text = YOX_LanguageSystem.GetText(station.Name, station.Name);
        float at = fromButton ? 0 : voice.Position % song.Seconds; // a station doesn't wait for its listeners
        if (wasOn && RadioStaticNoise.OrNull() is { } noise)
        {
            voice.Hold();
            noise.Volume = _volume;
            noise.Play();
            yield return Wait.Seconds(Static);
            noise.Stop();
        }
        voice.Clip = song;
        voice.Play();
        if (at > 0) voice.Position = at;
        canPlayRoutine?.Stop();
        canPlayRoutine = Run(WaitForSongEnd(song.Seconds));
    }

    protected static AudioClip? Load(ClipReference? song, string from)
    {
        try { return song?.Load(); }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error("Sound", $"There is only noise on '{from}': {error.Message}");
            return null;
        }
    }

    private IEnumerator<Wait> WaitForSongEnd(float seconds)
    {
        if (SoundManager.instance.OrNull() is not { canMusicPlay: true } || !radioMusicSource.Exists()) yield break;
        do yield return Wait.Seconds(seconds);
        while (StaysOn);
        SetRandomStationToPlay();
        yield return Wait.Frame;
        if (radioMusicSource.Exists()) radioMusicSource.Position = 0;
    }
}

/// <summary>It stands in the room, and everybody has an opinion about what it plays.</summary>
public sealed class JukeboxPlayer : JukeboxPlayerBase;
