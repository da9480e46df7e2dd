using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class ClosedSignTests
{
    /// <summary>It shuts the door only until a fist is in it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABeatenBarIsClosedUntilSomebodyBreaksTheSign(bool isBeaten)
    {
        using var night = Night.FromTheStart();
        GameGlobeData.setBarIsFinished(GameScene.ModernBar, isBeaten);
        night.Manager.ReturnToMainMenu();
        night.Run(3);
        Assert.Equal(isBeaten, Scenes.Find("ClosedSign").Exists());
        Assert.NotEqual(isBeaten, SaysOpen());
        Assert.NotEqual(isBeaten, StandsOpen());

        Scenes.Find<CloseSignLogic>()?.Explode();
        Assert.True(SaysOpen());
        night.Run(1.3);
        Assert.True(StandsOpen());
        Input.Press(Key.W);
        night.RunUntil(static () => GameGlobeData.currentScene == GameScene.ModernBar, within: 12);
        Assert.False(GameGlobeData.getBarIsFinished(GameScene.ModernBar));

        static bool SaysOpen() => Scenes.Find("part.sign.open.ModernBar").Exists();
        static bool StandsOpen() => Vector3.Distance(Middle("part.door.left"), Middle("part.door.right")) > 4;
        static Vector3 Middle(string leaf) => Scenes.Find(leaf)!.ToWorld(Scenes.Find(leaf)!.GetBelow<MeshView>()!.Mesh!.Bounds.Center);
    }

    public static TheoryData<GameScene> Doors =>
        [.. Venues.All.Where(static venue => !venue.IsClosed && venue.Patrons.Length > 0).Select(static venue => venue.Scene)];

    /// <summary>The first time, and again through the sign that hangs there afterwards.</summary>
    [Theory, MemberData(nameof(Doors))]
    public void EveryDoorOfTheStreetIsWalkedThrough(GameScene bar)
    {
        using var night = Night.FromTheStart();
        for (int visit = 0; visit < 2; visit++)
        {
            var (door, area) = (Scenes.Find("entrance." + bar)!, CameraRigs.trackingBase!);
            area.SetPose((door.Position - door.Forward * 7) with { Y = area.Position.Y }, door.Rotation);
            Assert.Equal(visit == 1, Scenes.FindAll<CloseSignLogic>().Exists(sign => sign.destination == bar));
            Input.Press(Key.W);
            night.RunUntil(() => GameGlobeData.currentScene == bar && !GameGlobeData.isLoading, within: 15);
            Input.Release(Key.W);
            night.Run(3);
            night.Manager.CallVictory();
            night.Manager.ReturnToMainMenu();
            night.RunUntil(() => Scenes.Find("entrance." + bar).Exists() && !GameGlobeData.isLoading, within: 15);
        }
    }

    /// <summary>Where the floor ends his whole trunk is in the door, however he holds his head.</summary>
    [Theory, MemberData(nameof(Doors))]
    public void WhoeverCannotWalkOnStandsInTheDoor(GameScene bar)
    {
        using var night = Night.FromTheStart();
        var (door, area) = (Scenes.Find("entrance." + bar)!, CameraRigs.trackingBase!);
        door.Get<BarLoader>()!.isLocked = true;
        area.SetPose((door.Position - door.Forward * 7) with { Y = area.Position.Y }, door.Rotation);
        Input.Press(Key.W);
        night.Run(4);
        var torso = night.Manager.playerBip!.getBodyByName("torso")!.Object.Position;
        Assert.True(Vector3.Dot(torso - door.Position, door.Forward) > -door.Get<BoxCollider>()!.Size.Z / 2);
    }

    /// <summary>A hand or a head that leaves it is not the whole player.</summary>
    [Fact]
    public void TheLiftShutsOnlyBehindTheLastOfThePlayer()
    {
        using var night = Night.FromTheStart();
        var lift = Scenes.Find<ElevatorEnter>()!;
        var area = CameraRigs.trackingBase!;
        void Stand(float before) => area.Position = lift.Object.Position with { Y = area.Position.Y, Z = lift.Object.Position.Z - before };

        Stand(3.5f); // on its edge
        int turns = 0;
        bool was = false;
        for (int i = 0; i < 20; i++)
        {
            Stand(3.3f + i % 2 * 0.4f);
            night.Run(0.1);
            if (lift.isOpen != was) turns++;
            was = lift.isOpen;
        }
        Assert.Equal((true, 1), (was, turns));
        Stand(7);
        night.Run(1);
        Assert.False(lift.isOpen);
        Assert.True(lift.navMeshObstacle!.IsActive);
    }

    [Fact]
    public void TheLiftOpensWhenItsSignIsBroken()
    {
        using var night = Night.FromTheStart();
        GameGlobeData.setBarIsFinished(GameScene.RooftopBar, true);
        night.Manager.ReturnToMainMenu();
        night.Run(4);
        var lift = Scenes.Find<ElevatorEnter>()!;
        var area = CameraRigs.trackingBase!;
        area.Position = lift.Object.Position with { Y = area.Position.Y };
        night.Run(1);
        Assert.False(lift.isOpen);

        var needle = lift.needle!;
        Scenes.Find<CloseSignLogic>()!.Explode();
        night.Run(0.5);
        Assert.True(lift.isOpen);
        needle.Enabled = false; // stopped on its way, it goes on from there
        night.Run(1);
        needle.Enabled = true;
        night.Run(2);
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(needle.Object.LocalRotation, needle.endRotation!.LocalRotation)), 0.001f);
    }
}
