namespace LastOrders;

/// <summary>Where and how two segments met.</summary>
public readonly record struct ContactPointInfo(Vector3 cp, Vector3 n, Vector3 v, Collider? collider1, Collider? collider2);

/// <summary>One segment of a physical figure.</summary>
public class CWRigidBody : Component, IDamageable
{
    public string bodyName = "";
    public Bipedal? ownerBipedal;
    public RigidBody? body;
    public List<ContactPointInfo> contactPoints = [];

    public Vector3 getLocalCoordinatesPoint(Vector3 point) => Object.ToLocal(point);

    public void ReceiveDamage(int val) { }
    public void ReceiveDamage(Vector3 force, int damage) { }
    public void ReceiveDamage(Damage damage) => ownerBipedal.OrNull()?.OnReceiveDamage(damage, this);
    public void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} takes no effects.");
}
