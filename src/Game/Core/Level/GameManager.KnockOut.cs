namespace LastOrders;

/// <summary>
/// A player goes down: time slows, the view moves to where one can see the heap, and when nobody is left standing a countdown
/// decides the night.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Real seconds from "everybody is down" to "lost".</summary>
    public float playerKoCountDelay = 11.5f;

    public bool startedKOCount;
    public Routine? Countdown;

    private const float KnockOutView = 5;

    /// <summary>One fall is reported by the body, by the blow and by other peers, but happens once.</summary>
    private readonly List<PlayerBip> knockedOut = [];

    public void OnPlayerKnockOut(PlayerBip knockedPlayer)
    {
        if (GameState == GameState.GameEnd || knockedOut.Contains(knockedPlayer)) return;
        knockedOut.Add(knockedPlayer);
        Run(KnockOut(knockedPlayer));
    }

    public bool areAllPlayersDefeated() => !players.Any(static p => p.Exists() && !p.isFallDown);

    /// <summary>Somebody got up in time.</summary>
    public void ResumeFighting()
    {
        knockedOut.Clear();
        if (GameState == GameState.GameEnd) return;
        stopCountdown();
        changeGameState(GameState.WaitingFight);
        Run(FightOn());
    }

    public void resetKOCountdown() => startedKOCount = false;

    public void stopCountdown()
    {
        bgAudioSource.OrNull()?.Stop();
        Countdown?.Stop();
    }

    public IEnumerator<Wait> ReturnEnemiesToPositions()
    {
        yield return Wait.Seconds(1);
        foreach (var enemy in currentAliveEnemies.ToArray())
            if (enemy.Exists() && !enemy.isNetworked && enemy.State == EnemyState.Combat) enemy.ReturnToSpot();
    }

    private IEnumerator<Wait> KnockOut(PlayerBip player)
    {
        if (player == playerBip && GameGlobeData.playerKOPositionList.Count > 0)
        {
            var fallen = player.GetRootPosition();
            GameGlobeData.playerKOPosition = GameGlobeData.playerKOPositionList.MinBy(p => Vector3.Distance(p.Position, fallen));
            Run(KnockOutCamera(player, GameGlobeData.playerKOPosition!));
        }
        yield return Wait.Seconds(3.8f);
        if (GameState == GameState.GameEnd || !areAllPlayersDefeated()) yield break;
        changeGameState(GameState.PlayerKO);
        Run(ReturnEnemiesToPositions());
        Countdown?.Stop();
        Countdown = Run(StartCountdownPlayerKO());
    }

    private IEnumerator<Wait> KnockOutCamera(PlayerBip player, SceneObject place)
    {
        CameraRigs.instance.OrNull()?.KODamageFade();
        yield return Wait.RealSeconds(0.2f);

        if (CameraRigs.cameraTransform.OrNull() is { } camera)
        {
            float yaw = Yaw.Of(player.getPlayerHeadPosition() - place.Position) - Yaw.Of(camera.LocalRotation);
            place.Rotation = Yaw.Turn(yaw);
        }
        transferPlayerPosition(StepBack(place.Position, player.GetRootPosition()), place.Rotation, false);
        Time.Scale = 0;
        yield return Wait.RealSeconds(0.6f);

        Time.Scale = 0.4f;
        yield return Wait.RealSeconds(4.2f);

        if (CameraRigs.cameraTransform.OrNull() is { } eye && player.Exists())
        {
            float turn = Yaw.Of(player.GetRootPosition() - eye.Position) - Yaw.Of(eye.Forward);
            CameraRigs.trackingBase.OrNull()?.RotateAround(eye.Position, Vector3.UnitY, turn);
        }
        Time.Scale = 1;
        GameGlobeData.enableMovement = true;
    }

    /// <summary>Whoever falls right there would fill the view.</summary>
    private static Vector3 StepBack(Vector3 place, Vector3 fallen)
    {
        var away = (place - fallen) with { Y = 0 };
        if (away == default || away.Length() >= KnockOutView) return place;
        NavMesh.Ray(place, place + Vector3.Normalize(away) * (KnockOutView - away.Length()), out var back);
        return back.Point with { Y = place.Y };
    }

    private IEnumerator<Wait> StartCountdownPlayerKO()
    {
        if (GameGlobeData.isLoading) yield break;
        if (!startedKOCount) PlayBGSound(BGAudioClips.countdown);
        startedKOCount = true;
        yield return Wait.RealSeconds(playerKoCountDelay);
        if (bgAudioSource.Exists()) bgAudioSource.Volume = 0.5f;
        if (GameState == GameState.GameEnd || !areAllPlayersDefeated()) yield break;
        EndGame(false);
        sendGameEndEvent();
    }

    private IEnumerator<Wait> FightOn()
    {
        yield return Wait.Seconds(2);
        if (GameState == GameState.WaitingFight) changeGameState(GameState.Fighting);
    }
}
