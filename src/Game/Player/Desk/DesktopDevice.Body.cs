namespace LastOrders;

/// <summary>What comes back from the body: blows that land, arms that are struck.</summary>
public sealed partial class DesktopDevice
{
    private const float HeavyBlow = 110; // N·s

    private readonly Dictionary<PlayerHand, Bipedal> passed = [];
    private PlayerBip? taken;
    private bool guards;

    /// <summary>A new body's hands report to the hands of this device.</summary>
    private void TakeOver(PlayerBip? body)
    {
        taken = body;
        passed.Clear();
        if (body is null) return;
        body.RaiseGuard(guards = false);
        body.Blocked += Feel;
        Connect(left, body.leftTEntityGrabber);
        Connect(right, body.rightEntityGrabber);
    }

    private void Connect(DeskHand hand, EntityGrabber? grabber)
    {
        if (!grabber.Exists()) return;
        // closing a fist beside a table is no grab: the hand takes what it has reached for
        grabber.mayTake = thing => hand.Wanted.OrNull() is { } wanted && (wanted.Object == thing || wanted.rigidbody?.Object == thing);
        if (grabber.handPoint.Exists()) grabber.handPoint.Landed += (contact, feedback) => Land(hand, contact, feedback);
    }

    private void Land(DeskHand hand, Contact contact, HitFeedback feedback)
    {
        bool isHeavy = feedback.force.Length() > HeavyBlow;
        hand.Land(ToArea(contact.Point));
        if (isHeavy) Kick(0.36f, hand == left ? 0.44f : -0.44f, 3);
        else Kick(0.16f, hand == left ? 0.12f : -0.12f, 1);
    }
    /// <summary>A blow was caught: the arm gives way and the view rolls a little.</summary>
    private void Feel(PlayerHand arm)
    {
        (arm == PlayerHand.LeftHand ? left : right).GiveWay();
        Kick(-0.5f, arm == PlayerHand.LeftHand ? -0.9f : 0.9f);
    }

    private void Guard(bool up)
    {
        if (up != guards) Body?.RaiseGuard(guards = up);
    }

    /// <summary>While a blow is on its way to somebody, his arms don't stop the fist: raised ones would end every jab.</summary>
    internal void PassArms(PlayerHand hand, Bipedal? victim)
    {
        if (passed.Remove(hand, out var before) && before.Exists()) Ignore(hand, before, false);
        if (!victim.Exists() || Body is null) return;
        passed[hand] = victim;
        Ignore(hand, victim, true);
    }

    private static void Ignore(PlayerHand hand, Bipedal victim, bool ignore)
    {
        string side = hand == PlayerHand.LeftHand ? "l" : "r";
        foreach (var own in ArmsOf(Body).Where(c => c.Object.Name.StartsWith(side, StringComparison.Ordinal)))
            foreach (var his in ArmsOf(victim)) Physics.Ignore(own, his, ignore);
    }

    private static IEnumerable<Collider> ArmsOf(Bipedal? person) =>
        from muscle in person?.marionette?.Muscles ?? []
        where muscle.Name.EndsWith("Arm", StringComparison.Ordinal) || muscle.Name.EndsWith("Hand", StringComparison.Ordinal)
        select muscle.Body.Get<Collider>();
}
