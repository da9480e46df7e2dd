namespace LastOrders;

public enum chalkBoardType { PS4, VIVE, RIFT, QUEST, MIXEDREALITY }

/// <summary>Says something else whenever one has looked away. Those for other machines aren't there.</summary>
public sealed class Chalkboard : Component
{
    private const float Between = 0.5f; // seconds from one look to the next

    public chalkBoardType type = chalkBoardType.QUEST;

    /// <summary>The drawings that lie directly below it, in their order.</summary>
    public List<SceneObject> Chalks { get; private set; } = [];

    public bool isInView { get; private set; }
    public int currentChalkboardIndex { get; private set; }

    protected override void OnCreated()
    {
        if (type != chalkBoardType.QUEST) Object.Destroy();
    }

    protected override void OnStart()
    {
        Chalks = [.. Object.Children];
        Run(Watch());
    }

    public void changeToNextChalk()
    {
        currentChalkboardIndex = currentChalkboardIndex + 1 < Chalks.Count ? currentChalkboardIndex + 1 : 0;
        setCurrentChalks(currentChalkboardIndex);
    }

    public void setCurrentChalks(int id)
    {
        for (int i = 0; i < Chalks.Count; i++) Chalks[i].SetActive(i == id);
    }

    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(Between);
            if (CameraRigs.ActiveCamera.OrNull() is not { } eye) continue;
            bool was = isInView;
            isInView = eye.ToPicture(Object.Position) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };
            if (was && !isInView) changeToNextChalk();
        }
    }
}
