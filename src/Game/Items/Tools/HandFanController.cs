namespace LastOrders;

/// <summary>The faster it is waved, the harder it blows. Stands beside the particles that push, which show nothing.</summary>
public sealed class HandFanController : Component
{
    /// <summary>The fan's.</summary>
    public RigidBody? rb;

    /// <summary>What is seen of the wind.</summary>
    public ParticleSystem? windParticleSystem;

    /// <summary>N·s, 0 to 255, and the units a second at which both are reached.</summary>
    public float maxCollisionForce = 3, windParticlesAlfa = 120, maxFanVelocity = 8;

    private const float Lightest = 0.2f; // share of a full gust that a person feels
    private Routine? _updateRoutine;
    private float gust;

    protected override void OnStart()
    {
        if (Object.GetAbove<objectController>() is not { } fan) return;
        fan.OnGrab += StartUpdateRoutine;
        fan.OnDrop += StopUpdateRoutine;
    }

    public void StartUpdateRoutine()
    {
        if (_updateRoutine is not null) return;
        Get<ParticleSystem>()?.Play();
        windParticleSystem?.Play();
        _updateRoutine = Run(Blowing());
    }

    public void StopUpdateRoutine()
    {
        _updateRoutine?.Stop();
        _updateRoutine = null;
        Get<ParticleSystem>()?.Stop();
        windParticleSystem?.Stop();
    }

    /// <summary>Faster than its full speed it blows harder still.</summary>
    public float ScaleToRigidbodyMagnitude(float value) => (rb?.Velocity.Length() ?? 0) * value / maxFanVelocity;

    private IEnumerator<Wait> Blowing()
    {
        while (true)
        {
            gust = ScaleToRigidbodyMagnitude(maxCollisionForce);
            if (windParticleSystem is { } wind) wind.startColour = wind.startColour with { W = ScaleToRigidbodyMagnitude(windParticlesAlfa) / 256 };
            yield return Wait.Step;
        }
    }

    protected override void OnParticleHit(SceneObject other)
    {
        var push = Object.Forward * gust;
        if (other.GetAbove<CWRigidBody>() is { ownerBipedal: Bipedal somebody and not PlayerBip } part)
        {
            if (gust < maxCollisionForce * Lightest) return;
            somebody.Push(part, push, part.Object.Position);
            if (part.partType == BodyPartType.Head && !somebody.isNetworked) somebody.removeHat(push);
        }
        else if (other.GetAbove<RigidBody>() is { IsKinematic: false } thing) thing.AddImpulse(push);
    }
}
