namespace LastOrders;

public enum DialogType
{
    Aggressive, BeingHit, Casual, CrawlingBack, Taunts, Special, FlungByHit, FlyingByBalloon, FallingFromSky, BigFallHit, Electrocuted,
    FerrisWheelHit, BigHotFoodEat, Vomiting, WheelOfDeath, PickupKnife, ThrownKnifeHit, ThrownKnifeHitMiss, Miss, HitOnStilts,
    LosingBalanceOnStilts,
}

public enum EmotionType { None, Sad, TotallyDefeated, Angry, Disapproving, MildAmusement, Enthralled, Interested }

/// <summary>What a face can show and a mouth can say. Emotions are blend shapes by number, in the order of the cast's faces; -1 is one it hasn't got.</summary>
public sealed class Expression
{
    public int currentEmotionID = -1;
    public int sadEmotionsID, totallyDefeatedEmotionID = 1, inPainEmotionID = 2, angryEmotionID = 3, disapprovingLookID = 4, mildAmusementID = 7,
        interestedID = 8, enthralledID = 7;

    /// <summary>Angry with the mouth free for words.</summary>
    public int angryEmotion2ID = 13;

    public Dialog[] dialogs = [];

    /// <summary>What he shouts with a blow.</summary>
    public SpokenLine[] strikes = [];

    /// <summary>Null for somebody who doesn't speak.</summary>
    public LipSync? lip;

    /// <summary>Null for somebody without a face.</summary>
    public SkinView? meshRender;

    /// <summary>Null for what he can't show by itself.</summary>
    public int? ShapeOf(EmotionType emotion) => emotion switch
    {
        EmotionType.None => -1,
        EmotionType.Angry => angryEmotionID,
        EmotionType.Sad => sadEmotionsID,
        EmotionType.TotallyDefeated => totallyDefeatedEmotionID,
        EmotionType.Disapproving => disapprovingLookID,
        EmotionType.MildAmusement => mildAmusementID,
        EmotionType.Enthralled => enthralledID,
        _ => null,
    };

    /// <summary>All that he can say of a kind, for callers that choose themselves.</summary>
    public SpokenLine[] Lines(DialogType type) => Find(type)?.lipSyncDatum ?? [];

    /// <summary>All that he can say, in an order that is the same for all peers.</summary>
    public IEnumerable<SpokenLine> AllLines => dialogs.SelectMany(static group => group.lipSyncDatum).Concat(strikes);

    private Dialog? Find(DialogType type)
    {
        foreach (var group in dialogs) if (group.dialogType == type) return group;
        return null;
    }

    public Dialog? GetDialog(DialogType type)
    {
        var group = Find(type);
        if (group is null) Log.Warn("Patron", $"[YOX] {type.ToString().ToUpperInvariant()} NOT FOUND");
        return group;
    }

    /// <summary>The line asked for, or with -1 one that hasn't been spoken yet.</summary>
    public SpokenLine? GetAudioDataForDialogType(DialogType type, int line)
    {
        if (GetDialog(type) is { lipSyncDatum.Length: > 0 } group) return group.Speak(line);
        Log.Error("Patron", $"[YOX] You're trying to cast a {type} in a enemy without sound for it");
        return null;
    }
}

/// <summary>Lines of one kind. Each is spoken once before any comes again, and never twice in a row.</summary>
public sealed class Dialog(DialogType dialogType, SpokenLine[] lipSyncDatum)
{
    public readonly DialogType dialogType = dialogType;
    public readonly SpokenLine[] lipSyncDatum = lipSyncDatum;
    private readonly bool[] spokenLines = new bool[lipSyncDatum.Length];
    private readonly List<int> left = [];
    private int lastSpokenLine = -1;

    public SpokenLine Speak(int line)
    {
        if (line < 0 || line >= lipSyncDatum.Length) line = GetRandomUnspokenLineID();
        spokenLines[line] = true;
        lastSpokenLine = line;
        return lipSyncDatum[line];
    }

    public bool CanSpeakLine(int line) => !spokenLines[line] && (line != lastSpokenLine || lipSyncDatum.Length == 1);

    private int GetRandomUnspokenLineID()
    {
        left.Clear();
        for (int i = 0; i < lipSyncDatum.Length; i++) if (CanSpeakLine(i)) left.Add(i);
        if (left.Count > 0) return Hearsay.Pick(left, lipSyncDatum);
        Array.Clear(spokenLines);
        return GetRandomUnspokenLineID();
    }
}
