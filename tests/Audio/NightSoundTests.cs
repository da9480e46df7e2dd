using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>A night as it is heard: whatever the game plays, mixed while it plays.</summary>
public sealed class NightSoundTests
{
    private const double Step = 0.1; // seconds

    [Fact]
    public void InABrawlPeopleSpeakATrifleAndNothingClips()
    {
        double[] shares = [.. new[] { 7, 12, 3 }.Select(ShareOfSpeech)];
        Assert.InRange(shares.Average(), 0.02, 0.5); // single nights differ by half
    }

    private static double ShareOfSpeech(int seed)
    {
        using var night = Night.In(GameScene.ModernBar, seed);
        AudioMixer.Master.IsHeard = true;
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal { boldness = 0.6f }));
        night.Run(10); // until he is in the middle of it
        int spoken = 0, all = 0;
        float peak = 0;
        for (double t = 0; t < 60; t += Step, all++)
        {
            peak = Math.Max(peak, Hear(night).Max(Math.Abs));
            if (night.Manager.currentSceneEnemies.Any(static guest => guest.Exists() && guest.emotionSystem?.expression.lip is { IsSpeaking: true })) spoken++;
        }
        Assert.InRange(peak, 0.1f, 0.951f);
        Assert.InRange(Scenes.Find<CrowdMood>()!.Reactions, 1, 14);
        return (double)spoken / all;
    }

    public static TheoryData<string> Events => ["stunt", "struck woman", "victory", "defeat"];

    [Theory, MemberData(nameof(Events))]
    public void TheCrowdIsHeardAndItsTalkGivesWay(string what)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var mixer = AudioMixer.Master;
        mixer.IsHeard = true;
        var murmur = Scenes.Find<CrowdMood>()!.murmur;
        murmur.Play();
        mixer.SetLevel("MusicVolume", -80);
        mixer.SetLevel("VoiceVolume", -80);
        foreach (var clip in night.Manager.bgAudioClips) clip.Prepare();
        Thread.Sleep(300); // other sounds are read on another thread
        double before = Loudest(night, 1.5);
        float talk = murmur.Volume;
        switch (what)
        {
            case "stunt": DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz); break;
            case "struck woman": night.Manager.OnPlayerHitFemaleEnemy(); break;
            case "victory": night.Manager.CallVictory(); break;
            default: night.Manager.EndGame(false); break;
        }
        Hear(night);
        Thread.Sleep(1000); // a busy computer reads slowly
        double called = Loudest(night, 1.5);
        Assert.True(called > before + 3, $"{what}: {before:F1} dB before, {called:F1} afterwards");
        Assert.InRange(murmur.Volume, 0, talk * 0.6f);
    }

    [Fact]
    public void WhoeverIsKnockedOutHearsTheBlowThenHowHeSinksAndAtLastOneCheer()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var (player, striker) = (night.Manager.playerBip!, night.Manager.currentAliveEnemies[0]);
        var head = player.getBodyByName("head")!;
        new Blow(head, head.Object.Position, default, 0) { By = striker }.Land();
        List<string> heard = [];
        for (int frame = 0; frame < 600; frame++)
        {
            night.World.RunFrames();
            foreach (var source in SoundManager.instance!.audioSourcesComponentsList)
                if (source is { IsPlaying: true, Clip.Name: { } name } && name.StartsWith("Player", StringComparison.Ordinal) && !heard.Contains(name)) heard.Add(name);
        }
        Assert.Equal(["PlayerHit", "PlayerKO"], heard);
        Assert.Equal(0, Scenes.Find<CrowdMood>()!.Reactions);
    }

    [Fact]
    public void NoTakeIsHeardTwiceRunning()
    {
        using var world = new World();
        foreach (var takes in (AudioClip[][])[Sounds.BodyBlows, Sounds.FaceBlows, Sounds.Steps, Sounds.GlassClinks])
        {
            var heard = Enumerable.Range(0, 300).Select(_ => Takes.Another(takes)).ToArray();
            Assert.All(heard.Zip(heard.Skip(1)), static pair => Assert.NotSame(pair.First, pair.Second));
            Assert.Equal(takes.Length, heard.Distinct().Count());
        }
    }

    private static float[] Hear(Night night)
    {
        night.Run(Step);
        var stereo = new float[(int)(Step * AudioClip.Rate) * 2];
        AudioMixer.Master.Fill(stereo);
        return stereo;
    }

    /// <summary>Of the loudest moment, in dB: slow clapping is mostly silence.</summary>
    private static double Loudest(Night night, double seconds)
    {
        float peak = 0;
        for (double t = 0; t < seconds; t += Step) peak = Math.Max(peak, Hear(night).Max(Math.Abs));
        return 20 * Math.Log10(peak + 1e-6);
    }
}
