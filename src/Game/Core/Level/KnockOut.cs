namespace LastOrders;

/// <summary>
/// A player goes down: time slows, the view moves to where he can see himself fly, and when nobody is left standing a countdown decides
/// the night.
/// </summary>
public sealed class KnockOut(GameManager night)
{
    /// <summary>Real seconds from "everybody is down" to "lost".</summary>
    public float playerKoCountDelay = 11.5f;

    private const float ShortCount = 4; // the same, when nobody is there who could help

    public bool startedKOCount;

    /// <summary>What a player who can't look about by himself is shown now.</summary>
    public SceneObject? spectacle;

    public Routine? Countdown;

    /// <summary>From where the player sees himself lie; null while he stands.</summary>
    public KnockOutView? ownFall;

    /// <summary>One fall is reported by the body, by the blow and by other peers, but happens once.</summary>
    private readonly List<PlayerBip> knockedOut = [];

    /// <summary>The player could go on before the count was over: the board has told him how.</summary>
    public bool WasAskedToGiveUp { get; private set; }

    /// <summary>The player is being counted out, and nobody could stop it: he may go on at once.</summary>
    public bool CanGiveUp => night.GameState == GameState.PlayerKO && WasAskedToGiveUp && GameManager.IsByHimself;

    private float lostAt; // real time

    /// <summary>Seconds until the night is lost for friends who all lie there. Only somebody who comes in now could stop it.</summary>
    public int? Count => night.GameState == GameState.PlayerKO && !WasAskedToGiveUp && Time.RealNow < lostAt
        ? (int)MathF.Ceiling(lostAt - Time.RealNow) : null;

    /// <summary>The host needn't hear that count to its end.</summary>
    private bool CanEndCount => Count is not null && !Conduit.IsGuest;

    /// <summary>The keys that lead on are heeded now, and a fist is none of them.</summary>
    public bool TakesAnswers => CanGiveUp || CanLeave || CanEndCount;

    /// <summary>What the night was like before friends floored one another for fun, perhaps in the street: no fight begins by that.</summary>
    private GameState? peace;

    private bool IsPeace => night.GameState is GameState.OutSide or GameState.Starting;

    private float waitsSince;

    /// <summary>The player's friends fight on, and for a while nobody has pulled him up: he needn't lie there for the rest of the night.</summary>
    public bool CanLeave => waitsSince > 0 && Time.RealNow > waitsSince + Patience && IsWaiting && night.playerBip is { isDragging: false };

    private const float Patience = 15; // real seconds
    private bool IsWaiting => !GameManager.IsByHimself && night is { GameState: not (GameState.GameEnd or GameState.PlayerKO), playerBip.isFallDown: true }
        && !areAllPlayersDefeated(); // the count is about to begin, and the board comes after it

    public void OnPlayerKnockOut(PlayerBip knockedPlayer)
    {
        if (night.GameState == GameState.GameEnd || knockedOut.Contains(knockedPlayer)) return;
        knockedOut.Add(knockedPlayer);
        night.Run(GoDown(knockedPlayer));
    }

    public bool areAllPlayersDefeated() => !night.players.Any(static p => p.Exists() && !p.isFallDown);

    /// <summary>Somebody got up in time.</summary>
    public void ResumeFighting()
    {
        knockedOut.Clear();
        if (night.playerBip is { isFallDown: false })
        {
            ownFall?.End();
            ownFall = null;
        }
        if (night.GameState == GameState.GameEnd) return;
        stopCountdown();
        if (IsPeace) return;
        if (peace is { } before)
        {
            peace = null;
            night.changeGameState(before);
            night.SendGameInfo();
            return;
        }
        night.changeGameState(GameState.WaitingFight);
        night.Run(FightOn());
    }

    public void resetKOCountdown() => startedKOCount = false;

    public void stopCountdown()
    {
        night.bgAudioSource.OrNull()?.Stop();
        Countdown?.Stop();
    }

    public IEnumerator<Wait> ReturnEnemiesToPositions()
    {
        yield return Wait.Seconds(1);
        foreach (var enemy in night.currentAliveEnemies.ToArray())
            if (enemy.Exists() && !enemy.isNetworked && enemy.State == EnemyState.Combat) enemy.ReturnToSpot();
    }

    private IEnumerator<Wait> GoDown(PlayerBip player)
    {
        if (player == night.playerBip) night.Run(ShowTheFall(player));
        yield return Wait.Seconds(3.8f);
        CountOut();
    }

    private const float Changes = 1.5f; // seconds in which whoever becomes somebody else has no body

    /// <summary>Somebody has left, or changes. If he was the last who stood, nobody else would begin to count.</summary>
    public void OnSomebodyGone() => night.After(Changes, () =>
    {
        if (Countdown is not { IsDone: false } && night.playerBip.OrNull() is { isFallDown: true }) CountOut();
    });

    private void CountOut()
    {
        if (night.GameState == GameState.GameEnd || !areAllPlayersDefeated()) return;
        if (IsPeace) peace = night.GameState;
        night.changeGameState(GameState.PlayerKO);
        night.Run(ReturnEnemiesToPositions());
        Countdown?.Stop();
        Countdown = night.Run(StartCountdownPlayerKO());
    }

