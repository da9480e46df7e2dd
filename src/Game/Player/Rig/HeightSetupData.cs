namespace LastOrders;

/// <summary>How large the world and the player's body are to each other.</summary>
public sealed class HeightSetupData
{
    /// <summary>Metres of real space between which a standing head may be.</summary>
    public float minStandingHeight = 1.4f, maxStandingHeight = 2;

    /// <summary>Size of the world to the player as he is, as a giant and as a dwarf; and how much the height setting changes it.</summary>
    public float regularWorldScale = 3, giantWorldScale = 4, minimeWorldScale = 2, maxScaleOffset = 1;

    /// <summary>How far giants and dwarfs are lifted.</summary>
    public float giantWorldOffset = 0.2f, miniWorldOffset = -0.2f;

    /// <summary>Scale of the body for this height in a world of size 1.</summary>
    public float basePuppetScale = 1, basePlayerHeight = 1.8f;

    /// <summary>How much taller than his eyes a body is.</summary>
    public float puppetSizeOffset = 0.05f;

    public float armBaseMultiplier = 1, legModifier = 0.9f;
    public float handScaleMultiplier = 1.1f, foreArmScaleMultiplier = 1.1f;
}
