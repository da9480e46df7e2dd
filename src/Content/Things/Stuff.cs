namespace LastOrders.Content;

/// <summary>What a thing is made of: how it sounds, slides and flies apart.</summary>
internal sealed record Stuff(Surface Surface, AudioClip[] Knocks, AudioClip[] Breaks, AudioClip[] Grips)
{
    public static readonly Stuff Glass = new(new Surface("glass", 0.4f, 0.1f), Sounds.GlassClinks, Sounds.GlassBreaks, Sounds.GlassGrips);
    public static readonly Stuff Wood = new(new Surface("wood", 0.6f, 0.1f), Sounds.WoodKnocks, Sounds.WoodBreaks, Sounds.WoodGrips);
    public static readonly Stuff Metal = new(new Surface("metal", 0.5f, 0.1f), Sounds.MetalKnocks, Sounds.MetalBreaks, Sounds.MetalGrips);
    public static readonly Stuff Plastic = new(new Surface("plastic", 0.45f, 0.25f), Sounds.PlasticKnocks, Sounds.PlasticBreaks, Sounds.PlasticGrips);

    /// <summary>Food, cloth, rubber.</summary>
    public static readonly Stuff Soft = new(new Surface("soft", 0.8f, 0.3f), Sounds.SoftThuds, Sounds.SoftThuds, Sounds.SoftGrips);
}
