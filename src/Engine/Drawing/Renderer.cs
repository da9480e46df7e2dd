using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>How much a picture may cost.</summary>
public enum Quality
{
    /// <summary>For computers without a graphics card: soft light only, and fewer pixels when it gets slow.</summary>
    Low,

    /// <summary>Smoother edges, sharper pictures and the crisp light of the lamps.</summary>
    High,
}

/// <summary>Draws worlds into the open window. Its things on the graphics card live as long as the window.</summary>
public sealed partial class Renderer : IDisposable
{
    private readonly ConstantStream constants = new();
    private readonly PicturePages pages;
    private readonly Textures textures;
    private readonly Scenery scenery;
    private readonly LightStore light;
    private readonly GroundShadow ground;
    private readonly LampShadows? lampShadows;
    private readonly SpriteBatch sprites = new();
    private readonly EffectPainter effects;
    private readonly PanelBatch panels = new();
    private readonly PanelPainter panelPainter;
    private readonly LetterSheet letters, headlines, phoneLetters;
    private readonly Finish finish;
    private readonly SolidScene solid = new();
    private readonly Outline outline = new();
    private readonly SurfaceShaders surfaces;
    private readonly Shader sprite, depth;
    private readonly PanelShader panel = new(), cutPanel = new("CUT");

    public Renderer(Quality quality)
    {
        Quality = quality;
        bool high = quality == Quality.High;
        int side = high ? 512 : 256;
        PackedPicture.Side = Gpu.PacksPictures ? side : 0;
        PictureFile.IsWatched = true;
        pages = new PicturePages(side);
        textures = new Textures(high && BestQuality == Quality.High ? 8 : 1); // without a card, a floor seen at a flat angle takes seconds
        scenery = new Scenery(pages, far: 16);
        light = new LightStore(textures);
        ground = new GroundShadow();
        lampShadows = high ? new LampShadows() : null;
        effects = new EffectPainter(sprites);
        panelPainter = new PanelPainter(panels);
        letters = new LetterSheet(Typeface.Plain);
        headlines = new LetterSheet(Typeface.Headline);
        phoneLetters = new LetterSheet(Typeface.Phone);
        finish = new Finish();
        surfaces = new SurfaceShaders(quality);
        depth = new Shader("surface.vert", "depth.frag", "BAKED");
        sprite = new Shader("sprite.vert", "sprite.frag");
    }

    public Quality Quality { get; }

    /// <summary>Width of the scene's picture as a share of the window's.</summary>
    public float Scale
    {
        get => finish.Scale;
        set => finish.Scale = value;
    }

    /// <summary>What this computer can probably draw fluently.</summary>
    public static Quality BestQuality
    {
        get
        {
            string card = Gpu.Gl.GetStringS(StringName.Renderer) ?? "";
            string[] withoutCard = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render"];
            return withoutCard.Any(card.Contains) ? Quality.Low : Quality.High;
        }
    }

    /// <summary>Finds OpenGL in the window that was just opened; false if it is older than 3.3.</summary>
    public static bool Connect()
    {
        Gpu.Open();
        int version = Gpu.Gl.GetInteger(GLEnum.MajorVersion) * 10 + Gpu.Gl.GetInteger(GLEnum.MinorVersion);
        return version >= 33;
    }

    /// <summary>Meshes sent to the card for the last picture, shadows included; 150 is a good limit.</summary>
    public int DrawCalls => Gpu.Calls;

    /// <summary>Of those meshes; 300,000 is a good limit.</summary>
    public int Triangles => Gpu.Triangles - MirroredTriangles;

    /// <summary>What mirrors in sight show besides: the room once more, in few pixels. 110,000 is a good limit.</summary>
    public int MirroredTriangles { get; private set; }

    /// <summary>Draws what the main camera sees, to the size of the window.</summary>
    public void Draw(World world, int width, int height)
    {
        world.Views.Picture++;
        Gpu.Calls = Gpu.Triangles = 0;
        bool hasNews = Prepare(world);
        var tint = Finish.Together(world.Views.Tints);
        // What has just come is drawn once all the same: then nothing has to be made ready when the curtain lifts.
        if (!hasNews && IsHidden(world, tint))
        {
            DrawCurtain(world, width, height, tint);
            return;
        }
        light.Show(world.Views.Light);
        surfaces.HasLayers = light.HasLayers;
        DrawScreen(world);
        if (world.Views.MainCamera is { } camera)
        {
            camera.Aspect = width / (float)height;
            int before = Gpu.Triangles;
            DrawIntoMirrors(world, camera);
            MirroredTriangles = Gpu.Triangles - before;
            camera.TellBeforeDraw();
            DrawScene(world, camera, finish.Begin(width, height));
            camera.TellAfterDraw();
        }
        else finish.Begin(width, height);
        finish.End(tint, world.Views.MainCamera);
        if (world.Views.MainCamera is { } reader)
        {
            var window = new Vector2(width, height);
            outline.Draw(world, scenery, constants, reader, SightOf(world, reader).ToClip, finish.Depth, window, tint);
            DrawPanels(reader, window, tint);
        }
        Gpu.HandBack(width, height);
    }

    /// <summary>All is black, or somebody holds a plate before the player's eyes: a place is being read.</summary>
    private static bool IsHidden(World world, Vector4 tint)
    {
        if (tint is { X: 0, Y: 0, Z: 0 }) return true;
        if (world.Views.MainCamera is not { } camera) return false;
        foreach (var part in world.Views.Panels)
            if (part is PictureView { onTop: true, colour.W: >= 1, picture: null, isShadow: false, rounding: 0 } plate && plate.Fills(camera)) return true;
        return false;
    }

