namespace LastOrders;

/// <summary>A thing that is part of the building until something strikes it: then it falls, and hurts whoever is below.</summary>
public sealed class GivesWay : objectController
{
    /// <summary>m/s above which a strike loosens it.</summary>
    public float looseAt = 4;

    /// <summary>m/s with which it leaves its place, along its forward axis.</summary>
    public float leans = 2;

    public bool isLoose { get; private set; }

    private const float Clear = 3; // units that it falls before it breaks or hurts, or its old place would count
    private float stood;

    public void Fall()
    {
        isLoose = true;
        var body = Get<RigidBody>()!;
        body.IsKinematic = false;
        body.RollingResistance = 0; // it topples over its foot, slowly at first
        body.Velocity = Object.Forward * leans;
        body.AngularVelocity = Vector3.Cross(Vector3.UnitY, Object.Forward) * leans * 0.6f;
        SetEnableFullUpdate();
        isFallHit = enableHit = true;
        stood = Object.Position.Y;
    }

    protected override void Init()
    {
        base.Init();
        Get<RigidBody>()!.IsKinematic = true;
        breakable = false;
    }

    protected override void OnStep()
    {
        if (isLoose && Object.Position.Y < stood - Clear) breakable = true;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (breakable) base.OnContactBegin(contact);
        else if (!isLoose && Time.SinceSceneLoad > 2 && contact.OtherBody is not null && contact.RelativeVelocity.Length() > looseAt) Fall();
    }

    /// <summary>Nobody threw it, and it hurts all the same.</summary>
    protected override bool CanHurtCollidedCharacter(EnemyBip enemy) => !enemy.isFallDown;
}
