namespace LastOrders;

/// <summary>What water does to a loose thing, wherever it comes from.</summary>
public static class Water
{
    private const float Exact = 5; // seconds

    /// <summary>It burns no more, and for a while no jet drives it through a wall.</summary>
    public static void Wets(IItem thing)
    {
        Flame.Burning?.PutOut(thing);
        thing.Object.GetBelow<IFlammable>()?.PutOut();
        if (thing.Object.Get<RigidBody>() is not { IsContinuous: false } body) return;
        body.IsContinuous = true;
        ((Component)thing).After(Exact, () => body.IsContinuous = false);
    }
}
