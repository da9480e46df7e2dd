namespace LastOrders;

/// <summary>Sprays for as long as its button is held, from a particle system that is in its place all the time. The wind takes light things along.</summary>
public sealed class ParticleEmitterObject : objectController
{
    private const float RestCheck = 0.1f, Pressed = -0.18f;   // seconds; radians of its lever
    private const float Puff = 0.15f; // seconds that also the shortest press gives

    /// <summary>Without one it gets its <see cref="objectController.jetParticles"/>.</summary>
    public ParticleSystem? particles;

    /// <summary>How far the wind reaches, and the units/s² that it gives; it pushes back as well.</summary>
    public float reach = 8, wind;

    /// <summary>In every step in which something comes out.</summary>
    public event Action? sprayDelegate;

    private readonly List<Collider> found = [];
    private Routine? stopParticlesRoutine;
    private bool isBlowing;
    private int presses;

    public override float Left { get => 1 - currentJetDur / jetDuration; set => currentJetDur = jetDuration * (1 - value); }

    private SceneObject Muzzle => Object.Below("marker.muzzle") ?? Object;

    protected override void OnAwake()
    {
        (shouldJetDrinkParticles, playJetOnGrab) = (true, true);
        particles ??= jetParticles?.Make(Muzzle).Get<ParticleSystem>();
        if (particles is null) return;
        particles.Object.SetActive(false);
        jetParticleSystem = particles;
        jetRateOverTime = particles.rate;
    }

    protected override void createJetParticles() { }

    public override IEnumerator<Wait> startPlayJetParticles(float startDelay)
    {
        if (particles is null || currentJetDur >= jetDuration) yield break;
        stopParticlesRoutine?.Stop();
        presses++;
        Press(Pressed);
        yield return Wait.Seconds(startDelay);
        if (!isGrabbed) yield break;
        ActivateParticles();
        PlayJetSoundClip();
        DiscoveryManager.DiscoveryFound(DiscoveryID.Gustz, whose: PlayerBip.WhoMoved(Object));
    }

    public override IEnumerator<Wait> stopPlayJetParticles(float stopDelay, bool _delete)
    {
        if (particles is null) yield break;
        int press = presses;
        Press(0);
        yield return Wait.Seconds(currentJetDur < jetDuration ? jetParticlesAudioDelay + Puff : 0);
        if (press != presses) yield break; // it is pressed again
        isBlowing = false;
        StopJetSound();
        StopParticles();
    }

    public void ActivateParticles()
    {
        isBlowing = true;
        particles!.Object.SetActive(true);
        particles.Play();
    }

    /// <summary>Nothing more comes out; what is in the air already stays there.</summary>
    public void StopParticles()
    {
        particles!.Stop();
        stopParticlesRoutine?.Stop();
        stopParticlesRoutine = Run(RestWhenGone());
    }

    protected override void OnStep()
    {
        if (!isBlowing) return;
        sprayDelegate?.Invoke();
        if (!particles!.IsPlaying) BurnOn();
        if (wind <= 0) return;
        var muzzle = Muzzle;
        rb.OrNull()?.AddForceAt(muzzle.Forward * (-wind / 2), muzzle.Position);
        Physics.OverlapSphere(muzzle.Position + muzzle.Forward * (reach / 2), reach / 3, found, Layers.Mask(Layers.PropsLayer));
        foreach (var thing in found)
            if (thing.Body is { IsKinematic: false } body && body != rb) body.AddAcceleration(muzzle.Forward * (wind / MathF.Max(1, body.Mass)));
    }

    /// <summary>A flame before the nozzle uses up the can, too.</summary>
    private void BurnOn()
    {
        currentJetDur += World.StepSeconds;
        if (currentJetDur >= jetDuration) Run(stopPlayJetParticles(0, false));
    }

    private IEnumerator<Wait> RestWhenGone()
    {
        while (particles!.Particles.Length > 0) yield return Wait.Seconds(RestCheck);
        particles.Object.SetActive(false);
        stopParticlesRoutine = null;
    }

    private void Press(float angle)
    {
        if (Object.Below("part.lever") is { } lever) lever.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, angle);
    }
}
