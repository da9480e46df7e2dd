using Silk.NET.OpenGL;

namespace LastOrders.Engine;

public sealed partial class Renderer
{
    /// <summary>From where a picture is taken.</summary>
    private readonly record struct Sight(Vector3 Eye, Quaternion Turn, Matrix4x4 ToClip);

    private static Sight SightOf(World world, Camera camera)
    {
        var (eye, turn) = camera.Object.DrawnPose(world);
        return new Sight(eye, turn, Projection.Look(eye, turn) * Projection.Perspective(camera.fieldOfView, camera.Aspect, camera.near, camera.far));
    }

    private void DrawScene(World world, Camera camera, Target target)
    {
        var sight = SightOf(world, camera);
        camera.TellBeforeShadows();
        DrawShadows(world, sight.Eye, Vector3.Transform(Vector3.UnitZ, sight.Turn));
        camera.TellAfterShadows();
        int steady = Gather(world, sight, finish.Shift(sight.ToClip), exposure: 1);
        ground.Bind();
        lampShadows?.Bind();
        Begin(target, Fog(world.Views.Light));
        DrawSolid();
        DrawMirrors(world);
        finish.Smooth(sight.ToClip, camera);
        BindFrame(steady);
        if (world.Views.AfterSolid.Count > 0) solid.Draw(world, target, finish.Solid, camera, sight.Eye, sight.ToClip);
        DrawClear(world, sight);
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

        Gpu.Gl.Enable(EnableCap.DepthTest);
        Gpu.Gl.DepthMask(true);
        BindFrame(below);
        ground.Draw(scenery, constants);
        lampShadows?.Draw(scenery, constants, lamps, sizeof(FrameConstants));
    }

    /// <summary>Finds what is in sight, and sends everything the shaders must know of it.</summary>
    /// <param name="shifted">Where solid things are drawn; what lets something through keeps to the camera.</param>
    /// <returns>The constants for the latter.</returns>
    private int Gather(World world, in Sight sight, in Matrix4x4 shifted, float exposure)
    {
        constants.Clear();
        var description = Describe(world, sight, exposure);
        int steady = Write(description), frame = Write(description with { ToClip = shifted });
        scenery.Collect(world, sight.Eye, new Frustum(sight.ToClip), shadows: false, constants);
        constants.Send();
        BindFrame(frame);
        light.Bind();
        return steady;
    }

