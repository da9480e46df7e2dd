namespace LastOrders.Engine;

/// <summary>
/// Froth on the liquid of the particle system beside it: where much of it lands hard, bubbles come up, lie there and burst one after another.
/// They are an emitter of their own, on an object below.
/// </summary>
public sealed class ParticleFoamGenerator : Component
{
    private const float JustNow = 0.12f; // seconds since it landed

    /// <summary>Bubbles a second, at most.</summary>
    public float emissionRate = 500;

    /// <summary>Units by which they come up beside the drop.</summary>
    public float randomness = 0.05f;

    /// <summary>Units a second with which a drop must still run about to froth.</summary>
    public float vorticityThreshold = 0.25f;

    /// <summary>Drops that must have landed in the same moment.</summary>
    public float densityThreshold = 2;

    private readonly List<Vector4> emitLocations = []; // with the size of the drop
    private ParticleSystem partice = null!, bubbles = null!;
    private Random random = null!;
    private float accumTime;

    protected override void OnCreated()
    {
        float lasts = Get<ParticleRenderer>()!.liquid.Foams;
        Enabled = lasts > 0;
        if (!Enabled) return;
        partice = Get<ParticleSystem>()!;
        random = new Random(World.Current.Seed);
        bubbles = new ParticleSystem
        {
            playOnStart = false, rate = 0, most = 160, life = (lasts * 0.5f, lasts * 1.4f), speed = (0, 0.1f), size = (0.03f, 0.07f), spread = 180,
            lies = lasts,
        };
        Object.Add(new SceneObject("froth", bubbles, new ParticleRenderer { liquid = Liquid.Foam }));
    }

    protected override void OnFrame()
    {
        emitLocations.Clear();
        if (partice.Particles.Length == 0) Doze();
        foreach (ref readonly var drop in partice.Particles)
            if (drop.Ground.Y > ParticleSystem.Steep && drop.Age - drop.Landed < JustNow
                && drop.Velocity.LengthSquared() > vorticityThreshold * vorticityThreshold)
                emitLocations.Add(new(drop.Position + drop.Ground * 0.02f, drop.Size));
        if (emitLocations.Count < densityThreshold) return;
        accumTime += Time.Delta;
        for (; accumTime > 1 / emissionRate; accumTime -= 1 / emissionRate)
        {
            var from = emitLocations[random.Next(emitLocations.Count)];
            var aside = new Vector3(random.NextSingle() - 0.5f, 0, random.NextSingle() - 0.5f) * (2 * randomness + from.W);
            bubbles.Lay(from.AsVector3() + aside, Vector3.UnitY);
        }
    }
}
