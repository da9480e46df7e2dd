namespace LastOrders;

/// <summary>Finds one part of a patron and hands it on with an event of its own.</summary>
public sealed class GetNPCBodyPartComponent : BaseNPCItemComponent
{
    public BodyParts targetBodyPart;
    public ActivationEventType eventToCall;

    protected override void OnActivateEnemyReady()
    {
        if (EnemyBip!.HasPuppetBeenSetup()) HandOn(EnemyBip);
        else Run(Wake(EnemyBip));
    }

    /// <summary>Who only sits there has no parts yet.</summary>
    private IEnumerator<Wait> Wake(EnemyBip patron)
    {
        patron.WakeUp();
        while (patron.Exists() && !patron.HasPuppetBeenSetup()) yield return Wait.Frame;
        if (patron.Exists()) HandOn(patron);
    }

    private void HandOn(EnemyBip patron)
    {
        if (patron.GetBodyPart(targetBodyPart) is { } part) Raise(eventToCall, new[] { part });
    }
}
