namespace LastOrders;

public enum chalkBoardType { PS4, VIVE, RIFT, QUEST, MIXEDREALITY }

/// <summary>
/// Says something else whenever one has looked away. Those for other machines aren't there. Friends read the same: the host changes it when none
/// of them looks.
/// </summary>
public sealed class Chalkboard : EntityEventListener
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
        if (entity is { IsAttached: true, IsOwner: true }) BaseItemEventControllerRandomIndex.Post(entity, id);
        for (int i = 0; i < Chalks.Count; i++) Chalks[i].SetActive(i == id);
    }

    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(Between);
            if (!CameraRigs.ActiveCamera.Exists()) continue;
            bool was = isInView;
            isInView = Sight.IsSeen(Object.Position);
            if (was && !isInView && entity is not { IsOwner: false }) changeToNextChalk();
        }
    }

    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (!received.IsFromHost || received.IsFromSelf || received.Index < 0 || received.Index >= Chalks.Count) return;
        currentChalkboardIndex = received.Index;
        setCurrentChalks(received.Index);
    }

    protected internal override void Met(Connection newcomer)
    {
        var told = BaseItemEventControllerRandomIndex.Create(entity);
        (told.Index, told.TargetConnection) = (currentChalkboardIndex, newcomer);
        told.Send();
    }
}
