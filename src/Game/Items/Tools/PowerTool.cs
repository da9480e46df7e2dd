namespace LastOrders;

/// <summary>
/// A tool with a motor. It runs while its trigger is pressed, sounds different with something between its teeth, and whoever keeps it
/// running for too long has burnt it out for good. It stands in the tool's volume: what is in there is being worked on.
/// </summary>
public abstract class PowerTool : Component, ISupply
{
    private const float Lasts = 0.25f; // seconds that a cut goes on after the last touch

    /// <summary>Seconds at a stretch.</summary>
    public float usageDuration = 30;

    public AudioClip? startAudioClip, idleAudioClip, hitAudioClip, hitPropAudioClip, stopAudioClip;
    public ParticleSystem? idleParticle, hitParticle, hitPropParticle;

    /// <summary>Launches what hurts people: nobody sees it in the dust.</summary>
    public SimpleRigidbodyShooterLogic? simpleShooterLogic;

    protected objectController thisObjectsController = null!;
    private AudioSource audioSource = null!;
    private Work work;
    private float usageTimer, idlesFrom, stopHittingTimer;
    private bool isHittingPerson;

    private enum Work { None, Idle, Person, Thing }

    public bool isOn { get; private set; }
    public bool usageExpired { get; private set; }

    /// <inheritdoc/>
    public float Left { get => usageExpired ? 0 : 1; set => usageExpired |= value <= 0; }

    public bool isHitting => isOn && Time.Now < stopHittingTimer;

    private bool IsSwitched => !usageExpired && thisObjectsController.isGrabbed
        && (!SettingsManager.instance.UseSeparateGrabGrip || thisObjectsController.IsTriggerPressed);

    protected override void OnStart()
    {
        thisObjectsController = Object.GetAbove<objectController>()!;
        audioSource = Get<AudioSource>()!;
    }

    protected override void OnFrame()
    {
        if (isOn && Time.Now > usageTimer) usageExpired = true;
        if (IsSwitched != isOn) Switch(!isOn);
        var now = !isOn ? Work.None : !isHitting ? Work.Idle : isHittingPerson ? Work.Person : Work.Thing;
        if (now != work || now == Work.Idle && idlesFrom > 0 && Time.Now > idlesFrom) Show(now);
        if (isOn) thisObjectsController.entityGrabber.OrNull()?.Recoil(isHitting ? 0.09f : 0.03f);
        Turn(Time.Delta);
    }

    /// <summary>Its moving parts, running or running down.</summary>
    protected abstract void Turn(float seconds);

    protected virtual void Switch(bool on)
    {
        isOn = on;
        if (on)
        {
            usageTimer = Time.Now + usageDuration;
            idlesFrom = Time.Now + (startAudioClip?.Seconds ?? 0);
            Play(startAudioClip, loop: false);
            simpleShooterLogic?.StartShooting();
            return;
        }
        simpleShooterLogic?.StopShooting();
        Play(stopAudioClip, loop: false);
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!isOn || other.Object.GetAbove<objectController>() == thisObjectsController) return;
        bool isPerson = other.Object.Layer is Layers.EnemyRole or Layers.Character;
        if (!isPerson && (other.Object.Layer != Layers.PropsLayer || other.Object.GetAbove<ProjectileBehavior>() is not null)) return;
        isHittingPerson = isPerson || isHittingPerson && isHitting;
        stopHittingTimer = Time.Now + Lasts;
    }

    /// <summary>The start isn't cut short by the sound of idling.</summary>
    private void Show(Work now)
    {
        work = now;
        foreach (var (dust, of) in (ReadOnlySpan<(ParticleSystem?, Work)>)[(idleParticle, Work.Idle), (hitParticle, Work.Person),
            (hitPropParticle, Work.Thing)])
            if (of == now) dust?.Play();
            else dust?.Stop();
        if (now == Work.None || now == Work.Idle && Time.Now < idlesFrom) return;
        idlesFrom = 0;
        Play(now switch { Work.Person => hitAudioClip, Work.Thing => hitPropAudioClip, _ => idleAudioClip }, loop: true);
    }

    private void Play(AudioClip? clip, bool loop)
    {
        audioSource.Stop();
        (audioSource.Clip, audioSource.Loop) = (clip, loop);
        if (clip is not null) audioSource.Play();
    }
}

/// <summary>Its blades run to and fro, and whatever can break breaks between them.</summary>
public sealed class HedgeTrimmerLogic : PowerTool
{
    private const float Way = 0.042f, Runs = 26; // units; a second

    public SceneObject? blade;

    /// <summary>Armed while it runs.</summary>
    public BreakThingsOnCollision? bt;

    private Vector3 home;

    protected override void OnStart()
    {
        base.OnStart();
        home = blade?.LocalPosition ?? default;
        if (bt is not null) bt.ExplodeOnCollide = false;
    }

    protected override void Switch(bool on)
    {
        base.Switch(on);
        if (bt is not null) bt.ExplodeOnCollide = on;
    }

    protected override void Turn(float seconds)
    {
        if (isOn && blade.Exists()) blade.LocalPosition = home + Vector3.UnitZ * (Way * MathF.Sin(Time.Now * Runs * MathF.Tau));
    }
}

/// <summary>For rough characters.</summary>
public sealed class BeltSanderLogic : PowerTool
{
    private const float Fastest = 30; // radians a second

    public SceneObject[] rollers = [];
    private float speed;

    protected override void Turn(float seconds)
    {
        speed += ((isOn ? Fastest : 0) - speed) * Math.Min(1, 4 * seconds);
        foreach (var roller in rollers) roller.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitX, speed * seconds);
    }
}
