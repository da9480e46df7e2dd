namespace LastOrders;

/// <summary>Puts back what a minigame is played with, whenever it begins anew.</summary>
public sealed class SpawnOnMinigameReset : Component
{
    public MinigameID minigameID;
    public ObjectSpawner? spawner;

    /// <summary>Another one, even if the last is still there.</summary>
    public bool forceRespawn;

    /// <summary>Nothing comes back in the middle of a game.</summary>
    public bool disableNormalRespawn;

    /// <summary>Guests leave it to the host.</summary>
    public bool OnlyHostAuthority;

    private bool IsLeftToHost => OnlyHostAuthority && Conduit.IsGuest;

    protected override void OnStart()
    {
        if (IsLeftToHost) return;
        if (disableNormalRespawn && spawner is not null) spawner.respawn = false;
        SetListner();
    }

    /// <summary>Until the game is there, and again after each reset.</summary>
    protected override void OnFrame()
    {
        if (!IsLeftToHost) SetListner();
    }

    public void SetListner()
    {
        if (!MinigameManager.Find(minigameID, out var game)) return;
        game.ResetGame.Add(OnResetGame);
        Enabled = false;
    }

    public void OnResetGame()
    {
        if (IsLeftToHost || !MinigameManager.Find(minigameID, out var game)) return;
        spawner.OrNull()?.TryRespawnObject(forceRespawn);
        game.ResetGame.Remove(OnResetGame);
        Enabled = true;
    }
}

