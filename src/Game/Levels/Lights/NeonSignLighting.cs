namespace LastOrders;

/// <summary>A neon sign that breathes slowly, and flickers, crackles and sparks when somebody is thrown against it.</summary>
public sealed class NeonSignLighting : Component
{
    // How low and high its glow goes, and how fast, at peace and after a knock
    public float floor = 0.03f, ceiling = 0.07f, speed = 0.04f;
    public float floorFlicker = 0.01f, ceilingFlicker = 0.1f, speedFlicker = 0.26f;

    /// <summary>Units a second above which it takes offence.</summary>
    public float minForce = 0.3f;

    public AudioSource? audioSource;
    public List<AudioClip> flickerSounds = [];

    /// <summary>Sparks, and what hums round it at peace.</summary>
    public ParticleSystem? flickerFX, lightingFX;

    /// <summary>Light that it throws on the room; follows its glow.</summary>
    public LampGroup? light;

    public bool flickering { get; private set; }

    private const float Dark = 0.02f;
    private readonly List<(Material Tube, Vector3 Full)> tubes = [];
    private RigidBody? body;

    protected override void OnStart()
    {
        audioSource?.SpatialBlend = 1;
        lightingFX?.Play();
        body = Get<RigidBody>();
        foreach (var view in Object.GetAllBelow<MeshView>())
            foreach (string name in view.Materials.Where(static m => m.Glow != default).Select(static m => m.Name).ToArray())
            {
                var own = view.OwnMaterial(name);
                tubes.Add((own, own.Glow));
            }
    }

    protected override void OnFrame()
    {
        float glow = flickering ? floorFlicker + Triangle(Time.Now * speedFlicker, ceilingFlicker - floorFlicker)
            : floor + Triangle(Time.Now * speed, ceiling - floor);
        if (!flickering && body is not null && body.Velocity.Length() > minForce) Flicker();
        else if (flickering && lightingFX is not null && lightingFX.IsPlaying != glow >= Dark)
        {
            if (glow < Dark) lightingFX.Stop();
            else lightingFX.Play();
        }
        float strength = Shown(glow) / Shown(ceiling); // 1 is as it was built
        foreach (var (tube, full) in tubes) tube.Glow = full * strength;
        light?.Level = strength;
    }

    /// <summary>A knock while it flickers changes nothing.</summary>
    public void Flicker()
    {
        if (flickering || flickerSounds.Count == 0) return;
        flickering = true;
        flickerFX?.Play();
        lightingFX?.Stop();
        var crackle = Takes.Another(flickerSounds);
        SoundManager.instance.OrNull()?.playSound(crackle, Object.Position, 1);
        Run(PlayFlickerSound(crackle.Seconds));
    }

    private IEnumerator<Wait> PlayFlickerSound(float delay)
    {
        yield return Wait.Seconds(delay);
        lightingFX?.Play();
        flickering = false;
    }

    /// <summary>Up to the limit and back again.</summary>
    private static float Triangle(float t, float limit) => limit <= 0 ? 0 : limit - MathF.Abs(t % (2 * limit) - limit);

    private static float Shown(float linear) => linear <= 0.0031308f ? linear * 12.92f : 1.055f * MathF.Pow(linear, 1 / 2.4f) - 0.055f;
}

/// <summary>A fluorescent tube that somebody should have changed: it burns for a while, stutters, and thinks about it.</summary>
public sealed class TiredTube : Component
{
    public required LampGroup lamps;

    protected override void OnStart() => Run(Flicker());

    private IEnumerator<Wait> Flicker()
    {
        while (true)
        {
            for (int i = Whim.Range(3, 9); i > 0; i--)
            {
                lamps.Level = Whim.Range(0.05f, 0.35f);
                yield return Wait.Seconds(Whim.Range(0.03f, 0.12f));
                lamps.Level = Whim.Range(0.7f, 1.1f);
                yield return Wait.Seconds(Whim.Range(0.03f, 0.2f));
            }
            lamps.Level = 1;
            yield return Wait.Seconds(Whim.Range(1.5f, 7f));
        }
    }
}
