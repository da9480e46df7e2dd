namespace LastOrders;

/// <summary>What a patron says. None of his lines comes twice before all of their kind were heard.</summary>
public sealed class Words(EnemyBip whose)
{
    private readonly List<int> CasualDialogIndex = [], AggressiveDialogIndex = [], BeingHitDialogIndex = [], CrawlingBackDialogIndex = [], strikes = [];
    private SpokenLine? last;

    /// <summary>When he has last said what belongs to his next blow.</summary>
    public float CalledOut { get; private set; } = float.NegativeInfinity;

    private EmotionSystem? Voice => whose.emotionSystem.OrNull();

    /// <summary>The next of his lines, if he has any and somebody has time for it.</summary>
    public void Say(DialogType type, float delay = 0) => Say(Voice?.expression.Lines(type), BagOf(type), delay);

    public void SayAny(DialogType type, float delay = 0)
    {
        if (Voice?.expression.GetAudioDataForDialogType(type, -1) is { } line) SpeakUp(line, delay);
    }

    /// <summary>Before a blow that the player doesn't see coming.</summary>
    public void CallOut()
    {
        CalledOut = Time.Now;
        SayWhileStriking();
    }

    public void SayWhileStriking() => Say(Voice?.expression.strikes, strikes, 0);

    /// <summary>Only he knows what he says; his copies say it after him.</summary>
    public void SpeakUp(SpokenLine line, float delay = 0, bool canBeInterrupted = true)
    {
        if (Voice is not { CanPlayDialogue: true } voice) return; // what he says now must be heard to its end
        if (GameManager.instance!.Pause.IsStill && !Chatter.IsCry(line)) return; // stiff lips cry out at most
        voice.startDialog(line, delay, canBeInterrupted);
        if (whose.network.OrNull() is { } others) others.After(delay, () => others.TellWords(line));
    }

    /// <inheritdoc cref="SpeakUp"/>
    public void SayAfterHim(int number)
    {
        if (Voice is not { } voice || voice.expression.AllLines.ElementAtOrDefault(number) is not { } line) return;
        if (!whose.isAttacking && voice.expression.strikes.Contains(line)) CalledOut = Time.Now;
        voice.startDialog(line, 0, true);
    }

    /// <summary>For a chat: out of these he takes one that is new to the room, if there is one.</summary>
    public SpokenLine Choose(IReadOnlyList<SpokenLine> chat) => chat[getDialogIndex(CasualDialogIndex, chat)];

    private void Say(IReadOnlyList<SpokenLine>? lines, List<int> said, float delay)
    {
        if (lines is not { Count: > 0 }) return;
        var line = lines[getDialogIndex(said, lines)];
        if (!GameManager.instance!.Chatter.HasTimeForWords && !Chatter.IsCry(line))
        {
            var cries = lines.Where(Chatter.IsCry).ToArray();
            if (cries.Length == 0) return;
            line = Whim.Pick(cries);
            if (line == last) return; // the only cry he has: once is enough
        }
        last = line;
        SpeakUp(line, delay);
    }

    private List<int> BagOf(DialogType type) => type switch
    {
        DialogType.Aggressive => AggressiveDialogIndex,
        DialogType.BeingHit => BeingHitDialogIndex,
        DialogType.CrawlingBack => CrawlingBackDialogIndex,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Nobody remembers which of these he has said: see SayAny."),
    };

    /// <summary>Takes a line out of a shuffled bag of line numbers, which is filled again when it is empty.</summary>
    private static int getDialogIndex(List<int> bag, IReadOnlyList<SpokenLine> lines)
    {
        if (bag.Count == 0) for (int i = 0; i < lines.Count; i++) bag.Add(i);
        int line = Hearsay.Pick(bag, lines);
        bag.Remove(line);
        return line;
    }
}
