namespace LastOrders.Content;

/// <summary>
/// Every sound of the first night. Effects are computed when they are first needed, three to five takes each so that no
/// blow sounds like the last; crowds and music lie ready in assets/sound.
/// </summary>
public static class Sounds
{
    public static readonly AudioClip[] BodyBlows = Takes("Body", 16, 0.5f, Blows.OnBody);
    public static readonly AudioClip[] FaceBlows = Takes("Face", 16, 0.47f, Blows.OnFace);
    public static readonly AudioClip[] Slaps = Takes("Slap", 4, 0.35f, Blows.Slap);
    public static readonly AudioClip[] Blocks = Takes("Block", 4, 0.37f, Blows.Blocked);
    public static readonly AudioClip[] Falls = Takes("BodyFall", 4, 1.1f, Blows.BodyFall);
    public static readonly AudioClip[] TwoHeads = Takes("TwoHeads", 3, 0.55f, Blows.TwoHeads);
    public static readonly AudioClip[] Swings = Takes("Swing", 4, 0.36f, Blows.Swing);
    public static readonly AudioClip[] WhipCracks = Takes("WhipCrack", 4, 0.5f, Blows.WhipCrack);
    public static readonly AudioClip PlayerHit = One("PlayerHit", 1.4f, Blows.OnPlayer);
    public static readonly AudioClip PlayerKO = One("PlayerKO", 2.8f, Blows.KnockOut);

    public static readonly AudioClip SlowHeart = One("SlowHeart", 1.1f, static _ => Blows.Heart(1.1));
    public static readonly AudioClip FastHeart = One("FastHeart", 0.55f, static _ => Blows.Heart(0.55));

    /// <summary>Loops, for what moves over the floor.</summary>
    public static readonly AudioClip Scrape = One("Scrape", 1.2f, static _ => ThingSounds.Dragged(420, 34, 0.5)),
        MetalScrape = One("MetalScrape", 1.2f, static _ => ThingSounds.Dragged(1500, 46, 0.9));
    public static readonly AudioClip Rolls = One("Rolls", 1.2f, static _ => ThingSounds.Rolled()),
        DragsSoftly = One("DragsSoftly", 1.2f, static _ => ThingSounds.Dragged(700, 5, 0.1));

    public static readonly AudioClip[] GlassBreaks = Takes("GlassBreak", 4, 1.4f, ThingSounds.GlassBreaks);
    public static readonly AudioClip[] GlassClinks = Takes("GlassClink", 4, 0.5f, ThingSounds.GlassClinks);
    public static readonly AudioClip[] WoodBreaks = Takes("WoodBreak", 4, 1, ThingSounds.WoodBreaks);
    public static readonly AudioClip[] WoodKnocks = Takes("WoodKnock", 4, 0.45f, ThingSounds.WoodKnocks);
    public static readonly AudioClip[] MetalBreaks = Takes("MetalBreak", 3, 1.3f, ThingSounds.MetalBreaks);
    public static readonly AudioClip[] MetalKnocks = Takes("MetalKnock", 5, 0.85f, ThingSounds.MetalKnocks);
    public static readonly AudioClip[] PlasticBreaks = Takes("PlasticBreak", 3, 0.9f, ThingSounds.PlasticBreaks);
    public static readonly AudioClip[] PlasticKnocks = Takes("PlasticKnock", 4, 0.3f, ThingSounds.PlasticKnocks);
    public static readonly AudioClip[] Change = Takes("Change", 4, 0.8f, ThingSounds.CoinsInADrawer);
    public static readonly AudioClip[] SoftThuds = Takes("SoftThud", 3, 0.32f, ThingSounds.SoftThuds);
    public static readonly AudioClip[] GlassGrips = Takes("GlassGrip", 3, 0.28f, static take => ThingSounds.Taken(take, [2350, 4700, 7100], 0.18, 0.16));
    public static readonly AudioClip[] WoodGrips = Takes("WoodGrip", 3, 0.15f, static take => ThingSounds.Taken(take, [310, 540, 860], 0.05, 0.4));
    public static readonly AudioClip[] MetalGrips = Takes("MetalGrip", 3, 0.26f, static take => ThingSounds.Taken(take, [1180, 1930, 3260], 0.16, 0.2));
    public static readonly AudioClip[] PlasticGrips = Takes("PlasticGrip", 3, 0.13f, static take => ThingSounds.Taken(take, [720, 1340], 0.03, 0.4));
    public static readonly AudioClip[] SoftGrips = Takes("SoftGrip", 3, 0.12f, static take => ThingSounds.Taken(take, [], 0.02, 0));
    public static readonly AudioClip[] Steps = Takes("Step", 5, 0.47f, ThingSounds.Step);
    public static readonly AudioClip[] Pouring = Takes("Pouring", 2, 2.3f, ThingSounds.Pouring);
    public static readonly AudioClip[] Gulps = Takes("Gulp", 4, 0.52f, ThingSounds.Gulp);
    public static readonly AudioClip DoorCreak = One("DoorCreak", 1.5f, ThingSounds.DoorCreaks);
    public static readonly AudioClip[] Creaks = Takes("Creak", 4, 1.5f, ThingSounds.DoorCreaks);
    public static readonly AudioClip DoorShut = One("DoorShut", 0.85f, ThingSounds.DoorShuts);
    public static readonly AudioClip Siren = One("Siren", 9, ThingSounds.Siren);
    public static readonly AudioClip[] Neon = Takes("Neon", 2, 1.2f, ThingSounds.NeonFlickers);

