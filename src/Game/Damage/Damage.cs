namespace LastOrders;

public enum Element { None, Fire, Electric, Water, Plant }
public enum BodyPartType { Body, Head, Arm, Leg, Hip }

/// <summary>
/// One hit on its way from what strikes to what is struck. Everybody on the road holds the same record and may change it:
/// whoever listens for the result sees it as the receiver left it.
/// </summary>
public sealed class Damage
{
    public enum DamageType { Hit, Force, Fire, Explosion }
    public enum DamageResult { Failure, Success }

    [Flags]
    public enum SourceType { Everything = -1, None = 0, Item = 1, Enemy = 2, Player = 4, Environment = 8 }

    /// <summary>The struck body multiplies the force by it.</summary>
    public float mass = 1;

    /// <summary>N·s, in the world.</summary>
    public Vector3 force;

    public Vector3 position;

    /// <summary>Of an explosion, with the lift of its push.</summary>
    public float radius, upwardsModifier;

    public int damageValue;
    public Element damageElement;
    public DamageType damageType;

    /// <summary>How fast the striking point was when it touched.</summary>
    public Vector3 impactVelocity;

    public SourceType dealerSourceType = SourceType.Item;
    public SourceType receiverSourceType;

    /// <summary>The player whose hand it was, or held what struck.</summary>
    public PlayerBip? by;

    /// <summary>No player has ever had what struck in his hand: it fell, or swung there.</summary>
    public bool isAccident;

    /// <inheritdoc cref="Blow.BowlsOver"/>
    public bool bowlsOver;

    public Damage(Vector3 newForce, int newValue, DamageType newDamageType, SourceType newDealerSourceType,
        SourceType newReceiverSourceType, Vector3 newPosition, Element newDamageElement, Vector3 newImpactVelocity)
    {
        force = newForce;
        damageValue = newValue;
        damageType = newDamageType;
        dealerSourceType = newDealerSourceType;
        receiverSourceType = newReceiverSourceType;
        position = newPosition;
        damageElement = newDamageElement;
        impactVelocity = newImpactVelocity;
    }

    /// <summary>A fresh hit by a configured record: how fast that one struck, and where, is not taken over.</summary>
    public Damage(Damage damage)
    {
        mass = damage.mass;
        damageValue = damage.damageValue;
        force = damage.force;
        damageType = damage.damageType;
        dealerSourceType = damage.dealerSourceType;
        receiverSourceType = damage.receiverSourceType;
        position = damage.position;
        radius = damage.radius;
        damageElement = damage.damageElement;
        upwardsModifier = damage.upwardsModifier;
    }
}
