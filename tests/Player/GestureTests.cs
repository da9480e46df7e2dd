namespace LastOrders.Tests;

/// <summary>Hands say something, and patrons understand it.</summary>
public sealed class GestureTests
{
    [Theory]
    [InlineData(0, 0, HandGestures.LiveLongAndProsper)]
    [InlineData(0, -1, HandGestures.ThumbsUp)]
    [InlineData(1, -1, HandGestures.Victory)]
    [InlineData(1, 0, HandGestures.Point)]
    [InlineData(1, 1, HandGestures.OK)]
    [InlineData(0, 1, HandGestures.ThumbsUp)]
    [InlineData(-1, 1, HandGestures.Finger)]
    [InlineData(-1, 0, HandGestures.Flat)]
    [InlineData(-1, -1, HandGestures.RockAndRoll)]
    public void TheMouseChoosesWhatTheHandShowsAndTheViewStandsStill(int right, int down, HandGestures shown)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var body = night.Manager.playerBip!;
        var before = CameraRigs.cameraTransform!.Forward;
        Input.Press(Key.T);
        for (int i = 0; i < 12; i++)
        {
            Input.MoveMouse(right * 8, down * 8);
            night.World.RunFrames();
        }
        night.Run(0.5);
        Assert.Equal(shown, body.GetHandGesture(PlayerHand.RightHand));
        Assert.True(Vector3.Distance(before, CameraRigs.cameraTransform.Forward) < 0.02f);
        if (shown == HandGestures.ThumbsUp) Assert.Equal(down < 0, body.playerRightHandController!.Object.Up.Y > 0);
        Input.Release(Key.T);
        night.Run(0.6);
        Assert.Equal(HandGestures.Fist, body.GetHandGesture(PlayerHand.RightHand));

        night.Tap(Key.T, then: 0.8); // the last one again
        Assert.Equal(shown, body.GetHandGesture(PlayerHand.RightHand));
        night.Run(1.2);
        Assert.Equal(HandGestures.Fist, body.GetHandGesture(PlayerHand.RightHand));
    }

    [Fact]
    public void APatronAnswersAThumbLooksWhereOnePointsAndHasHadEnoughAfterThreeFingers()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var patron = Sparring.Face(night.Manager.currentAliveEnemies.First(static g => !g.isFemale && g.seating is null), 4, fights: false);
        night.Run(1);
        Show(0, -10);
        float high = Math.Max(patron.animator!.Bone("rHand").Position.Y, patron.animator.Bone("lHand").Position.Y);
        Assert.Contains(HandGestures.ThumbsUp,
            new[] { patron.animator.Object.Get<HandGestureController>()!.currentLeft, patron.animator.Object.Get<HandGestureController>()!.currentRight });
        Assert.True(high > 3.4f, $"his hand is only {high:F2} high");
        night.Run(3);

        Show(10, 0);
        Assert.Equal("pointed at", patron.lookik!.Target?.Name);
        night.Run(3);

        for (int i = 0; i < 3 && patron.State == EnemyState.Hangingout; i++) Show(-10, 10);
        Assert.NotEqual(EnemyState.Hangingout, patron.State);
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Salutz);

        void Show(int right, int down)
        {
            night.LookAt(patron.headTransform!.Position);
            Input.Press(Key.T);
            for (int i = 0; i < 8; i++)
            {
                Input.MoveMouse(right, down);
                night.World.RunFrames();
            }
            night.Run(1);
            Input.Release(Key.T);
            night.Run(0.5);
        }
    }

    /// <summary>Nobody is to be beaten there, and it is where one tries it first.</summary>
    [Fact]
    public void SomebodyInTheStreetAnswersToo()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.Run(3);
        var passerby = Sparring.Face(night.Manager.currentSceneEnemies[0], 4, fights: false);
        night.Run(0.5);
        night.LookAt(passerby.headTransform!.Position);
        Input.Press(Key.T);
        for (int i = 0; i < 8; i++)
        {
            Input.MoveMouse(0, -10);
            night.World.RunFrames();
        }
        night.Run(1);
        var hands = passerby.animator!.Object.Get<HandGestureController>()!;
        Assert.Contains(HandGestures.ThumbsUp, new[] { hands.currentLeft, hands.currentRight });
    }

    [Fact]
    public void WithSpaceAndItsKeyTheHeadStrikes()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var patron = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.4f);
        night.Run(0.5);
        Sparring.Face(patron, 2.4f);
        night.LookAt(patron.headTransform!.Position);
        Input.Press(Key.Space);
        night.Run(0.2);
        night.Tap(Key.F, then: 0.3);
        Assert.Null(night.Manager.playerBip!.RaisedHand);
        night.Run(0.6);
        Input.Release(Key.Space);
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Buttz);
        Assert.DoesNotContain(DiscoveryManager.DiscoveredAchievements, static found => found.ID == DiscoveryID.Salutz); // his fists only make way
        Assert.True(patron.life < patron.maxLife);
    }
}
