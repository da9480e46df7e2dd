namespace LastOrders;

/// <summary>Looks, when the player comes back to the street, whether any place is left that he hasn't beaten.</summary>
public sealed class GameFinishCheck : Component
{
    protected override void OnStart()
    {
        if (GameGlobeData.getAllBarsFinished()) ScoreManager.instance.OrNull()?.OnAllBarsClosed();
    }
}
