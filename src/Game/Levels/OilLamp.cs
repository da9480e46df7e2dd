namespace LastOrders;

/// <summary>A lamp with an open flame: it lights what can burn, until its glass breaks.</summary>
public sealed class OilLamp : Component
{
    public bool Active;
    public bool Visible = true;

    /// <summary>The flame, with its light and its sparks.</summary>
    public SceneObject litheObj = null!;

    public GlowCard? OilLampLight { get; private set; }
    public ParticleSystem? flamePart { get; private set; }

    protected override void OnStart()
    {
        OilLampLight = litheObj.Get<GlowCard>();
        flamePart = litheObj.Get<ParticleSystem>();
    }

    protected override void OnFrame()
    {
        foreach (var child in Object.Children)
            if (child.Get<MeshView>() is { } part) part.Enabled = Visible;
        bool burns = Visible && Active;
        OilLampLight?.Enabled = burns;
        if (flamePart is null || flamePart.IsPlaying == burns) return;
        if (burns) flamePart.Play();
        else flamePart.Stop();
    }
}
