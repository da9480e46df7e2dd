namespace LastOrders.Engine;

/// <summary>Everything in a world that can be seen, for whoever draws it.</summary>
internal sealed class Views
{
    private readonly List<Camera> cameras = [];
    private readonly List<Frustum> sights = [];

    public List<View> Shown { get; } = [];
    public List<ScreenTint> Tints { get; } = [];
    public List<GlowCard> Glows { get; } = [];
    public List<LightCone> Cones { get; } = [];
    public List<LineView> Lines { get; } = [];
    public List<TrailView> Trails { get; } = [];
    public List<ParticleSystem> Particles { get; } = [];
    public List<IAfterSolid> AfterSolid { get; } = [];
    public ParticleFluidRenderer Fluids { get; } = new();
    public List<PanelPart> Panels { get; } = [];
    public Marks Marks { get; } = new();
    public List<(Vector3 From, Vector3 To, Vector4 Colour)> Strokes { get; } = [];
    public PlaceLight? Light { get; set; }
    public IReadOnlyList<Camera> Cameras => cameras;
    public Camera? MainCamera { get; private set; }

    /// <summary>Counts the places that have been entered.</summary>
    public int Place { get; set; }

    /// <summary>Counts pictures, so that each object is blended once in each.</summary>
    public int Picture { get; set; }

    public void Add(Camera camera)
    {
        cameras.Add(camera);
        ChooseMain();
    }

    public void Remove(Camera camera)
    {
        cameras.Remove(camera);
        ChooseMain();
    }

    /// <summary>What players see from now on; screens don't count. Works without a window too.</summary>
    public void LookAnew()
    {
        sights.Clear();
        foreach (var camera in cameras)
            if (camera.into is null) sights.Add(new Frustum(camera.ViewMatrix * camera.ProjectionMatrix));
    }

    public bool IsSeen(Bounds bounds)
    {
        foreach (var sight in sights)
            if (sight.Touches(bounds)) return true;
        return false;
    }

    /// <summary>Of several with the same rank, the latest.</summary>
    private void ChooseMain()
    {
        MainCamera = null;
        foreach (var camera in cameras)
            if (camera.into is null && (MainCamera is null || camera.rank >= MainCamera.rank)) MainCamera = camera;
    }
}
