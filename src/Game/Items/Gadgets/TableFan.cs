namespace LastOrders;

/// <summary>Stands on a counter and blows, from one press on its button to the next: what is light flies, and hats leave heads.</summary>
public sealed class TableFan : objectController
{
    private const float Heaviest = 0.35f, Pulls = 4, Lifts = 7; // kg, units/s² for each unit a second of air, units/s²
    private const float Plucks = 0.3f; // seconds between two looks for hats

    private readonly List<Collider> before = [];
    private AudioSource? motor;
    private AirStream? air;
    private float nextHat;

    protected override void OnAwake()
    {
        (jetParticleSystem, motor, air) = (Object.GetBelow<ParticleSystem>(), Object.GetBelow<AudioSource>(), Object.GetBelow<AirStream>());
        if (air is not null) air.Enabled = false;
        if (Object.GetBelow<SharedButton>() is { } button) button.Pressed += Switch;
    }

    private void Switch()
    {
        if (jetParticleSystem.OrNull() is not { } dust || air is null) return;
        air.Enabled = !air.Enabled;
        if (air.Enabled) dust.Play();
        else dust.Stop();
        if (air.Enabled) motor?.Play();
        else motor?.Stop();
    }

    protected override void OnStep()
    {
        if (air is not { Enabled: true }) return;
        Physics.OverlapSphere(air.Object.Position + air.Object.Forward * (air.reach / 2), air.reach / 2, before, Layers.Mask(Layers.PropsLayer, Layers.Debris));
        foreach (var thing in before)
        {
            if (thing.Body is not { IsKinematic: false, Mass: <= Heaviest } body || air.Here(body.Object.Position) is var wind && wind == default) continue;
            body.Wake();
            body.AddAcceleration(wind * Pulls + Vector3.UnitY * Lifts);
        }
        if (Time.Now < nextHat) return;
        nextHat = Time.Now + Plucks;
        foreach (var somebody in Bipedal.Known)
            if (somebody is { isNetworked: false, hatPoint: { } crown } and not PlayerBip && air.Here(crown.Position) is var gust && gust != default)
                somebody.removeHat(gust * 0.2f);
    }
}

#pragma warning disable CS8981 // others know it by this word
/// <summary>Blades that get going while their thing blows, and then run down.</summary>
public sealed class fan : Component
#pragma warning restore CS8981
{
    /// <summary>Degrees for each of 72 pictures a second.</summary>
    public const float maxSpeed = 30;

    private const float Gains = 20, Loses = 10; // of those degrees in a second

    /// <summary>Turns about its own upright axis.</summary>
    public required SceneObject blade;

    public float bladeSpeed { get; private set; }

    private objectController? controller;

    protected override void OnStart() => controller = Get<objectController>();

    protected override void OnFrame()
    {
        if (bladeSpeed > 0)
            blade.LocalRotation = Quaternion.Normalize(blade.LocalRotation * Yaw.Turn(float.DegreesToRadians(bladeSpeed * World.FramesPerSecond * Time.Delta)));
        if (controller is { IsBlowing: true }) bladeSpeed = Math.Min(maxSpeed, bladeSpeed + Gains * Time.Delta);
        else bladeSpeed = Math.Max(0, bladeSpeed - Loses * Time.Delta);
    }
}
