namespace LastOrders.Engine;

/// <summary>Finds all drops in sight and has them drawn as one surface. Where there are none, nothing is drawn at all.</summary>
internal sealed class ParticleFluidRenderer : IAfterSolid
{
    private const int Columns = 40, Rows = 24; // of tiles: there is work only where liquid is

    private readonly List<ParticleRenderer> particleRenderers = [];
    private readonly List<Blob> found = [], shown = [];
    private readonly List<Vector4> strips = [];
    private readonly bool[] tiles = new bool[Columns * Rows];

    /// <summary>In sight in the last picture.</summary>
    public IReadOnlyList<Blob> Shown => shown;

    /// <summary>Parts of the picture that they touch: from corner to corner, 0 to 1.</summary>
    public IReadOnlyList<Vector4> Strips => strips;

    public void addParticleRenderer(ParticleRenderer render)
    {
        if (particleRenderers.Contains(render)) return;
        particleRenderers.Add(render);
        if (particleRenderers.Count == 1) World.Current.Views.AfterSolid.Add(this);
    }

    public void removeParticleRenderer(ParticleRenderer render)
    {
        if (particleRenderers.Remove(render) && particleRenderers.Count == 0) World.Current.Views.AfterSolid.Remove(this);
    }

    public void Draw(World world, SolidScene scene)
    {
        Collect(world.FrameBlend / World.FramesPerSecond, scene.ToClip);
        if (shown.Count > 0) scene.Tool<FluidPasses>().Draw(scene, scene.Camera.Object.DrawnPose(world).Rotation, shown, strips);
    }

    /// <param name="ahead">Seconds since the last frame.</param>
    internal void Collect(float ahead, in Matrix4x4 toClip)
    {
        found.Clear();
        shown.Clear();
        strips.Clear();
        Array.Clear(tiles);
        foreach (var render in particleRenderers) render.Show(found, ahead);
        var zoom = new Vector2(new Vector3(toClip.M11, toClip.M21, toClip.M31).Length(), new Vector3(toClip.M12, toClip.M22, toClip.M32).Length());
        foreach (var blob in found)
        {
            var clip = Vector4.Transform(new Vector4(blob.Center, 1), toClip);
            if (clip.W < 0.15f) continue;
            var at = new Vector2(clip.X, clip.Y) / clip.W;
            var reach = zoom * (Math.Max(blob.Axis.Length(), blob.Radius) * FluidPasses.Rim * 1.05f / clip.W) + new Vector2(0.008f);
            if (MathF.Abs(at.X) - reach.X > 1 || MathF.Abs(at.Y) - reach.Y > 1) continue;
            shown.Add(blob);
            Mark(at, reach);
        }
        JoinTiles();
    }

    private void Mark(Vector2 at, Vector2 reach)
    {
        int first = Column(at.X - reach.X), count = Column(at.X + reach.X) - first + 1;
        for (int row = Row(at.Y - reach.Y); row <= Row(at.Y + reach.Y); row++) tiles.AsSpan(row * Columns + first, count).Fill(true);

        static int Column(float x) => Math.Clamp((int)((x + 1) / 2 * Columns), 0, Columns - 1);
        static int Row(float y) => Math.Clamp((int)((y + 1) / 2 * Rows), 0, Rows - 1);
    }

    /// <summary>Neighbours in a row become one.</summary>
    private void JoinTiles()
    {
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                int first = column;
                while (column < Columns && tiles[row * Columns + column]) column++;
                if (column > first) strips.Add(new((float)first / Columns, (float)row / Rows, (float)column / Columns, (row + 1f) / Rows));
            }
    }
}
