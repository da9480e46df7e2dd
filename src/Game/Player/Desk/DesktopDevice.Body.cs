namespace LastOrders;

/// <summary>What comes back from the body: blows that land, arms that are struck.</summary>
public sealed partial class DesktopDevice
{
    private PlayerBip? taken;

    /// <summary>A new body's hands report to the hands of this device.</summary>
    private void TakeOver(PlayerBip? body)
    {
        taken = body;
        if (body is null) return;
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
        bool isHeavy = feedback.force.Length() > 150;
        hand.Land(ToArea(contact.Point));
        if (isHeavy) Kick(0.36f, hand == left ? 0.44f : -0.44f, 3);
        else Kick(0.16f, hand == left ? 0.12f : -0.12f, 1);
    }
}
