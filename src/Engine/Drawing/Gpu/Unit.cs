namespace LastOrders.Engine;

/// <summary>
/// Who is bound to which texture unit; OpenGL promises 16. A shader reads a unit by its name here: "uProbes" is
/// <see cref="Probes"/>. Add new ones at the end.
/// </summary>
internal enum Unit
{
    /// <summary>The picture of a wall, a panel, an effect; the scene itself where it is finished.</summary>
    Picture,

    /// <summary>A page with the pictures of people and things.</summary>
    Pictures,

    /// <summary>Baked light of the lamps that always burn.</summary>
    LightMap,

    /// <summary>Baked light of the lamps that can be switched, a channel for each group.</summary>
    Layers,

    /// <summary>Light in the open air, for whatever moves.</summary>
    Probes,

    /// <summary>What stands above the floor, seen from below.</summary>
    GroundShadow,

    /// <summary>Depth maps of the nearest hanging lamps, side by side.</summary>
    LampShadows,

    /// <summary>Letters of texts, and of signs.</summary>
    Glyphs,
    Headlines,

    /// <summary>Bright spots of the scene, blurred a little and a lot.</summary>
    NearBloom,
    FarBloom,

    /// <summary>How far away each pixel of the scene is.</summary>
    Depth,

    /// <summary>The last picture of the game, and how far away its pixels were.</summary>
    Before,
    DepthBefore,

    /// <summary>Letters and icons of the phone.</summary>
    PhoneLetters,

    /// <summary>What a liquid takes from the light behind it, and what floats in it.</summary>
    Fluid,
}
