using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>
/// Shows what the particle system beside it emits as a liquid: one surface with all of its kind in sight, instead of single pictures.
/// A stream wants a narrow spread, equal speeds and some hundred drops a second.
/// </summary>
public sealed class ParticleRenderer : Component
{
    private const float Thinnest = 0.004f;  // units
    private const float Drying = 0.6f;      // seconds at the end of a drop's life
    private const float FilmLow = 0.004f, FilmHigh = 0.018f;

    public required Liquid liquid;

    /// <summary>Of what the particle system says.</summary>
    public float radiusScale = 1;

    private ParticleSystem actor = null!;

    protected override void OnCreated()
    {
        actor = Get<ParticleSystem>()
            ?? throw new InvalidOperationException($"{Object.Name} has no drops to show: it needs a ParticleSystem before its ParticleRenderer.");
        actor.isLiquid = true;
    }

    protected override void OnEnabled() => World.Current.Views.Fluids.addParticleRenderer(this);
    protected override void OnDisabled() => World.Current.Views.Fluids.removeParticleRenderer(this);

    /// <param name="ahead">Seconds since the last frame: drops fly on in between.</param>
    internal void Show(List<Blob> blobs, float ahead)
    {
        foreach (ref readonly var drop in actor.Particles)
            blobs.Add(drop.Ground == default ? Flying(drop, ahead) : drop.Ground.Y < ParticleSystem.Steep ? Streak(drop, ahead) : Lying(drop));
    }

    /// <summary>Drawn out along its flight; a stream gets thinner as it gets faster, but stays as golden.</summary>
    private Blob Flying(in Particle drop, float ahead)
    {
        float speed = drop.Velocity.Length(), radius = RadiusOf(drop) * Left(drop);
        if (speed < 0.1f) return Of(drop.Position, radius, Vector3.UnitY * radius);
        float thin = Math.Clamp(MathF.Sqrt(actor.speed.High / speed), 0.55f, 1);
        var axis = drop.Velocity / speed * Math.Max(radius * thin, speed * actor.stretch / 2);
        return Of(drop.Position + drop.Velocity * ahead, radius * thin, axis, rich: 1 / thin, cloudy: 1 / thin);
    }

    /// <summary>It keeps its volume, but is never thinner than can be seen, and has more colour than so thin a film would.</summary>
    private Blob Lying(in Particle drop)
    {
        float left = Left(drop), wide = actor.Spread(drop), radius = RadiusOf(drop);
        float high = Math.Max(0.3f, 1 / (wide * wide)) * left;
        return Of(drop.Position, radius * wide * (0.4f + 0.6f * left), drop.Ground * Math.Clamp(radius * high, FilmLow, FilmHigh),
            rich: 3, cloudy: liquid.Cloudy < 20 ? 0.35f : 1.5f);
    }

    /// <summary>Running down a wall.</summary>
    private Blob Streak(in Particle drop, float ahead)
    {
        float speed = drop.Velocity.Length(), tail = RadiusOf(drop) * 0.8f + speed * 0.2f;
        var down = speed > 0.01f ? drop.Velocity / speed : -Vector3.UnitY;
        return Of(drop.Position + drop.Velocity * ahead + down * (tail * 0.8f), RadiusOf(drop) * 0.6f * Left(drop), down * tail, share: 0.8f, rich: 2);
    }

    private Blob Of(Vector3 at, float radius, Vector3 axis, float share = 1, float rich = 1, float cloudy = 1)
    {
        if (axis.LengthSquared() < Thinnest * Thinnest) axis = Vector3.UnitY * Thinnest;
        return new(at, Math.Max(Thinnest, radius), axis, share, new Vector4(liquid.Absorbs * rich, 0), new(liquid.Colour, liquid.Cloudy * cloudy));
    }

    private float RadiusOf(in Particle drop) => drop.Size * radiusScale / 2;
    private static float Left(in Particle drop) => Math.Clamp((drop.Life - drop.Age) / Drying, 0, 1);
}

/// <summary>One drop as the card gets it: a ball, drawn out or flattened along an axis.</summary>
/// <param name="Axis">Its length is half the length along it.</param>
/// <param name="Share">Of the depth that such a ball would have.</param>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct Blob(Vector3 Center, float Radius, Vector3 Axis, float Share, Vector4 Absorbs, Vector4 Colour);
