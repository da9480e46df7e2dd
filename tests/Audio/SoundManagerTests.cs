using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class SoundManagerTests : IDisposable
{
    private readonly World world = new();
    private readonly SoundManager sounds;

    public SoundManagerTests()
    {
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        sounds = Sounds.Manager.Make().Get<SoundManager>()!;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheSixteenthSoundOfAFrameIsDropped()
    {
        for (int i = 0; i < 16; i++) sounds.playSound(new AudioClip("clip" + i, 1), new Vector3(i, 0, 0), 1);
        Assert.Equal(Enumerable.Range(0, 15).Select(i => "clip" + i), sounds.audioSourcesComponentsList.Select(s => s.Clip!.Name));
        Assert.All(sounds.audioSourcesComponentsList, s => Assert.True(s.IsPlaying));
        world.Advance(1.1);
        Assert.All(sounds.audioSourcesObjectsList, o => Assert.False(o.IsActive));
    }

    [Theory]
    [InlineData(1.9f, 0.9f)]
    [InlineData(3f, 0.45f)]
    [InlineData(4.1f, 0f)]
    public void TheCrowdsBooFades(float after, float volume)
    {
        sounds.playSound(Sounds.Boo, Vector3.Zero, 0.9f);
        world.Advance(after);
        Assert.Equal(volume, sounds.audioSourcesComponentsList[0].Volume, 0.02f);
    }

    [Fact]
    public void AShortBooLeavesTheNextSoundAlone()
    {
        sounds.playSound(new AudioClip("Crowd_Boo", 2.5f), Vector3.Zero, 1);
        world.Advance(2.6);
        sounds.playSound(new AudioClip("next", 3), Vector3.Zero, 1);
        world.Advance(1.5);
        Assert.Equal(1, sounds.audioSourcesComponentsList[0].Volume);
    }

    [Fact]
    public void ALoopFollowsItsParentUntilItIsStopped()
    {
        var parent = Scenes.Add(new SceneObject("body"));
        sounds.PlaySound(Sounds.DoorShut, parent, "loop", isLoop: true);
        world.Advance(3);
        Assert.True(parent.Child("loop")!.Get<AudioSource>()!.IsPlaying);
        sounds.stopSound(parent, "loop");
        world.RunFrames(2);
        Assert.Null(parent.Child("loop"));
    }

    /// <summary>A glass that tips for a moment would pour for ever.</summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2)]
    public void ALoopEndsHoweverSoonItIsStopped(int frames)
    {
        var parent = Scenes.Add(new SceneObject("glass"));
        sounds.PlaySound(Sounds.DoorShut, parent, "loop", isLoop: true);
        world.RunFrames(frames);
        sounds.stopSound(parent, "loop");
        world.RunFrames(3);
        Assert.Null(parent.GetBelow<AudioSource>());
        sounds.PlaySound(Sounds.DoorShut, parent, "loop", isLoop: true);
        world.RunFrames(3);
        Assert.True(parent.GetBelow<AudioSource>()!.IsPlaying);
    }

    public static TheoryData<string, string> Pairs => new()
    {
        { "Body1", "Slap1" }, { "GlassBreak1", "WoodBreak1" }, { "Body1", "Face1" },
    };

    /// <summary>Two sounds that must never be mistaken for one another lie at least half an octave apart in their middle pitch.</summary>
    [Theory]
    [MemberData(nameof(Pairs))]
    public void SoundsDifferInColour(string low, string high)
    {
        double a = MiddlePitch(Find(low)), b = MiddlePitch(Find(high));
        Assert.True(Math.Abs(Math.Log2(a / b)) > 0.5, $"{low} {a:F0} Hz, {high} {b:F0} Hz");
    }

    private static AudioClip Find(string name) =>
        ((AudioClip[])[.. Sounds.BodyBlows, .. Sounds.Slaps, .. Sounds.FaceBlows, .. Sounds.GlassBreaks, .. Sounds.WoodBreaks]).First(c => c.Name == name);

    /// <summary>Half of the energy lies below it.</summary>
    private static double MiddlePitch(AudioClip clip)
    {
        clip.Prepare();
        var bands = new List<(double Hertz, double Energy)>();
        for (double hertz = 60; hertz < 16_000; hertz *= 1.26)
        {
            var filter = new Filter(Band.Pass, hertz, 4);
            bands.Add((hertz, clip.Left!.Sum(s => Math.Pow(filter.Next(s / 32767.0), 2))));
        }
        double half = bands.Sum(b => b.Energy) / 2;
        foreach (var (hertz, energy) in bands)
            if ((half -= energy) < 0) return hertz;
        return 0;
    }
}
