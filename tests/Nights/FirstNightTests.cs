using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whole nights, played with keys and mouse until the boards come down.</summary>
public sealed class FirstNightTests
{
    /// <summary>From the program's start: the street, the door, the brawl.</summary>
    [Fact]
    public void WhoLooksOutForHimselfClearsTheBarWithinAWeek() => Assert.Contains(Enumerable.Range(1, 7), static evening =>
    {
        using var night = Night.FromTheStart(evening);
        Play(new Rehearsal(), within: 400);
        Assert.Equal(0, night.World.Errors);
        return PlayerProgressionManager.instance!.barFinishCount == 1;
    });

    [Fact]
    public void WhoNeverGuardsGoesHomeOnHisBack()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        Play(new Rehearsal { alertness = 0, boldness = 0.15f }, within: 200);
        Assert.Equal((0, 1), (PlayerProgressionManager.instance!.barFinishCount, ScoreManager.TotalBarsConquered));
    }

    /// <summary>A new place spares even whoever has won others, but less; where he has won already he is on his own.</summary>
    [Theory, InlineData(0, false, 4), InlineData(3, false, 2), InlineData(3, true, 0)]
    public void WhatTheHelmetTakesForWhoeverComesIn(int evenings, bool hasWonHere, int blows)
    {
        using var night = Night.In(GameScene.AlleyBar);
        (PlayerProgressionManager.instance!.knowsHisWay, PlayerProgressionManager.instance.barFinishCount) = (false, evenings);
        GameGlobeData.setBarIsFinished(GameScene.AlleyBar, hasWonHere);
        Scenes.Find<BeginnersHelmet>()!.Enabled = true;
        night.Run(0.5);
        Assert.Equal(blows, BaseWearable.Of(night.Manager.playerBip!).OfType<HelmetProp>().FirstOrDefault()?.hitPoints ?? 0);
    }

    /// <summary>Whoever puts one on over his own loses both by one blow, but not the night.</summary>
    [Fact]
    public void TwoHelmetsFallTogetherAndHeStands()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var player = night.Manager.playerBip!;
        for (int i = 0; i < 2; i++)
        {
            var helmet = Catalogue.Named("RiotHelmet").Make(player.playerHeadController!.Object.Position, Quaternion.Identity).GetBelow<HelmetProp>()!;
            helmet.hitPoints = 1;
            helmet.PutOn(player);
        }
        player.DealLethalDamage();
        Assert.False(player.isFallDown);
        Assert.Empty(BaseWearable.Of(player));
        night.Run(0.5);
        player.DealLethalDamage();
        Assert.True(player.isFallDown);
    }

    /// <summary>What took the blows for him is gone: he sees and hears it until he has something else, or has got used to it.</summary>
    [Fact]
    public void WhomTheNextBlowFellsKnowsIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var player = night.Manager.playerBip!;
        float Faint() => CameraRigs.ActiveCamera!.faintness;
        bool HearsHisHeart() => player.controller!.head.Object.Child("heartBeat").Exists();
        HelmetProp PutOn()
        {
            var helmet = Catalogue.Named("RiotHelmet").Make(player.playerHeadController!.Object.Position, Quaternion.Identity).GetBelow<HelmetProp>()!;
            helmet.PutOn(player);
            return helmet;
        }

        PutOn().hitPoints = 2;
        night.Run(1);
        Assert.Equal((0, false), (Faint(), HearsHisHeart()));
        player.DealLethalDamage();
        night.Run(5);
        float once = Faint();
        player.DealLethalDamage();
        night.Run(5);
        Assert.True(once > 0.2f && Faint() > 1.3f * once, $"{once}, then {Faint()}");
        Assert.True(HearsHisHeart());
        GameGlobeData.SetGodModeOn(true);
        night.Run(5);
        Assert.True(Faint() < 0.05f && !HearsHisHeart(), "Nothing can hurt him, and he still sees red.");
        GameGlobeData.SetGodModeOn(false);
        night.Run(5);
        Assert.True(Faint() > once);
        PutOn().hitPoints = 1;
        night.Run(5);
        Assert.True(Faint() < 0.05f && !HearsHisHeart());
        player.DealLethalDamage();
        night.Run(5);
        Assert.True(Faint() > once);
        night.Run(20);
        Assert.True(Faint() < 0.05f && !HearsHisHeart(), "The rest of the night is red.");
    }

    [Theory]
    [InlineData("careful", true)]
    [InlineData("hammering", true)]
    [InlineData("dodger", false)]
    [InlineData("thrower", false)]
    public void HoweverOnePlaysAndWithWhateverSomebodyIsBeaten(string manner, bool hasPad)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 4);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", Rehearsal.As(manner, hasPad)));
        GameGlobeData.SetGodModeOn(true); // he may be out of luck
        bool tookSomething = false;
        night.RunUntil(() =>
        {
            tookSomething |= night.Manager.playerBip!.rightEntityGrabber!.GetLastGrabbableEntity() is not null;
            return night.Manager.defeatedEnemies > 0 && tookSomething == (manner == "thrower");
        }, within: 90);
    }

    /// <summary>Other voices, sparks and faces, and yet the same fight: peers and recorded nights rely on it.</summary>
    [Fact]
    public void WhatIsOnlyHeardAndSeenChangesNoNight()
    {
        Assert.Equal(Fight(whims: 0), Fight(whims: 1));

        static string Fight(int whims)
        {
            using var night = Night.In(GameScene.ModernBar, seed: 5);
            Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
            for (int second = 0; second < 40; second++)
            {
                for (int i = 0; i < whims; i++) _ = Whim.Value;
                night.Run(1);
            }
            return string.Join("\n", night.Manager.currentAliveEnemies.Select(static p => $"{p.realName} {p.life} {p.GetRootPosition()}"));
        }
    }

    private static void Play(Rehearsal player, float within)
    {
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", player));
        for (float left = within; left > 0 && GameManager.instance.OrNull()?.GameState != GameState.GameEnd; left -= 0.1f)
            World.Current.Advance(0.1);
        Assert.Equal(GameState.GameEnd, GameManager.instance!.GameState);
    }
}
