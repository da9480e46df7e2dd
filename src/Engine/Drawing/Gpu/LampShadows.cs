using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>
/// Shadows that people and furniture throw in the light of hanging lamps: one depth map a lamp, side by side, for those
/// nearest to the viewer. The room's light is baked, so the shader takes away the share that came from the lamp.
/// </summary>
internal sealed class LampShadows : IDisposable
{
    private const int Side = 512;
    private const float Smallest = 2; // units: bottles and glasses throw none
    private const float Angle = 125, Reach = 16; // degrees and units of the cone below a lamp

    private readonly uint frame, texture;
    private readonly Shader shader = new("surface.vert", "depth.frag");
    private readonly List<GlowCard> chosen = [];

    public unsafe LampShadows()
    {
        var gl = Gpu.Gl;
        texture = gl.GenTexture();
        Gpu.Bind(Unit.LampShadows, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)(Side * Limits.Shadows), Side, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public int Count => chosen.Count;

    /// <summary>Takes the hanging lamps nearest to what the viewer looks at.</summary>
    public void Choose(List<GlowCard> lamps, Vector3 eye, Vector3 forward)
    {
        Nearest.Choose(lamps, eye + forward * 7, chosen, Limits.Shadows, static lamp => lamp.throwsShadows && lamp.strength > 0);
    }

    public Vector3 PlaceOf(int lamp) => chosen[lamp].Object.Position;

    public Matrix4x4 ToClip(int lamp) =>
        Projection.Look(PlaceOf(lamp), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2)) * Projection.Perspective(Angle, 1, 0.5f, Reach);

    /// <param name="frames">Where each lamp's constants begin.</param>
    public void Draw(Scenery scenery, ConstantStream constants, ReadOnlySpan<int> frames, int frameSize)
    {
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        gl.Disable(EnableCap.CullFace);
        shader.Use();
        for (int lamp = 0; lamp < Count; lamp++)
        {
            gl.Viewport(lamp * Side, 0, Side, Side);
            constants.Bind(0, frames[lamp], frameSize);
            foreach (var batch in scenery.Batches)
            {
                if (batch.Mesh.Mesh.Bounds.Size.Length() < Smallest) continue;
                scenery.Bind(batch, constants);
                batch.Mesh.Draw(0, batch.Mesh.Mesh.Indices.Length, batch.Instances.Count);
            }
        }
        gl.Enable(EnableCap.CullFace);
    }

    public void Bind() => Gpu.Bind(Unit.LampShadows, TextureTarget.Texture2D, texture);

    public void Dispose()
    {
        Gpu.Gl.DeleteFramebuffer(frame);
        Gpu.Gl.DeleteTexture(texture);
        shader.Dispose();
    }
}

/// <summary>
/// People as the shadow map sees them: an egg for each larger bone, as big as the skin around it. All people in sight make
/// one draw, where their real meshes would cost more than the rest of the picture.
/// </summary>
internal sealed class BodyShadows
{
    public static readonly Mesh Egg = Shapes.Turned(new Material("shadow"), 6, (-1, 0), (-0.65f, 0.85f), (0.65f, 0.85f), (1, 0));

    private readonly ConditionalWeakTable<Skin, (int Joint, Matrix4x4 Egg)[]> known = [];

    /// <param name="isFar">Trunk, head and legs are enough.</param>
    public void Add(World world, SkinView view, bool isFar, List<Instance> eggs)
    {
        const int Few = 8;
        var all = known.GetValue(view.Skin, static skin => Measure(skin)).AsSpan();
        foreach (var (joint, egg) in isFar && all.Length > Few ? all[..Few] : all) eggs.Add(new Instance(egg * view.Bones[joint].DrawnMatrix(world), default));
    }

    /// <summary>An egg fills the box around all corners that follow a joint most. The largest come first.</summary>
    private static (int, Matrix4x4)[] Measure(Skin skin)
    {
        var boxes = new Bounds?[skin.Joints.Count];
        foreach (ref readonly var vertex in skin.Mesh.Vertices.AsSpan())
        {
            int joint = 0;
            for (int i = 1; i < 4; i++)
                if ((vertex.Weights >> i * 8 & 255) > (vertex.Weights >> joint * 8 & 255)) joint = i;
            joint = (int)(vertex.Joints >> joint * 8 & 255);
            var local = Vector3.Transform(vertex.Position, skin.Rest[joint]);
            boxes[joint] = boxes[joint]?.Including(local) ?? new Bounds(local, local);
        }
        const float Hand = 0.6f; // units: what is smaller is lost in the shadow of the rest
        return [.. boxes.Select((box, joint) => (Joint: joint, Box: box)).Where(b => b.Box is { } box && box.Size.Length() > Hand)
            .OrderByDescending(static b => b.Box!.Value.Size.Length())
            .Select(b => (b.Joint, Matrix4x4.CreateScale(b.Box!.Value.Size * 0.52f) * Matrix4x4.CreateTranslation(b.Box.Value.Center)))];
    }
}

/// <summary>Things as the shadow maps see them: soft as those are, nobody can tell a box from a stool's seat.</summary>
internal static class ThingShadows
{
    /// <summary>Units: what is smaller gets a small mesh, which <see cref="LampShadows"/> leave out.</summary>
    public const float Small = 2;

    private static readonly Material shade = new("shadow");
    public static readonly Mesh Box = Shapes.Box(new(2), shade), SmallBox = Shapes.Box(Vector3.One, shade);

    /// <returns>Whether it is round, and what makes it of a box or an egg that reaches from -1 to 1; nothing for triangles.</returns>
    public static (bool IsRound, Matrix4x4 Shape)? ShapeOf(Collider collider) => collider switch
    {
        BoxCollider box => (false, Placed(box.Size / 2, box.Center)),
        SphereCollider ball => (true, Placed(new(ball.Radius), ball.Center)),
        CapsuleCollider rod =>
            (true, Matrix4x4.CreateScale(rod.Radius, rod.Height / 2, rod.Radius) * Matrix4x4.CreateFromQuaternion(rod.Turn)
                * Matrix4x4.CreateTranslation(rod.Center)),
        CylinderCollider disc => (true, Placed(new(disc.Radius, disc.Height / 2, disc.Radius), disc.Center)),
        ConvexCollider { Points.Count: > 0 } hull => (false, Around(hull)),
        _ => null,
    };

    private static Matrix4x4 Around(ConvexCollider hull)
    {
        var (low, high) = (hull.Points[0], hull.Points[0]);
        foreach (var point in hull.Points) (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return Placed((high - low) / 2, hull.Center + (low + high) / 2);
    }

    private static Matrix4x4 Placed(Vector3 half, Vector3 middle) => Matrix4x4.CreateScale(half) * Matrix4x4.CreateTranslation(middle);
}

/// <summary>Chooses the few that a picture has room for.</summary>
internal static class Nearest
{
    /// <summary>Fills the list with those nearest to a point, the nearest first.</summary>
    public static void Choose<T>(List<T> from, Vector3 point, List<T> chosen, int most, Predicate<T> counts) where T : Component
    {
        chosen.Clear();
        foreach (var one in from)
        {
            if (!counts(one)) continue;
            float distance = Vector3.DistanceSquared(one.Object.Position, point);
            int at = chosen.Count;
            while (at > 0 && Vector3.DistanceSquared(chosen[at - 1].Object.Position, point) > distance) at--;
            if (at == most) continue;
            if (chosen.Count == most) chosen.RemoveAt(most - 1);
            chosen.Insert(at, one);
        }
    }
}
