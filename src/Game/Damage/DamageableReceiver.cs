namespace LastOrders;

/// <summary>Passes the damage of one object on to another, such as a handle's to its door.</summary>
public sealed class DamageableReceiver : Component, IDamageable
{
    public SceneObject? targetDestructibleObj;
    public IDamageable? targetDestructible;

    protected override void OnCreated() => targetDestructible = targetDestructibleObj?.Get<IDamageable>();

    public void ReceiveDamage(int val) => targetDestructible.OrNull()?.ReceiveDamage(val);
    public void ReceiveDamage(Vector3 force, int damage) => targetDestructible.OrNull()?.ReceiveDamage(force, damage);
    public void ReceiveDamage(Damage damage) => throw new NotImplementedException($"{this} passes on values only.");
    public void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} passes on values only.");
}
