namespace LastOrders;

/// <summary>The voice of one of the big ones: its lines change with the stage of the fight, and none cuts off another.</summary>
public sealed class AISoundsController : Component
{
    public AISoundsData? AISoundsScriptableObj;
    public AudioSource? DialogueAudioSource, BodyAudioSource;

    /// <summary>His lines with their mouths, for whoever has lips.</summary>
    public SpokenLine[] spoken = [];

    /// <summary>Told what he says, by its number among his lines: his copies say it after him.</summary>
    public event Action<int>? Said;

    private SceneObject? mouth;

    public readonly Dictionary<string, List<AudioClip>> soundsDictionary = [], bodySoundsDictionary = [];

    protected override void OnStart()
    {
        if (AISoundsScriptableObj is not { } table) return;
        SoundsDictionarySetup(soundsDictionary, table.bossSoundsList);
        SoundsDictionarySetup(bodySoundsDictionary, table.bodySoundsList);
    }

    /// <summary>The sounds of blows belong to every map.</summary>
    public void SoundsDictionarySetup(Dictionary<string, List<AudioClip>> map, List<AISound> sounds)
    {
        foreach (var sound in sounds) map[Key(sound.bossBattleStage, sound.soundType)] = sound.soundsList;
        foreach (var blow in AISoundsScriptableObj?.punchSoundsList ?? []) map[blow.punchSoundType.ToString()] = blow.soundsList;
    }

    public AudioClip? GetAudioClip(AIBattleStage stage, SoundType type, Dictionary<string, List<AudioClip>> map) => Draw(map, Key(stage, type));

    public AudioClip? GetHitAudioClip(PunchSoundType type) => Draw(soundsDictionary, type.ToString());

    /// <summary>Whoever is speaking finishes first.</summary>
    public void PlayDialogueSound(AIBattleStage stage, SoundType type)
    {
        if (!DialogueAudioSource.Exists()) Log.Warn("Patron", "AI has no dialogue audio source!");
        else if (!IsSpeaking) Play(GetAudioClip(stage, type, soundsDictionary));
    }

    /// <summary>Pain doesn't wait for the end of a sentence. Whatever else his body does is heard beneath his words.</summary>
    public void PlayBodySound(AIBattleStage stage, SoundType type)
    {
        var sound = GetAudioClip(stage, type, bodySoundsDictionary);
        if (type == SoundType.hitSound && DialogueAudioSource.Exists()) Play(sound);
        else if (sound is not null) BodyAudioSource.OrNull()?.PlayOneShot(sound);
    }

    /// <summary>At once, whatever he was saying.</summary>
    public void Say(AudioClip words)
    {
        if (DialogueAudioSource.Exists()) Play(words);
    }

    /// <inheritdoc cref="Said"/>
    public void SayAfterHim(int line)
    {
        if (line >= 0 && line < spoken.Length) Say(spoken[line].Clip);
    }

    public bool IsSpeaking => DialogueAudioSource is { IsPlaying: true };

    /// <summary>His voice comes from there, as long as that is there.</summary>
    public void MoveTo(SceneObject place) => mouth = place;

    protected override void OnFrame()
    {
        if (mouth.Exists() && DialogueAudioSource.Exists()) DialogueAudioSource.Object.Position = mouth.Position;
    }

    /// <summary>What his captions go by, if he has any.</summary>
    public LipSync? Lip => DialogueAudioSource.OrNull()?.Get<LipSync>();

    private void Play(AudioClip? clip)
    {
        if (clip is not null && Lip is { } lip)
        {
            int number = Array.FindIndex(spoken, line => line.Clip == clip);
            lip.Say(number >= 0 ? spoken[number] : new SpokenLine(clip, clip.Name, new([])));
            if (number >= 0) Said?.Invoke(number);
            return;
        }
        DialogueAudioSource!.Stop();
        DialogueAudioSource.Clip = clip;
        DialogueAudioSource.Play();
    }

    private static AudioClip? Draw(Dictionary<string, List<AudioClip>> map, string key) =>
        map.TryGetValue(key, out var clips) && clips.Count > 0 ? Takes.Another(clips) : null;

    /// <summary>Some sounds are the same in every stage.</summary>
    private static string Key(AIBattleStage stage, SoundType type) =>
        type is SoundType.defenseLine or SoundType.hitSound or SoundType.defeatedLine ? type.ToString() : $"{stage}{type}";
}

public enum SoundType
{
    noSound, attackDialogue, stunnedDialogue, damageDialogue, defenseLine, hitSound, defeatedLine, stateIntroductionDialogue, idleDialogue, walkInDialogue,
}

/// <summary>How far a fight with somebody big has come.</summary>
public enum AIBattleStage { all = -2, alpha, beta, omega }

public enum PunchSoundType { bodyPunchSound, facePunchSound, blockedPunchSound }

public sealed record AISound(SoundType soundType, AIBattleStage bossBattleStage, List<AudioClip> soundsList);

public sealed record PunchSound(PunchSoundType punchSoundType, List<AudioClip> soundsList);

/// <summary>All that one of the big ones can be heard with.</summary>
public sealed class AISoundsData
{
    public List<AISound> bossSoundsList = [], bodySoundsList = [];
    public List<PunchSound> punchSoundsList = [];
}
