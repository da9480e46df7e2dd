namespace LastOrders;

/// <summary>
/// Another player's hand that pulls a fallen one to his feet. It is tied where the fallen one plays; everybody else sees his body rise.
/// </summary>
public sealed class PlayerDrag : Component
{
    private const float Damper = 1000;    // N·s/m
    private const float Gathering = 1.2f; // seconds until the arm pulls with all its strength: at once, the fallen friend would fly to the ceiling
    private const float AtFirst = 0.08f;
    private static readonly float[] Springs = [7500, 5000, 4500]; // N/m: each time he is heavier

    private readonly PlayerBip fallen;
    private readonly PlayerControllerNetwork hand;
    private readonly RigidBody anchor = new() { IsKinematic = true, UseGravity = false };
    private readonly SpringJoint pull;
    private readonly Vector3 grip;
    private HelpedUp? rise;
    private float pulledFor;

    /// <param name="grip">Where the hand holds the segment, in its own space.</param>
    public PlayerDrag(PlayerBip fallen, CWRigidBody segment, PlayerControllerNetwork hand, Vector3 grip)
    {
        (this.fallen, this.hand, this.grip) = (fallen, hand, grip);
        pull = new SpringJoint { Damper = Damper, Connected = segment.body, ConnectedAnchor = grip };
        var place = new SceneObject("drag", anchor, this);
        place.SetPose(hand.Object.Position, hand.Object.Rotation);
        Scenes.Add(place);
        place.Add(pull);
    }

    private float Strength => Springs[Math.Clamp(fallen.timesPickedUpAfterFall, 0, Springs.Length - 1)];

    protected override void OnBeforeSolver()
    {
        if (!hand.Exists() || !fallen.isFallDown)
        {
            if (!hand.Exists()) LieDownAgain();
            Object.Destroy();
            return;
        }
        if (!hand.OwnerPlayer.Exists() || fallen.dragControllers.Find(static other => other.Exists()) != hand) // one leads him up
        {
            pull.Spring = 0;
            return;
        }
        pulledFor = Math.Min(Gathering, pulledFor + World.StepSeconds);
        pull.Spring = Strength * (AtFirst + (1 - AtFirst) * MathF.Pow(pulledFor / Gathering, 2));
        var (chest, turn) = (rise ??= new HelpedUp(fallen)).Advance(hand.OwnerPlayer, hand.Object.Position);
        anchor.MoveTo(chest + Vector3.Transform(grip, turn), turn);
    }

    protected override void OnDestroyed() => rise?.LetGo();

    /// <summary>Whoever helped him has left the bar.</summary>
    private void LieDownAgain()
    {
        fallen.dragControllers.RemoveAll(static helper => !helper.Exists());
        fallen.setIsDragging(false);
    }
}
