using LastOrders.Online;

namespace LastOrders.Tests;

/// <summary>What is told to somebody who lies on the floor is lost, unless it waits.</summary>
public sealed class ReadinessTests
{
    private static readonly Somebody Ann = new(7, "Ann", 0, "ModernBar", 7, new Room("DOCFQR_7", 1, 4, ":7777"));

    private static CellphoneController Phone => PlayerBip.Local!.phoneMenu!;

    /// <summary>He is asked as soon as he stands, if that bar is still open.</summary>
    [Fact]
    public void AnInvitationWaitsForAFallToEnd()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        int asked = 0;
        night.Manager.playerBip!.FallDown();
        AppReady.RequestReadyCallback(static () => Assert.Fail("An older call about the same was kept."), "test");
        AppReady.RequestReadyCallback(() => asked++, "test");
        night.Run(1);
        Assert.Equal(0, asked);
        night.RunUntil(() => night.State == GameState.PlayerKO, within: 10);
        night.Tap(Key.Tab, then: 0.1); // he tries again
        night.RunUntil(() => asked == 1, within: 30);
        Assert.True(AppReady.IsReady);
    }

    [Fact]
    public void AnInvitationOpensThePhoneAndAsks()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        MultiplayerManager.instance!.TakeInvitation(Ann);
        night.Run(0.5);
        Assert.Equal((AlertType.InviteReceived, true), (Phone.currAlertType, Phone.alert.text.Contains("Ann")));
        AppReady.RequestReadyCallback(static () => Assert.Fail("Two questions at once."), "test");
        night.Run(1);
        AppReady.cleanCallBack();
    }

    [Fact]
    public void WhatFailsIsReadOnThePhone()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        MultiplayerManager.instance!.ConnectFailed();
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && AppReady.IsReady, within: 20);
        night.Run(0.5);
        Assert.Equal("Failed to connect to player!", Phone.alert.text);
        Assert.False(GameGlobeData.HadConnectionError());
    }

    /// <summary>The stick stays where it was pushed, for all the game knows.</summary>
    [Fact]
    public void APadThatIsPulledOutStopsTheGameAndNotThePlayer()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        Input.SetAxis(PadAxis.LeftY, 1);
        Input.Press(Key.PadSouth);
        night.Run(0.3);
        Assert.True(Input.IsPadInUse);
        Input.ReleasePad();
        CameraRigs.instance!.displayWarning();
        night.Run(0.3);
        Assert.False(Input.IsHeld(Key.PadSouth) || Input.Axis(PadAxis.LeftY) != 0);
        Assert.True(GameGlobeData.isGamePaused && !GameGlobeData.PlayerCanBeDamaged());
        night.Tap(Key.W, then: 0.2);
        Assert.False(GameGlobeData.isGamePaused);
    }
}
