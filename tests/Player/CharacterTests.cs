using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>In the middle of a night the player becomes somebody else.</summary>
public sealed class CharacterTests
{
    [Fact]
    public void HisHelmetGoesAlongAndHisHandsLetGo()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var before = night.Manager.playerBip!;
        PlayerProgressionManager.instance!.knowsHisWay = false;
        Scenes.Find<BeginnersHelmet>()!.Enabled = true;
        var bottle = night.Give(Barware.BeerBottle).Get<GrabbableEntity>()!;
        var patron = Sparring.Face(night.Manager.currentAliveEnemies[0], 3);
        Sparring.Beat(patron);
        night.Run(2);
        before.leftTEntityGrabber!.StartGrab(patron.getBodyByName("torso")!.Object.Get<GrabbableEntity>()!);
        var helmet = BaseWearable.Of(before).OfType<HelmetProp>().Single();
        Assert.True(patron.isDragging && bottle.IsGrabbed);

        PlayerCharacterSelection.instance!.switchPlayerCharacter(2);
        night.Run(4);
        Assert.NotEqual(before, night.Manager.playerBip);
        Assert.Equal(night.Manager.playerBip, helmet.currentCharacter);
        Assert.False(patron.isDragging || bottle.IsGrabbed);
    }

    /// <summary>Among friends the fight goes on while his picture fades.</summary>
    [Fact]
    public void WhoeverIsFlooredWhileHeChangesLiesThereAsHeWas()
    {
        using var table = Table.Of(2);
        table.Run(1);
        table[0].Do(static () => GameManager.instance!.StartCombat());
        int before = table[1].Ask(static () => GameGlobeData.currentPlayerCharacterID);
        table[1].Do(static () => PlayerCharacterSelection.instance!.switchPlayerCharacter(GameGlobeData.currentPlayerCharacterID == 2 ? 1 : 2));
        table.Run(0.6);
        table[1].Do(static () => PlayerBip.Local!.DealLethalDamage());
        table.Run(6);
        Assert.True(table[1].Ask(static () => PlayerBip.Local!.isFallDown));
        Assert.True(table[0].Ask(static () => GameManager.instance!.players.Exists(static friend => friend is { isNetworked: true, isFallDown: true })));
        Assert.Equal(before, table[1].Ask(static () => GameGlobeData.currentPlayerCharacterID));
    }
}
