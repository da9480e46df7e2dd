using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What people say: in words that can be read in every language, with lips that go with it, and over the music.</summary>
public sealed class VoiceTests : IDisposable
{
    private readonly World world = new();

    public static TheoryData<GameScene> Places => [.. Venues.All.Where(static v => v.Patrons.Length > 0).Select(static v => v.Scene)];

    public void Dispose() => world.Dispose();

    [Theory, MemberData(nameof(Places))]
    public void EverybodyHasLinesOfHisOwnAndTheirCaptions(GameScene place)
    {
        DialogType[] needed =
        [
            DialogType.Casual, DialogType.Aggressive, DialogType.BeingHit, DialogType.Taunts, DialogType.CrawlingBack, DialogType.Special,
            DialogType.FlungByHit,
            DialogType.FlyingByBalloon, DialogType.FallingFromSky, DialogType.BigFallHit, DialogType.Electrocuted, DialogType.BigHotFoodEat,
            DialogType.Vomiting, DialogType.Miss,
        ];
        HashSet<string> chat = [];
        foreach (var patron in Venues.All.Single(v => v.Scene == place).Patrons.DistinctBy(static patron => patron.Name))
        {
            var lines = Lines.Of(patron.Name, patron.IsSent);
            Assert.Empty(needed.Except(lines.Select(static group => group.dialogType)));
            foreach (var line in lines.SelectMany(static group => group.lipSyncDatum).Concat(Lines.Strikes(patron.Name)))
                Assert.True(YOX_LanguageSystem.GetText(line.Text, LanguageSetting.Korean) is { Length: > 0 },
                    $"{patron.Name}: '{line.Text}' has no captions in assets/texts/SPOKEN.tsv");
            foreach (var line in lines.Single(static group => group.dialogType == DialogType.Casual).lipSyncDatum)
                Assert.True(chat.Add(line.Text), $"{patron.Name} says '{line.Text}' like somebody else at {place}");
        }
    }

    [Fact]
    public void ALineIsHeardToItsEndAndTheLipsGoWithIt()
    {
        var line = Lines.Of("Otis", wasSent: false).Single(static group => group.dialogType == DialogType.Casual).lipSyncDatum[0];
        line.Clip.Prepare();
        var stream = new OpusStream(line.Clip.Packets!);
        var (left, right) = (new float[128], new float[128]);
        double at = 0;
        float loudest = 0;
        while (stream.Read(ref at, 1, false, left, right)) loudest = Math.Max(loudest, left.Max(Math.Abs));
        Assert.Equal(line.Seconds, at / AudioClip.Rate, 0.01);
        Assert.InRange(loudest, 0.2f, 1.1f);

        _ = line.Mouths.Value;
        var jaws = Enumerable.Range(0, (int)(line.Seconds * 50)).Select(i => line.MouthAt(i / 50f).Open).ToArray();
        Assert.InRange(jaws.Max(), 0.5f, 1);
        Assert.InRange(jaws.Min(), 0, 0.1f);
    }

    [Theory, InlineData(0.6f), InlineData(1), InlineData(1.7f)]
    public void AVoiceIsMadeHigherOrLowerAndNoFaster(float pitch)
    {
        var shifter = new PitchShifter(16_000);
        float[] hum = [.. Enumerable.Range(0, 16_000).Select(static i => MathF.Sin(i * MathF.Tau * 200 / 16_000))];
        int at = 0;
        foreach (var piece in hum.Chunk(320))
        {
            shifter.Shift(piece, pitch);
            piece.CopyTo(hum, at);
            at += piece.Length;
        }
        int waves = hum.Zip(hum.Skip(1)).Count(static pair => pair.First < 0 && pair.Second >= 0);
        Assert.InRange(waves, 200 * pitch * 0.93f, 200 * pitch * 1.07f);
        Assert.InRange(MathF.Sqrt(hum.Average(static s => s * s)), 0.35f, 0.75f);
    }

    [Fact]
    public void MusicStepsBackWhileSomebodySpeaks()
    {
        var mixer = new AudioMixer { RoomShare = 0 };
        mixer.Play(new Voice(Sine(6, 0.1f, 0.02f)) { Group = AudioGroup.Music });
        double alone = Loudness(1);
        mixer.Play(new Voice(Sine(1, 0.2f, 0.2f)) { Group = AudioGroup.Voice });
        Loudness(0.3f);
        double spokenOver = Loudness(0.5f);
        Loudness(1.8f);
        Assert.InRange(alone - spokenOver, 4, 5.5);
        Assert.Equal(alone, Loudness(1), 0.5);

        // of the music alone: of what turns as slowly as it does
        double Loudness(float seconds)
        {
            var stereo = new float[(int)(seconds * AudioClip.Rate) * 2];
            mixer.Fill(stereo);
            double cos = 0, sin = 0;
            for (int i = 0; i < stereo.Length / 2; i++) (cos, sin) = (cos + stereo[2 * i] * Math.Cos(i * 0.02), sin + stereo[2 * i] * Math.Sin(i * 0.02));
            return 20 * Math.Log10(Math.Sqrt(cos * cos + sin * sin) / stereo.Length);
        }
    }

    private static AudioClip Sine(int seconds, float level, float turn) =>
        new("sine", [.. Enumerable.Range(0, seconds * AudioClip.Rate).Select(i => level * MathF.Sin(i * turn))]);
}
