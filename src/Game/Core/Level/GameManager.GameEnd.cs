namespace LastOrders;

/// <summary>How a night ends: won, lost, or with somebody big at the door; and what the player can do then.</summary>
public sealed partial class GameManager
{
    public enum BGAudioClips { countdown, celebration, cheer, losingClap }

    private Routine? restartPrompt;
    private bool wasAskedToGiveUp;

    /// <summary>Asked whenever a patron was hurt or has left.</summary>
    public void checkBarisFinished(bool forceEnd)
    {
        if (GameGlobeData.currentScene == GameScene.DebugItems || GameGlobeData.multiPlayerRole == MultiPlayerRole.client
            || GameState is GameState.BossAnticipation or GameState.BossWalkin or GameState.BossFight) return;
        if (GameGlobeData.GetEndlessModeOn())
        {
            int length = getEnemiesIDsList().Length;
            if (CurrentPhase >= length) CurrentPhase = 0;
            if (defeatedEnemies >= length) defeatedEnemies = 0;
            return;
        }
        if (defeatedEnemies < getTotalEnemiesToBeat() - (GameGlobeData.isNetwork ? 1 : 0) || !IsAllEnemyDead()) return;
        if (getFightingEnemyCount() > 0 && !forceEnd)
        {
            Run(AskAgain());
            return;
        }
        if (GameGlobeData.useBoss && !GameGlobeData.isNetwork && BossManager.instance.OrNull() is { activateBoss: true, bossCount: 0 } boss)
        {
            boss.bossCount = 1;
            callBoss();
        }
        else CallVictory();
    }

    public void callBoss()
    {
        changeGameState(GameState.BossAnticipation);
        BossManager.instance.OrNull()?.onBossAnticipation.Invoke();
        CallBossMessage();
        SetModernBarDoorsOpenOrClose(false);
    }

    public void OnBossDefeat() => CallVictory();

    public void SetModernBarDoorsOpenOrClose(bool isOpen)
    {
        foreach (var door in new[] { doorLeft, doorRight })
        {
            if (!door.Exists()) continue;
            if (isOpen) door.Get<DoorOpening>()?.Play();
            else door.LocalRotation = Yaw.Turn(MathF.PI);
        }
    }

    public void CallVictory()
    {
        if (GameGlobeData.loseGameCount != 3) GameGlobeData.loseGameCount = 0;
        checkEnemyFight?.Stop();
        changeGameState(GameState.GameEnd);
        defeatedEnemies = 0;
        PlayBGSound(BGAudioClips.cheer);
        PlayerProgressionManager.instance.OrNull()?.updateBarFinish();
        _scoreManager.OrNull()?.BarFinished(true);
        policeCarComing(GameGlobeData.currentScene);
        if (GameGlobeData.multiPlayerRole == MultiPlayerRole.server)
        {
            toldScore = default; // a guest may have counted a blow that came too late
            TellScore();
            sendGameFinishEvent();
            GameGlobeData.setBarIsFinished(GameGlobeData.currentScene, true);
        }
        Preferences.SaveSoon();
        OfferAnotherGo();
    }

