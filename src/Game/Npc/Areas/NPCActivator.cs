namespace LastOrders;

/// <summary>Its children appear one frame after the scene, and whenever a venue's events say so.</summary>
public sealed class NPCActivator : Component
{
    protected override void OnStart() => After(0, SetChildrenEnabled);

    public void SetChildrenEnabled() => SetChildrenActiveState(true);
    public void SetChildrenDisabled() => SetChildrenActiveState(false);

    private void SetChildrenActiveState(bool active)
    {
        foreach (var child in Object.Children) child.SetActive(active);
    }
}
