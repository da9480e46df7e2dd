namespace LastOrders;

/// <summary>
/// The cord, cable or hose on which something hangs that hands can take. Torn, it is so for everybody, also for whoever comes later. While a
/// friend holds the thing, only his own place knows how hard he pulls.
/// </summary>
public sealed class Cord : Component, ISetOff
{
    public required Rope rope;

    private float strength;

    public bool IsSetOff => rope.IsTorn;

    public event Action? WasSetOff;

    public void SetOff() => rope.OrNull()?.Tear();

    protected override void OnCreated()
    {
        strength = rope.Strength;
        rope.Torn += () => WasSetOff?.Invoke();
        if (Get<GrabbableEntity>() is { } grip) grip.OnGrabbedEntity += () => rope.Strength = IsWithAFriend(grip) ? float.PositiveInfinity : strength;
    }

    private static bool IsWithAFriend(GrabbableEntity grip) => grip.GetLastEntityGrabber().OrNull()?.playerBip is { isNetworked: true };
}
