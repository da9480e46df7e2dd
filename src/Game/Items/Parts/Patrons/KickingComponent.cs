namespace LastOrders;

/// <summary>Whoever hangs there kicks about as long as he does, and swings to and fro to get free.</summary>
public sealed class KickingComponent : ItemComponent
{
    private const float Kicks = 2.4f, Swings = 0.55f; // seconds
    private const float Push = 9;                     // N·s for each leg, with a swing

    private static readonly BipedalActions[] Round =
        [BipedalActions.hang_stand, BipedalActions.hang_swing_front, BipedalActions.hang_swing_back, BipedalActions.hang_swing_front,
            BipedalActions.hang_swing_back];

    private EnemyBip? who;
    private float next;
    private int turn;

    public override void ActivateComponent(object? target)
    {
        who = GetEnemyBipFromActivationTarget(target);
        (turn, next) = (0, 0);
        base.ActivateComponent(target);
    }

    protected override void OnStep()
    {
        if (who.OrNull() is not { isNetworked: false, isKeepFalldown: true, isFallDown: true } victim || Time.Now < next) return;
        var state = Round[turn++ % Round.Length];
        next = Time.Now + (state == BipedalActions.hang_stand ? Kicks : Swings);
        victim.startHanging(state);
        if (state == BipedalActions.hang_stand) return;
        var way = Object.Forward * (state == BipedalActions.hang_swing_front ? Push : -Push);
        foreach (var leg in (ReadOnlySpan<CWRigidBody>)[victim.controller!.lFoot, victim.controller.rFoot]) leg.body!.AddImpulse(way);
    }
}
