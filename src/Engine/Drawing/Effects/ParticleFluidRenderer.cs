namespace LastOrders.Engine;

/// <summary>
/// Finds all drops in sight and has them drawn: each kind of liquid as a surface of its own, so that ketchup stays red in a puddle of beer.
/// Where there are none, nothing is drawn at all.
/// </summary>
internal sealed class ParticleFluidRenderer : IAfterSolid
{
    private readonly List<ParticleRenderer> particleRenderers = [];
    private readonly Dictionary<Liquid, FluidSurface> surfaces = [];
    private readonly List<Blob> found = [];

    /// <summary>What was in sight in the last picture.</summary>
    public List<FluidSurface> Shown { get; } = [];

    public void addParticleRenderer(ParticleRenderer render)
    {
        if (particleRenderers.Contains(render)) return;
        particleRenderers.Add(render);
        if (particleRenderers.Count == 1) World.Current.Views.AfterSolid.Add(this);
    }

    public void removeParticleRenderer(ParticleRenderer render)
    {
        if (!particleRenderers.Remove(render) || particleRenderers.Count > 0) return;
        surfaces.Clear();
        World.Current.Views.AfterSolid.Remove(this);
    }

    public void Draw(World world, SolidScene scene)
    {
        Collect(world.FrameBlend / World.FramesPerSecond, scene.ToClip);
        foreach (var surface in Shown) scene.Tool<FluidPasses>().Draw(scene, scene.Camera.Object.DrawnPose(world).Rotation, surface.Blobs, surface.Strips);
    }

    /// <param name="ahead">Seconds since the last frame.</param>
    internal void Collect(float ahead, in Matrix4x4 toClip)
    {
        foreach (var surface in Shown) surface.Clear();
        Shown.Clear();
        var zoom = new Vector2(new Vector3(toClip.M11, toClip.M21, toClip.M31).Length(), new Vector3(toClip.M12, toClip.M22, toClip.M32).Length());
        foreach (var render in particleRenderers)
        {
            found.Clear();
            render.Show(found, ahead);
            if (found.Count == 0) continue;
            if (!surfaces.TryGetValue(render.liquid, out var surface)) surfaces[render.liquid] = surface = new FluidSurface();
            bool wasShown = surface.Blobs.Count > 0;
            foreach (ref readonly var blob in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(found)) surface.Take(in blob, in toClip, zoom);
            if (!wasShown && surface.Blobs.Count > 0) Shown.Add(surface);
        }
        foreach (var surface in Shown) surface.JoinTiles();
    }
}

/// <summary>All of one liquid that is in sight.</summary>
internal sealed class FluidSurface
{
    private const int Columns = 40, Rows = 24; // of tiles: there is work only where liquid is

    private readonly bool[] tiles = new bool[Columns * Rows];

    public List<Blob> Blobs { get; } = [];

    /// <summary>Parts of the picture that they touch: from corner to corner, 0 to 1.</summary>
    public List<Vector4> Strips { get; } = [];

    public void Clear()
    {
        Blobs.Clear();
        Strips.Clear();
        Array.Clear(tiles);
    }

    /// <summary>If the camera sees it.</summary>
    public void Take(in Blob blob, in Matrix4x4 toClip, Vector2 zoom)
    {
        var clip = Vector4.Transform(new Vector4(blob.Center, 1), toClip);
        if (clip.W < 0.15f) return;
        var at = new Vector2(clip.X, clip.Y) / clip.W;
        var reach = zoom * (Math.Max(blob.Axis.Length(), blob.Radius) * FluidPasses.Rim * 1.05f / clip.W) + new Vector2(0.008f);
        if (MathF.Abs(at.X) - reach.X > 1 || MathF.Abs(at.Y) - reach.Y > 1) return;
        Blobs.Add(blob);
        Mark(at, reach);
    }

    private void Mark(Vector2 at, Vector2 reach)
    {
        int first = Column(at.X - reach.X), count = Column(at.X + reach.X) - first + 1;
        for (int row = Row(at.Y - reach.Y); row <= Row(at.Y + reach.Y); row++) tiles.AsSpan(row * Columns + first, count).Fill(true);

        static int Column(float x) => Math.Clamp((int)((x + 1) / 2 * Columns), 0, Columns - 1);
        static int Row(float y) => Math.Clamp((int)((y + 1) / 2 * Rows), 0, Rows - 1);
    }

    /// <summary>Neighbours in a row become one.</summary>
    public void JoinTiles()
    {
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                int first = column;
                while (column < Columns && tiles[row * Columns + column]) column++;
                if (column > first) Strips.Add(new((float)first / Columns, (float)row / Rows, (float)column / Columns, (row + 1f) / Rows));
            }
    }
}

/// <summary>How a liquid looks.</summary>
/// <param name="Absorbs">Of red, green and blue in a unit of depth, as an exponent: beer takes the blue.</param>
/// <param name="Colour">Of what floats in it.</param>
/// <param name="Cloudy">How fast it hides what lies behind it, per unit: 0 is water, 70 ketchup.</param>
/// <param name="Foams">Seconds that the froth lasts which a <see cref="ParticleFoamGenerator"/> makes of it.</param>
public sealed record Liquid(Vector3 Absorbs, Vector3 Colour, float Cloudy, float Foams = 0)
{
    public static readonly Liquid Water = new(new(0.5f, 0.16f, 0.1f), new(0.8f, 0.9f, 1), 0.25f);
    public static readonly Liquid Foam = new(new(0.2f, 0.5f, 1.2f), new(1, 0.95f, 0.84f), 70);
}

/// <summary>
/// Drawn when all solid things stand and nothing transparent does yet: what bends or tints the room behind it, as liquids do.
/// Stands in <see cref="Views.AfterSolid"/> while it has something to show.
/// </summary>
internal interface IAfterSolid
{
    /// <summary>
    /// Into <see cref="SolidScene.Target"/>, which is bound, with its depth; blending is off. May change any state and draw into
    /// targets of its own in between.
    /// </summary>
    void Draw(World world, SolidScene scene);
}
