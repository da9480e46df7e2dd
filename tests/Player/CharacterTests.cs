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
}
