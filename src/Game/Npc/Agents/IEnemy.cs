namespace LastOrders;

/// <summary>
/// Anybody who can be fought, whoever decides for him: his own states, or data. What his body knows is asked of the body.
/// </summary>
public interface IEnemy
{
    int level { get; set; }
    PlayerBip? getTargetPlayer();
    bool isInCombat();
}
