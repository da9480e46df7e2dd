namespace LastOrders.Content;

/// <summary>Somewhere in every place. Whoever breaks the jar has found it.</summary>
public static class PickledEgg
{
    public static readonly Template Jar = new Thing("PickledEgg", 0.6f, Stuff.Glass) { BreaksAt = 4, Punch = 8, Hurt = 24 };

    /// <param name="venue">It counts once for each of them.</param>
    public static SceneObject In(GameScene venue)
    {
        var jar = Jar.Build();
        jar.Add(new EasterEgg { index = GameGlobeData.getBarID(venue) });
        return jar;
    }
}
