namespace LastOrders.Tests;

public sealed class GreetingTests
{
    /// <summary>Language, height, keys: and he is let loose. The second time nobody greets him.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.PadSouth)]
    public void ANewPlayerIsInTheStreetWithinTwentySeconds(Key key)
    {
        using var night = Night.FromTheStart(showPages: true);
        night.RunUntil(static () => Scenes.Find<LanguagePage>() is not null, within: 3);
        float began = Time.RealNow;
        night.Run(0.5);
        night.Tap(key, then: 0.3);
        Assert.NotNull(Scenes.Find<HeightPage>());
        night.Hold(1, key);
        night.Run(0.2); // let go too early
        Assert.NotNull(Scenes.Find<HeightPage>());
        night.Hold(2.1, key);
        night.Run(0.2);
        night.Tap(key, then: 0.1);
        night.RunUntil(static () => GameManager.instance.Exists() && !GameGlobeData.isLoading, within: 20);
        Assert.InRange(Time.RealNow - began, 0, 20);
        Assert.True(SetupManager.WasGreeted);
    }

    /// <summary>Whoever forgets his finger on the key has said yes to one page, and not to those after it.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    [InlineData(Key.PadSouth)]
    [InlineData(Key.PadStart)]
    [InlineData(Key.MouseLeft)]
    public void AKeyThatStaysDownTurnsOnePage(Key key)
    {
        using var night = Night.FromTheStart(showPages: true);
        night.RunUntil(static () => Scenes.Find<LanguagePage>() is not null, within: 3);
        night.Run(0.5);
        Input.Press(key);
        if (key == Key.MouseLeft) // beside the languages, where the next page has its ring
        {
            night.Run(0.1);
            night.Tap(Key.Enter, then: 0);
            var ring = Camera.Main!.ToPicture(Scenes.FindAll<HeightPage>(true)[0].ring.Object.Position);
            Input.Pointer = new(ring.X, ring.Y);
        }
        night.Run(4);
        Assert.NotNull(Scenes.Find<HeightPage>());
        Input.Release(key);
        night.Run(0.3);
        Input.Press(key);
        night.Run(6);
        Assert.Null(Scenes.Find<HeightPage>());
        Assert.NotNull(Scenes.Find<SetupPage>());
        Assert.False(SetupManager.WasGreeted);
    }

    [Fact]
    public void AClickTakesTheLanguageUnderItAndASecondOneGoesOn()
    {
        using var night = Night.FromTheStart(showPages: true);
        night.RunUntil(static () => Scenes.Find<LanguagePage>() is not null, within: 3);
        night.Run(0.3);
        var page = Scenes.Find<LanguagePage>()!;
        var seen = Camera.Main!.ToPicture(page.names[(int)LanguageSetting.Spanish_MX].Object.Position);
        Input.Pointer = new(seen.X, seen.Y);
        night.Tap(Key.MouseLeft, then: 0.2);
        Assert.Equal(LanguageSetting.Spanish_MX, YOX_LanguageSystem.languageSetting);
        Assert.Contains(Scenes.FindAll<TextView>(), static text => text.Text == "Tu idioma");
        night.Tap(Key.MouseLeft, then: 0.2);
        Assert.NotNull(Scenes.Find<HeightPage>());
    }

    /// <summary>A tap is about a centimetre; held, the arrow goes on by itself.</summary>
    [Theory]
    [InlineData(Key.Left, Key.Enter)]
    [InlineData(Key.PadLeft, Key.PadSouth)]
    [InlineData(Key.Down, Key.Enter)]
    public void EverybodyFindsHisHeightWithTheArrows(Key shorter, Key onward)
    {
        using var night = Night.FromTheStart(showPages: true);
        night.RunUntil(static () => Scenes.Find<LanguagePage>() is not null, within: 3);
        night.Run(0.5);
        night.Tap(onward, then: 0.3);
        night.Tap(shorter, then: 0.1);
        Assert.Contains(Scenes.FindAll<TextView>(), static text => text.Text == "179 cm");
        night.Hold(2, shorter);
        Assert.InRange(GameGlobeData.GetPlayerHeight(), 15, 35);
        float found = GameGlobeData.GetPlayerHeight();
        night.Run(1);
        Assert.Equal(found, GameGlobeData.GetPlayerHeight());
    }

    [Fact]
    public void HisHeightIsTheSameOnEverySlider()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.Run(1);
        night.Manager.playerBip!.heightController!.UpdateOffsetAndResizePuppet(80);
        night.Run(0.1);
        Assert.Equal(80, Scenes.Find("Height")!.Get<Slider>()!.Value);
        Assert.Contains(Scenes.FindAll<TextView>(), static text => text.Text == "216 cm");
    }

    /// <summary>From the middle of a game to the first pages, and back to the street.</summary>
    [Fact]
    public void WhoeverWantsToIsShownTheRopesOnceMore()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        Preferences.Set("ZUP_Lesson_ID_LESSON_GUARD", 1);
        night.Tap(Key.Tab, then: 0.6);
        night.Manager.playerBip!.phoneMenu!.ShowTheRopes();
        night.RunUntil(static () => Scenes.Find<LanguagePage>() is not null, within: 5);
        Assert.Equal(0, Preferences.GetInt("ZUP_Lesson_ID_LESSON_GUARD"));
        night.Run(0.5);
        night.Tap(Key.Enter, then: 0.3);
        night.Hold(2.2, Key.Enter);
        night.Run(0.2);
        night.Tap(Key.Enter, then: 0.2);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.MainMenu && AppReady.IsReady, within: 20);
        night.Run(1);
        night.Hold(0.5, Key.W);
        Assert.True(GameGlobeData.enableMovement);
    }
}
