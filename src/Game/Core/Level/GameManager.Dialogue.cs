namespace LastOrders;

/// <summary>Small talk: every three seconds somebody who has nothing else to do may say a line, never the same one twice in a row.</summary>
public sealed partial class GameManager
{
    public EnemyBip? currentCasualSpeekingEnemy;

    public bool checkIsSomeoneSpeaking() => currentAliveEnemies.Any(static e => e.OrNull()?.emotionSystem.OrNull()?.isDialogPlaying == true);

    private IEnumerator<Wait> EnemyDialogueRoutine()
    {
        while (true)
        {
            yield return Wait.Seconds(3);
            if (GameState is not (GameState.Starting or GameState.Fighting) || GameGlobeData.CasualDialogPlaying || checkIsSomeoneSpeaking()) continue;
            var talkers = currentAliveEnemies.Where(CanChat).ToList();
            if (talkers.Count == 0) continue;

            var speaker = currentCasualSpeekingEnemy = Chance.Pick(talkers);
            if (speaker.id == GameGlobeData.currentCasualCharacterID) continue;
            var lines = CasualLines(speaker);
            var line = lines[speaker.getDialogIndex(speaker.CasualDialogIndex, lines.Count)];
            GameGlobeData.CasualDialogPlaying = true;
            GameGlobeData.currentCasualCharacterID = speaker.id;
            speaker.emotionSystem!.startDialog(line, 0, true);
            Run(startCasualDialogTimer(line.Seconds));
        }
    }

    private static bool CanChat(EnemyBip enemy) => enemy.Exists() && enemy._canBeSelectedToCasualDialogue
        && enemy.State == EnemyState.Hangingout && CasualLines(enemy).Count > 0 && enemy.animator is { Speed: > 0 };

    private static IReadOnlyList<SpokenLine> CasualLines(EnemyBip enemy) =>
        enemy.emotionSystem.OrNull()?.expression.Lines(DialogType.Casual) ?? [];

    private static IEnumerator<Wait> startCasualDialogTimer(float delay)
    {
        yield return Wait.Seconds(delay + Chance.Range(1f, 2f));
        GameGlobeData.CasualDialogPlaying = false;
    }
}
