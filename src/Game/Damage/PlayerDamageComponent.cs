namespace LastOrders;

/// <summary>Hurts the player who touches the item: with every touch, or again and again as long as he does. In the end he goes down.</summary>
public sealed class PlayerDamageComponent : ItemComponent
{
    public enum DamageSystem { OverTime, SingleHit }

    public DamageSystem damageSystem;

    /// <summary>The blow that is too much; before, the player's picture only flashes.</summary>
    public int countToKill = 3;

    /// <summary>Otherwise a touch that lasts is felt no more by then.</summary>
    public bool canKillPlayer = true;

    /// <summary>Seconds from one to the next.</summary>
    public float timeBetweenHits = 3;

    /// <summary>Raised with the player at each that he survives.</summary>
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
            bool isTooMuch = ++hits >= countToKill;
            Hit(player, isTooMuch);
            if (isTooMuch && canKillPlayer) return;
        }
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (damageSystem == DamageSystem.OverTime)
        {
            if (target is not null && GetPlayerFromActivationTarget(target) != _overTimePlayer) return; // about nobody: all have gone
            hurting?.Stop();
        }
        base.DeactivateComponent(target);
    }

    private IEnumerator<Wait> HurtOn(PlayerBip player)
    {
        for (int count = 0; player.Exists() && (canKillPlayer || count < countToKill); count++)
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

/// <summary>Deals a damage that is written down, to the first thing that can take it of those that the event brings.</summary>
public sealed class CreateDamageComponent : ItemComponent
{
    /// <summary>Its force is in this object's frame; with <see cref="throwAssist"/> as it stands.</summary>
    public Damage? damage;

    /// <summary>Otherwise once, until it has been switched off.</summary>
    public bool canActivateWhileActivated = true;

    /// <summary>The whole man flies instead of the part that was struck; towards one of some places, if there are any.</summary>
    public bool throwAssist;
    public SceneObject[] randomTransforms = [];

    /// <summary>Seconds until the same patron feels it again; and whether he may fly freely as long.</summary>
    public float delayToSameCharacter;
    public bool disableMaxVelocity;

    private readonly List<ZUPUtils.CharacterDelay> _characterDelays = [];

    public override void ActivateComponent(object? target)
    {
        if (isActivated && !canActivateWhileActivated) return;
        if (damage is not null && Objects(target).Select(static o => o.Get<DamageReceiver>()).FirstOrDefault(static r => r is not null) is { } receiver
            && !Deal(damage, receiver, GetEnemyBipFromActivationTarget(target))) return;
        base.ActivateComponent(target);
    }

    private bool Deal(Damage written, DamageReceiver receiver, EnemyBip? enemy)
    {
        if (enemy is not null && delayToSameCharacter > 0)
        {
            if (ZUPUtils.HasEnemyBipInCharacterDelays(enemy, _characterDelays)) return false;
            _characterDelays.Add(new(enemy, delayToSameCharacter, _characterDelays, disableMaxVelocity));
        }
        var dealt = new Damage(written);
        if (!throwAssist) (dealt.force, dealt.position) = (Vector3.Transform(written.force, Object.Rotation), Object.Position);
        else if (randomTransforms.Length > 0)
        {
            var goal = Chance.Pick(randomTransforms).Position;
            (dealt.force, dealt.position) = ((goal - Object.Position) * written.force.Length(), goal);
        }
        if (baseItem?.TriggerDetection.Radius is { } radius) dealt.radius = radius;
        else if (dealt.damageType == Damage.DamageType.Explosion)
            Log.Error("Item", $"The trigger detection component on {baseItem?.Object.Name} must be SPHERE to work with Explosion damage");
        var struck = receiver.Get<CWRigidBody>();
        if (receiver.TryReceiveDamage(dealt) == Damage.DamageResult.Success && throwAssist && enemy is { isNetworked: false }
            && dealt.damageType == Damage.DamageType.Hit)
            foreach (var part in enemy.cwRigidBodies)
                if (part != struck) part.body.OrNull()?.AddImpulse(dealt.force * dealt.mass);
        return true;
    }
}
