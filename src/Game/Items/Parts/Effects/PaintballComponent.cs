namespace LastOrders;

/// <summary>Splashes once, where its item meets something, and leaves its colour there.</summary>
public sealed class PaintballComponent : ItemComponent
{
    private const float Before = 0.6f; // units: from its middle to whatever it met

    /// <summary>One is picked for each item; red without any.</summary>
    public Vector4[] colors = [];

    /// <summary>A splash of that colour.</summary>
    public Func<Vector4, Template>? splatter;

    public AudioClip? sound;

    /// <summary>Width of the mark.</summary>
    public float size = 1.6f;

    public float lasts = 120;

    private Vector4 colour = new(1, 0, 0, 1);
    private bool createSplat = true;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (colors.Length > 0) colour = Whim.Pick(colors);
        foreach (var view in Object.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = colour;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (!createSplat) return;
        createSplat = false;
        var way = rb is { } body && body.VelocityBeforeStep.LengthSquared() > 0.01f ? Vector3.Normalize(body.VelocityBeforeStep) : -Vector3.UnitY;
        SoundManager.instance.OrNull()?.playSound(sound, Object.Position, 1);
        splatter?.Invoke(colour).Make(Object.Position, Rotations.Facing(-way));
        if (Physics.Ray(Object.Position - way * Before, way, Before * 3, out var hit, GunController.Hittable & ~Layers.Mask(Layers.PropsLayer))) Paint.On(hit, DecalShape.Splat, size, colour, lasts);
    }
}
