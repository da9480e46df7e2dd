using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>Who sits up on the saloon's bull, how he stays there, and how he comes off.</summary>
public sealed class BullRideTests
{
    private static MechanicalBull Bull => Scenes.Find<MechanicalBull>()!;
    private static PlayerBip Me => PlayerBip.Local!;
    private static string Hint => Scenes.Find<Glass>()!.UseCard?.Text ?? "";

    [Theory]
    [InlineData("does nothing", 3, 15)]
    [InlineData("leans against it", 8, 40)]
    [InlineData("leans against it, with a pad", 8, 40)]
    public void TheBullThrowsItsRiderOntoTheMatAndHeGetsUpAgain(string how, float least, float most)
    {
        bool isPad = how.EndsWith("pad", StringComparison.Ordinal);
        using var night = SitUp(isPad ? Key.PadRightShoulder : Key.E);
        Assert.Contains(isPad ? "LS: keep your balance" : "A, D: keep your balance", Hint);
        float eyes = CameraRigs.cameraTransform!.Position.Y, stayed = 0, lowest = 99;
        for (int i = 0; i < 500 && Me.Ride is { IsInTheSaddle: true } ride; i++, night.Run(0.1))
        {
            stayed = ride.Stayed;
            var off = Me.GetRootPosition() - Bull.Saddle.Position;
            Assert.True(off.Length() < 0.8f, $"he sits {off} from it");
            if (isPad) Input.SetAxis(PadAxis.LeftX, ride.Tilt > 0 ? -1 : 1);
            else if (how == "leans against it") LeanAgainstIt();
        }
        LetGo();
        Assert.InRange(stayed, least, most);
        for (int i = 0; i < 40; i++, night.Run(0.1)) lowest = MathF.Min(lowest, Me.GetRootPosition().Y);
        Assert.InRange(lowest, 0, 0.8f);
        Assert.False(Me.isFallDown, "he is out of the fight");
        Assert.Null(Me.Ride);
        StandsAndWalks(night, eyes);
    }

    [Theory, InlineData(Key.E), InlineData(Key.S), InlineData(Key.PadRightShoulder), InlineData(PadAxis.LeftY)]
    public void HeGetsOffAsHeGotOnOrByWalkingAway(object control)
    {
        using var night = SitUp();
        float eyes = CameraRigs.cameraTransform!.Position.Y;
        if (control is PadAxis stick) Input.SetAxis(stick, -1);
        night.Hold(0.4, control as Key? ?? Key.None);
        Input.SetAxis(PadAxis.LeftY, 0);
        night.Run(1.5);
        Assert.Null(Me.Ride);
        StandsAndWalks(night, eyes);
        night.RunUntil(static () => !Bull.IsBucking, within: 6);
    }

    /// <summary>Whoever walks up to it looks ahead, over its saddle.</summary>
    [Theory]
    [InlineData(3.2f, 0, 1.2f)]
    [InlineData(4.6f, 0, 1.2f)]
    [InlineData(4.6f, 90, 2.6f)]
    [InlineData(4.6f, 180, 2.6f)]
    [InlineData(4.6f, 270, 1.9f)]
    public void HeReadsHowToRideItFromTheEdgeOfItsRing(float away, float degrees, float looksAt)
    {
        using var night = Night.In(GameScene.SaloonBar, seed: 4);
        night.Run(2.5);
        night.SendEverybodyHome();
        var side = Vector3.Transform(Bull.Object.Forward, Yaw.Turn(float.DegreesToRadians(degrees)));
        CameraRigs.SetCameraTfm((Bull.Object.Position + side * away) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(Bull.Object.Position + Vector3.UnitY * looksAt);
        night.Run(0.5);
        Assert.Equal("E: ride it", Hint);
        night.LookAt(CameraRigs.cameraTransform!.Position + side);
        night.Run(0.5);
        Assert.Equal("", Hint);
    }

    /// <summary>It is no refuge for long, but whoever comes for him has the bull against him, too.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void WhoeverRidesWhenAFightBeginsRidesOn(int rider)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        table.Run(2);
        table[0].Do(static () => ((ITouchable)Bull).Touch()); // somebody sleeps on it
        table.Run(14);
        table[rider].Do(static () => ((ITouchable)Bull).Touch());
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Patron(0)));
        table[0].Do(() => Sparring.Stand(Patron(0), (Bull.Object.Position - Bull.Object.Forward * 6) with { Y = 0 }));
        for (int i = 0; i < 250 && table[rider].Ask(static () => Me.Ride is { IsInTheSaddle: true }) && table[0].Ask(static () => Patron(0).life) > 99; i++)
        {
            table[rider].Do(LeanAgainstIt);
            table.Run(0.1);
        }
        Assert.InRange(table[0].Ask(static () => Patron(0).life), 50, 99);
        table.RunUntil(() => table.All(static () => Patron(0).isFallDown), within: 1);
        table[rider].Do(LetGo);
        table.RunUntil(() => table[rider].Ask(static () => Me.Ride is null), within: 15);
        table.Run(1);
        Assert.InRange(table[rider].Ask(static () => Me.GetRootPosition().Y), 2, 3.2f);
        Assert.InRange(table[1 - rider].Ask(static () => Friend.GetRootPosition().Y), 2, 3.2f);
        table.ExpectNoComplaints();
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
        foreach (var (hold, balance) in (ReadOnlySpan<(float, float)>)
            [table[1].Ask(static () => (Grasps(Me), Waves(Me))), table[0].Ask(static () => (Grasps(Friend), Waves(Friend)))])
        {
            Assert.InRange(hold, 0, 0.7f);
            Assert.InRange(balance, 1, 3);
        }

        var late = table.Join();
        for (int i = 0; i < 400 && !late.Ask(static () => Peer.IsReady); i++, table.Run(0.1)) table[1].Do(LeanAgainstIt);
        for (int i = 0; i < 10; i++, table.Run(0.1)) table[1].Do(LeanAgainstIt);
        Assert.True(table[1].Ask(static () => Me.Ride is { IsInTheSaddle: true }), "he has fallen off too soon to be seen");
        Assert.InRange(late.Ask(static () => Bipedal.Known.OfType<PlayerBip>().Min(Off)), 0, 0.9f);

        static void Touch() => ((ITouchable)Bull).Touch();
        static float Grasps(PlayerBip who) => Vector3.Distance(who.animator!.Bone("lHand").Position, Bull.Horn);
        static float Waves(PlayerBip who) => who.animator!.Bone("rHand").Position.Y - Bull.Horn.Y;
        static float Off(PlayerBip who) => Vector3.Distance(who.GetRootPosition(), Bull.Saddle.Position);
    }

    /// <summary>Everybody else has gone home, and he has done what he read beside it.</summary>
    private static Night SitUp(Key takes = Key.E)
    {
        var night = Night.In(GameScene.SaloonBar, seed: 4);
        night.Run(2.5);
        night.SendEverybodyHome();
        CameraRigs.SetCameraTfm((Bull.Object.Position + Bull.Object.Right * 2.5f) with { Y = 0 }, Quaternion.Identity);
        night.LookAt(Bull.Object.Position + Vector3.UnitY * 1.2f);
        night.Run(0.5);
        night.Tap(takes, then: 1.5);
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
        Input.SetAxis(PadAxis.LeftX, 0);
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
