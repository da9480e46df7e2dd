namespace LastOrders;

/// <summary>
/// A player goes down: time slows, the view moves to where he can see himself fly, and when nobody is left standing a countdown decides
/// the night.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Real seconds from "everybody is down" to "lost".</summary>
    public float playerKoCountDelay = 11.5f;

    public bool startedKOCount;

    /// <summary>What a player who can't look about by himself is shown now.</summary>
    public SceneObject? spectacle;

    public Routine? Countdown;

    /// <summary>From where the player sees himself lie; null while he stands.</summary>
    public KnockOutView? ownFall;

    /// <summary>One fall is reported by the body, by the blow and by other peers, but happens once.</summary>
    private readonly List<PlayerBip> knockedOut = [];

    public void OnPlayerKnockOut(PlayerBip knockedPlayer)
    {
        if (GameState == GameState.GameEnd || knockedOut.Contains(knockedPlayer)) return;
        knockedOut.Add(knockedPlayer);
        Run(KnockOut(knockedPlayer));
    }

    public bool areAllPlayersDefeated() => !players.Any(static p => p.Exists() && !p.isFallDown);

    /// <summary>Not in the door, nor behind the counter.</summary>
    public bool IsInFightArea(Vector3 point)
    {
        if (!boundFightArea.Exists()) return true;
        var (inside, half) = (IntoArea(point), AreaSize / 2);
        return MathF.Abs(inside.X) < half.X && MathF.Abs(inside.Z) < half.Z;
    }

    /// <summary>Somebody got up in time.</summary>
    public void ResumeFighting()
    {
        knockedOut.Clear();
        if (playerBip is { isFallDown: false })
        {
            ownFall?.End();
            ownFall = null;
        }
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
        if (player == playerBip) Run(ShowTheFall(player));
        yield return Wait.Seconds(3.8f);
        if (GameState == GameState.GameEnd || !areAllPlayersDefeated()) yield break;
        changeGameState(GameState.PlayerKO);
        Run(ReturnEnemiesToPositions());
        Countdown?.Stop();
        Countdown = Run(StartCountdownPlayerKO());
    }

    /// <summary>
    /// Red, black, and there he hangs in the air: it goes on slowly until he has landed, then at its usual pace, and the room has its laugh.
    /// In company the others fight on, so time does, too.
    /// </summary>
    private IEnumerator<Wait> ShowTheFall(PlayerBip player)
    {
        const float Red = 0.2f, Black = 0.1f, Hangs = 0.3f, Slow = 0.3f, LongestFlight = 3, Rest = 4.2f; // real seconds, and a pace
        CameraRigs.instance.OrNull()?.FakeDamageFade();
        if (Alone) Time.Scale = 0;
        yield return Wait.RealSeconds(Red);
        CameraRigs.instance.OrNull()?.FadeToBlack(0);
        yield return Wait.RealSeconds(Black);

        var view = ownFall = new KnockOutView(player, player.Flight);
        transferPlayerPosition(view.Eye, Yaw.Turn(Yaw.Of(view.Sight - view.Eye)), false);
        CameraRigs.instance.OrNull()?.FadeToTransparent(0);
        yield return Wait.RealSeconds(Hangs);

        float since = Time.RealNow;
        while (Alone && !player.HasLanded && Time.RealNow < since + LongestFlight)
        {
            Time.Scale = Slow;
            yield return Wait.Frame;
        }
        Time.Scale = 1;
        foreach (var guest in currentSceneEnemies.ToArray())
            if (guest.Exists()) guest.EnjoyFallOf(player);
        yield return Wait.RealSeconds(Rest);
        GameGlobeData.enableMovement = true;
        if (!Alone) view.IsOver = true;
    }

    /// <summary>Who lies there is shown how the night went: above himself, if he plays alone.</summary>
    private IEnumerator<Wait> ShowTheBoard()
    {
        if (playerBip.OrNull() is not { isFallDown: true }) yield break;
        if (ownFall is null) spectacle = _scoreManager.OrNull()?.ScoreMenu;
        yield return Wait.RealSeconds(2.5f);
        spectacle = null;
    }

    /// <summary>Nobody could pull up who plays alone: his board needn't wait for the end of the count, and says how to go on as soon as the keys do it.</summary>
    private void TellTheLoss()
    {
        _scoreManager.OrNull()?.BarFinished(false);
        foreach (var board in _scoreManager.OrNull()?.Scoreboard ?? []) board.TellWaysOn();
        Run(ShowTheBoard());
    }

    /// <summary>He is being counted out, and nobody could stop it: he may go on at once.</summary>
    public bool CanGiveUp => GameState == GameState.PlayerKO && Alone;

    private IEnumerator<Wait> StartCountdownPlayerKO()
    {
        if (GameGlobeData.isLoading) yield break;
        if (!startedKOCount) PlayBGSound(Alone ? BGAudioClips.shortCountdown : BGAudioClips.countdown);
        startedKOCount = true;
        if (Alone) TellTheLoss();
        bool leaves = false, triesAgain = false; // who plays alone has nobody who could pull him up, and needn't hear it to its end
        for (float end = Time.RealNow + playerKoCountDelay; Time.RealNow < end && !leaves && !triesAgain;)
        {
            yield return Wait.Frame;
            wasAskedToGiveUp = Alone;
            if (Alone) (leaves, triesAgain) = (InputManager.AnyTriggerPressed(), InputManager.AnyMenuPressed());
        }
        if (bgAudioSource.Exists()) bgAudioSource.Volume = 0.5f;
        if (GameState == GameState.GameEnd || !areAllPlayersDefeated()) yield break;
        EndGame(false);
        sendGameEndEvent();
        if (leaves) ReturnToMainMenu();
        else if (triesAgain) RestartBar();
    }

    private IEnumerator<Wait> FightOn()
    {
        yield return Wait.Seconds(2);
        if (GameState == GameState.WaitingFight) changeGameState(GameState.Fighting);
    }
}
