namespace LastOrders;

/// <summary>
/// The hand by which a fallen friend is pulled up, as the others see it. Told from where he plays it comes too late and a little beside the helper's,
/// who would hold nothing: here it is led into the hand that pulls.
/// </summary>
internal sealed class TakenHand(PlayerBip fallen, LimpPose pose)
{
    private const float Close = 10, Fastest = 9, Firm = 0.5f; // per second, units a second, share in a step
    private const float Shows = 0.7f, Comes = 0.3f;           // seconds until one sees which hand he gives, and until it is there

    private CWRigidBody? hand;
    private float since;

    /// <summary>Each physics step, after the pose.</summary>
    public void Advance()
    {
        var helper = fallen.isFallDown ? fallen.dragControllers.Find(static one => one.Exists() && one.entityGrabber.Exists()) : null;
        if (helper is null)
        {
            if (since > 0) (hand, pose.Led, since) = (null, [], 0);
            return;
        }
        since += World.StepSeconds;
        if (since < Shows) return;
        var palm = helper.entityGrabber!.Object.Position;
        if (hand is null)
        {
            hand = Nearer(palm);
            pose.Led = [hand, .. Above(hand).Take(2)];
        }
        var way = palm - hand.getWorldBottomPosition();
        hand.body!.Velocity = Vector3.Lerp(hand.body.Velocity, (way * Close).AtMost(Fastest), Firm * Math.Min(1, (since - Shows) / Comes));
    }

    private CWRigidBody Nearer(Vector3 palm)
    {
        var (left, right) = (fallen.controller!.lHand, fallen.controller.rHand);
        return Vector3.Distance(left.Object.Position, palm) < Vector3.Distance(right.Object.Position, palm) ? left : right;
    }

    private static IEnumerable<CWRigidBody> Above(CWRigidBody segment)
    {
        for (var next = segment.pJoint?.parent; next is not null; next = next.pJoint?.parent) yield return next;
    }
}
