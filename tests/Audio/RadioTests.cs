using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What plays at night, and who decides.</summary>
public sealed class RadioTests
{
    [Fact]
    public void WhoeverLooksAtAButtonPressesItWithOneKey()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var radio = Scenes.Find<JukeboxPlayer>()!;
        Assert.Equal((Stations.Smoke, "Radio_Smoke", true), (radio.CurrentStation, radio.radioMusicSource!.Clip!.Name, radio.radioMusicSource.IsPlaying));
        Assert.StartsWith("Smoke\n \nRust\n \n", radio.stationNamesButtons_Left!.Text);
        Assert.StartsWith("Oompah\n \n", radio.stationNamesButtons_Right!.Text);

        var button = radio.Object.Child("10")!;
        foreach (var chair in GrabbableEntity.Known.Where(e => e.fixture == GrabbableEntity.Fixture.None
            && Vector3.Distance(e.Object.Position, button.Position) < 5).ToArray()) chair.Object.Root.Destroy();
        var before = radio.Object.Position + radio.Object.Forward * 3.4f;
        night.Manager.transferPlayerPosition(before with { Y = 0 }, Yaw.Turn(Yaw.Of(-radio.Object.Forward)), true);
        night.Run(1);
        night.LookAt(button.Position);
        night.Tap(Key.E, then: 1);
        Assert.Equal((Stations.Harbour, "Radio_Harbour"), (radio.CurrentStation, radio.radioMusicSource.Clip.Name));
        Assert.True(radio.radioMusicSource.IsPlaying);
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Tunez);
        night.Run(1);
        Assert.False(button.Get<Clasp_JukeboxButton>()!.isMoving);

        // the volume: as long as the key is down, the mouse turns the dial. It stays where it is, and the volume never jumps.
        var dial = radio.Object.Child("part.dial")!.Get<GrabbableEntity>()!;
        night.LookAt(dial.Object.Position);
        var (seat, loud) = (dial.Object.Position, radio.Volume);
        Input.Press(Key.E);
        night.Run(1);
        Assert.True(dial.IsGrabbed);
        foreach (var (way, least, most) in new[] { (-6, 0, 0), (6, 1, 2f) })
        {
            for (int i = 0; i < 120; i++)
            {
                Input.MoveMouse(way, 0);
                night.World.RunFrames();
                Assert.Equal(loud, loud = radio.Volume, 0.15f);
            }
            Assert.InRange(loud, least, most);
        }
        Assert.Equal(0, Vector3.Distance(seat, dial.Object.Position), 0.01f);
        Input.Release(Key.E);
        night.Run(0.5);
        Assert.False(dial.IsGrabbed);

        night.Tap(Key.E, then: 1);
        Assert.True(dial.IsGrabbed);
        night.Hold(1, Key.S);
        Assert.False(dial.IsGrabbed);
    }

    /// <summary>There is noise between two stations, and only there.</summary>
    [Fact]
    public void WhoeverPressesTwoButtonsAtOnceHearsTheSecondSong()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var radio = Scenes.Find<JukeboxPlayer>()!;
        radio.PlayRadioStation(Stations.Harbour);
        night.Run(0.2);
        radio.PlayRadioStation(Stations.Midnight);
        night.Run(1);
        Assert.Equal((Stations.Midnight, "Radio_Midnight"), (radio.CurrentStation, radio.radioMusicSource!.Clip!.Name));
        Assert.Equal((true, false), radio.HeardNow());
    }

    /// <summary>Its dial is on the other side of the box.</summary>
    [Fact]
    public void ABoomboxIsTurnedUpToTheRightAsWell()
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.SendEverybodyHome();
        var (box, eye) = (Scenes.Find<BoomboxPlayer>()!, CameraRigs.cameraTransform!);
        var ahead = MathLib.Direction(eye.Forward with { Y = 0 });
        var place = (eye.Position + ahead * 2.4f) with { Y = 2.4f };
        Scenes.Add(new SceneObject("table", new BoxCollider { Size = new(3, 0.1f, 1) }) { Position = place - Vector3.UnitY * 0.06f, Layer = Layers.Scene });
        box.Get<RigidBody>()!.Teleport(place, Yaw.Turn(Yaw.Of(ahead)));
        night.Run(1);
        night.LookAt(box.Object.Child("part.dial")!.Position);
        float usual = box.Volume;
        Input.Press(Key.E);
        night.Run(1);
        for (int i = 0; i < 30; i++)
        {
            Input.MoveMouse(6, 0);
            night.World.RunFrames();
        }
        Assert.InRange(box.Volume, usual + 0.2f, 1.5f);
    }

    [Fact]
    public void ABoomboxTakesOverTheSongWhereItIsAndTheOtherPlaysOn()
    {
        using var world = new World();
        var (a, b) = Two();
        world.RunFrames(2);
        AudioSync.Instance!.UpdateCurrentBoombox(a);
        a.PlayRadioStation(4);
        world.RunFrames(2);
        a.radioMusicSource!.Position = 30;
        a.ChangeVolume(0.6f);
        b.PlayRadioStation(7); // nobody is near it
        world.RunFrames(2);
        Assert.NotEqual(7, b.CurrentStation);

        AudioSync.Instance.UpdateCurrentBoombox(b);
        world.RunFrames(2);
        Assert.Equal((4, 0.6f), (b.CurrentStation, b.radioMusicSource!.Volume));
        Assert.Equal(a.radioMusicSource.Position, b.radioMusicSource.Position, 0.1f);
        Assert.True(a.radioMusicSource.IsPlaying);
    }

    [Fact]
    public void AfterItsSongARadioFindsAnotherStationButNeverTheLastTwo()
    {
        using var world = new World();
        var (a, _) = Two();
        HashSet<int> heard = [];
        for (int i = 0; i < 200; i++)
        {
            AudioSync.Instance!.currentBoombox = a;
            a.SetRandomStationToPlay();
            world.RunFrames();
            heard.Add(a.CurrentStation);
        }
        Assert.Equal(Enumerable.Range(0, 10), heard.Order());
        world.Advance(a.radioMusicSource!.Clip!.Seconds * 3 + 1);
        Assert.True(a.radioMusicSource.IsPlaying);
        Assert.InRange(a.CurrentStation, 0, 9);
    }

    [Fact]
    public void TwelveStationsWithTwoSongsEachFitIntoThirtyMegabytes()
    {
        long bytes = 0;
        foreach (var station in Stations.All.Channels)
        {
            Assert.Equal(2, station.Clips.Length);
            foreach (var song in station.Clips) Assert.InRange(song.Load().Seconds, 80, 300);
            bytes += Directory.GetFiles(Assets.PathOf("sound"), $"Radio_{station.Name}*.opus").Sum(static file => new FileInfo(file).Length);
            Assert.Equal(6, YOX_LanguageSystem.GetTextInAllLanguages(station.Name).Count);
        }
        Assert.Equal(12, Stations.All.Channels.Length);
        Assert.InRange(bytes, 0, 32_000_000);
    }

    public static TheoryData<GameScene> Venues =>
        [.. Content.Venues.All.Where(static venue => venue.Patrons.Length > 0 && venue.Scene != GameScene.DebugItems).Select(static venue => venue.Scene)];

    [Theory, MemberData(nameof(Venues))]
    public void TheMusicIsHeardInEveryCornerOfAFight(GameScene scene)
    {
        using var night = Night.In(scene);
        night.Run(0.5);
        var mixer = AudioMixer.Master;
        mixer.IsHeard = true;
        foreach (string other in (string[])["SFXVolume", "VoiceVolume", "EnvironmentalVolume"]) mixer.SetLevel(other, -80);
        var radio = night.Manager.RadioPlayer!.radioMusicSource!;
        radio.Clip!.Prepare();
        radio.Play();
        var area = night.Manager.boundFightArea!;
        var half = area.Get<BoxCollider>()!.Size / 2;
        var start = CameraRigs.cameraTransform!.Position;
        Vector3[] places =
            [start, .. new[] { (-1, -1), (-1, 1), (1, -1), (1, 1) }
                .Select(at => area.ToWorld(new(half.X * at.Item1, 0, half.Z * at.Item2)) with { Y = start.Y })];
        foreach (var place in places)
        {
            var listener = Scenes.Add(new SceneObject("ears", new AudioListener()) { Position = place });
            CameraRigs.trackingBase!.Position = place with { Y = 0 };
            night.Run(2); // the song moves over to a boombox nearby
            double loudness = Loudness(mixer, 10);
            Assert.True(loudness is > -30 and < -23, $"{scene}: {loudness:F1} dB at {place}");
            listener.DestroyNow();
        }
    }

    private static double Loudness(AudioMixer mixer, int seconds)
    {
        var samples = new float[2 * AudioClip.Rate];
        double sum = 0;
        for (int i = 0; i < seconds; i++)
        {
            mixer.Fill(samples);
            sum += samples.Sum(static s => (double)s * s);
        }
        return 10 * Math.Log10(sum / (seconds * samples.Length) + 1e-20);
    }

    [Fact]
    public void TheBossHasHisSongUntilHeIsBeatenAndNoDialIsForgotten()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var radio = night.Manager.RadioPlayer!;
        radio.ChangeVolume(0.3f);
        BossManager.instance!.onBossAnticipation.Invoke();
        Assert.False(radio.radioMusicSource!.IsPlaying);
        BossManager.instance.onBossFightStart.Invoke();
        night.Run(1);
        Assert.Equal(("Radio_Rust", 1f, true), (radio.radioMusicSource.Clip!.Name, radio.radioMusicSource.Volume, radio.radioMusicSource.IsPlaying));
        night.Run(radio.radioMusicSource.Clip.Seconds + 2);
        Assert.Equal(("Radio_Rust", true), (radio.radioMusicSource.Clip.Name, radio.radioMusicSource.IsPlaying));
        BossManager.instance.onBossDefeat.Invoke();
        night.Run(1);
        Assert.Equal((Stations.Midnight, 0.3f, true), (radio.CurrentStation, radio.radioMusicSource.Volume, radio.radioMusicSource.IsPlaying));

        radio.ChangeVolume(0, stopPlayingMusic: true); // a magic, or a knock-out
        radio.PlayOn();
        Assert.Equal((0.3f, true), (radio.radioMusicSource.Volume, radio.radioMusicSource.IsPlaying));
    }

    [Fact]
    public void FromBoomboxToBoomboxOneSongGoesAlong()
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(2);
        var place = night.Manager.RadioPlayer!;
        var boxes = Scenes.FindAll<BoomboxPlayer>().ToArray();
        Assert.InRange(boxes.Length, 2, 9);
        foreach (var box in boxes)
        {
            Assert.Same(place.radioMusicSource!.Clip, box.radioMusicSource!.Clip);
            Assert.True(box.radioMusicSource.IsPlaying);
            Assert.Equal(place.radioMusicSource.Position, box.radioMusicSource.Position, 0.3f);
        }

        boxes[0].PlayRadioStationFromButton(Stations.Harbour, true);
        night.Run(1);
        boxes[1].UpdateCurrentBoombox();
        night.Run(0.5);
        Assert.Equal("Radio_Harbour", boxes[1].radioMusicSource!.Clip!.Name);
        Assert.Equal("Radio_Pulse", place.radioMusicSource!.Clip!.Name);
    }

    [Fact]
    public void WhoeverAsksABoomboxForTheSongThatPlaysAnywayChangesNothing()
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(2);
        var (place, box) = (night.Manager.RadioPlayer!, Scenes.Find<BoomboxPlayer>()!);
        box.PlayRadioStationFromButton(place.CurrentStation, true);
        night.Run(0.5);
        place.PlayRadioStation(Stations.Harbour);
        night.Run(1.5);
        Assert.Equal("Radio_Harbour", box.radioMusicSource!.Clip!.Name);
    }

    private static (BoomboxPlayer, BoomboxPlayer) Two()
    {
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Scenes.Add(Sounds.Manager.Build());
        Scenes.Add(new SceneObject("stations", new MusicSourceStatic { musicData = Stations.All }, new AudioSync()));
        var radios = Enumerable.Range(0, 2).Select(static _ =>
        {
            var voice = new AudioSource { Loop = true };
            return Scenes.Add(new SceneObject("radio", voice, new BoomboxPlayer { radioMusicSource = voice })).Get<BoomboxPlayer>()!;
        }).ToArray();
        return (radios[0], radios[1]);
    }
}

internal static class Listening
{
    public static (bool Song, bool Noise) HeardNow(this JukeboxPlayerBase radio) => (radio.radioMusicSource!.IsPlaying, radio.RadioStaticNoise!.IsPlaying);
}
