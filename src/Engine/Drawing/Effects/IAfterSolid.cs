namespace LastOrders.Engine;

/// <summary>
/// Drawn when all solid things stand and nothing transparent does yet: what bends or tints the room behind it, as liquids do.
/// Stands in <see cref="Views.AfterSolid"/> while it has something to show.
/// </summary>
internal interface IAfterSolid
{
    /// <summary>
    /// Into <see cref="SolidScene.Target"/>, which is bound, with its depth; blending is off. May change any state and draw into
    /// targets of its own in between.
    /// </summary>
    void Draw(World world, SolidScene scene);
}
