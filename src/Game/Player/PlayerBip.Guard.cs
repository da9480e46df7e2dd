namespace LastOrders;

/// <summary>Arms that catch blows.</summary>
public partial class PlayerBip
{
    private const string Guarding = "playerTrunk_Hand", Resting = "playerTrunk_Arm";

    /// <summary>A blow was caught on this arm.</summary>
    public event Action<PlayerHand>? Blocked;

    public void Block(CWRigidBody arm) => Blocked?.Invoke(arm.bodyName.StartsWith('l') ? PlayerHand.LeftHand : PlayerHand.RightHand);

    /// <summary>Tracked arms always catch blows. Where keys move them, only raised ones do: resting hands would save him by pure chance.</summary>
    public void RaiseGuard(bool up)
    {
        foreach (string part in new[] { "lHand", "lLowerArm", "rHand", "rLowerArm" })
            if (getBodyByName(part) is { } arm) arm.Object.Tag = up ? Guarding : Resting;
    }
}
