namespace LastOrders;

/// <summary>What flies out of a glass, or a stomach, lands somewhere and stays: a stain for every few drops, where they fall.</summary>
public sealed class Stains : Component
{
    private const float LongestFall = 1.2f, Piece = 0.1f; // seconds; a drop's way is looked at in pieces

    public DecalShape shape = DecalShape.Splat;
    public Vector4 colour = new(0.03f, 0.014f, 0.004f, 0.6f);
    public (float Low, float High) size = (0.7f, 1.6f);

    /// <summary>Seconds between two, while it flows.</summary>
    public float every = 0.3f;

    public float lasts = 400;

    private float wait;

    protected override void OnFrame()
    {
        if (Get<ParticleSystem>() is not { } flow || flow.Particles.Length == 0)
        {
            wait = 0;
            return;
        }
        wait -= Time.Delta;
        if (wait > 0) return;
        wait = every;
        var drop = flow.Particles[Whim.Range(0, flow.Particles.Length)];
        Land(drop.Position, drop.Velocity, Physics.Gravity * flow.gravity);
    }

    private void Land(Vector3 from, Vector3 velocity, float gravity)
    {
        for (float time = 0; time < LongestFall; time += Piece)
        {
            velocity.Y -= gravity * Piece;
            var way = velocity * Piece;
            if (Physics.Ray(from, way, way.Length(), out var wall, Layers.Mask(Layers.Scene)))
            {
                Decals.Add(shape, wall.Point, wall.Normal, Whim.Range(size.Low, size.High), colour, lasts);
                return;
            }
            from += way;
        }
    }
}
