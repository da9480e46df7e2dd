using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Balloons and bees.</summary>
public sealed class FloatingTests
{
    private static void Tie(EnemyBip victim, string limb) =>
        Balloons.Balloon.Make(victim.getBodyByName(limb)!.Object.ToWorld(new(0, 0.3f, 0)), Quaternion.Identity);

    [Fact]
    public void TwoBalloonsLiftNobodyAndThreeDoUntilOnePops()
    {
        using var night = Night.In(GameScene.AlleyBar); // under the open sky
        night.Run(3);
        var man = Sparring.Face(night.Manager.currentAliveEnemies[0], 3, fights: false);
        night.Run(0.5);
        float floor = man.GetRootPosition().Y, highest = 0;
        Tie(man, "lLowerArm");
        Tie(man, "rLowerArm");
        night.Run(4);
        Assert.Equal(2, man.attachedObjects.Count);
        Assert.Equal(floor, man.GetRootPosition().Y, 0.5f);

        Tie(man, "torso");
        for (int i = 0; i < 40; i++)
        {
            night.Run(0.5);
            highest = Math.Max(highest, man.GetRootPosition().Y - floor);
        }
        Assert.InRange(highest, 5, 14);
        Assert.True(man.GetRootPosition().Y < floor + 1 && man.attachedObjects.Count < 3);
    }

    [Fact]
    public void ADartPopsABalloonOnceSomebodyHasTakenIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var gum = Balloons.Balloon.Make(new(0, 2, 1), Quaternion.Identity);
        night.Run(0.5);
        var skin = gum.Get<objectController>()!.OtherGrip!;
        Throw();
        Assert.True(skin.Exists());
        hand.StartGrab(gum.Get<GrabbableEntity>()!);
        night.Run(1);
        Assert.True(skin.Exists());
        Throw();
        Assert.False(skin.Exists());

        void Throw()
        {
            var dart = Thrown.Dart.Make(skin.colliders[0].Bounds.Center + new Vector3(0, 0, 1.5f), Yaw.Turn(MathF.PI));
            dart.Get<RigidBody>()!.Velocity = new(0, 0, -20);
            night.Run(0.3);
        }
    }

    [Fact]
    public void WhoWalksOffWithABalloonTearsItFromWhomeverItIsTiedTo()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        var (man, hand) = (Sparring.Face(night.Manager.currentAliveEnemies[0], 4, fights: false), night.Manager.playerBip!.rightEntityGrabber!);
        night.Run(0.3);
        Tie(man, "torso");
        night.Run(2);
        var gum = man.attachedObjects.Single();
        var skin = gum.Get<objectController>()!.OtherGrip!;
        hand.StartGrab(skin);
        night.Hold(2, Key.S);
        Assert.InRange(Vector3.Distance(hand.Object.Position, skin.Object.Position), 0, 1);
        Assert.Equal([gum], man.attachedObjects);
    }

    /// <summary>Its string before the lips, and for a while he squeaks; the others hear what his head's voice is set to.</summary>
    [Fact]
    public void WhoeverBreathesABalloonSpeaksHigherForAWhile()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        var (hand, voice) = (night.Manager.playerBip!.rightEntityGrabber!, night.Manager.playerBip.Voice!);
        var end = Balloons.Balloon.Make(hand.Object.Position, Quaternion.Identity);
        night.Run(0.1);
        hand.StartGrab(end.Get<GrabbableEntity>()!);
        night.Run(2);
        Assert.Equal(1, voice.Pitch); // it hangs over his hand, and nobody sucks at it
        night.Hold(3, Key.C);
        Assert.InRange(voice.Pitch, 1.4f, 2);
        night.Run(22);
        Assert.Equal(1, voice.Pitch);
    }

    [Fact]
    public void ADevilSpeaksLowUntilHisMaskIsOff()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var player = night.Manager.playerBip!;
        var mask = Worn.DevilMask.Make(player.rightEntityGrabber!.Object.Position, Quaternion.Identity);
        night.Run(0.1);
        player.rightEntityGrabber.StartGrab(mask.Get<GrabbableEntity>()!);
        night.Run(0.5);
        night.Hold(1.5, Key.C);
        Assert.InRange(player.Voice!.Pitch, 0.5f, 0.8f);
        mask.Get<BaseWearable>()!.TakeItOff();
        night.Run(0.1);
        Assert.Equal(1, player.Voice.Pitch);
    }

    [Fact]
    public void ABrokenHiveIsWorseForTheNextPatronThanForWhoeverThrewIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var hive = Bees.Hive.Make(new(-2, 3, 2), Quaternion.Identity);
        night.Run(0.1);
        hive.Get<objectController>()!.ExplodeActivate(null);
        night.RunUntil(static () => Scenes.FindAll<BeeSwarmLogic>() is [{ _bip: { IsReacting: true } }], within: 8);
        night.Run(22);
        Assert.Empty(Scenes.FindAll<BeeSwarmLogic>());
    }
}
