namespace LastOrders;

/// <summary>Where everybody has a post of his own, whoever is near leaves it for a fight in which there are too few.</summary>
public sealed class JoinsIn(EnemyBip whose) : Habit(whose)
{
    private const float Post = 15;          // units from a player who fights
    private const float ThinksTwice = 1.2f; // seconds
    private const int AtOnce = 3;

    public override bool Wants(GameManager night) => night is { hasSpecialEnemySpawn: true, Quarrel.HasQuarrelled: true }
        && whose.role != EnemyRole.Bartender && night.EnemyCountsScore(whose) && night.Quarrel.getFightingEnemyCount() < AtOnce
        && Onlooker.FindBoxer(whose, Post, night) is not null;

    public override void Begin(GameManager night)
    {
        next = Time.Now + ThinksTwice;
        whose.patience.Quarrel(night);
    }
}
