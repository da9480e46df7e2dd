namespace LastOrders;

/// <summary>Goes with the last particle.</summary>
public sealed class AutoDeleteParticleEmitter : Component
{
    protected override void OnStart() => Run(waitForDeath());

    public IEnumerator<Wait> waitForDeath()
    {
        var effects = Object.GetAllBelow<ParticleSystem>();
        while (effects.Exists(static e => e.Exists() && (e.IsPlaying || e.Particles.Length > 0))) yield return Wait.Frame;
        Object.Destroy();
    }
}