    /// <summary>Only what lies on top of everything: a loading screen moves smoothly on slow computers, and leaves them to what is loading.</summary>
    private void DrawCurtain(World world, int width, int height, Vector4 tint)
    {
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        if (world.Views.MainCamera is { } camera)
        {
            camera.Aspect = width / (float)height;
            var sight = SightOf(world, camera);
            constants.Clear();
            int frame = Write(new FrameConstants { ToClip = sight.ToClip });
            constants.Send();
            BindFrame(frame);
            gl.Disable(EnableCap.DepthTest);
            gl.Disable(EnableCap.CullFace);
            panelPainter.Paint(world, sight.Eye, new Frustum(sight.ToClip), lowest: PanelLayer.Top);
            panels.Send();
            BeginPanels();
            DrawTopPanels(tint);
        }
        Gpu.HandBack(width, height);
    }

    /// <summary>On slow computers a picture takes longer than a click: does something every few milliseconds until it is ready.</summary>
    public void WaitForPicture(Action meanwhile)
    {
        if (Quality == Quality.High) return;
        const ulong Patience = 8_000_000; // nanoseconds
        nint ready = Gpu.Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        while (Gpu.Gl.ClientWaitSync(ready, SyncObjectMask.Bit, Patience) == GLEnum.TimeoutExpired) meanwhile();
        Gpu.Gl.DeleteSync(ready);
    }

    public void Dispose()
    {
        IDisposable?[] parts =
        [
            constants, pages, textures, scenery, light, ground, lampShadows, sprites, panels, letters, headlines, phoneLetters, finish,
            solid, outline, surfaces, sprite, panel, cutPanel, depth, mirror,
        ];
        foreach (var part in parts) part?.Dispose();
        Gpu.Gl.DeleteVertexArray(noCorners);
    }

    // Screens that show what cameras see. What nobody looks at isn't drawn.

    private const float ScreenExposure = 2.2f; // a screen gives light, where walls only send it back
    private const float Blot = 6;            // pixels of a screen that show nobody what they are

    /// <summary>Draws the one in sight that has waited longest: light only, and everybody in few triangles.</summary>
    private void DrawScreen(World world)
    {
        if (Longest(world) is not { into: { } picture } camera) return;
        picture.DrawnAt = world.RealNow;
        camera.Aspect = picture.Width / (float)picture.Height;
        scenery.Least = Blot * 2 * MathF.Tan(float.DegreesToRadians(camera.fieldOfView / 2)) / picture.Height;
        DrawInto(picture, world, camera, SightOf(world, camera), ScreenExposure);
        scenery.Least = 0;
    }

    private void DrawInto(LivePicture picture, World world, Camera camera, in Sight sight, float exposure)
    {
        camera.TellBeforeDraw();
        surfaces.IsSmall = scenery.IsSmall = true;

        Gather(world, sight, sight.ToClip, exposure);
        var target = textures.TargetOf(picture);
        Begin(target, Fog(world.Views.Light));
        DrawSolid();
        if (camera.pane != default) DrawGlass(); // on a screen it would be a few pixels
        DrawSigns(world, sight);
        Gpu.Gl.DepthMask(true);
        target.Shrink();

        surfaces.IsSmall = scenery.IsSmall = false;
        camera.TellAfterDraw();
    }

    private static Camera? Longest(World world)
    {
        Camera? longest = null;
        foreach (var camera in world.Views.Cameras)
        {
            if (camera.into is not { } picture || picture.SeenIn < world.Views.Picture - 1) continue;
            bool isDue = world.RealNow - picture.DrawnAt >= picture.pause;
            if (isDue && (longest is null || picture.DrawnAt < longest.into!.DrawnAt)) longest = camera;
        }
        return longest;
    }

    // What lies on the graphics card: sent while the screen is still dark, and given back when its place is left.

    private int prepared; // number of the newest view that is there
    private int place;
    private readonly List<MeshView> arrived = [];

    /// <summary>For whoever wants to see that nothing piles up.</summary>
    public string Holdings => $"{scenery.Count} meshes, {textures.Count} textures, {pages.Count} pages of pictures";

    /// <returns>Whether something has come.</returns>
    private bool Prepare(World world)
    {
        if (place != world.Views.Place) LetGo(world);
        place = world.Views.Place;

        int before = prepared, newest = prepared;
        foreach (var view in world.Views.Shown)
        {
            if (view.Id <= prepared) continue;
            scenery.Prepare(view);
            if (view is MeshView thing) arrived.Add(thing);
            newest = Math.Max(newest, view.Id);
        }
        if (newest > prepared) scenery.Tidy();
        scenery.Sort(arrived);
        arrived.Clear();
        prepared = newest;
        return newest > before;
    }

    /// <summary>Whatever the new place shows, too, stays.</summary>
    private void LetGo(World world)
    {
        HashSet<Mesh> meshes = [BodyShadows.Egg];
        HashSet<Picture> shown = [SpriteSheet.Picture, LightStore.Even];
        void Add(Picture? picture)
        {
            if (picture is not null) shown.Add(picture);
        }

        foreach (var view in world.Views.Shown)
        {
            if (view.Mesh is { } mesh) meshes.Add(mesh);
            foreach (var material in view.Materials) Add(material.Picture);
        }
        foreach (var panel in world.Views.Panels) Add((panel as PictureView)?.picture);
        Add(world.Views.Light?.Map);
        Add(world.Views.Light?.Layers);
        scenery.Keep(meshes);
        textures.Keep(shown);
        pages.Keep(shown);
    }
}