    /// <summary>
    /// Red, black, and there he is, on his way down: it goes on slowly until he has landed, then at its usual pace, and the room has its laugh.
    /// In company the others fight on, so time does, too.
    /// </summary>
    private IEnumerator<Wait> ShowTheFall(PlayerBip player)
    {
        const float Red = 0.2f, Black = 0.1f, Hangs = 0.3f, Slow = 0.3f, LongestFlight = 3, Rest = 4.2f; // real seconds, and a pace
        CameraRigs.instance.OrNull()?.FakeDamageFade();
        yield return Wait.RealSeconds(Red);
        CameraRigs.instance.OrNull()?.FadeToBlack(0);
        yield return Wait.RealSeconds(Black);
        if (GameManager.IsByHimself) Time.Scale = 0;

        var view = ownFall = new KnockOutView(player, player.Flight);
        night.transferPlayerPosition(view.Eye, Yaw.Turn(Yaw.Of(view.Sight - view.Eye)), false);
        CameraRigs.instance.OrNull()?.FadeToTransparent(0);
        yield return Wait.RealSeconds(Hangs);

        float since = Time.RealNow;
        while (GameManager.IsByHimself && !player.HasLanded && Time.RealNow < since + LongestFlight)
        {
            Time.Scale = Slow;
            yield return Wait.Frame;
        }
        Time.Scale = 1;
        foreach (var patron in night.currentSceneEnemies.ToArray())
            if (patron.Exists()) patron.EnjoyFallOf(player);
        yield return Wait.RealSeconds(Rest);
        GameGlobeData.enableMovement = true;
        if (GameManager.IsByHimself) yield break;
        view.IsOver = true;
        for (waitsSince = Time.RealNow; player.Exists() && player.isFallDown && night.GameState != GameState.GameEnd;)
        {
            yield return Wait.Frame;
            if (!CanLeave || !InputManager.AnyTriggerPressed()) continue;
            if (Conduit.IsGuest)
            {
                leftLying = (MultiplayerGlobal.Host, ScoreManager.StartGameTime);
                CellphoneController.Disconnect();
            }
            else night.ReturnToMainMenu(); // with his friends: without him each would stand in a street of his own
            break;
        }
        waitsSince = 0;
    }

    /// <summary>With whom, and since when, the fight went on from which this player went home out cold.</summary>
    private static (ulong Host, float Began)? leftLying;

    static KnockOut() => World.Renews(typeof(KnockOut));

    /// <summary>Going home and coming back gets nobody to his feet while the same fight goes on. Called when the host has told since when it does.</summary>
    public void LieDownAgain()
    {
        const float SameNight = 3; // seconds
        if (leftLying is not { } left || MultiplayerGlobal.Host == 0 || night.playerBip.OrNull() is not { isFallDown: false } player) return;
        leftLying = null;
        if (left.Host == MultiplayerGlobal.Host && MathF.Abs(left.Began - ScoreManager.StartGameTime) < SameNight) night.Run(Fall());

        IEnumerator<Wait> Fall()
        {
            yield return Wait.Until(static () => !GameGlobeData.isLoading);
            yield return Wait.RealSeconds(1);
            if (player.Exists() && night.GameState is GameState.Fighting or GameState.WaitingFight or GameState.PlayerKO) player.DealLethalDamage();
        }
    }

    /// <summary>Who lies there is shown how the night went: above himself, if he plays alone.</summary>
    public void ShowTheBoard() => night.Run(LookAtTheBoard());

    private IEnumerator<Wait> LookAtTheBoard()
    {
        if (night.playerBip.OrNull() is not { isFallDown: true }) yield break;
        if (ownFall is null) spectacle = night._scoreManager.OrNull()?.ScoreMenu;
        yield return Wait.RealSeconds(2.5f);
        spectacle = null;
    }

    /// <summary>
    /// Nobody could pull up who plays alone: his board needn't wait for the end of the count, and says how to go on as soon as the keys do it.
    /// </summary>
    private void TellTheLoss()
    {
        night._scoreManager.OrNull()?.BarFinished(false);
        foreach (var board in night._scoreManager.OrNull()?.Scoreboard ?? []) board.TellWaysOn();
        ShowTheBoard();
    }

    private IEnumerator<Wait> StartCountdownPlayerKO()
    {
        if (GameGlobeData.isLoading) yield break;
        WasAskedToGiveUp = GameManager.IsByHimself; // the player has nobody who could pull him up, and needn't hear it to its end
        if (!startedKOCount) night.PlayBGSound(WasAskedToGiveUp ? GameManager.BGAudioClips.shortCountdown : GameManager.BGAudioClips.countdown);
        startedKOCount = true;
        if (WasAskedToGiveUp) TellTheLoss();
        bool leaves = false, triesAgain = false;
        for (lostAt = Time.RealNow + (WasAskedToGiveUp ? ShortCount : playerKoCountDelay); Time.RealNow < lostAt && !leaves && !triesAgain;)
        {
            yield return Wait.Frame;
            if (CanGiveUp) (leaves, triesAgain) = (InputManager.AnyTriggerPressed(), InputManager.AnyMenuPressed());
            else if (CanEndCount && InputManager.AnyTriggerPressed()) break;
        }
        if (night.bgAudioSource.Exists()) night.bgAudioSource.Volume = 0.5f;
        if (night.GameState == GameState.GameEnd) yield break;
        if (!areAllPlayersDefeated())
        {
            ResumeFighting(); // a friend has come in meanwhile
            yield break;
        }
        night.EndGame(false);
        night.sendGameEndEvent();
        if (leaves) night.ReturnToMainMenu();
        else if (triesAgain) night.RestartBar();
    }

    private IEnumerator<Wait> FightOn()
    {
        yield return Wait.Seconds(2);
        if (night.GameState != GameState.WaitingFight) yield break;
        night.changeGameState(GameState.Fighting);
        night.SendGameInfo(); // whoever came in during the count has seen nobody rise
    }
}
