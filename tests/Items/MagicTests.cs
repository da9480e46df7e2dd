using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the five potions make of the world, and that it comes back by itself.</summary>
public sealed class MagicTests : IDisposable
{
    private const double Lasts = 30;

    private readonly Night night = Night.In(GameScene.ModernBar);

    public MagicTests() => night.Run(5);

    public void Dispose() => night.Dispose();

    private static PlayerBip Player => PlayerBip.Local!;

    /// <summary>Drunk from the bottle, which then breaks.</summary>
    private void Drink(Template potion)
    {
        var bottle = potion.Make(new(0, 8, 0), Quaternion.Identity);
        night.Run(0.1);
        bottle.Get<MagicComponent>()!.AddGlow();
        Player.MagicManager.ConsumeDrink(bottle, isSelf: true);
        night.Run(0.1);
        bottle.Get<objectController>()!.ExplodeActivate(null);
    }

    [Fact]
    public void WhoeverIsFrozenStaysSoWhateverHappensAndIsBeatenAfterwards()
    {
        var (otis, rico) = (night.Manager.getEnemyWithID(0)!, night.Manager.getEnemyWithID(1)!);
        Sparring.Face(otis, 3).difficulty = 1000;
        night.Run(1);
        Drink(Potions.Freeze);
        var (head, at) = (otis.getBodyByName("head")!, otis.GetRootPosition());
        new Blow(head, head.Object.Position, new(0, 0, 200), 20) { By = Player }.Land();
        new Blow(head, head.Object.Position, new(0, 0, 200), 200) { By = Player }.Land();
        night.Manager.Pause.SetGamePause(Player.Object, true);
        night.Run(1);
        night.Manager.Pause.SetGamePause(Player.Object, false);
        night.Run(Lasts / 2);
        Assert.InRange(Vector3.Distance(at, otis.GetRootPosition()), 0, 0.05f);
        Assert.False(otis.isFallDown && head.Object.Position.Y < 2);

        night.Run(Lasts / 2 + 3);
        Assert.True(otis.isFallDown || otis.GetRootPosition().Y < 2, "He has forgotten the blows.");
        Assert.True(rico.animator!.Speed == 1);
    }

    [Fact]
    public void APauseHoldsThoughTheMagicEndsInIt()
    {
        var otis = night.Manager.getEnemyWithID(0)!;
        Drink(Potions.Slow);
        night.Manager.Pause.SetGamePause(Player.Object, true);
        night.Run(Lasts + 1);
        Assert.Equal(0, otis.animator!.Speed);
        night.Manager.Pause.SetGamePause(Player.Object, false);
        Assert.Equal(1, otis.animator.Speed);
    }

    [Fact]
    public void OneMagicFollowsTheOther()
    {
        var otis = night.Manager.getEnemyWithID(0)!;
        Drink(Potions.Freeze);
        night.Run(Lasts / 2);
        Drink(Potions.Slow);
        night.Run(Lasts * 0.7);
        Assert.Equal(0.3f, otis.animator!.Speed);
        night.Run(Lasts * 0.4);
        Assert.Equal(1, otis.animator.Speed);
    }

    [Fact]
    public void OneReadsWhichOfTwoMagicsIsOver()
    {
        Drink(Potions.Strong);
        night.Run(5);
        Drink(Potions.Slow);
        night.Run(Lasts - 4);
        Assert.Contains("strong", UseHint.Current!.Card!.Text);
        night.Run(5);
        Assert.Contains("moves", UseHint.Current!.Card!.Text);
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(3, 0)]  // nobody gets stronger than that, and nobody weaker by it
    public void StrengthWearsOff(int before, int more)
    {
        Player.playerStrengthLevel = before;
        Drink(Potions.Strong);
        Assert.Equal(before + more, Player.playerStrengthLevel);
        night.Run(Lasts + 1);
        Assert.Equal(before, Player.playerStrengthLevel);
    }

