namespace LastOrders;

/// <summary>Launches one thing after the other while it is on: flames, chips, whatever a tool throws at people. They are credited to its holder.</summary>
public sealed class SimpleRigidbodyShooterLogic : Component
{
    /// <summary>With a <see cref="ProjectileBehavior"/>.</summary>
    public Template? prefabToShoot;

    /// <summary>N·s, also for whoever is hit.</summary>
    public float shootForce = 100;

    public float shootInterval = 1, prefabMass = 5;

    private objectController? tool;
    private float shootTimer;

    public bool continuousShooting { get; private set; }

    protected override void OnStart() => tool = Object.GetAbove<objectController>();

    public void StartShooting() => continuousShooting = true;

    /// <summary>What flies flies on.</summary>
    public void StopShooting() => continuousShooting = false;

    protected override void OnFrame()
    {
        if (!continuousShooting || Time.Now < shootTimer || prefabToShoot is null) return;
        shootTimer = Time.Now + shootInterval;
        var shot = prefabToShoot.Make(Object.Position, Object.Rotation);
        if (shot.Get<RigidBody>() is { } body) body.Mass = prefabMass;
        if (shot.Get<ProjectileBehavior>() is { } hurting)
            (hurting.parentGun, hurting.projectileForce, hurting.projectileEntityGrabber) = (Object, shootForce, tool?.entityGrabber);
        if (shot.Get<SimpleSolidCollisionHurtLogic>() is { } solid)
        {
            solid.entityGrabber = tool?.entityGrabber;
            if (tool is not null) solid.excludedObjects.Add(tool.Object);
        }
        if (tool is not null) Projectiles.Launch(shot, tool, Object.Forward * shootForce);
        else shot.Get<RigidBody>()?.AddImpulse(Object.Forward * shootForce);
    }
}
