namespace LastOrders;

/// <summary>
/// Keeps whole what the player holds while he turns at one go: on its way round it sweeps through all that stands beside him. The host
/// turns it for his guests.
/// </summary>
/// <param name="isBreakable">What it is otherwise.</param>
internal sealed class TurnGuard(Component thing, bool isBreakable, Action<bool> setBreakable)
{
    private Routine? turn;

    public bool IsOn { get; private set; }

    public void Begin(float seconds)
    {
        if (Conduit.IsGuest)
        {
            ThingDeeds.sendClientSnapTurn(thing);
            return;
        }
        turn?.Stop();
        turn = GameManager.instance.OrNull()?.Run(Last(seconds));
    }

    private IEnumerator<Wait> Last(float seconds)
    {
        IsOn = true;
        setBreakable(false);
        yield return Wait.Seconds(seconds);
        if (!thing.Exists() || !thing.Object.IsActive) yield break;
        IsOn = false;
        setBreakable(isBreakable);
    }
}
