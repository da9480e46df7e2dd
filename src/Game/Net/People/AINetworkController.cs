namespace LastOrders;

/// <summary>Somebody big, told to the other peers: each builds his body below the entity; the host's acts, the others go where it goes.</summary>
public sealed class AINetworkController : EntityEventListener<IAIObject>
{
    public BossActionController? actionController;
    public AIAgent? agent;

    /// <summary>On the level manager: he is hidden before he is complete.</summary>
    protected internal override void Attached() => (GameManager.instance.OrNull() as Component ?? this).Run(BuildBody());

    private IEnumerator<Wait> BuildBody()
    {
        if (BossManager.instance.OrNull()?.bossPrefab is not { } template)
        {
            Log.Warn("Boss", $"{entity} came to a place that has no boss.");
            yield break;
        }
        bool isCopy = !entity!.IsOwner;
        var tree = template.Build();
        tree.GetBelow<AIBip>(inactive: true)!.isNetworked = isCopy; // before he wakes up
        Object.Add(tree);
        yield return Wait.Frame;
        if (!this.Exists()) yield break;
        (agent, actionController) = (tree.Get<AIAgent>(), tree.Get<BossActionController>());
        if (isCopy) agent!.bipedal.animator!.RootMotion = false;
        state!.rootTransform.Bound = agent!.bipedal.animator!.Object;
    }
}
