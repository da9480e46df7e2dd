namespace LastOrders.Engine;

/// <summary>Finds the floor of the place for the particle system beside it, so that what it emits comes to lie there.</summary>
public sealed class ParticlePlaneSetter : Component
{
    public string planeName = "Ground Collider";

    protected override void OnStart()
    {
        if (Get<ParticleSystem>() is { } particles && Scenes.Find(planeName) is { } floor) particles.plane = floor.Get<Collider>();
    }
}
