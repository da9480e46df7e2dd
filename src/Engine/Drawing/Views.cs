namespace LastOrders.Engine;

/// <summary>Everything in a world that can be seen, for whoever draws it.</summary>
internal sealed class Views
{
    private readonly List<Camera> cameras = [];

    public List<View> Shown { get; } = [];
    public List<ScreenTint> Tints { get; } = [];
    public List<GlowCard> Glows { get; } = [];
    public List<LineView> Lines { get; } = [];
    public List<TrailView> Trails { get; } = [];
    public List<ParticleSystem> Particles { get; } = [];
    public List<PanelPart> Panels { get; } = [];
    public Marks Marks { get; } = new();
    public PlaceLight? Light { get; set; }

    public IEnumerable<Control> Controls => Panels.OfType<Control>();

    public Camera? MainCamera { get; private set; }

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

    /// <summary>Of several with the same rank, the latest.</summary>
    private void ChooseMain()
    {
        MainCamera = null;
        foreach (var camera in cameras)
            if (MainCamera is null || camera.rank >= MainCamera.rank) MainCamera = camera;
    }
}
