namespace LastOrders.Engine;

/// <summary>Finds the floor of the place for the particle system beside it, so that what it emits comes to lie there.</summary>
public sealed class ParticlePlaneSetter : Component
{
    public string planeName = "ground";

    protected override void OnStart()
    {
        if (Get<ParticleSystem>() is not { } particles || Scenes.Find(planeName) is not { } floor) return;
        float height = floor.Get<Collider>()?.Bounds.Max.Y ?? floor.Position.Y;
        particles.plane = Object.Root.Add(new SceneObject("plane"));
        particles.plane.Position = new(0, height, 0);
    }
}
