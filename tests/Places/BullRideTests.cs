using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>Who sits up on the saloon's bull, how he stays there, and how he comes off.</summary>
public sealed class BullRideTests
{
    private static MechanicalBull Bull => Scenes.Find<MechanicalBull>()!;
    private static PlayerBip Me => PlayerBip.Local!;

    [Theory]
    [InlineData("does nothing", 3, 15)]
    [InlineData("leans against it", 8, 40)]
    public void TheBullThrowsItsRiderOntoTheMatAndHeGetsUpAgain(string how, float least, float most)
    {
        using var night = SitUp();
        float eyes = CameraRigs.cameraTransform!.Position.Y, stayed = 0, lowest = 99;
        for (int i = 0; i < 500 && Me.Ride is { IsInTheSaddle: true } ride; i++, night.Run(0.1))
        {
            stayed = ride.Stayed;
            var off = Me.GetRootPosition() - Bull.Saddle.Position;
            Assert.True(off.Length() < 0.8f, $"he sits {off} from it");
            if (how == "leans against it") LeanAgainstIt();
        }
        LetGo();
        Assert.InRange(stayed, least, most);
        for (int i = 0; i < 40; i++, night.Run(0.1)) lowest = MathF.Min(lowest, Me.GetRootPosition().Y);
        Assert.InRange(lowest, 0, 0.8f);
        Assert.False(Me.isFallDown, "he is out of the fight");
        Assert.Null(Me.Ride);
        StandsAndWalks(night, eyes);
    }

    [Theory, InlineData(Key.E), InlineData(Key.S)]
    public void HeGetsOffAsHeGotOnOrByWalkingAway(Key key)
    {
        using var night = SitUp();
        float eyes = CameraRigs.cameraTransform!.Position.Y;
        night.Hold(0.4, key);
        night.Run(1.5);
        Assert.Null(Me.Ride);
        StandsAndWalks(night, eyes);
        night.RunUntil(static () => !Bull.IsBucking, within: 6);
    }

    [Fact]
    public void WhoeverIsKnockedOutOnTheBullLiesOnTheFloor()
    {
        using var night = SitUp();
        Me.DealLethalDamage();
        night.Run(3);
        Assert.True(Me.isFallDown);
        Assert.Null(Me.Ride);
        Assert.InRange(Me.GetRootPosition().Y, 0, 1.5f);
        Assert.Equal(0, CameraRigs.trackingBase!.LocalPosition.Y, 0.01f);
    }

    [Fact]
    public void OneRidesAndAllOthersSeeHimAlsoWhoeverComesLater()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        table.Run(2);
        table[0].Do(Touch); // somebody sleeps on it
        table.Run(14);
        table[1].Do(Touch);
        table.Run(2);
        Assert.True(table[1].Ask(static () => Me.Ride is not null), "he can't get on it");
        table[0].Do(Touch);
        table.Run(0.5);
        Assert.True(table[0].Ask(static () => Me.Ride is null), "two are on it");
        Assert.InRange(table[0].Ask(static () => Off(Friend)), 0, 0.9f);
        Assert.True(table[0].Ask(static () => Bull.IsBucking), "it stands still under him");

        var late = table.Join();
        for (int i = 0; i < 400 && !late.Ask(static () => Peer.IsReady); i++, table.Run(0.1)) table[1].Do(LeanAgainstIt);
        for (int i = 0; i < 10; i++, table.Run(0.1)) table[1].Do(LeanAgainstIt);
        Assert.True(table[1].Ask(static () => Me.Ride is { IsInTheSaddle: true }), "he has fallen off too soon to be seen");
        Assert.InRange(late.Ask(static () => Bipedal.Known.OfType<PlayerBip>().Min(Off)), 0, 0.9f);

        static void Touch() => ((ITouchable)Bull).Touch();
        static float Off(PlayerBip who) => Vector3.Distance(who.GetRootPosition(), Bull.Saddle.Position);
    }

    /// <summary>Everybody else has gone home, and he has done what he read beside it.</summary>
    private static Night SitUp()
    {
        var night = Night.In(GameScene.SaloonBar, seed: 4);
        night.Run(2.5);
        night.SendEverybodyHome();
        CameraRigs.SetCameraTfm((Bull.Object.Position + Bull.Object.Right * 2.5f) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(Bull.Object.Position + Vector3.UnitY * 1.2f);
        night.Run(0.5);
        night.Tap(Key.E, then: 1.5);
        Assert.NotNull(Me.Ride);
        return night;
    }

    private static void LeanAgainstIt()
    {
        LetGo();
        if (Me.Ride is { Tilt: > 0.01f or < -0.01f } ride) Input.Press(ride.Tilt > 0 ? Key.A : Key.D);
    }

    private static void LetGo()
    {
        Input.Release(Key.A);
        Input.Release(Key.D);
    }

    private static void StandsAndWalks(Night night, float ridingEyes)
    {
        var eye = CameraRigs.cameraTransform!;
        Assert.Equal(5.1f, eye.Position.Y, 0.1f);
        Assert.True(ridingEyes > 5.7f, $"his eyes were at {ridingEyes}");
        var before = eye.Position;
        night.LookAt(before + (before - Bull.Object.Position) with { Y = 0 });
        night.Hold(0.6, Key.W);
        Assert.True(Vector3.Distance(before, eye.Position) > 1, "he can't walk");
    }
}
