namespace LastOrders;

/// <summary>A drink with magic in it. Only the one that glows does anything, and only alone.</summary>
public sealed class MagicComponent : ItemComponent
{
    private readonly List<MagicBase> _magics = [];

    /// <summary>One of them by chance, instead of all.</summary>
    public bool randomMagic;

    /// <summary>What shines; unset, the thing itself.</summary>
    public View? meshRenderer;

    /// <summary>Which of its materials.</summary>
    public int glowMatIndex;

    /// <summary>How it shines; unset, as its first magic does.</summary>
    public Vector3? glow;

    /// <summary>Round it while it glows.</summary>
    public Template? aura;

    private Material? glowMaterial;
    private Vector3 dull;
    private SceneObject? shown;

    public MagicComponent(params ReadOnlySpan<MagicBase> magics) => _magics.AddRange(magics);

    public bool MagicActive { get; set; }

    /// <param name="overrides">Instead of those that it has.</param>
    public void AddMagic(MagicBase magic, bool overrides)
    {
        if (overrides) _magics.Clear();
        _magics.Add(magic);
    }

    /// <summary>It is drunk.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (_magics.Count == 0 || PlayerBip.Local is null) return;
        foreach (var magic in randomMagic ? [Chance.Pick(_magics)] : _magics.ToArray()) magic.Begin();
        MagicManager.instance.OrNull()?.ConsumeMagic(this);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        RemoveGlow();
    }

    public void AddGlow()
    {
        if (GameGlobeData.isNetwork || MagicActive || (meshRenderer ??= Object.GetBelow<View>()) is not { } view || _magics.Count == 0) return;
        var colour = glow ?? new Vector3(_magics[0].color.X, _magics[0].color.Y, _magics[0].color.Z);
        glowMaterial = view.OwnMaterial(glowMatIndex);
        dull = glowMaterial.Glow;
        glowMaterial.Glow = colour * 1.6f;
        shown = aura?.Make(Object);
        foreach (var light in shown?.GetAllBelow<LightCone>() ?? []) light.colour = colour;
        foreach (var haze in shown?.GetAllBelow<GlowCard>() ?? []) haze.colour = colour;
        foreach (var sparks in shown?.GetAllBelow<ParticleSystem>() ?? []) (sparks.startColour, sparks.endColour) = (new(colour, 1), new(colour, 0));
        MagicActive = true;
    }

    public void RemoveGlow()
    {
        if (!MagicActive) return;
        MagicActive = false;
        if (glowMaterial is not null) glowMaterial.Glow = dull;
        shown.OrNull()?.Destroy();
    }

    protected override void OnDestroyed() => MagicManager.instance.OrNull()?.Lose(this);
}
