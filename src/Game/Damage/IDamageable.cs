namespace LastOrders;

/// <summary>
/// Whatever can be hurt or broken. Damage arrives in four forms; who has no use for one says so by throwing, and content
/// only joins those that fit.
/// </summary>
public interface IDamageable
{
    void ReceiveDamage(int val);
    void ReceiveDamage(Vector3 force, int damage);
    void ReceiveDamage(Damage damage);
    void ReceiveDamage(int damage, EffectInstance modifierData);
}
