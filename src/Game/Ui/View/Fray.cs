namespace LastOrders;

/// <summary>Whether the player has his hands full. Nobody reads in a fight, nor while he gets his breath back.</summary>
[Order(-40)] // before whoever wants to tell him something
public sealed class Fray : Component
{
    private const float Breath = 5, Dazed = 1.5f; // seconds after a blow, the player's own or somebody else's
    private const float AFewSteps = 10; // units

    private static float lastBlow = -Breath;

    private int hits;
    private float life;

    static Fray() => World.Renews(typeof(Fray));

    /// <summary>Somebody fights him, or the last blow has only just fallen.</summary>
    public static bool IsOn => Time.RealNow - lastBlow < Breath || HasFoe;

    /// <summary>Somebody means the player.</summary>
    public static bool HasFoe => PlayerBip.Local is { } player && IsSought(player);

    /// <summary>The next fist may come any moment: the player can't take his eyes off it.</summary>
    public static bool IsUponHim => Time.RealNow - lastBlow < Dazed || PlayerBip.Local is { } player && IsSought(player, AFewSteps);

    public static bool IsSought(PlayerBip player, float units = float.PositiveInfinity)
    {
        foreach (var body in Bipedal.Known)
            if (body is IEnemy enemy && enemy.isInCombat() && enemy.getTargetPlayer() == player
                && (units == float.PositiveInfinity || Vector3.Distance(body.GetRootPosition(), player.GetRootPosition()) < units)) return true;
        return false;
    }

    /// <summary>From the moment the boss's door opens until he is beaten.</summary>
    public static bool IsWithTheBoss =>
        BossManager.instance.OrNull()?.bossObject.OrNull() is { ActiveSelf: true } && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd };

    protected override void OnLateFrame()
    {
        float now = PlayerBip.Local?.life ?? 0;
        if (ScoreManager.GameHits > hits || now < life) lastBlow = Time.RealNow;
        (hits, life) = (ScoreManager.GameHits, now);
    }
}
