namespace LastOrders;

/// <summary>Deals a damage that is written down, to the first thing that can take it of those that the event brings.</summary>
public sealed class CreateDamageComponent : ItemComponent
{
    /// <summary>Its force is in this object's frame.</summary>
    public Damage? damage;

    /// <summary>Seconds until the same patron feels it again; and whether he may fly freely as long.</summary>
    public float delayToSameCharacter;
    public bool disableMaxVelocity;

    private readonly List<ZUPUtils.CharacterDelay> _characterDelays = [];

    public override void ActivateComponent(object? target)
    {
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
        var dealt = new Damage(written) { force = Vector3.Transform(written.force, Object.Rotation), position = Object.Position };
        if (baseItem?.TriggerDetection.Radius is { } radius) dealt.radius = radius;
        else if (dealt.damageType == Damage.DamageType.Explosion)
            Log.Error("Item", $"The trigger detection component on {baseItem?.Object.Name} must be SPHERE to work with Explosion damage");
        receiver.TryReceiveDamage(dealt);
        return true;
    }
}
