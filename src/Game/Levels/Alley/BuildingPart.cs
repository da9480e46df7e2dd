namespace LastOrders;

/// <summary>A post, a board, a sign: part of a building that can fall, and hurts until it lies on the ground.</summary>
public sealed class BuildingPart : DamageEnemyOnCollide
{
    /// <summary>Where the push of the fall meets it, in its own space.</summary>
    public Vector3 position;

    public bool isTouchingGround { get; set; }

    private const float AtRest = 0.3f, Push = 10; // m/s, N·s

    private BreakableBuilding? building;

    public void SetBuilding(BreakableBuilding whole)
    {
        building = whole;
        applyEnemyDamageJustOnce = true;
        minRelativeVelocityToCauseDamage = whole.minRelativeVelocityToCauseDamage;
    }

    public void Break(float time, float mass, float timeToDisablePhysics)
    {
        var body = Get<RigidBody>()!;
        (body.IsKinematic, body.Mass) = (false, mass);
        body.AddImpulseAt(building!.forceOfFall, Object.ToWorld(position));
        body.AddAngularImpulse(building.torqueOfFall);
        if (Object.Children.Any(static child => !child.ActiveSelf)) Run(BreakFragments(time, mass));
        Run(DeactivatePhysics(timeToDisablePhysics));
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.Tag == "ground") isTouchingGround = true;
        else if (!isTouchingGround && building is { breaked: true }) base.OnContactBegin(contact);
        building?.OnPartCollisionEnter(contact);
    }

    protected override void OnContactEnd(Contact contact) => isTouchingGround &= contact.OtherObject.Tag != "ground";
    protected override void OnParticleHit(SceneObject other) => building?.OnPartParticleCollision(other);

    private IEnumerator<Wait> BreakFragments(float time, float mass)
    {
        yield return Wait.Seconds(time);
        foreach (var piece in Object.Children.Where(static child => !child.ActiveSelf).ToArray())
        {
            piece.SetParent(building!.Object);
            piece.Add(new RigidBody { Mass = mass });
            piece.SetActive(true);
        }
        Object.Destroy();
    }

    /// <summary>Rubble costs nothing once it lies still, and one can walk over it.</summary>
    private IEnumerator<Wait> DeactivatePhysics(float time)
    {
        var body = Get<RigidBody>()!;
        do
        {
            yield return Wait.Seconds(time);
            if (body.Velocity.Length() < AtRest) break;
            body.AddImpulse(-Vector3.UnitY * Push);
        }
        while (true);
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Destroy();
        body.Destroy();
    }
}
