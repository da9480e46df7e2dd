namespace LastOrders;

/// <summary>Arms that catch blows.</summary>
public partial class PlayerBip
{
    private const string Guarding = "playerTrunk_Hand", Resting = "playerTrunk_Arm";
    private const float GuardRadius = 0.5f;

    private float forearmRadius;

    /// <summary>A blow was caught on this arm.</summary>
    public event Action<PlayerHand>? Blocked;

    public void Block(CWRigidBody arm) => Blocked?.Invoke(arm.bodyName.StartsWith('l') ? PlayerHand.LeftHand : PlayerHand.RightHand);

    /// <summary>
    /// Tracked arms always catch what meets them. Where keys move them, only raised ones do, and they cover more: resting hands
    /// would save the player by pure chance, and raised ones must do it whenever he is in time.
    /// </summary>
    public void RaiseGuard(bool up)
    {
        foreach (var muscle in marionette!.Muscles.Where(static m => m.Name.EndsWith("Hand", StringComparison.Ordinal) || m.Name.EndsWith("LowerArm", StringComparison.Ordinal)))
        {
            muscle.Body.Object.Tag = up ? Guarding : Resting;
            if (!muscle.Name.EndsWith("LowerArm", StringComparison.Ordinal) || muscle.Body.Get<CapsuleCollider>() is not { } forearm) continue;
            if (forearmRadius == 0) forearmRadius = forearm.Radius;
            forearm.Radius = up ? GuardRadius : forearmRadius;
        }
    }
}
