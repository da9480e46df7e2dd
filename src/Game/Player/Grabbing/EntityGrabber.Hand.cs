namespace LastOrders;

/// <summary>How the hand looks and feels: open, or closed on what it holds.</summary>
public sealed partial class EntityGrabber
{
    private HandGestures _currentOpenHandGestures = DefaultOpenHandGestures;

    public bool IsHandClosed { get; private set; }

    /// <summary>Places where one waves or points ask for another open hand.</summary>
    public void SetOpenHandGesture(HandGestures newOpenHandGesture)
    {
        _currentOpenHandGestures = newOpenHandGesture;
        if (!IsHandClosed) ApplyOpenHandGesture();
    }

    private void ApplyCloseHandDependencies()
    {
        if (IsHandClosed || playerBip.OrNull()?.isFallDown == true) return;
        IsHandClosed = true;
        if (playerBip.OrNull()?.isPhoneVisible == true) return;
        ShowHandCollider(closed: true);
        playerBip.OrNull()?.SetHandGesture(playerHand, GetCurrentGrabbableEntity()?.GetCloseHandGesture() ?? DefaultCloseHandGestures, true);
    }

    private void ApplyOpenHandDependencies()
    {
        if (!IsHandClosed) return;
        IsHandClosed = false;
        if (playerBip.OrNull()?.getTouchCollider(playerHand) is { } finger) finger.Enabled = true;
        ApplyOpenHandGesture();
    }

    private void ApplyOpenHandGesture()
    {
        bool holdsPhone = playerBip.OrNull() is { isPhoneVisible: true } body && body.GetHandGesture(playerHand) == HandGestures.Flat;
        if (holdsPhone) return;
        ShowHandCollider(closed: false);
        playerBip.OrNull()?.SetHandGesture(playerHand, _currentOpenHandGestures, true);
    }

    private void ShowHandCollider(bool closed)
    {
        if (playerArm.handClosedCollider.Exists()) playerArm.handClosedCollider.Enabled = closed;
        if (playerArm.handOpenedCollider.Exists()) playerArm.handOpenedCollider.Enabled = !closed;
    }
}
