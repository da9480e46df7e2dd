namespace LastOrders;

/// <summary>
/// The single-player pause: it holds as long as anything holds it. People freeze and the player can't walk, but what flies
/// goes on flying.
/// </summary>
public sealed partial class GameManager
{
    private const float WalkToAimSpeed = 3;

    /// <summary>Raised with every release, also while others still hold the pause.</summary>
    public event OnGamePaused? onGamePaused;

    private readonly List<SceneObject> pauseList = [];

    public void SetGamePause(SceneObject pauseHost, bool pause)
    {
        if (GameGlobeData.isNetwork) return;
        CheckPauseList(pauseHost);
        if (pause) pauseList.Add(pauseHost);
        bool running = pauseList.Count == 0;
        SetEnemyMovementEnabled(running);
        setEnemiesSpeed(running ? 1 : 0);
        GameGlobeData.enableMovement = running;
        GameGlobeData.isGamePaused = !running;
        if (!pause) onGamePaused?.Invoke(false);
    }

    public void SetEnemyMovementEnabled(bool val)
    {
        foreach (var enemy in currentAliveEnemies)
            if (enemy.OrNull()?.agent is { IsRunning: true } agent) agent.IsStopped = !val;
    }

    /// <summary>Also what magic uses to slow or freeze everybody.</summary>
    public void setEnemiesSpeed(float speed)
    {
        bool frozen = speed < 0.001f;
        foreach (var enemy in currentAliveEnemies)
        {
            if (!enemy.Exists()) continue;
            if (enemy.animator is not null) enemy.animator.Speed = speed;
            if (frozen || GameState != GameState.Starting)
            {
                enemy.resetBodyVelocity();
                enemy.setKinematic(frozen);
            }
            if (enemy.agent is not null && enemy.isWalkToAim) enemy.agent.Speed = frozen ? 0 : WalkToAimSpeed;
        }
    }

    private void CheckPauseList(SceneObject pauseHost) => pauseList.RemoveAll(host => !host.Exists() || host == pauseHost);
}
