namespace LastOrders;

/// <summary>
/// A radio that is carried about. It plays what the place plays, in step with it, until somebody chooses a station or pushes in a cassette.
/// Of several only the one whose range the player has entered last takes orders.
/// </summary>
public sealed class BoomboxPlayer : JukeboxPlayerBase
{
    private const float Step = 0.25f;    // seconds by which two copies of a song may differ before one hears it
    private const float InStep = 0.6f;   // of its volume, while it only repeats the place's song

    private ClipReference? cassette;

    /// <summary>It plays something of its own, and not what the place plays.</summary>
    public bool IsChosen { get; private set; }

    /// <summary>It repeats what the place plays.</summary>
    public bool IsInStep { get; private set; }

    /// <summary>How much of the place's song is heard from here instead: 0 to <see cref="InStep"/>.</summary>
    public float TakesFrom(Vector3 ear) => !IsInStep || radioMusicSource.OrNull() is not { IsPlaying: true } voice ? 0
        : InStep * Math.Clamp(1 - (Vector3.Distance(ear, voice.Object.Position) - voice.MinDistance) / (voice.MaxDistance - voice.MinDistance), 0, 1);

    private static JukeboxPlayerBase? Place => GameManager.instance.OrNull()?.RadioPlayer.OrNull();

    protected override void OnStart()
    {
        AudioSync.Instance.OrNull()?.Boomboxes.Add(this);
        base.OnStart();
    }

    protected override void Begin()
    {
        if (Place is null) base.Begin();
    }

    protected override void OnFrame()
    {
        if (Place is not { radioMusicSource: { } room } place || !room.Exists() || radioMusicSource.OrNull() is not { } own) return;
        if (place.StaysOn && cassette is null) IsChosen = false; // somebody's own song: it is heard from everywhere
        IsInStep = place.StaysOn || !IsChosen;
        float wanted = IsInStep ? InStep : 1;
        if (Recedes != wanted) Recedes = wanted;
        if (IsInStep)
        {
            if (own.Clip != room.Clip || own.IsPlaying != room.IsPlaying || own.IsPlaying && MathF.Abs(own.Position - room.Position) > Step) PlayAlong(place);
        }
        else if (cassette?.Asset is { } song && own.Clip != song) Play(song);
    }

    public override void PlayRadioStation(int itemNumber) => PlayRadioStation(itemNumber, fromSync: false);

    /// <param name="fromSync">It takes over what another one plays.</param>
    public void PlayRadioStation(int itemNumber, bool fromSync)
    {
        if (fromSync || AudioSync.Instance.OrNull() is not { } sync || sync.currentBoombox == this) base.PlayRadioStation(itemNumber);
    }

    /// <summary>Whoever presses a button stands beside it.</summary>
    public override void PlayRadioStationFromButton(int itemNumber, bool fromButton)
    {
        if (cassette is not null) return;
        if (fromButton) UpdateCurrentBoombox();
        if (Place is not null && itemNumber != CurrentStation) IsChosen = true;
        base.PlayRadioStationFromButton(itemNumber, fromButton);
    }

    protected override void FollowOthers(int station, int track)
    {
        if (cassette is not null) return;
        IsChosen = true;
        base.FollowOthers(station, track);
    }

    /// <summary>What plays along with the place does so on the newcomer's side by itself.</summary>
    protected internal override void Met(Connection newcomer)
    {
        if (Place is null || IsChosen && cassette is null) base.Met(newcomer);
    }

    public void UpdateCurrentBoombox() => AudioSync.Instance.OrNull()?.UpdateCurrentBoombox(this);

    /// <summary>Goes on with what the earlier one plays, be it the place's song or another.</summary>
    public void TakeOver(BoomboxPlayer earlier)
    {
        if (cassette is not null) return;
        ChangeVolume(earlier.Volume);
        IsChosen = earlier.IsChosen;
        PlayAlong(earlier);
    }

    /// <summary>Nothing else until it is pulled out: then there is none.</summary>
    public void PlayCassette(ClipReference? song)
    {
        cassette = song;
        IsChosen = song is not null;
        if (song is not null && Load(song, "the cassette") is { } music) Play(music);
    }

    private void Play(AudioClip song)
    {
        StopRadio();
        if (radioMusicSource.OrNull() is not { } voice) return;
        voice.Clip = song;
        voice.Play();
    }
}

/// <summary>
/// Hands the song on from boombox to boombox as the player goes from one to the next. Whoever comes near one hears the place's song from
/// there, no louder than before; beside one that plays something else the place's own song steps back.
/// </summary>
public sealed class AudioSync : Component
{
    private const float Beside = 9, StepsBack = 0.25f, Glides = 3; // units; of its volume: 12 dB; shares a second

    public static AudioSync? Instance;

    public BoomboxPlayer? currentBoombox;

    public List<BoomboxPlayer> Boomboxes { get; } = [];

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

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull()?.RadioPlayer.OrNull() is not { } place || CameraRigs.cameraTransform.OrNull()?.Position is not { } ear) return;
        Boomboxes.RemoveAll(static box => !box.Exists());
        if (Boomboxes.Count == 0) return;
        bool isBeside = !place.StaysOn && currentBoombox.OrNull() is { IsChosen: true, radioMusicSource: { IsPlaying: true } song }
            && Vector3.Distance(ear, song.Object.Position) < Beside;
        float taken = 0;
        foreach (var box in Boomboxes) taken = MathF.Max(taken, box.TakesFrom(ear));
        float wanted = isBeside ? StepsBack : 1 - taken;
        if (place.Recedes != wanted)
            place.Recedes = MathF.Abs(wanted - place.Recedes) < 0.01f ? wanted : float.Lerp(place.Recedes, wanted, Math.Min(1, Glides * Time.Delta));
    }

    /// <summary>The earlier one plays on.</summary>
    public void UpdateCurrentBoombox(BoomboxPlayer newBoomBox)
    {
        if (currentBoombox.OrNull() is { } old && old != newBoomBox)
        {
            Log.Info("Sound", $"a musica que vai tocar é: {old.CurrentStation}");
            newBoomBox.TakeOver(old);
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
        if (other.Object.IsPlayerTrunk && other.Object.Name.Contains("head")) boombox.UpdateCurrentBoombox();
    }
}
