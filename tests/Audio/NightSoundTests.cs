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
            if (night.Manager.currentSceneEnemies.Any(static patron => patron.Exists() && patron.emotionSystem?.expression.lip is { IsSpeaking: true }))
                spoken++;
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
        double before = Loudest(night, 1.5);
        float talk = murmur.Volume;
        switch (what)
        {
            case "stunt": DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz); break;
            case "struck woman": night.Manager.Quarrel.OnPlayerHitFemaleEnemy(night.Manager.playerBip!); break;
            case "victory": night.Manager.CallVictory(); break;
            default: night.Manager.EndGame(false); break;
        }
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
                if (source is { IsPlaying: true, Clip.Name: { } name } && name.StartsWith("Player", StringComparison.Ordinal) && !heard.Contains(name))
                    heard.Add(name);
        }
        Assert.Equal(["PlayerHit", "PlayerKO"], heard);
        Assert.Equal(0, Scenes.Find<CrowdMood>()!.Reactions);
    }

    [Fact]
    public void WhatMovesInABrawlIsHeardAndNoMore()
    {
        using var night = Night.In(GameScene.ModernBar, 7);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal { boldness = 0.6f }));
        night.Run(10);
        var feet = Scenes.FindAll<FootEffectController>(true).ToArray();
        int[] before = [.. feet.Select(static foot => foot.Steps)];
        night.Run(60);
        int[] made = [.. feet.Select((foot, i) => foot.Steps - before[i])];
        Assert.InRange(made.Sum(), 30, 500);
        Assert.All(made, static steps => Assert.InRange(steps, 0, 100)); // a fighter shuffles once a second or so: a foot that trembles would make hundreds
    }

    /// <summary>With eyes shut one tells them apart: by how bright a step is, and how long it lasts.</summary>
    [Fact]
    public void EveryFloorHasItsOwnSteps()
    {
        List<(string Scene, double Bright, double Long)> floors = [];
        foreach (var scene in (GameScene[])[GameScene.SaloonBar, GameScene.WallMart, GameScene.MainMenu, GameScene.Carnival])
        {
            using var night = scene == GameScene.MainMenu ? Night.FromTheStart() : Night.In(scene);
            night.Run(1);
            var foot = night.Manager.playerBip!.animator!.Bone("lFoot").Children.Select(static part => part.Get<FootEffectController>())
                .First(static f => f is not null)!;
            var head = CameraRigs.cameraTransform!.Position;
            Assert.True(Physics.Ray(head with { Y = 1 }, -Vector3.UnitY, 3, out var ground, Layers.Mask(Layers.Scene)));
            var clip = foot.soundsOn(ground.Collider.Surface)[0];
            var (bright, lasts) = Character(night, clip);
            floors.Add(($"{scene} {clip.Name}", bright, lasts));
        }
        AreToldApart(floors);
    }

    [Fact]
    public void ABatABottleATillAndABoomboxSoundDifferentOnAHead()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        AreToldApart([.. new[] { Furniture.BaseballBat, Barware.BeerBottle, Barware.CashRegister, Wedding.Boombox }.Select(thing =>
        {
            var made = thing.Make(new(27, 1, -7), Quaternion.Identity);
            var takes = (made.Get<objectController>()?.enemyHitSounds ?? made.Get<ObjectSoundController>()!.enemyHitSounds)
                .Select(clip => Character(night, clip)).ToArray();
            return (thing.Name, takes.Average(static take => take.Bright), takes.Average(static take => take.Long));
        })]);
    }

    [Fact]
    public void ABrokenChairKnocksFourTimesAtMost()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(3);
        Vector3 place = new(27, 3, -7);
        var chair = Furniture.Chair.Make(place, Quaternion.Identity).Get<objectController>()!;
        var knocks = chair.groundHitSounds;
        // its pieces would knock at them
        foreach (var other in GrabbableEntity.Known.Where(thing => thing.GrabType == GrabbableEntity.GrabbableType.Object && thing.Object != chair.Object)
            .ToArray()) other.Object.Root.Destroy();
        night.Run(0.05);
        chair.ExplodeActivate(null);
        HashSet<AudioSource> playing = [];
        List<string> heard = [];
        for (int frame = 0; frame < 240; frame++)
        {
            night.World.RunFrames();
            foreach (var source in SoundManager.instance!.audioSourcesComponentsList)
            {
                if (!source.IsPlaying || source.Clip is not { } clip || !knocks.Contains(clip)) playing.Remove(source);
                else if (playing.Add(source) && Vector3.Distance(source.Object.Position, place) < 12)
                    heard.Add($"{frame} {clip.Name} {source.Object.Position}");
            }
        }
        Assert.True(heard.Count is >= 1 and <= 4, string.Join("; ", heard));
    }

    private static void AreToldApart(List<(string Name, double Bright, double Long)> sounds)
    {
        foreach (var a in sounds)
            foreach (var b in sounds)
                Assert.True(a == b || Math.Max(a.Bright, b.Bright) > 1.25 * Math.Min(a.Bright, b.Bright)
                    || Math.Max(a.Long, b.Long) > 1.5 * Math.Min(a.Long, b.Long), $"{a} sounds like {b}");
    }

    /// <summary>Of one sound alone: how bright it is, and when its middle comes.</summary>
    private static (double Bright, double Long) Character(Night night, AudioClip clip)
    {
        clip.Prepare();
        AudioMixer.Master.IsHeard = true;
        foreach (string other in (string[])["MusicVolume", "VoiceVolume", "EnvironmentalVolume"]) AudioMixer.Master.SetLevel(other, -80);
        AudioMixer.Master.RoomShare = 0;
        AudioMixer.Master.Fill(new float[48_000]);
        Scenes.Add(new SceneObject("sound", new AudioSource { Clip = clip, PlayOnStart = true }));
        night.World.RunFrames(2);
        var heard = new float[2 * 19_200];
        AudioMixer.Master.Fill(heard);
        double all = heard.Sum(static s => (double)s * s) + 1e-12;
        double changes = heard.Skip(2).Zip(heard, static (a, b) => (double)(a - b) * (a - b)).Sum();
        return (Math.Sqrt(changes / all), heard.Select(static (s, i) => (double)s * s * i / 96_000).Sum() / all);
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
        foreach (var source in Scenes.FindAll<AudioSource>())
            if (source.IsPlaying) source.Clip?.Prepare(); // else it is silent until another thread has had time to read it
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
