namespace LastOrders;

/// <summary>The score on a board, from its first change on.</summary>
public sealed class MinigameScoreDisplay : Component
{
    public TextView? textMesh;
    public string DefaultText = "SCORE\n";
    public MinigameID minigameID;

    protected override void OnStart() => Run(Listen());

    private IEnumerator<Wait> Listen()
    {
        MinigameControlComponent? minigame;
        while (!MinigameManager.Find(minigameID, out minigame)) yield return Wait.Frame;
        minigame.OnChangeScore.Add(OnScoreUpdate);
    }

    public void OnScoreUpdate(int score)
    {
        if (textMesh is not null) textMesh.Text = $"{DefaultText}{score}";
    }
}
