using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class StreetTests
{
    /// <summary>The guest comes some seconds after the host, and sees the same step.</summary>
    [Fact]
    public void TheDancerOnTheRoofIsInStepForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.MainMenu);
        table.Run(5);
        var seen = table.Seats.Select(static seat => seat.Ask(static () => Scenes.Find<SyncAnimator>()!.animator!.Bone("rHand").Position)).ToList();
        Assert.InRange(Vector3.Distance(seen[0], seen[1]), 0, 0.4f);
    }

    [Fact]
    public void ASuitcaseThatIsPutIntoTheBusTakesHimAlong()
    {
        using var night = Night.In(GameScene.MainMenu);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        var (bus, suitcase) = (Bus, Scenes.Find(Travel.SuitcaseRed.Name)!);
        suitcase.Get<RigidBody>()!.Teleport(bus.Object.Position + Vector3.UnitY, Quaternion.Identity);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.Airport, within: 3);
    }

    /// <summary>Luggage is handed over there: the bus leaves with whoever gets in, or puts it in.</summary>
    [Fact]
    public void WhoeverTurnsRoundBeforeTheBusWithASuitcaseStaysUntilHeGetsIn()
    {
        const float Off = 3; // units: his arms reach in
        using var night = Night.In(GameScene.MainMenu);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        var bus = Bus.Object;
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(Scenes.Find(Travel.SuitcaseRed.Name)!.Get<GrabbableEntity>()!);
        night.Manager.transferPlayerPosition((bus.Position - bus.Forward * Off) with { Y = 0 }, Quaternion.Identity, movePuppet: true);
        for (int eighth = 0; eighth <= 8; eighth++)
        {
            night.LookAt(CameraRigs.cameraTransform!.Position + Vector3.Transform(bus.Forward, Yaw.Turn(eighth * MathF.PI / 4)) * 20);
            night.Run(0.4);
        }
        Assert.False(Bus.isLocked, "it leaves with him");
        night.Hold(1, Key.W);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.Airport, within: 3);
    }

    private static BarLoader Bus => Scenes.FindAll<BarLoader>().First(static door => door.destination == GameScene.Airport);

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
            var (his, mine) =
                (Quaternion.Conjugate(copy.Object.Rotation) * copy.Bone(bone).Rotation,
                    Quaternion.Conjugate(model.Object.Rotation) * model.Bone(bone).Rotation);
            return float.RadiansToDegrees(2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(his, mine)))));
        }
    }

    [Fact]
    public void PassersByWalkRoundTheLiftWhileItIsShut()
    {
        using var street = Night.In(GameScene.MainMenu);
        street.Run(2);
        var doors = Scenes.Find("Lift is shut")!;
        var legs = Sparring.Stand(street.Manager.currentSceneEnemies[0], doors.Position + new Vector3(-4, 0, -0.5f)).agent!;
        Assert.True(WayPast() > 9, $"they graze its doors: {WayPast()}");
        street.Manager.transferPlayerPosition(doors.Position with { Y = 0 }, Quaternion.Identity, movePuppet: true);
        Scenes.Find<ElevatorEnter>()!.isLocked = false;
        street.RunUntil(static () => Scenes.Find<ElevatorEnter>()!.isOpen, within: 2);
        Assert.InRange(WayPast(), 6, 8.4f);

        float WayPast()
        {
            legs.ResetPath();
            legs.Destination = doors.Position + new Vector3(4, 0, -0.5f);
            street.World.RunFrames(3);
            return legs.Remaining;
        }
    }
}
