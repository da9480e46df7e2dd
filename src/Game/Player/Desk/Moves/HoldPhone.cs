namespace LastOrders;

/// <summary>Lifts the phone before the eyes, keeps it there and puts it away again.</summary>
internal sealed class HoldPhone(DeskHand hand, DeskPhone phone) : HandMove(hand)
{
    private Pose from;

    protected override void Begin() => from = Hand.Pose;
    protected override void Move(float seconds, float steps) => Hand.Put(DeskPhone.Between(from, phone.Wrist, phone.Lifted));
}

/// <summary>The fingertip goes where the cursor is, and presses. For a moment the hand may show itself instead.</summary>
internal sealed class PointAtPhone(DeskHand hand, DeskPhone phone) : HandMove(hand)
{
    private Pose from;

    protected override void Begin() => from = Hand.Pose;
    protected override void Move(float seconds, float steps) =>
        Hand.Put(DeskPhone.Between(DeskPhone.Between(from, phone.Finger, phone.Lifted), phone.Admired, phone.Admiring));
}
