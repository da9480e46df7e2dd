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
        Get<ObjectNetwork>()?.LeaveAlone(); // steered, a friend's would still stand upright when it breaks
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
        else if (!isLoose && GameGlobeData.isSettled && contact.OtherBody is { } other && Strength(contact, other) > looseAt
            && Evidence.IsOursToTell(other, contact.Point))
        {
            Fall();
            if (letsThrough > 0 && other.Get<CWRigidBody>()?.ownerBipedal is Bipedal thrown and not PlayerBip)
                LetThrough(thrown, contact.RelativeVelocity.Length());
        }
    }

    /// <summary>
    /// Units a second. Whoever goes by only brushes it: of a player his fist counts, or he himself when he is thrown; of things what somebody has
    /// swung or thrown, and no chair that was pushed there.
    /// </summary>
    private static float Strength(Contact contact, RigidBody other) => other.Get<CWRigidBody>()?.ownerBipedal.OrNull() switch
    {
        PlayerBip { isFallDown: false } => contact.OtherObject.Get<HandPoint>()?.handVelocity.Length() ?? 0,
        EnemyBip { actingThroughPhysics: false, isAttacking: false, isWalkToAim: true } => 0,
        null when other.Get<objectController>() is not { enableHit: true } => 0,
        _ => contact.RelativeVelocity.Length(),
    };

    private void LetThrough(Bipedal thrown, float speed)
    {
        foreach (var own in Object.GetAllBelow<Collider>())
            foreach (var limb in thrown.cwRigidBodies) if (limb.Get<Collider>() is { } other) Physics.Ignore(own, other);
        foreach (var limb in thrown.cwRigidBodies) limb.body!.Velocity += Object.Forward * speed * letsThrough;
    }

    /// <summary>It hurts people although nobody has thrown it, except those who lie on the floor already.</summary>
    protected override bool CanHurtCollidedCharacter(Bipedal enemy) => !enemy.isFallDown;
}
