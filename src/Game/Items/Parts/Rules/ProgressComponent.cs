namespace LastOrders;

/// <summary>Something that is used up bit by bit, and looks it: food, soap, a candle.</summary>
public abstract class ProgressComponent : ItemComponent
{
    /// <summary>How much goes in a second, of 100, and what is left.</summary>
    public float progressSpeed = 20, currentAmount = 100;

    /// <summary>What is seen of it, from nearly gone to whole.</summary>
    public List<SceneObject> progressPhases = [];

    /// <summary>Instead of pictures: what happens when it comes to each, once.</summary>
    public List<ActivationEventType> phasesEvents = [];

    private readonly HashSet<int> told = [];

    private int Phases => phasesEvents.Count > 0 ? phasesEvents.Count : progressPhases.Count;

    public bool GetIsFinished() => currentAmount <= 0;
    public int GetCurrentProgressPhase() => (int)(currentAmount * Phases / 100);

    public void UpdateMeshOverProgress(float value)
    {
        if (GetIsFinished()) return;
        currentAmount -= value;
        ChangeMesh();
        if (GetIsFinished()) Raise(ActivationEventType.OnProgressComplete);
    }

    public void ChangeMesh()
    {
        if (Phases == 0) return;
        int now = Math.Clamp(GetCurrentProgressPhase(), 0, Phases - 1);
        if (phasesEvents.Count > 0)
        {
            if (told.Add(now)) Raise(phasesEvents[now]);
            return;
        }
        for (int i = 0; i < Phases; i++) progressPhases[i].SetActive(i == now && !GetIsFinished());
    }
}