    public void EndGame(bool didPlayerWin)
    {
        if (GameState == GameState.GameEnd) return;
        if (GameGlobeData.loseGameCount == 3) NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.LOSE);
        else GameGlobeData.loseGameCount++;
        PlayBGSound(BGAudioClips.losingClap);
        changeGameState(GameState.GameEnd);
        OfferAnotherGo();
        _scoreManager.OrNull()?.BarFinished(didPlayerWin);
        Run(ShowTheBoard());
        foreach (var player in players.ToArray())
        {
            if (!player.Exists()) continue;
            player.stopDrags();
            player.startFallDown("Idle", true, BipedalActions.fall_down);
            player.punchEnemy = null;
        }
    }

    public void PlayBGSound(BGAudioClips clip)
    {
        if (!bgAudioSource.Exists()) return;
        bgAudioSource.Loop = false;
        bgAudioSource.Clip = (int)clip < bgAudioClips.Length ? bgAudioClips[(int)clip] : null;
        bgAudioSource.Volume = clip == BGAudioClips.countdown ? 1 : 0.5f;
        if (bgAudioSource.Clip is not null) bgAudioSource.Play();
    }

    public void policeCarComing(GameScene scene)
    {
        if (!policeCar.Exists()) return;
        policeCar.SetActive(true);
        switch (scene)
        {
            case GameScene.RooftopBar:
                Tween.Path(policeCar, [new(-32.48f, 60, -34.1f), new(-32.48f, 13.97f, 27.3f)], 7).Ease = Eases.OutCirc;
                Tween.Turn(policeCar, Yaw.Turn(MathF.PI), 3, delay: 4);
                break;
            case GameScene.ModernBar: DriveTo(5); break;
            case GameScene.SaloonBar: DriveTo(15); break;
        }
    }

    /// <summary>Back to its place round the corner.</summary>
    public void startDisablePolice()
    {
        if (!policeCar.Exists()) return;
        Tween.StopAll(policeCar);
        policeCar.Position = GameGlobeData.posiceCarPosition;
        policeCar.SetActive(false);
    }

    public void ReturnToMainMenu()
    {
        OnScreenLog.Add("Return to main");
        ONSceneReload();
        if (GameGlobeData.multiPlayerRole == MultiPlayerRole.client) return;
        GameGlobeData.isGameFinished = true;
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
    }

    public void RestartBar()
    {
        OnScreenLog.Add("Restart bar");
        if (GameGlobeData.multiPlayerRole == MultiPlayerRole.client) return;
        ONSceneReload();
        if (GameGlobeData.isNetwork) SceneLoader.LoadConduitScene(Scenes.Active.Name, 0);
        else SceneLoader.LoadSinglePlayerScene(Scenes.Active.Name, 0, false);
    }

    /// <summary>It runs here and ends with the scene: on the camera rig, any flash of damage would stop it.</summary>
    private void OfferAnotherGo()
    {
        restartPrompt?.Stop();
        restartPrompt = Run(restartOnTriggerPress());
    }

    /// <summary>A trigger leads to the street, the menu button to another go.</summary>
    private IEnumerator<Wait> restartOnTriggerPress()
    {
        if (!wasAskedToGiveUp) yield return Wait.RealSeconds(3); // else the keys have been written there for a while
        OnScreenLog.Add("Waiting for trigger input");
        foreach (var board in _scoreManager.OrNull()?.Scoreboard ?? []) board.TellWaysOn();
        while (true)
        {
            if (InputManager.AnyTriggerPressed())
            {
                ReturnToMainMenu();
                yield break;
            }
            if (InputManager.AnyMenuPressed())
            {
                RestartBar();
                yield break;
            }
            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> AskAgain()
    {
        yield return Wait.Seconds(4);
        checkBarisFinished(true);
    }

    private void DriveTo(float z)
    {
        policeCar!.Get<AudioSource>()?.Play();
        Tween.Move(policeCar, policeCar.Position with { Z = z }, 5).Ease = Eases.OutCirc;
    }

    // A player goes down: time slows, the view moves to where one can see the heap, and when nobody is left standing a countdown
    // decides the night.

    /// <summary>Real seconds from "everybody is down" to "lost".</summary>
    public float playerKoCountDelay = 11.5f;

    public bool startedKOCount;

    /// <summary>What a player who can't look about by himself is shown now.</summary>
    public SceneObject? spectacle;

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

        var stand = PlaceToWatch(StepBack(place.Position, player.GetRootPosition()), player.GetRootPosition());
        if (CameraRigs.cameraTransform.OrNull() is { } camera)
        {
            float yaw = Yaw.Of(player.getPlayerHeadPosition() - stand) - Yaw.Of(camera.LocalRotation);
            place.Rotation = Yaw.Turn(yaw);
        }
        transferPlayerPosition(stand, place.Rotation, false);
        spectacle = player.getBodyByName("torso").OrNull()?.Object;
        Time.Scale = Alone ? 0 : 1; // the others fight on
        yield return Wait.RealSeconds(0.6f);

        Time.Scale = Alone ? 0.4f : 1;
        yield return Wait.RealSeconds(4.2f);

        if (CameraRigs.cameraTransform.OrNull() is { } eye && player.Exists())
        {
            float turn = Yaw.Of(player.GetRootPosition() - eye.Position) - Yaw.Of(eye.Forward);
            CameraRigs.trackingBase.OrNull()?.RotateAround(eye.Position, Vector3.UnitY, turn);
        }
        Time.Scale = 1;
        spectacle = null;
        GameGlobeData.enableMovement = true;
    }

    /// <summary>Who lies and looks at himself is shown how the night went.</summary>
    private IEnumerator<Wait> ShowTheBoard()
    {
        if (playerBip.OrNull() is not { isFallDown: true }) yield break;
        spectacle = _scoreManager.OrNull()?.ScoreMenu;
        yield return Wait.RealSeconds(2.5f);
        spectacle = null;
    }

    /// <summary>Whoever falls right there would fill the view.</summary>
    private static Vector3 StepBack(Vector3 place, Vector3 fallen)
    {
        var away = (place - fallen) with { Y = 0 };
        if (away == default || away.Length() >= KnockOutView) return place;
        NavMesh.Ray(place, place + Vector3.Normalize(away) * (KnockOutView - away.Length()), out var back);
        return back.Point with { Y = place.Y };
    }

    /// <summary>The place nearest to the wanted one from which nobody and nothing stands before the fallen.</summary>
    private static Vector3 PlaceToWatch(Vector3 wanted, Vector3 fallen)
    {
        const int Around = 16;
        const float Nearest = 3.5f;
        var floor = fallen with { Y = wanted.Y };
        if (CanWatch(wanted, floor)) return wanted;
        return Enumerable.Range(0, Around).Select(i => From(i * MathF.Tau / Around)).Where(place => CanWatch(place, floor))
            .DefaultIfEmpty(wanted).MinBy(place => Vector3.Distance(place, wanted));

        Vector3 From(float yaw)
        {
            NavMesh.Ray(floor, floor + Vector3.Transform(Vector3.UnitZ * KnockOutView, Yaw.Turn(yaw)), out var end);
            return end.Point with { Y = wanted.Y };
        }

        static bool CanWatch(Vector3 place, Vector3 floor)
        {
            const float Eyes = 5, Lying = 0.5f, Falling = 3;
            var eye = place + Vector3.UnitY * Eyes;
            return Vector3.Distance(place, floor) >= Nearest && IsFree(Lying) && IsFree(Falling);

            bool IsFree(float up) => !Physics.Line(eye, floor + Vector3.UnitY * up, out _, Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole, Layers.Character));
        }
    }

    /// <summary>He is being counted out, and nobody could stop it: he may go on at once.</summary>
    public bool CanGiveUp => GameState == GameState.PlayerKO && Alone;

    private IEnumerator<Wait> StartCountdownPlayerKO()
    {
        if (GameGlobeData.isLoading) yield break;
        if (!startedKOCount) PlayBGSound(BGAudioClips.countdown);
        startedKOCount = true;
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
