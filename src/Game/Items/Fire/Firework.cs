namespace LastOrders;

public enum FireworksType { Firecracker, Rocket, RomanCandle }

public enum FireworksState { initial, burning, shooting, explode }

/// <summary>
/// Lit by fire, it acts by its kind: a cracker goes off, a rocket flies and goes off, a candle shoots balls that go off where they end.
/// In company its owner keeps the time and tells the others.
/// </summary>
public sealed class Firework : Component, IFlammable
{
    private const float CrackerFuse = 3, RocketFuse = 2, RocketFlight = 1, CandleFuse = 2;   // seconds
    private const float Thrust = 200;   // units/s²
    private const int Balls = 10;

    public FireworksType type;

    /// <summary>At the fuse; and a rocket's flame, or what a candle shoots.</summary>
    public ParticleSystem? burnParticles, shootParticles;

    public AudioClip? burnClip, shootClip, explodClip;

    /// <summary>A ball's end, with an <see cref="ExploderRange"/>.</summary>
    public Template? explodeRangePrefeb;

    /// <summary>How that looks.</summary>
    public Template? explosion;

    private objectController controller = null!;
    private AudioSource audioSource = null!;
    private EntityGrabber? lighter;
    private int shootNumber;

    public FireworksState state { get; private set; }

    private ConduitEntity? Entity => Object.GetAbove<ConduitEntity>();
    private bool IsMine => Entity is null or { IsOwner: true };

    protected override void OnStart()
    {
        controller = Get<objectController>()!;
        audioSource = Object.Add(new AudioSource { SpatialBlend = 1, MinDistance = 5 });
    }

    public void Ignite(EntityGrabber? by)
    {
        lighter ??= by;
        StartBurn();
    }

    /// <summary>Once.</summary>
    public void StartBurn()
    {
        if (state != FireworksState.initial) return;
        state = FireworksState.burning;
        controller.SetEnableFullUpdate();
        burnParticles?.Play();
        PlaySound(burnClip, loop: true);
        WeaponDeeds.sendStartFireworkBurn(this);
        if (!IsMine) return;
        Run(type switch
        {
            FireworksType.Firecracker => startExplode(CrackerFuse),
            FireworksType.Rocket => startShoot(RocketFuse),
            _ => startShootCandle(CandleFuse),
        });
    }

    /// <summary>The fuse has burnt down: fire comes out.</summary>
    public void Shoot()
    {
        state = FireworksState.shooting;
        burnParticles?.Stop();
        audioSource.Stop();
        shootParticles?.Play();
        if (type != FireworksType.Rocket) return;
        PlaySound(shootClip, loop: false);
        if (controller.entityGrabber.OrNull() is { } hand && controller.isGrabbed) hand.OpenHand(ForceDropObject.force, true);
    }

    private IEnumerator<Wait> startExplode(float delay)
    {
        yield return Wait.Seconds(delay);
        GoOff();
    }

    private IEnumerator<Wait> startShoot(float delay)
    {
        yield return Wait.Seconds(delay);
        WeaponDeeds.sendStartFireworkShoot(this);
        Shoot();
        yield return Wait.Seconds(RocketFlight);
        GoOff();
    }

    private IEnumerator<Wait> startShootCandle(float delay)
    {
        yield return Wait.Seconds(delay);
        WeaponDeeds.sendStartCandleShoot(this);
        Shoot();
    }

    private void GoOff()
    {
        state = FireworksState.explode;
        burnParticles?.Stop();
        shootParticles?.Stop();
        audioSource.Stop();
        if (Object.GetBelow<ExploderRange>() is { } blast) blast.EntityGrabber ??= lighter;
        controller.ExplodeActivate(null);
    }

    protected override void OnStep()
    {
        if (state == FireworksState.shooting && type == FireworksType.Rocket) controller.interfaceRigidBody?.AddAcceleration(Object.Forward * Thrust);
    }

    /// <summary>A ball that is born sounds, one that ends goes off.</summary>
    protected override void OnLateFrame()
    {
        if (state != FireworksState.shooting || type != FireworksType.RomanCandle || shootParticles is null) return;
        foreach (ref var ball in shootParticles.Particles)
        {
            if (ball.Age <= Time.Delta && shootNumber < Balls)
            {
                PlaySound(shootClip, loop: false);
                controller.entityGrabber.OrNull()?.Recoil(0.5f);
                if (++shootNumber == Balls) shootParticles.Stop();
            }
            if (ball.Life - ball.Age > Time.Delta && ball.Velocity.LengthSquared() > 1) continue;
            ball.Age = ball.Life;
            Burst(ball.Position);
        }
        if (shootNumber == Balls && shootParticles.Particles.Length == 0) state = FireworksState.explode;
    }

    private void Burst(Vector3 at)
    {
        SoundManager.instance.OrNull()?.playSound(explodClip, at, 1);
        explosion?.Make(at, Quaternion.Identity);
        if (explodeRangePrefeb?.Make(at, Quaternion.Identity).Get<ExploderRange>() is not { } blast) return;
        blast.EntityGrabber = controller.entityGrabber.OrNull() ?? lighter;
        blast.explode();
    }

    private void PlaySound(AudioClip? clip, bool loop)
    {
        if (clip is null) return;
        (audioSource.Clip, audioSource.Loop) = (clip, loop);
        audioSource.Play();
    }
}
