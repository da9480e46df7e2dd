namespace LastOrders;

/// <summary>A splash that waits on a thing for its end, and then stays behind until it is over.</summary>
public sealed class ParticleSystemAutoDestroy : Component
{
    private bool isPlayed;

    /// <param name="share">Of its usual number of particles.</param>
    public void Burst(float share)
    {
        if (isPlayed || Get<ParticleSystem>() is not { } effect) return;
        isPlayed = true;
        Object.SetParent(null);
        effect.burst = (int)(effect.burst * share);
        effect.Play();
        Object.Add(new AutoDeleteParticleEmitter());
    }
}