    [Fact]
    public void ASurpriseIsOneOfTheFive()
    {
        var (otis, eye) = (night.Manager.getEnemyWithID(0)!, CameraRigs.cameraTransform!);
        float height = eye.Position.Y;
        for (int i = 0; i < 3; i++)
        {
            Drink(Potions.Surprise);
            night.Run(2);
            bool[] at = [otis.animator!.Speed != 1, Player.playerStrengthLevel > 0, MathF.Abs(eye.Position.Y - height) > 0.5f];
            Assert.Single(at, static isAtWork => isAtWork);
            night.Run(Lasts);
        }
    }

    [Theory]
    [InlineData("GiantPotion", 6, 8)]
    [InlineData("MiniPotion", 2.5f, 4)]
    public void TheWorldChangesItsSizeAndComesBack(string potion, float lowest, float highest)
    {
        var eye = CameraRigs.cameraTransform!;
        float before = eye.Position.Y;
        Drink(Catalogue.Named(potion));
        night.Run(2);
        Assert.InRange(eye.Position.Y, lowest, highest);
        night.Run(Lasts);
        Assert.Equal(before, eye.Position.Y, 1);
    }

    /// <summary>Or to the one that his helmet doesn't take.</summary>
    [Theory, InlineData(0), InlineData(2)]
    public void AGiantFallsToTheSecondBlow(int helmetTakes)
    {
        if (helmetTakes > 0) PutOn(RiotGear.Helmet).Get<HelmetProp>()!.hitPoints = helmetTakes;
        Drink(Potions.Giant);
        night.Run(1);
        for (int blow = 0; blow < Math.Max(1, helmetTakes); blow++)
        {
            Player.DealLethalDamage();
            night.Run(0.5);
            Assert.False(Player.isFallDown);
        }
        Player.DealLethalDamage();
        Assert.True(Player.isFallDown);
    }

    /// <summary>It ends with its time, or when he takes the thing off.</summary>
    [Fact]
    public void WhatAPlayerHasOnHisHeadMayHaveAMagic()
    {
        var (otis, eye) = (night.Manager.getEnemyWithID(0)!, CameraRigs.cameraTransform!);
        var (height, strength) = (eye.Position.Y, Player.playerStrengthLevel);

        var hat = PutOn(Worn.CowboyHat);
        Assert.Equal(0.3f, otis.animator!.Speed);
        night.Run(8.5);
        Assert.Equal(1, otis.animator.Speed);
        TakeOff(hat);

        hat = PutOn(Worn.TopHat);
        Assert.True(eye.Position.Y > height + 1);
        TakeOff(hat);
        Assert.Equal(height, eye.Position.Y, 1);

        hat = PutOn(Worn.PigMask);
        Assert.True(eye.Position.Y < height - 1);
        TakeOff(hat);
        Assert.Equal(height, eye.Position.Y, 1);

        hat = PutOn(Worn.DevilMask);
        Assert.Equal(strength + 1, Player.playerStrengthLevel);
        TakeOff(hat);
        Assert.Equal(strength, Player.playerStrengthLevel);
    }

    private BaseWearable PutOn(Template thing)
    {
        var worn = thing.Make().Get<BaseWearable>()!;
        worn.SetPropUser(Player);
        worn.OnPlayerWear();
        night.Run(2);
        return worn;
    }

    private void TakeOff(BaseWearable worn)
    {
        worn.TakeItOff();
        night.Run(2);
        worn.Object.Destroy();
    }

    [Fact]
    public void OnePotionGlowsAndThenTheNext()
    {
        var manager = MagicManager.instance!;
        var first = manager.currentMagicItem!;
        Assert.True(first.MagicActive);
        Player.MagicManager.ConsumeDrink(first.Object, isSelf: true);
        night.Run(0.5);
        Assert.False(first.MagicActive || Player.MagicManager.IsDrunk);
        var second = manager.currentMagicItem!;
        Assert.True(second.MagicActive && second != first);
        second.Object.Destroy();
        night.Run(0.5);
        Assert.True(manager.currentMagicItem is { MagicActive: true } third && third != second);
    }
}
