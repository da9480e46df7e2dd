namespace LastOrders;

/// <summary>A thing that is part of the building until something strikes it: then it falls, and hurts whoever is below.</summary>
public sealed class GivesWay : objectController, ISetOff
{
    /// <summary>Units a second above which a strike loosens it.</summary>
    public float looseAt = 4;

    /// <summary>Units a second with which it leaves its place, along its forward axis.</summary>
    public float leans = 2;

    public bool isLoose { get; private set; }

    /// <summary>It falls, whatever made it.</summary>
    public event Action? Fell;

    event Action? ISetOff.WasSetOff
    {
        add => Fell += value;
        remove => Fell -= value;
    }

    bool ISetOff.IsSetOff => isLoose;
    void ISetOff.SetOff() => Fall();

    /// <summary>Share of his speed with which somebody who is thrown against it goes on, over it: it stops nobody.</summary>
    public float letsThrough;

    /// <summary>Units that it has to be away from its old place before it breaks or hurts, or that place would count.</summary>
    public float clear = 3;

    private Vector3 stood;

    public void Fall()
    {
        if (isLoose) return;
        isLoose = true;
        var body = Get<RigidBody>()!;
        body.IsKinematic = false;
        body.RollingResistance = 0; // it topples over its foot, slowly at first
        body.Velocity = Object.Forward * leans;
        body.AngularVelocity = Vector3.Cross(Vector3.UnitY, Object.Forward) * leans * 0.6f;
        SetEnableFullUpdate();
        isFallHit = enableHit = true;
        stood = Object.Position;
        Fell?.Invoke();
    }

    protected override void Init()
    {
        base.Init();
        Get<RigidBody>()!.IsKinematic = true;
        breakable = false;
    }

    public override void Knock()
    {
        if (breakable) base.Knock();
        else Fall();
    }

    protected override void OnStep()
    {
        if (isLoose && Vector3.Distance(Object.Position, stood) > clear) breakable = true;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (breakable) base.OnContactBegin(contact);
        else if (!isLoose && GameGlobeData.isSettled && contact.OtherBody is not null && contact.RelativeVelocity.Length() > looseAt && !IsPassedBy(contact))
        {
            Fall();
            if (letsThrough > 0 && contact.OtherBody.Get<CWRigidBody>()?.ownerBipedal is Bipedal thrown and not PlayerBip)
                LetThrough(thrown, contact.RelativeVelocity.Length());
        }
    }

    /// <summary>Somebody on his way has only brushed it with an arm.</summary>
    private static bool IsPassedBy(Contact contact) =>
        contact.OtherBody!.Get<CWRigidBody>()?.ownerBipedal is EnemyBip { actingThroughPhysics: false, isAttacking: false, isWalkToAim: true };

    private void LetThrough(Bipedal thrown, float speed)
    {
        foreach (var own in Object.GetAllBelow<Collider>())
            foreach (var limb in thrown.cwRigidBodies) if (limb.Get<Collider>() is { } other) Physics.Ignore(own, other);
        foreach (var limb in thrown.cwRigidBodies) limb.body!.Velocity += Object.Forward * speed * letsThrough;
    }

    /// <summary>It hurts people although nobody has thrown it, except those who lie on the floor already.</summary>
    protected override bool CanHurtCollidedCharacter(Bipedal enemy) => !enemy.isFallDown;
}
