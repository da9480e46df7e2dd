namespace LastOrders;

/// <summary>How a night ends: won, lost, or with somebody big at the door; and what the player can do then.</summary>
public sealed partial class GameManager
{
    public enum BGAudioClips { countdown, celebration, cheer, losingClap, shortCountdown }

    private Routine? restartPrompt;

    /// <summary>Patrons that have been beaten.</summary>
    public int defeatedEnemies;

    private int totalEnemiesToBeat;

    public bool EnemyCountsScore(EnemyBip enemy) => !enemy.isFemale && enemy.role is not (EnemyRole.Bartender or EnemyRole.Extra);

    public bool CanBeBeaten(EnemyBip enemy) => enemy.Exists() && !enemy.isDead && EnemyCountsScore(enemy);

    /// <summary>How many of the list must be beaten: women and the barkeeper don't count.</summary>
    public int getTotalEnemiesToBeat()
    {
        if (totalEnemiesToBeat == 0)
            for (int i = 0; i < Waves.getEnemiesIDsList().Length; i++)
                if (Waves.getEnemyFromList(i) is not { } enemy || EnemyCountsScore(enemy)) totalEnemiesToBeat++;
        return totalEnemiesToBeat;
    }

    /// <summary>How many still have to be beaten. Friends win with one less.</summary>
    public int EnemiesLeft => getTotalEnemiesToBeat() - (GameGlobeData.isNetwork ? 1 : 0) - defeatedEnemies;

    /// <summary>What players are told. One less is enough only if the last one hasn't come in yet: whoever stands in the room must go down, too.</summary>
    public int KnockOutsToGo => EnemiesLeft <= 0 && Quarrel.IsAllEnemyDead() ? 0 : getTotalEnemiesToBeat() - defeatedEnemies;

    /// <summary>Asked whenever a patron was hurt or has left.</summary>
    public void checkBarisFinished(bool forceEnd)
    {
        if (GameGlobeData.currentScene == GameScene.DebugItems || Conduit.IsGuest
            || GameState is GameState.BossAnticipation or GameState.BossWalkin or GameState.BossFight || HasFlooredEverybody) return;
        if (GameGlobeData.GetEndlessModeOn())
        {
            int length = Waves.getEnemiesIDsList().Length;
            if (Waves.CurrentPhase >= length) Waves.CurrentPhase = 0;
            if (defeatedEnemies >= length) defeatedEnemies = 0;
            return;
        }
        if (EnemiesLeft > 0 || !Quarrel.IsAllEnemyDead()) return;
        if (Quarrel.getFightingEnemyCount() > 0 && !forceEnd)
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

    /// <summary>The last one standing is a patron. He is on his way back to his place, but nobody has beaten him.</summary>
    private bool HasFlooredEverybody => GameState is GameState.PlayerKO or GameState.GameEnd && currentAliveEnemies.Exists(CanBeBeaten);

    public void callBoss()
    {
        changeGameState(GameState.BossAnticipation);
        BossManager.instance.OrNull()?.onBossAnticipation.Invoke();
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.BOSS);
        CallBossMessage();
        SetModernBarDoorsOpenOrClose(false);
    }

    public void OnBossDefeat()
    {
        CallVictory();
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.BOSSDEFEAT);
    }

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
        Waves.checkEnemyFight?.Stop();
        defeatedEnemies = 0;
        Win(GameGlobeData.currentScene, BGAudioClips.cheer);
        Preferences.SaveSoon();
    }

    /// <summary>For everybody at once: the host tells his guests.</summary>
    private void Win(GameScene scene, BGAudioClips applause)
    {
        if (GameGlobeData.loseGameCount != 3) GameGlobeData.loseGameCount = 0;
        changeGameState(GameState.GameEnd);
        PlayBGSound(applause);
        PlayerProgressionManager.instance.OrNull()?.updateBarFinish();
        _scoreManager.OrNull()?.BarFinished(true);
        policeCarComing();
        TellScore(again: true); // a guest may have counted a blow that came too late
        sendGameFinishEvent();
        GameGlobeData.setBarIsFinished(scene, true);
        GetUpForTheCheer();
        OfferAnotherGo();
    }

    /// <summary>Friends have won for whoever lies there, too: nobody could help him up any more, and he wouldn't miss that.</summary>
    private void GetUpForTheCheer()
    {
        if (!GameGlobeData.isNetwork || playerBip.OrNull() is not { isFallDown: true } fallen) return;
        fallen.EndFallDown();
        sendPlayerEndFalldown(fallen);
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
        TellScore(again: true); // the same time on all boards
        if (!KnockOut.WasAskedToGiveUp) KnockOut.ShowTheBoard(); // else it hangs there already
        foreach (var player in players.ToArray())
        {
            if (!player.Exists()) continue;
            player.stopDrags();
            player.FallDown();
            player.punchEnemy = null;
        }
    }

    public void PlayBGSound(BGAudioClips clip)
    {
        if (!bgAudioSource.Exists()) return;
        bgAudioSource.Loop = false;
        bgAudioSource.Clip = (int)clip < bgAudioClips.Length ? bgAudioClips[(int)clip] : null;
        bgAudioSource.Volume = clip is BGAudioClips.countdown or BGAudioClips.shortCountdown ? 1 : 0.5f;
        if (bgAudioSource.Clip is not null) bgAudioSource.Play();
    }

    public void policeCarComing()
    {
        if (!policeCar.Exists()) return;
        policeCar.SetActive(true);
        rules.carComes(policeCar);
    }

    /// <summary>For whoever comes late: it stands there, and its siren has long been off.</summary>
    private void policeHaveCome()
    {
        policeCarComing();
        if (policeCar.OrNull() is not { } car) return;
        Tween.FinishAll(car);
        if (car.Get<AudioSource>() is not { } siren) return;
        siren.PlayOnStart = false;
        siren.Stop();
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
        if (Conduit.IsGuest) return;
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
    }

    public void RestartBar()
    {
        OnScreenLog.Add("Restart bar");
        if (Conduit.IsGuest) return;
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
        if (!KnockOut.WasAskedToGiveUp) yield return Wait.RealSeconds(3); // else the keys have been written there for a while
        OnScreenLog.Add("Waiting for trigger input");
        foreach (var board in _scoreManager.OrNull()?.Scoreboard ?? []) board.TellWaysOn();
        bool hasAsked = false;
        while (true)
        {
            if (Conduit.IsGuest)
            {
                if (!hasAsked && InputManager.AnyMenuPressed())
                {
                    hasAsked = true;
                    sendRestartEvent(win: true);
                    foreach (var board in _scoreManager.OrNull()?.Scoreboard ?? []) board.TellWish();
                }
                yield return Wait.Frame;
                continue;
            }
            if (InputManager.AnyTriggerPressed())
            {
                ReturnToMainMenu();
                yield break;
            }
            if (InputManager.AnyMenuPressed() || GuestsGoOn)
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
}
