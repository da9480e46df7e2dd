namespace LastOrders.Engine;

public enum ParticleShape { Soft, Spark, Smoke, Star, Drop, Ring, Shard }

/// <summary>Many small pictures that fly, fade and fall: sparks, smoke, splashes, broken glass.</summary>
public sealed partial class ParticleSystem : Component
{
    public ParticleShape shape = ParticleShape.Soft;

    /// <summary>Particles a second while it plays.</summary>
    public float rate = 20;

    /// <summary>Emitted at once when it starts, and again with every loop.</summary>
    public int burst;

    public bool loop = true;
    public float duration = 1;
    public bool playOnStart = true;
    public int most = 400;

    /// <summary>Seconds, from and to; so are speed and size.</summary>
    public (float Low, float High) life = (0.5f, 1), speed = (1, 2), size = (0.1f, 0.2f);

    /// <summary>Size at the end of a life, as a share of the size at its start.</summary>
    public float growth = 1;

    /// <summary>Half the angle of the cone around the object's forward axis, in degrees. 180 flies everywhere.</summary>
    public float spread = 25;

    /// <summary>They begin anywhere in a ball of this size.</summary>
    public float radius;

    public Vector4 startColour = Vector4.One, endColour = new(1, 1, 1, 0);

    /// <summary>Share of the world's gravity; below 0 they rise.</summary>
    public float gravity;

    /// <summary>Share of the speed lost in a second.</summary>
    public float drag;

    /// <summary>Drawn out along the flight, in seconds of it.</summary>
    public float stretch;

    /// <summary>Adds light instead of covering.</summary>
    public bool glows;

    /// <summary>Stops at colliders and tells both sides.</summary>
    public bool collides;

    public uint collidesWith = Physics.AllLayers;
    public float bounce = 0.3f;
    public bool diesOnHit;

    public bool IsPlaying { get; private set; }

    /// <summary>Living particles; their places and speeds may be changed.</summary>
    public Span<Particle> Particles => particles.AsSpan(0, count);
}

public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float Life;
    public float Size;
    public float Turn;
    internal float Spin;
}