    private static void Begin(Target target, Vector3 background)
    {
        var gl = Gpu.Gl;
        target.Begin();
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(TriangleFace.Back);
        gl.FrontFace(FrontFaceDirection.Ccw);
        gl.ClearColor(background.X, background.Y, background.Z, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    private void DrawSolid()
    {
        surfaces.Use(SurfaceKind.Person);
        foreach (var batch in scenery.Batches)
            if (batch.Bones >= 0) Draw(batch, isGlass: false);
        DrawInsides();
        surfaces.Use(SurfaceKind.Thing);
        foreach (var batch in scenery.Batches)
            if (batch.Bones < 0 && !batch.Mesh.Mesh.HasBakedLight) Draw(batch, isGlass: false);
        DrawTogether(SurfaceKind.Things, isGlass: false);
        DrawRooms();
    }

    /// <summary>One would look through a coat that flies open or lies there. What is behind somebody's outside needs no light, and costs little.</summary>
    private void DrawInsides()
    {
        if (surfaces.IsSmall) return;
        Gpu.Gl.CullFace(TriangleFace.Front);
        foreach (var batch in scenery.Batches)
        {
            if (batch is not { IsNear: true, Clothes: { } clothes }) continue;
            scenery.Bind(batch, constants);
            batch.Mesh.Draw(clothes.First, clothes.Count, batch.Instances.Count);
        }
        Gpu.Gl.CullFace(TriangleFace.Back);
    }

    private void DrawTogether(SurfaceKind surface, bool isGlass)
    {
        surfaces.Use(surface);
        foreach (var assortment in scenery.Assortments)
            if (assortment.IsSeen) assortment.Draw(scenery, constants, isGlass);
    }

    /// <summary>Whatever lets something through: glass, then effects from back to front.</summary>
    private void DrawClear(World world, in Sight sight)
    {
        var gl = Gpu.Gl;
        DrawGlass();
        gl.Disable(EnableCap.CullFace);
        effects.Paint(world, sight.Eye, sight.Turn, light.Probes);
        sprite.Use();
        Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, textures.OfData(SpriteSheet.Picture));
        sprites.Draw();

        panelPainter.Paint(world, sight.Eye, new Frustum(sight.ToClip));
        panels.Send();
        gl.DepthMask(true);
    }

    private void DrawGlass()
    {
        var gl = Gpu.Gl;
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.Zero, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1, 1); // solid things are drawn up to half a pixel aside: a bottle would come out through its label
        DrawTogether(SurfaceKind.GlassThings, isGlass: true);
        surfaces.Use(SurfaceKind.Glass);
        glass.Clear();
        foreach (var batch in scenery.Batches)
            if (batch.Bones < 0) glass.Add(batch);
        glass.Sort(static (a, b) => SizeOf(b).CompareTo(SizeOf(a))); // windows, what stands before them, and what is in it
        foreach (var batch in glass) Draw(batch, isGlass: true);
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    /// <summary>Right into the window, so that they stay sharp where the scene has fewer pixels.</summary>
    private void DrawPanels(Camera camera, Vector2 window, Vector4 tint)
    {
        BeginPanels();
        Gpu.Bind(Unit.Depth, TextureTarget.Texture2D, finish.Depth);
        cutPanel.Set("uTint", tint);
        cutPanel.Set("uWindow", Vector2.One / window);
        cutPanel.Set("uRange", new Vector2(camera.near, camera.far));
        cutPanel.Set("uSlack", new Vector2(0.01f, 0.03f));
        cutPanel.Set("uFaint", camera.faintness);
        panels.Draw(textures, PanelLayer.Scene, cutPanel);
        cutPanel.Set("uSlack", new Vector2(0, 0.004f));
        cutPanel.Set("uFaint", 0f); // sheets are for reading
        panels.Draw(textures, PanelLayer.Screen, cutPanel);
        DrawTopPanels(tint);
    }

    /// <summary>What is written and painted on walls and boards, for screens and mirrors.</summary>
    private void DrawSigns(World world, in Sight sight)
    {
        var gl = Gpu.Gl;
        panelPainter.Paint(world, sight.Eye, new Frustum(sight.ToClip), highest: PanelLayer.Scene);
        panels.Send();
        BeginPanels();
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(-2, -2); // they lie close to what they hang on
        panel.Set("uTint", Vector4.One);
        panels.Draw(textures, PanelLayer.Scene, panel);
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    private void BeginPanels()
    {
        Gpu.Gl.Enable(EnableCap.Blend);
        Gpu.Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        letters.Bind(Unit.Glyphs);
        headlines.Bind(Unit.Headlines);
        phoneLetters.Bind(Unit.PhoneLetters);
    }

    private void DrawTopPanels(Vector4 tint)
    {
        panel.Set("uTint", tint);
        panels.Draw(textures, PanelLayer.Top, panel);
        panel.Set("uTint", Vector4.One);
        panels.Draw(textures, PanelLayer.OverTints, panel);
    }

    private readonly List<Batch> glass = [];

    private static float SizeOf(Batch batch) => batch.Mesh.Mesh.Bounds.Size.Length();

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

    /// <summary>Depth first: a room hides most of itself, and what is hidden needs no light. On a small screen there is little to light.</summary>
    private void DrawRooms()
    {
        var gl = Gpu.Gl;
        if (!surfaces.IsSmall) DrawDepths();

        gl.DepthFunc(DepthFunction.Lequal);
        if (finish.View.Range.Z > 0) // smooth floors show what the last picture did
        {
            Gpu.Bind(Unit.Before, TextureTarget.Texture2D, finish.Solid.Texture);
            Gpu.Bind(Unit.DepthBefore, TextureTarget.Texture2D, finish.Solid.Depth);
        }
        foreach (var surface in (ReadOnlySpan<SurfaceKind>)[SurfaceKind.SmoothRoom, SurfaceKind.Room])
        {
            surfaces.Use(surface);
            foreach (var batch in scenery.Batches)
                if (batch.Mesh.Mesh.HasBakedLight) DrawRoom(batch, surface == SurfaceKind.SmoothRoom);
        }
        gl.DepthFunc(DepthFunction.Less);
    }

    private void DrawDepths()
    {
        depth.Use();
        Gpu.Gl.ColorMask(false, false, false, false);
        foreach (var batch in scenery.Batches)
            if (batch.Mesh.Mesh.HasBakedLight) DrawDepth(batch);
        Gpu.Gl.ColorMask(true, true, true, true);
    }

    /// <summary>Depth knows no materials: runs that lie side by side are one.</summary>
    private void DrawDepth(Batch batch)
    {
        scenery.Bind(batch, constants);
        var (first, count) = (0, 0);
        foreach (var run in batch.Runs)
        {
            if (run.IsGlass) continue;
            if (run.First != first + count)
            {
                if (count > 0) batch.Mesh.Draw(first, count, batch.Instances.Count);
                (first, count) = (run.First, 0);
            }
            count += run.Count;
        }
        if (count > 0) batch.Mesh.Draw(first, count, batch.Instances.Count);
    }

    /// <param name="isSmooth">Only what may mirror the room, or only the rest: the processor would look for reflections in brick walls, too.</param>
    private void DrawRoom(Batch batch, bool isSmooth)
    {
        const float Rough = 0.4f; // nothing is seen in it from there on
        bool isBound = false;
        foreach (var run in batch.Runs)
        {
            if (run.IsGlass || batch.Materials[run.Material].Roughness < Rough != isSmooth) continue;
            if (!isBound) scenery.Bind(batch, constants);
            isBound = true;
            Gpu.Bind(Unit.Picture, TextureTarget.Texture2D, textures.Of(batch.Materials[run.Material].Picture));
            batch.Mesh.Draw(run.First, run.Count, batch.Instances.Count);
        }
    }

    // What the shaders must know of a place's light.

    private readonly List<GlowCard> lamps = [];
    private readonly List<LightCone> cones = [];

    private int Write(in FrameConstants frame)
    {
        constants.Take<FrameConstants>(1, out int offset)[0] = frame;
        return offset;
    }

    private unsafe void BindFrame(int offset) => constants.Bind(0, offset, sizeof(FrameConstants));

    private static Vector3 Fog(PlaceLight? place) => place?.fog ?? new Vector3(0.02f);

    private FrameConstants Describe(World world, in Sight sight, float exposure)
    {
        var place = world.Views.Light;
        var probes = light.Probes;
        var frame = new FrameConstants
        {
            ToClip = sight.ToClip,
            Eye = new Vector4(sight.Eye, exposure * (place?.exposure ?? 1)),
            Fog = new Vector4(Fog(place), place?.fogDensity ?? 0.01f),
            ProbeStart = new Vector4(probes.Start, 0),
            ProbeStep = new Vector4(Vector3.One / probes.Step, 0),
            ProbeCount = new Vector4(probes.X, probes.Y, probes.Z, 0),
            Cut = ClippingPlane.Plane,
            Ground = ground.Area,
        };
        (frame.LastToClip, frame.LastRange) = finish.View;
        for (int i = 0; i < lampShadows?.Count; i++)
        {
            frame.ShadowPlace[i] = new Vector4(lampShadows.PlaceOf(i), 0);
            frame.ShadowToClip[i] = lampShadows.ToClip(i);
        }
        for (int i = 0; i < Math.Min(place?.groups.Length ?? 0, Limits.Groups); i++)
            frame.GroupColour[i] = new Vector4(place!.groups[i].Colour * place.groups[i].Level, 0);
        WriteLamps(world, sight.Eye, ref frame);
        WriteCones(world, sight.Eye, ref frame);
        frame.Counts = new Vector4(lamps.Count, lampShadows?.Count ?? 0, cones.Count, 0);
        return frame;
    }

    /// <summary>The lamps nearest to the viewer give highlights.</summary>
    private void WriteLamps(World world, Vector3 eye, ref FrameConstants frame)
    {
        Nearest.Choose(world.Views.Glows, eye, lamps, Limits.Lamps, static lamp => lamp.strength > 0);
        for (int i = 0; i < lamps.Count; i++)
        {
            var lamp = lamps[i];
            frame.LampPlace[i] = new Vector4(lamp.Object.Position, lamp.length / 2);
            frame.LampColour[i] = new Vector4(lamp.colour * lamp.strength * 2, 0);
            frame.LampAlong[i] = new Vector4(lamp.Object.Right, 0);
        }
    }

    private void WriteCones(World world, Vector3 eye, ref FrameConstants frame)
    {
        Nearest.Choose(world.Views.Cones, eye, cones, Limits.Cones, static cone => cone.strength > 0);
        for (int i = 0; i < cones.Count; i++)
        {
            var cone = cones[i];
            var (place, turn) = cone.Object.DrawnPose(world);
            const float Everywhere = -3; // no cosine is below that, not even the softened edge
            float edge = cone.angle >= 360 ? Everywhere : MathF.Cos(float.DegreesToRadians(cone.angle / 2));
            frame.ConePlace[i] = new Vector4(place, 1 / (cone.reach * cone.reach));
            frame.ConeWay[i] = new Vector4(Vector3.Transform(Vector3.UnitZ, turn), edge);
            frame.ConeColour[i] = new Vector4(cone.colour * cone.strength, 0);
        }
    }
}
