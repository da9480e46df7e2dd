namespace LastOrders.Tests;

public sealed class MixerTests : IDisposable
{
    private readonly World world = new();
    private readonly AudioMixer mixer;
    private SceneObject? alone;
    private readonly AudioClip tone = new("tone", [.. Enumerable.Range(0, 48_000).Select(i => 0.1f * MathF.Sin(i * 2 * MathF.PI * 250 / 48_000))]);

    public MixerTests()
    {
        mixer = AudioMixer.Master;
        mixer.IsHeard = true;
        mixer.RoomShare = 0;
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Scenes.Add(new SceneObject("ears", new AudioListener()));
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(-6, -6)]
    [InlineData(-38.8f, -38.8f)]
    [InlineData(10, 10)]
    [InlineData(-80, -200)]
    public void GroupLevelsAreDecibels(float level, float heard)
    {
        float reference = Hear(new SceneObject("flat", Flat())).Left;
        mixer.SetLevel("SFXVolume", level);
        Listen(0.1f);
        float now = Listen(0.5f).Left;
        if (heard < -100) Assert.True(now < -100);
        else Assert.Equal(reference + heard, now, 0.3f);
    }

    [Fact]
    public void PlacesAreHeard()
    {
        var (ahead, _) = Hear(At(0, 4));
        var (farther, _) = Hear(At(0, 8));
        Assert.Equal(-6, farther - ahead, 1f);
        var (left, right) = Hear(At(4, 0));
        Assert.True(right > left + 12, "a sound on the right is heard on the right");
    }

    [Fact]
    public void SixtyFourLoudSoundsStayBelowTheLimit()
    {
        mixer.SetLevel("SFXVolume", 20);
        for (int i = 0; i < 64; i++) Scenes.Add(new SceneObject("loud", Flat()));
        world.RunFrames(2);
        Assert.InRange(Peak(1), 0.5f, 0.951f);
    }

    [Fact]
    public void StoppingAndSeekingDoNotClick()
    {
        var source = Flat();
        Scenes.Add(new SceneObject("source", source));
        world.RunFrames(2);
        var samples = new float[48_000 * 2];
        for (int part = 0; part < 10; part++)
        {
            if (part % 3 == 0) source.Hold();
            if (part % 3 == 1) source.Resume();
            if (part % 3 == 2) source.Position = 0.3333f;
            mixer.Fill(samples.AsSpan(part * 9600, 9600));
        }
        float step = 0;
        for (int i = 2; i < samples.Length; i += 2) step = Math.Max(step, Math.Abs(samples[i] - samples[i - 2]));
        Assert.True(step < 0.01f, $"the sine alone never steps more than 0.0033, this did {step}");
    }

    [Fact]
    public void AClipEndsWhereNobodyListens()
    {
        mixer.IsHeard = false;
        var source = Flat();
        source.Loop = false;
        Scenes.Add(new SceneObject("source", source));
        world.Advance(0.9);
        Assert.True(source.IsPlaying);
        world.Advance(0.2);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void ALongSoundIsUnpackedWhileItPlaysAndLoopsWithoutASeam()
    {
        string file = Path.GetTempFileName();
        var sine = Enumerable.Range(0, 12 * AudioClip.Rate).Select(static i => 0.1f * MathF.Sin(i * 2 * MathF.PI * 250 / AudioClip.Rate)).ToArray();
        OpusFile.Write(file, sine, sine);
        var clip = OpusFile.Open(file, "tune");
        clip.Prepare();
        File.Delete(file);
        var reference = Hear(new SceneObject("flat", Flat()));
        var source = new AudioSource { Clip = clip, Loop = true, PlayOnStart = true };
        var heard = Hear(new SceneObject("tune", source));
        Assert.Equal(12, clip.Seconds, 0.01f);
        Assert.Equal(reference.Left, heard.Left, 0.3f);
        Assert.Equal(reference.Right, heard.Right, 0.3f);

        source.Position = 11.9f;
        Listen(0.05f);
        var samples = new float[9600 * 2];
        mixer.Fill(samples);
        float step = 0;
        for (int i = 2; i < samples.Length; i += 2) step = Math.Max(step, Math.Abs(samples[i] - samples[i - 2]));
        Assert.True(step < 0.01f, $"the sine alone never steps more than 0.0033, this did {step}");
    }

    [Theory]
    [InlineData(new byte[0])]
    [InlineData(new byte[] { 1, 2, 3, 4, 5, 6, 7, 8, 9 })]
    [InlineData(new byte[] { 0, 0, 0, 112, 1, 0, 0, 0, 0, 0 })]        // an hour in two bytes
    [InlineData(new byte[] { 100, 0, 0, 0, 1, 0, 0, 0, 255, 255, 1 })] // a packet longer than the file
    public void ADamagedSoundFileIsRefused(byte[] bytes)
    {
        string file = Path.GetTempFileName();
        File.WriteAllBytes(file, bytes);
        Assert.Contains(file, Assert.Throws<InvalidDataException>(() => OpusFile.Open(file, "sound").Prepare()).Message);
        File.Delete(file);
    }

    private AudioSource Flat() => new() { Clip = tone, Loop = true, PlayOnStart = true };

    private SceneObject At(float x, float z) =>
        new("place", new AudioSource { Clip = tone, Loop = true, PlayOnStart = true, SpatialBlend = 1, MinDistance = 1 }) { Position = new(x, 0, z) };

    /// <summary>Puts a source into the room, alone, and tells the loudness of each side in dB.</summary>
    private (float Left, float Right) Hear(SceneObject place)
    {
        alone?.DestroyNow();
        alone = Scenes.Add(place);
        world.RunFrames(2);
        Listen(0.1f);
        return Listen(0.5f);
    }

    private (float Left, float Right) Listen(float seconds)
    {
        var samples = new float[(int)(seconds * 48_000) * 2];
        mixer.Fill(samples);
        double left = 0, right = 0;
        for (int i = 0; i < samples.Length; i += 2)
        {
            left += samples[i] * samples[i];
            right += samples[i + 1] * samples[i + 1];
        }
        return (Decibels(left), Decibels(right));

        float Decibels(double sum) => (float)(10 * Math.Log10(sum / (samples.Length / 2) + 1e-20));
    }

    private float Peak(float seconds)
    {
        var samples = new float[(int)(seconds * 48_000) * 2];
        mixer.Fill(samples);
        return samples.Max(Math.Abs);
    }
}
