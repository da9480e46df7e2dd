using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class AgainTests
{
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

    [Fact]
    public void ASuitcaseThatIsShovedIntoTheBusTakesHimAlong()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        var trigger = Scenes.Find<ChangeSceneTrigger>()!;
        trigger.WhenTriggeredBy.Get<RigidBody>()!.Teleport(trigger.Object.Position + Vector3.UnitY, Quaternion.Identity);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.Airport, within: 3);
    }

    /// <summary>With the arrows, and no farther than people fight.</summary>
    [Fact]
    public void TheCameraOutsideIsMovedByArrowsWhileHeStands()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Tap(Key.L, then: 0.5);
        var (camera, player) = (CameraRigs.RpgCamera!.Object.Position, CameraRigs.trackingBase!.Position);
        night.Hold(1, Key.Up);
        night.Run(0.2);
        Assert.InRange(Vector3.Distance(CameraRigs.RpgCamera.Object.Position, camera), 3, 8);
        Assert.Equal(player, CameraRigs.trackingBase.Position);
        night.Hold(30, Key.Up);
        Assert.InRange(Vector3.Distance(CameraRigs.RpgCamera.Object.Position, camera), 3, 30);
    }

    [Fact]
    public void WhoeverStaresAtTheDancerIsAped()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Run(0.5);
        var ape = Scenes.Find<Ape>()!;
        var (copy, model) = (ape.copy.copyRoot!, night.Manager.playerBip!.animator!);
        for (int i = 0; i < 45; i++)
        {
            night.LookAt(copy.Bone("head").Position);
            night.Run(0.1);
        }
        Assert.True(Angle("rLowerArm") < 3, $"{Angle("rLowerArm")}°");
        night.Run(10);
        Assert.True(ape.steps.Enabled);

        float Angle(string bone)
        {
            var (his, mine) = (Quaternion.Conjugate(copy.Object.Rotation) * copy.Bone(bone).Rotation, Quaternion.Conjugate(model.Object.Rotation) * model.Bone(bone).Rotation);
            return float.RadiansToDegrees(2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(his, mine)))));
        }
    }
}
