namespace LastOrders;

/// <summary>Small talk: every three seconds somebody who has nothing else to do may say a line that hasn't been heard for minutes.</summary>
public sealed class Chatter(GameManager night)
{
    private const float Cry = 1, Breath = 10; // seconds: what is longer are words, and after words a brawl goes on without them for a while

    private readonly List<EnemyBip> talkers = [], inTalk = [];
    private EnemyBip? currentCasualSpeekingEnemy;
    private float wordsUntil = -Breath;

    public bool checkIsSomeoneSpeaking() => night.currentAliveEnemies.Exists(static e => e.OrNull()?.emotionSystem.OrNull()?.isDialogPlaying == true);

    /// <summary>In a brawl blows are to be heard first, then cries, and words between them.</summary>
    public bool HasTimeForWords => Time.Now > wordsUntil + Breath || night.Quarrel.getFightingEnemyCount() == 0;

    public static bool IsCry(SpokenLine line) => line.Seconds < Cry;

    public void HearWords(SpokenLine line)
    {
        if (!IsCry(line)) wordsUntil = Time.Now + line.Seconds;
    }

    public IEnumerator<Wait> EnemyDialogueRoutine()
    {
        SmallTalk.Prepare();
        while (true)
        {
            yield return Wait.Seconds(3);
            if (Conduit.IsGuest) continue; // the host draws who says what, for everybody
            if (night.GameState is not (GameState.Starting or GameState.Fighting) || GameGlobeData.CasualDialogPlaying || checkIsSomeoneSpeaking()
                || !HasTimeForWords) continue;
            FindTalkers();
            if (talkers.Count == 0) continue;

            // Whoever has turned to somebody speaks first, and whoever was spoken to answers.
            inTalk.Clear();
            EnemyBip? answering = null;
            foreach (var one in talkers)
            {
                if (!one.company.Partner.Exists()) continue;
                inTalk.Add(one);
                if (one.company.Partner == currentCasualSpeekingEnemy) answering ??= one;
            }
            var speaker = currentCasualSpeekingEnemy = answering ?? Whim.Pick(inTalk.Count > 0 ? inTalk : talkers);
            if (speaker.id == GameGlobeData.currentCasualCharacterID) continue;
            var line = speaker.words.Choose(CasualLines(speaker));
            if (!Hearsay.IsNews(line)) continue;
            GameGlobeData.CasualDialogPlaying = true;
            GameGlobeData.currentCasualCharacterID = speaker.id;
            speaker.words.SpeakUp(line);
            night.Run(startCasualDialogTimer(speaker, line));
        }
    }

    /// <summary>Whoever has told everything leaves the word to others, or two who face one another would never stop.</summary>
    private void FindTalkers()
    {
        talkers.Clear();
        foreach (var one in night.currentAliveEnemies) if (CanChat(one) && Array.Exists(CasualLines(one), Hearsay.IsNews)) talkers.Add(one);
    }

    private static bool CanChat(EnemyBip enemy) => enemy.Exists() && enemy._canBeSelectedToCasualDialogue
        && enemy is { State: EnemyState.Hangingout, patience.IsUneasy: false } && CasualLines(enemy).Length > 0 && enemy.animator is { Speed: > 0 };

    private static SpokenLine[] CasualLines(EnemyBip enemy) =>
        enemy.emotionSystem.OrNull()?.expression.Lines(DialogType.Casual) ?? [];

    /// <summary>Until somebody else may speak. Whoever has an answer gives it at once.</summary>
    private IEnumerator<Wait> startCasualDialogTimer(EnemyBip speaker, SpokenLine line)
    {
        const float pause = 0.3f; // seconds: any longer, and the joke is gone
        yield return Wait.Seconds(line.Seconds + pause);
        FindTalkers();
        if (CanChat(speaker) && !checkIsSomeoneSpeaking() && SmallTalk.AnswerTo(speaker, line.Text, talkers) is { } answer && Hearsay.IsNews(answer.Line))
        {
            answer.Who.words.SpeakUp(answer.Line);
            yield return Wait.Seconds(answer.Line.Seconds);
        }
        yield return Wait.Seconds(Whim.Range(1f, 2f));
        GameGlobeData.CasualDialogPlaying = false;
    }
}