    /// <summary>Between two stations.</summary>
    public static readonly AudioClip Static = One("Static", 1, Signals.Static);
    public static readonly AudioClip[] Buttons = Takes("Button", 2, 0.1f, Signals.Button);
    public static readonly AudioClip Countdown = One("Countdown", 2.6f, Signals.BoxingBell);
    public static readonly AudioClip ShortCountdown = One("ShortCountdown", 4, Signals.CountToFour);
    public static readonly AudioClip Tip = One("PickUpTip", 0.82f, Signals.Tip);
    public static readonly AudioClip Ring = One("Ring", 0.45f, Signals.Ring);
    public static readonly AudioClip Stronger = One("DrinkStronger", 1.2f, Signals.Stronger);
    public static readonly AudioClip MagicOn = One("MagicOn", 1.32f, Signals.MagicOn);
    public static readonly AudioClip MagicOff = One("MagicOff", 1.32f, Signals.MagicOff);

    public static readonly AudioClip Cheer = Stored("Crowd_Cheer");
    public static readonly AudioClip Applause = Stored("Crowd_Applause");
    public static readonly AudioClip LosingClap = Stored("Crowd_LosingClap");
    public static readonly AudioClip Boo = Stored("Crowd_Boo");
    public static readonly AudioClip[] Gasps = [Stored("Crowd_Gasp1"), Stored("Crowd_Gasp2")];
    public static readonly AudioClip[] Oohs = Several("Crowd_Ooh"), BigOohs = Several("Crowd_BigOoh"), Yeahs = Several("Crowd_Yeah");
    public static readonly AudioClip MenuMusic = Stored("Music_Menu");

    /// <summary>The sound player with all its clips.</summary>
    public static readonly Template Manager = new("SoundManager", static () => new SceneObject("SoundManager", new SoundManager
    {
        GulpSounds = Gulps, BodyPunchSounds = BodyBlows, FacePunchSounds = FaceBlows, ReactionSounds = Gasps, ButtonSounds = Buttons,
        BodyFalling = Falls, Pouring = Pouring, BallHit = WoodKnocks, TwoHeads = TwoHeads, CrowdReaction = [Cheer, .. Gasps],
        BlockArm = Blocks, CrowdBoo = Boo, PlayerHit = PlayerHit, PlayerKO = PlayerKO, PickUpTip = Tip, DrinkStronger = Stronger,
        MagicOn = MagicOn, MagicOff = MagicOff,
    }));

    /// <summary>Computes what a fight needs at once, beside the picture: the first punch must not wait for its sound.</summary>
    public static void Prepare() => Task.Run(static () => Parallel.ForEach(
        (AudioClip[])[.. FaceBlows, .. BodyBlows, .. Blocks, .. Swings, .. Falls, .. GlassBreaks, .. Steps, .. WoodBreaks, .. GlassClinks, .. GlassGrips,
            .. WoodGrips, PlayerHit, PlayerKO],
        new ParallelOptions { MaxDegreeOfParallelism = 2 }, static clip => clip.Prepare()));

    /// <summary>The same sound, never quite alike.</summary>
    internal static AudioClip[] Takes(string name, int count, float seconds, Func<int, float[]> make) =>
        [.. Enumerable.Range(1, count).Select(take => new AudioClip(name + take, seconds, () => make(take)))];

    private static AudioClip One(string name, float seconds, Func<int, float[]> make) => new(name, seconds, () => make(1));

    private static AudioClip[] Several(string name) => [.. Enumerable.Range(1, 4).Select(take => Stored(name + take))];

    /// <summary>The patrons of a place among themselves; where nobody has recorded them, those of the first bar.</summary>
    public static AudioClip MurmurOf(GameScene place) =>
        Stored("Murmur_" + (File.Exists(Assets.PathOf($"sound/Murmur_{place}.opus")) ? place : GameScene.ModernBar));

    private static AudioClip Stored(string name)
    {
        string file = Assets.PathOf($"sound/{name}.opus");
        try { return OpusFile.Open(file, name); }
        catch (Exception error) // whatever is in that file
        {
            Log.Error("Sound", $"'{name}' stays silent: {error.Message}");
            return new AudioClip(name, 1);
        }
    }
}
