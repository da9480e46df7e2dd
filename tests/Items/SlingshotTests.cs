using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>One hand holds it, the other one draws.</summary>
public sealed class SlingshotTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public SlingshotTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;

    [Theory]
    [InlineData("Marble", 3)]
    [InlineData("Marble", 8)]
    [InlineData("Dart", 6)]
    public void WhatIsDrawnBackStrikesWhoIsLookedAt(string shot, float distance)
    {
        Give("Slingshot", Player.rightEntityGrabber!);
        var patron = night.Manager.currentAliveEnemies[0];
        for (int go = 0; go < 3 && patron.life == 100; go++) // somebody may walk through the first shot
        {
            Give(shot, Player.leftTEntityGrabber!);
            night.Run(1);
            Input.Press(Key.MouseLeft);
            night.Run(1);
            Sparring.Face(patron, distance, fights: false);
            for (int i = 0; i < 5; i++)
            {
                night.LookAt(patron.getBodyByName("torso")!.Object.Position);
                night.Run(0.05);
            }
            Input.Release(Key.MouseLeft);
            night.Run(0.5);
        }
        Assert.InRange(patron.life, 50, 95);
    }

    [Fact]
    public void NothingLargeFitsIntoThePouch()
    {
        Give("Slingshot", Player.rightEntityGrabber!);
        var bottle = Give("BeerBottle", Player.leftTEntityGrabber!);
        night.Run(1);
        bottle.Get<RigidBody>()!.Teleport(Scenes.Find<SlingshotRubber>()!.Object.Position, Quaternion.Identity);
        night.Run(0.1);
        Assert.False(Scenes.Find<SlingshotRubber>()!.isHoldingObject);
    }

    private static SceneObject Give(string name, EntityGrabber hand)
    {
        var thing = Catalogue.Named(name).Make(hand.Object.Position, Quaternion.Identity);
        hand.StartGrab(thing.Get<GrabbableEntity>()!);
        return thing;
    }
}
