namespace LastOrders;

/// <summary>Makes something appear here, or where the thing is that the event is about.</summary>
public sealed class PlayEffectAtPositionComponent : ItemComponent
{
    public Template? effectToInstantiate;
    public SceneObject? targetTransform;
    public bool useReceivedTargetPosition;

    public override void ActivateComponent(object? target)
    {
        var at = useReceivedTargetPosition && Objects(target) is [var received, ..] ? received : targetTransform.OrNull() ?? Object;
        effectToInstantiate?.Make(at.Position, at.Rotation);
        base.ActivateComponent(target);
    }
}
