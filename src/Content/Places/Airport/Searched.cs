using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>He was told to stand at the detector with his arms out, hours ago. Nobody has told him anything since.</summary>
internal static class Searched
{
    private const float Bears = 10; // seconds of a fight
    private const float Through = 1.4f; // units: between its posts there is no room for his arms
    private const float Queues = 5.5f; // units behind him: the next one wants to get through

    private static readonly SimpleReactionData ArmsOut = new() { name = "ArmsOut", AnimationName = "TPose", startCombat = false, combatOnEnd = false };
    private static readonly string[] Hands = ["left fingers", "right fingers"];

    /// <param name="patron">His number.</param>
    public static SceneObject In(SceneObject frame, int patron)
    {
        const ItemComponent.ActivationEventType hasHadEnough = OnCustomActionOne;
        var orders = new SceneObject("orders", new BaseItem { canBeDestroyedOffCamera = false })
        {
            LocalPosition = (frame.Position + frame.Forward * Through) with { Y = 0 }, LocalRotation = frame.Rotation,
        };
        orders.Add(new NPCControllerComponent
        {
            npcID = patron, snapPoint = orders, reactionDatum = [ArmsOut], bears = Bears, makesWayFor = Queues, activationEventList = [OnStart],
            deactivationEventList = [hasHadEnough],
            disableApplyRootMotionOnActivated = true, fallDownOnDeactivated = false, recoverOnDeactivated = true, canBeSelectedToDialogueOnActivated = true,
            layerWeightOnActivated = [.. Hands.Select(static hand => new LayerWeight(hand, 1) { shape = "Spread" })],
            layerWeightOnDeactivated = [.. Hands.Select(static hand => new LayerWeight(hand, 0, duration: 1))],
        });
        return orders;
    }
}
