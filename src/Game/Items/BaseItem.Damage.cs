namespace LastOrders;

/// <summary>What it stands before it breaks.</summary>
public partial class BaseItem
{
    public bool isBreakable;
    public int health = 5;

    /// <summary>Seconds after it was taken in which nothing hurts it; who holds it never does.</summary>
    public float invincibilityTimeAfterGrab = 1;

    /// <summary>Seconds for which a turn of the player makes it unbreakable.</summary>
    public float snapTurnTime = 0.5f;

    private bool _initialBreakableValue, _isSnapTurning, _isBroken;
    private Routine? _snapTurnRoutine;

    public void ReceiveDamage(int val) => ReceiveDamage(val, Damage.SourceType.Everything);
    public void ReceiveDamage(Vector3 force, int damage) => ReceiveDamage(damage, Damage.SourceType.Everything);
    public void ReceiveDamage(Damage damage) => ReceiveDamage(damage.damageValue, damage.dealerSourceType);
    public void ReceiveDamage(int damage, EffectInstance modifierData) => ReceiveDamage(damage, Damage.SourceType.Everything);

    public virtual void ReceiveDamage(int damage, Damage.SourceType sourceType)
    {
        if (_isBroken || _isSnapTurning) return;
        if (_isGrabbed && (sourceType == Damage.SourceType.Player || Time.Now - _grabbedAt < invincibilityTimeAfterGrab)) return;
        InvokeItemAction(ItemComponent.ActivationEventType.OnTakeDamage);
        if (!isBreakable) return;
        health -= damage;
        if (health > 0) return;
        _isBroken = true;
        BreakItem();
    }

    public void SetIsBreakable(bool value) => isBreakable = _initialBreakableValue = value;

    public virtual void BreakItem()
    {
        if (isBreakable) InvokeItemAction(ItemComponent.ActivationEventType.OnBreak);
        grabbableEntity.OrNull()?.GetCurrentEntityGrabber().OrNull()?.EndGrab();
    }

    public void DestroyItem()
    {
        BreakItem();
        if (GameGlobeData.multiPlayerRole != MultiPlayerRole.client) Object.Destroy();
    }

    public void SnapTurnItem()
    {
        _snapTurnRoutine?.Stop();
        _snapTurnRoutine = Run(TurnUnbroken());
    }

    private IEnumerator<Wait> TurnUnbroken()
    {
        (isBreakable, _isSnapTurning) = (false, true);
        yield return Wait.Seconds(snapTurnTime);
        (_isSnapTurning, isBreakable) = (false, _initialBreakableValue);
    }
}
