namespace LastOrders;

/// <summary>Finds one part of a patron and hands it on with an event of its own.</summary>
public sealed class GetNPCBodyPartComponent : BaseNPCItemComponent
{
    public BodyParts targetBodyPart;
    public ActivationEventType eventToCall;

    protected override void OnActivateEnemyReady()
    {
        if (EnemyBip!.GetBodyPart(targetBodyPart) is { } part) Raise(eventToCall, new[] { part });
    }
}
