namespace LastOrders;

/// <summary>Hurts the player who touches the item: with every touch, or again and again as long as he does. In the end he goes down.</summary>
public sealed class PlayerDamageComponent : ItemComponent
{
    public enum DamageSystem { OverTime, SingleHit }

    public DamageSystem damageSystem;

    /// <summary>The blow that is too much; before, his picture only flashes.</summary>
    public int countToKill = 3;
    public bool canKillPlayer = true;

    /// <summary>Seconds from one to the next.</summary>
    public float timeBetweenHits = 3;

    /// <summary>Raised with him at each that he survives.</summary>
    public ActivationEventType? onHitActivationType;

    private PlayerBip? _overTimePlayer;
    private Routine? hurting;
    private int hits;
    private float quietUntil;

    public override void ActivateComponent(object? target)
    {
        if (GetPlayerFromActivationTarget(target) is not { isNetworked: false, isDead: false } player) return;
        if (damageSystem == DamageSystem.OverTime)
        {
            if (hurting is { IsDone: false }) return;
            _overTimePlayer = player;
            hurting = baseItem!.Run(HurtOn(player));
        }
        else
        {
            if (Time.Now < quietUntil) return;
            quietUntil = Time.Now + timeBetweenHits;
            Hit(player, ++hits >= countToKill);
        }
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (damageSystem == DamageSystem.OverTime)
        {
            if (GetPlayerFromActivationTarget(target) != _overTimePlayer) return;
            hurting?.Stop();
        }
        base.DeactivateComponent(target);
    }

    private IEnumerator<Wait> HurtOn(PlayerBip player)
    {
        for (int count = 0; player.Exists(); count++)
        {
            Hit(player, count >= countToKill);
            yield return Wait.Seconds(timeBetweenHits);
        }
    }

    private void Hit(PlayerBip player, bool isTooMuch)
    {
        if (isTooMuch && canKillPlayer)
        {
            player.DealLethalDamage();
            return;
        }
        if (onHitActivationType is { } type) Raise(type, new[] { player.Object });
        player.DealNonLethalDamage();
    }
}
