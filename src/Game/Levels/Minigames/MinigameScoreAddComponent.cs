namespace LastOrders;

/// <summary>Makes an item a target: switched on, it scores. What all of them are worth together may be what wins the game.</summary>
public sealed class MinigameScoreAddComponent : ItemComponent
{
    public MinigameID minigameID;
    public int scoreValue = 1;
    public bool activateOnce = true;

    public bool hasActivated { get; private set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        baseItem!.Run(AddRequiredScoreRoutine());
    }

    private IEnumerator<Wait> AddRequiredScoreRoutine()
    {
        while (!MinigameManager.instance.Exists()) yield return Wait.Frame;
        MinigameManager.instance.AddRequiredScore(scoreValue, (int)minigameID);
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (hasActivated && activateOnce) return;
        hasActivated = true;
        base.ActivateComponent(fromNetwork);
        if (!Conduit.IsGuest) MinigameManager.instance.OrNull()?.AddScore(scoreValue, (int)minigameID);
    }
}

