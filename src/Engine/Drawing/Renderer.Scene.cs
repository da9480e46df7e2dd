using Silk.NET.OpenGL;

namespace LastOrders.Engine;

public sealed partial class Renderer
{
    private void DrawScene(World world, Camera camera, Target target)
    {
        var gl = Gpu.Gl;
        var (eye, turn) = camera.Object.DrawnPose(world);
        light.Show(world.Views.Light);

        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.FrontFace(FrontFaceDirection.Ccw);
        gl.CullFace(TriangleFace.Back);
        DrawShadows(world, eye, Vector3.Transform(Vector3.UnitZ, turn));

        var toClip = Projection.Look(eye, turn) * Projection.Perspective(camera.fieldOfView, camera.Aspect, camera.near, camera.far);
        constants.Clear();
        int frame = Write(Describe(world, eye, toClip));
        scenery.Collect(world, eye, new Frustum(toClip), shadows: false, constants);
        constants.Send();
        BindFrame(frame);
        light.Bind();
        ground.Bind();
        lampShadows?.Bind();

        target.Begin();
        var fog = Fog(world.Views.Light);
        gl.ClearColor(fog.X, fog.Y, fog.Z, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        DrawSolid();
        DrawClear(world, eye, turn);
    }

    private unsafe void DrawShadows(World world, Vector3 eye, Vector3 forward)
    {
        ground.Place(eye, forward);
        lampShadows?.Choose(world.Views.Glows, eye, forward);
        constants.Clear();
        int below = Write(new FrameConstants { ToClip = ground.ToClip });
        Span<int> lamps = stackalloc int[lampShadows?.Count ?? 0];
        for (int i = 0; i < lamps.Length; i++) lamps[i] = Write(new FrameConstants { ToClip = lampShadows!.ToClip(i) });
        scenery.Collect(world, eye, new Frustum(ground.ToClip), shadows: true, constants);
        constants.Send();

        BindFrame(below);
        ground.Draw(scenery, constants);
        lampShadows?.Draw(scenery, constants, lamps, sizeof(FrameConstants));
    }

    private void DrawSolid()
    {
        pictures.Bind(0);
        person.Use();
        foreach (var batch in scenery.Batches)
            if (batch.Bones >= 0) Draw(batch, isGlass: false);
        thing.Use();
        foreach (var batch in scenery.Batches)
            if (batch.Bones < 0 && !batch.Mesh.Mesh.HasBakedLight) Draw(batch, isGlass: false);
        DrawRooms();
    }

    /// <summary>Whatever lets something through: glass, then effects from back to front.</summary>
    private void DrawClear(World world, Vector3 eye, Quaternion turn)
    {
        var gl = Gpu.Gl;
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        pictures.Bind(0);
        glass.Use();
        foreach (var batch in scenery.Batches)
            if (batch.Bones < 0) Draw(batch, isGlass: true);

        gl.Disable(EnableCap.CullFace);
        effects.Paint(world, eye, turn, light.Probes);
        sprite.Use();
        Gpu.Bind(0, TextureTarget.Texture2D, textures.OfData(SpriteSheet.Picture));
        sprites.Draw();

        panelPainter.Paint(world, eye);
        panels.Send();
        DrawPanels(onTop: false, Vector4.One);
        gl.DepthMask(true);
    }

    /// <summary>Right into the window, so that they stay sharp where the scene has fewer pixels.</summary>
    private void DrawTopPanels(Vector4 tint)
    {
        Gpu.Gl.Enable(EnableCap.Blend);
        Gpu.Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        DrawPanels(onTop: true, tint);
    }

    private void DrawPanels(bool onTop, Vector4 tint)
    {
        panel.Use();
        panel.Set("uTint", tint);
        letters.Bind(4);
        headlines.Bind(5);
        panels.Draw(textures, onTop);
    }

    private void Draw(Batch batch, bool isGlass)
    {
        bool bound = false;
        foreach (var run in batch.Runs)
        {
            if (run.IsGlass != isGlass) continue;
            if (!bound) scenery.Bind(batch, constants);
            bound = true;
            batch.Mesh.Draw(run.First, run.Count, batch.Instances.Count);
        }
    }

    /// <summary>Depth first: a room hides most of itself, and what is hidden needs no light.</summary>
    private void DrawRooms()
    {
        var gl = Gpu.Gl;
        depth.Use();
        gl.ColorMask(false, false, false, false);
        foreach (var batch in scenery.Batches)
            if (batch.Mesh.Mesh.HasBakedLight) Draw(batch, isGlass: false);
        gl.ColorMask(true, true, true, true);

        gl.DepthFunc(DepthFunction.Lequal);
        room.Use();
        foreach (var batch in scenery.Batches)
            if (batch.Mesh.Mesh.HasBakedLight) DrawRoom(batch);
        gl.DepthFunc(DepthFunction.Less);
    }

    private void DrawRoom(Batch batch)
    {
        scenery.Bind(batch, constants);
        foreach (var run in batch.Runs)
        {
            if (run.IsGlass) continue;
            Gpu.Bind(0, TextureTarget.Texture2D, textures.Of(batch.Materials[run.Material].Picture));
            batch.Mesh.Draw(run.First, run.Count, batch.Instances.Count);
        }
    }

    private int Write(in FrameConstants frame)
    {
        constants.Take<FrameConstants>(1, out int offset)[0] = frame;
        return offset;
    }

    private unsafe void BindFrame(int offset) => constants.Bind(0, offset, sizeof(FrameConstants));

    private static Vector3 Fog(PlaceLight? place) => place?.fog ?? new Vector3(0.02f);

    private FrameConstants Describe(World world, Vector3 eye, in Matrix4x4 toClip)
    {
        var place = world.Views.Light;
        var probes = light.Probes;
        var frame = new FrameConstants
        {
            ToClip = toClip,
            Eye = new Vector4(eye, place?.exposure ?? 1),
            Fog = new Vector4(Fog(place), place?.fogDensity ?? 0.01f),
            ProbeStart = new Vector4(probes.Start, 0),
            ProbeStep = new Vector4(Vector3.One / probes.Step, 0),
            ProbeCount = new Vector4(probes.X, probes.Y, probes.Z, 0),
            Ground = ground.Area,
        };
        for (int i = 0; i < lampShadows?.Count; i++)
        {
            frame.ShadowPlace[i] = new Vector4(lampShadows.PlaceOf(i), 0);
            frame.ShadowToClip[i] = lampShadows.ToClip(i);
        }
        frame.Counts = new Vector4(WriteLamps(world, eye, ref frame), lampShadows?.Count ?? 0, 0, 0);
        return frame;
    }

    /// <summary>The lamps nearest to the viewer give highlights.</summary>
    private int WriteLamps(World world, Vector3 eye, ref FrameConstants frame)
    {
        Span<float> distances = stackalloc float[FrameConstants.MostLamps];
        int count = 0;
        foreach (var lamp in world.Views.Glows)
        {
            float distance = Vector3.DistanceSquared(lamp.Object.Position, eye);
            int at = count;
            while (at > 0 && distances[at - 1] > distance) at--;
            if (at == FrameConstants.MostLamps) continue;
            count = Math.Min(count + 1, FrameConstants.MostLamps);
            for (int i = count - 1; i > at; i--)
            {
                distances[i] = distances[i - 1];
                frame.LampPlace[i] = frame.LampPlace[i - 1];
                frame.LampColour[i] = frame.LampColour[i - 1];
                frame.LampAlong[i] = frame.LampAlong[i - 1];
            }
            distances[at] = distance;
            frame.LampPlace[at] = new Vector4(lamp.Object.Position, lamp.length / 2);
            frame.LampColour[at] = new Vector4(lamp.colour * lamp.strength * 2, 0);
            frame.LampAlong[at] = new Vector4(lamp.Object.Right, 0);
        }
        return count;
    }
}
