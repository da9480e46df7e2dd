namespace LastOrders;

/// <summary>Rubble: it may go from the beginning on, but only when nobody has looked for a while.</summary>
public sealed class DestroyOnInvisible : BaseCameraBehaviour
{
    public DestroyOnInvisible() => (timeToEnableDestruction, offCameraTimeLimit) = (0, 5);
}

/// <summary>Doesn't outlive the place in which it broke off.</summary>
public sealed class DestroyFragmentOnSceneLoad : Component
{
    protected override void OnEnabled() => Scenes.SceneLoaded += OnSceneLoaded;
    protected override void OnDisabled() => Scenes.SceneLoaded -= OnSceneLoaded;

    private void OnSceneLoaded(Scene scene) => Object.Destroy();
}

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

/// <summary>Fire and smoke rise, however the thing that burns is turned.</summary>
public sealed class BurnSmokeRotation : Component
{
    public Quaternion upward = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2);

    protected override void OnFrame() => Object.Rotation = upward;
}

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

/// <summary>A puddle of particles: whoever steps into it loses his footing.</summary>
public sealed class PuddleController : Component
{
    public float slipForce = 200;

    protected override void OnParticleHit(SceneObject other)
    {
        if (Conduit.IsGuest) return;
        if (other.Get<GrabbableEntity>()?.enemyBip.OrNull() is not { isFallDown: false }) return;
        if (other.Get<DamageReceiver>() is not { } receiver) return;
        receiver.TryReceiveDamage(new Damage(other.Forward * slipForce, 0, Damage.DamageType.Explosion, Damage.SourceType.Item,
            Damage.SourceType.Enemy, Object.Position, Element.Water, Vector3.Zero));
    }
}
