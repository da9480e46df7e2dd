namespace LastOrders.Tests;

/// <summary>Figures, messages and texts: what a night leaves behind.</summary>
public sealed class RecordTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public void Dispose() => night.Dispose();

    [Fact]
    public void AWonAndALostNightAreCountedAsTheBoardsSay()
    {
        var score = ScoreManager.instance!;
        Play(score, hits: 7, kos: 2, won: true);
        Assert.Equal(7 + 20, ScoreManager.TotalScore);
        Play(score, hits: 3, kos: 0, won: true);
        Assert.Equal(30, ScoreManager.TotalScore);
        Play(score, hits: 1, kos: 1, won: false);

        Assert.Equal((0, 11, 3, 3), (ScoreManager.TotalScore, ScoreManager.AllTimeHits, ScoreManager.AllTimeKOs, ScoreManager.TotalBarsConquered));
        Assert.Equal("Hits landed: 1", score.Scoreboard[0].gameHitsLabel!.Text);
        Assert.Equal("Final score: 41", score.Scoreboard[0].Score!.Text);
        Assert.Equal("Out cold.", score.Scoreboard[0].verdict!.Text);
        night.Run(3);
        Assert.Equal(0, score.Scoreboard[0].Object.LocalPosition.Y, 0.01f);
    }

    /// <summary>It hid his face in the moment of the blow. Also when the winner turns meanwhile, and it has to hang elsewhere.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheLastManIsSeenToFallBeforeTheBoardComesDown(bool turns)
    {
        night.Run(1);
        night.Manager.StartCombat();
        night.Manager.CallVictory();
        if (turns) night.LookAt(CameraRigs.cameraTransform!.Position - CameraRigs.cameraTransform.Forward);
        var board = ScoreManager.instance!.Scoreboard[0];
        for (float end = Time.Now + 1.1f; Time.Now < end; night.World.RunFrames())
            Assert.False(Camera.Main!.ToPicture(board.Object.Position) is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 });
        night.Run(1.4);
        Assert.True(board.IsInSight);
    }

    /// <summary>The blow that begins the fight may be the one that ends it.</summary>
    [Fact]
    public void WhatBeganTheFightCountsWithIt()
    {
        var score = ScoreManager.instance!;
        score.AddKO();
        DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz);
        score.NewGame();
        score.AddHit();
        score.BarFinished(playerWon: true);
        Assert.Equal(("Nutz", "Score so far: 111"), (score.Scoreboard[0].newDiscoverables!.Text, score.Scoreboard[0].Score!.Text));
        score.updateScore(time: 125, hits: 1, kos: 1, round: 0);
        Assert.Equal("Time: 2:05", score.Scoreboard[0].gameTimeLabel!.Text);
    }

    [Fact]
    public void AStuntCountsOnceARun()
    {
        var score = ScoreManager.instance!;
        score.NewGame();
        DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz);
        DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz);
        DiscoveryManager.DiscoveryFound((DiscoveryID)99);
        Assert.Equal(1, ScoreManager.DiscoverFound);
        score.BarFinished(playerWon: false);
        Assert.Equal(("Nutz", "Final score: 100"), (score.Scoreboard[0].newDiscoverables!.Text, score.Scoreboard[0].Score!.Text));
        Assert.Empty(DiscoveryManager.DiscoveredAchievements);
    }

    /// <summary>Its blows and knock-outs are gone, and so were the points for its stunts until the next lost night.</summary>
    [Fact]
    public void WhatWasFoundInANightThatDoesntCountCanBeFoundAgain()
    {
        DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz);
        ScoreManager.instance!.BarFinished(playerWon: true);
        Go(GameScene.SaloonBar);
        DiscoveryManager.DiscoveryFound(DiscoveryID.Shardz);
        Go(GameScene.ModernBar);
        Assert.Equal([DiscoveryID.Nutz], DiscoveryManager.DiscoveredAchievements.Select(static d => d.ID));
        DiscoveryManager.DiscoveryFound(DiscoveryID.Shardz);
        Assert.Equal(1, ScoreManager.DiscoverFound);

        void Go(GameScene place)
        {
            SceneLoader.LoadScene(place, 0);
            night.RunUntil(() => !GameGlobeData.isLoading && GameGlobeData.currentScene == place && GameManager.instance.Exists(), within: 20);
        }
    }

    [Fact]
    public void AHostsListOfStuntsMayBeEmptyOrBroken()
    {
        var score = ScoreManager.instance!;
        score.updateDiscoveryFound("1,x,,4000,6");
        Assert.Equal([DiscoveryID.Nutz, DiscoveryID.Shardz], DiscoveryManager.DiscoveredAchievements.Select(d => d.ID));
        score.updateDiscoveryFound("");
        Assert.Equal(("", "0 / 31"), (score.Scoreboard[0].Discoverables!.Text, score.Scoreboard[0].newDiscoverables!.Text)); // nothing is known yet
        DiscoveryManager.DiscoveryFound(DiscoveryID.Batz);
        score.updateDiscoveryFound("1,18"); // somebody else has come, and the host tells all
        Assert.Equal(("Nutz", "Batz"), (score.Scoreboard[0].Discoverables!.Text, score.Scoreboard[0].newDiscoverables!.Text));
    }

    [Theory]
    [InlineData("id\tEnglish\r\nA\tone\ttwo\r\nA\tthree\r\n", "A", LanguageSetting.English, "one")]
    [InlineData("id\nA\tone\t\t\nA\tone\ttwo\n", "A", LanguageSetting.French, "")]
    [InlineData("id\nA\tone\n", "A", LanguageSetting.Korean, null)]
    public void TheFirstLineOfATextCounts(string table, string id, LanguageSetting language, string? text)
    {
        var loader = new TSVLoader();
        loader.Read(table);
        Assert.Equal(text, loader.LanguageDictionary[language].GetValueOrDefault(id));
    }

    [Fact]
    public void EveryTextExistsInEveryLanguage()
    {
        foreach (var (language, texts) in YOX_LanguageSystem.GetDictionary())
            Assert.Equal(YOX_LanguageSystem.GetAllIDs().Count, texts.Count(t => t.Value != ""));
        Assert.Equal("{0} {", YOX_LanguageSystem.Format("ID_UNKNOWN", "{0} {", 3));
    }

    /// <summary>Also if it was the last that came.</summary>
    [Fact]
    public void AMessageThatIsSentOnceMoreStandsOnThePhoneAsNew()
    {
        night.Run(1.5);
        var messages = NotificationsManager.instance!;
        var message = messages.GetNotificationsByType(NotificationTitle.OPTIONS)!;
        messages.CallNotification(message);
        messages.SetNotificationAsViewed(message);
        messages.Repeat(NotificationTitle.OPTIONS);
        Assert.Contains(message, messages.notificationList);
        Assert.True(message is { Locked: true, WasRead: false });
    }

    [Fact]
    public void TheBoardAndTheTotalsAgreeWithWhatWasDone()
    {
        List<string> told = [];
        AnalyticsManager.Client = told.Add;
        var score = ScoreManager.instance!;
        DiscoveryManager.DiscoveryFound(DiscoveryID.Nutz);
        DiscoveryManager.DiscoveryFound(DiscoveryID.Shardz);
        for (int i = 0; i < 12; i++) score.AddHit();
        for (int i = 0; i < 3; i++) score.AddKO();
        night.Manager.CallVictory();
        AnalyticsManager.Client = null;

        var board = score.Scoreboard[0];
        Assert.Equal(("Hits landed: 12", "KOs: 3", "Score so far: 242"),
            (board.gameHitsLabel!.Text, board.gameKOsLabel!.Text, board.Score!.Text));
        Assert.Equal("This place is yours!", board.verdict!.Text);
        Assert.Equal("Style pays:  moves 2 × 100  +  KOs 3 × 10  +  hits 12", board.sum!.Text);
        Assert.Equal((12, 3, 1), (Preferences.GetInt("AllTimeHits"), Preferences.GetInt("AllTimeKOs"), Preferences.GetInt("ZUP_BAR_FINISH_COUNT")));
        Assert.Contains("SinglePlayer:LevelInteraction:ModernBar:WinLevel", told);
    }

    [Fact]
    public void TheFirstVictoryPutsDartsIntoTheNextNight()
    {
        night.Run(2);
        Assert.DoesNotContain(GrabbableEntity.Known, static thing => thing.Object.Name == "Dart");
        var before = night.Manager;
        before.CallVictory();
        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.RunUntil(() => GameManager.instance.OrNull() is { } next && next != before && !GameGlobeData.isLoading, within: 20);
        night.RunUntil(static () => GrabbableEntity.Known.Any(static thing => thing.Object.Name == "Dart"), within: 5);
    }

    [Fact]
    public void WhoForgetsEverythingBeginsAtNothing()
    {
        Play(ScoreManager.instance!, hits: 7, kos: 2, won: true);
        PlayerProgressionManager.instance!.updateBarFinish();
        new MenuVolumeControlLogic().SetVolumeLevel(MenuVolumeControlLogic.VolumeType.MUSIC, 0);
        PhotoFile.Read(Path.Combine(AppContext.BaseDirectory, "Photos", "Stranger.jpg"), out var photo);
        Faces.Put("Otis", photo!, new FaceFinder().Find(photo!)[0].Points, new HeadWish(false));
        CellphoneController.DeleteSave();
        Assert.False(Faces.IsAnybodyChanged);
        Assert.Equal((0, 0, 0), (ScoreManager.AllTimeHits, ScoreManager.TotalBarsConquered, PlayerProgressionManager.instance!.barFinishCount));
        Play(ScoreManager.instance!, hits: 1, kos: 0, won: true);
        Assert.Equal(1, Preferences.GetInt("AllTimeHits"));
        night.RunUntil(static () => MenuVolumeControlLogic.GetVolumeLevel(MenuVolumeControlLogic.VolumeType.MUSIC) == 0, within: 20);
    }

    private static void Play(ScoreManager score, int hits, int kos, bool won)
    {
        score.NewGame();
        for (int i = 0; i < hits; i++) score.AddHit();
        for (int i = 0; i < kos; i++) score.AddKO();
        score.BarFinished(won);
    }
}
