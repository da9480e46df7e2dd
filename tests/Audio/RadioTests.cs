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
        foreach (var chair in GrabbableEntity.Known.Where(e => e.fixture == GrabbableEntity.Fixture.None && Vector3.Distance(e.Object.Position, button.Position) < 5).ToArray()) chair.Object.Root.Destroy();
        var before = radio.Object.Position + radio.Object.Forward * 3.4f;
        night.Manager.transferPlayerPosition(before with { Y = 0 }, Yaw.Turn(Yaw.Of(-radio.Object.Forward)), true);
        night.Run(1);
        night.LookAt(button.Position);
        night.Tap(Key.E, then: 1);
        Assert.Equal((Stations.Harbour, "Radio_Harbour"), (radio.CurrentStation, radio.radioMusicSource.Clip.Name));
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Tunez);
        night.Run(1);
        Assert.False(button.Get<Clasp_JukeboxButton>()!.isMoving);

        // the volume: taken hold of, and turned with the mouse
        var dial = radio.Object.Child("part.dial")!.Get<GrabbableEntity>()!;
        night.LookAt(dial.Object.Position);
        night.Tap(Key.E, then: 1);
        Assert.True(dial.IsGrabbed);
        Input.Press(Key.R);
        Input.Press(Key.E);
        night.World.RunFrames(2);
        float loud = radio.radioMusicSource.Volume;
        for (int i = 0; i < 30; i++)
        {
            Input.MoveMouse(-6, 0);
            night.World.RunFrames();
        }
        Input.Release(Key.E);
        Input.Release(Key.R);
        Assert.NotEqual(loud, radio.radioMusicSource.Volume, 0.1f);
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
        (a.radioMusicSource!.Position, a.radioMusicSource.Volume) = (30, 0.6f);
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
    public void TwelveStationsOfAMinuteAndAHalfFitIntoTwentyMegabytes()
    {
        long bytes = 0;
        foreach (var station in Stations.All.Channels)
        {
            Assert.InRange(station.arClips!.Load().Seconds, 90, 300);
            bytes += new FileInfo(Assets.PathOf($"sound/Radio_{station.Name}.opus")).Length;
            Assert.Equal(6, YOX_LanguageSystem.GetTextInAllLanguages(station.Name).Count);
        }
        Assert.Equal(12, Stations.All.Channels.Length);
        Assert.InRange(bytes, 0, 20_000_000);
    }

    private static (BoomboxPlayer, BoomboxPlayer) Two()
    {
        Scenes.Register(new SceneEntry(0, "room", static _ => { }));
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
