namespace LastOrders;

/// <summary>One thing that a fighter does. Whether it has him is decided by the list in <see cref="Doings"/>; what it has to remember is its own affair.</summary>
public abstract class Doing(EnemyBip whose)
{
    protected readonly EnemyBip whose = whose;

    protected static GameManager Night => GameManager.instance!;

    /// <summary>He is at it, or it is what he would do now. Asked in each frame: a blow, a fall or a walk ends whatever he was at.</summary>
    public abstract bool Has(PlayerBip target);

    public virtual void Begin(PlayerBip target) { }

    /// <returns>False when it is over: what follows in the list begins in the same frame.</returns>
    public abstract bool Update(PlayerBip target);

    /// <summary>It is over, or something else has come between.</summary>
    public virtual void End() { }
}
