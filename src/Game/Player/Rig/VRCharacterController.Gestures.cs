namespace LastOrders;

/// <summary>A fist turned on its back says what everybody understands.</summary>
public sealed partial class VRCharacterController
{
    private const float Upright = 0.8660254f; // 30 degrees

    /// <param name="backOfHand">Where the back of the hand points.</param>
    private void UpdateHandGesture(PlayerBip body, PlayerHand hand, Vector3 backOfHand)
    {
        var grabber = hand == PlayerHand.LeftHand ? body.leftTEntityGrabber : body.rightEntityGrabber;
        if (characterIK.OrNull() is not { Enabled: true } || backOfHand.Y <= Upright || grabber.OrNull()?.IsAttached() != false) return;
        if (body.GetHandGesture(hand) != HandGestures.Fist) return;
        body.SetHandGesture(hand, HandGestures.Finger, false);
        DiscoveryManager.DiscoveryFound(DiscoveryID.Salutz);
    }
}
