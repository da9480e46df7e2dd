namespace LastOrders;

/// <summary>
/// The single-player pause: it holds as long as anything holds it. People freeze and the player can't walk, but what flies goes on flying.
/// Magic slows people down by the same means.
/// </summary>
public sealed class GamePause(GameManager night)
{
    private const float WalkToAimSpeed = 3;

    private readonly List<SceneObject> pauseList = [];
    private float magicPace = 1, since;

    /// <summary>Raised with every release, also while others still hold the pause.</summary>
    public event GameManager.OnGamePaused? onGamePaused;

    /// <summary>By magic nobody but the player moves.</summary>
    public bool IsStill => magicPace <= 0;

    public void SetGamePause(SceneObject pauseHost, bool pause)
    {
        if (GameGlobeData.isNetwork) return;
        CheckPauseList(pauseHost);
        if (pause) pauseList.Add(pauseHost);
        bool running = pauseList.Count == 0;
        if (running == GameGlobeData.isGamePaused) TakeTime(running);
        SetEnemyMovementEnabled(running && magicPace > 0);
        setEnemiesSpeed(running ? magicPace : 0);
        GameGlobeData.enableMovement = running;
        GameGlobeData.isGamePaused = !running;
        if (!pause) onGamePaused?.Invoke(false);
    }

    /// <summary>Whoever looks at his phone for a while hasn't fought that long.</summary>
    private void TakeTime(bool running)
    {
        if (running) ScoreManager.StartGameTime += Time.RealNow - since;
        else since = Time.RealNow;
    }

    public void SetEnemyMovementEnabled(bool val)
    {
        foreach (var enemy in night.currentSceneEnemies)
            if (enemy.OrNull()?.agent is { IsRunning: true } agent) agent.IsStopped = !val;
    }

    /// <summary>By magic, until it says 1 again; a pause in between changes nothing about it.</summary>
    public void SlowEnemies(float pace)
    {
        magicPace = pace;
        if (GameGlobeData.isGamePaused) return; // the magic may end before the pause does: then they move with that
        SetEnemyMovementEnabled(pace > 0);
        setEnemiesSpeed(pace);
    }

    /// <summary>Somebody who only stood there has been struck: the room can't believe it, and moves at half speed for a moment.</summary>
    public void HoldBreath()
    {
        const float Pace = 0.5f, Seconds = 1.5f;
        if (GameGlobeData.isGamePaused || magicPace <= Pace) return;
        setEnemiesSpeed(Pace);
        night.After(Seconds, () =>
        {
            if (!GameGlobeData.isGamePaused) setEnemiesSpeed(magicPace); // else the end of the pause does it
        });
    }

    public void setEnemiesSpeed(float speed)
    {
        bool frozen = speed < 0.001f;
        foreach (var enemy in night.currentSceneEnemies)
        {
            if (!enemy.Exists()) continue;
            if (enemy.animator is not null) enemy.animator.Speed = speed;
            enemy.resetBodyVelocity();
            enemy.setKinematic(frozen);
            if (enemy.agent is not null && enemy.isWalkToAim) enemy.agent.Speed = frozen ? 0 : WalkToAimSpeed;
        }
        foreach (var body in Bipedal.Known) (body as AIBip)?.SetPace(frozen ? 0 : speed);
    }

    private void CheckPauseList(SceneObject pauseHost) => pauseList.RemoveAll(host => !host.Exists() || host == pauseHost);
}
