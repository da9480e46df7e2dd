using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>One blow floors a player, so it has to be an honest one: it finds whoever stands still, and not whoever sees to himself in time.</summary>
public sealed class BlowTests
{
    [Theory]
    [InlineData("1a_off_punch_l_hook", PunchBody.leftHand, 3.9f)]
    [InlineData("PunchCrossR", PunchBody.rightHand, 2.2f)]
    [InlineData("PunchHookR", PunchBody.rightHand, 3.9f)]
    [InlineData("Shove", PunchBody.rightHand, 3.9f)]
    [InlineData("DoubleSmash", PunchBody.doubleHand, 2.2f)]
    [InlineData("HeadButt", PunchBody.head, 3.9f)]
    [InlineData("KickFrontR", PunchBody.rightFoot, 3.9f)]
    [InlineData("Haymaker", PunchBody.rightHand, 4.2f)]
    [InlineData("FlyingPunchR", PunchBody.rightHand, 4.8f)]
    public void EveryBlowFindsWhoeverStandsStill(string blow, PunchBody with, float from) =>
        Assert.True(Floors(new(blow, 0, with), from, Key.None));

    /// <summary>
    /// A head and short arms have to come near, long arms would pass over a player's shoulders or on both sides of a small one,
    /// and short legs end below his belt.
    /// </summary>
    [Theory]
    [InlineData("Zeke", "HeadButt")]
    [InlineData("Lil", "PunchUppercutR")]
    [InlineData("Tiny", "Shove")]
    [InlineData("Tiny", "Shove", 0)]
    [InlineData("Gary", "KickFrontR")]
    public void NeitherShortNorTallPeopleMissWhoeverStandsStill(string name, string blow, int height = 50)
    {
        var patron = Venues.All.SelectMany(static venue => venue.Patrons).First(one => one.Name == name);
        Assert.True(Sparring.Lands(patron, patron.Style.Offense.First(one => one.name == blow), from: 3.2f, height));
    }

    /// <summary>They bow to him; else their fists would fly above his head, and nothing could happen to him.</summary>
    [Theory]
    [InlineData("PunchCrossR", 2.2f, Key.None, true)]
    [InlineData("PunchHookR", 3.9f, Key.None, true)]
    [InlineData("FlyingPunchR", 4.8f, Key.None, true)]
    [InlineData("PunchHookR", 3.9f, Key.Space, false)]
    [InlineData("PunchHookR", 3.9f, Key.LeftControl, false)]
    public void ASmallPlayerIsStruckLikeATallOne(string blow, float from, Key answer, bool falls) =>
        Assert.Equal(falls, Floors(new(blow, 0, PunchBody.rightHand), from, answer, height: 0));

    [Theory]
    [InlineData("PunchHookR", PunchBody.rightHand, Key.Space)]
    [InlineData("PunchHookR", PunchBody.rightHand, Key.LeftControl)]
    [InlineData("PunchHookR", PunchBody.rightHand, Key.S)]
    [InlineData("Haymaker", PunchBody.rightHand, Key.Space)]
    [InlineData("KickFrontR", PunchBody.rightFoot, Key.Space)]
    public void HeWhoGuardsDucksOrStepsBackInTimeIsSpared(string blow, PunchBody with, Key key) =>
        Assert.False(Floors(new(blow, 0, with), from: 3.9f, key));

    [Fact]
    public void NothingPassesBetweenHeadAndChest()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Run(0.3);
        SceneObject chest = otis.getBodyByName("torso")!.Object, head = otis.getBodyByName("head")!.Object;
        for (float up = 0; up <= 1; up += 0.1f)
            foreach (var side in (Vector3[])[Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
            {
                var way = Vector3.Transform(side, otis.animator!.Object.Rotation);
                var throat = Vector3.Lerp(chest.ToWorld(new(0, 0.6f, 0)), head.ToWorld(new(0, 0.2f, 0)), up);
                Assert.True(Physics.Ray(throat + way, -way, 1.3f, out var hit, Layers.Mask(Layers.EnemyRole)), $"{up:0.0} from {side}");
                Assert.Equal(otis, Blow.SegmentOf(hit.Collider)?.ownerBipedal);
            }
    }

    /// <summary>His fist comes from above: raised arms have to meet it there.</summary>
    [Theory]
    [InlineData("BackhandR", 2.8f)]
    [InlineData("BackhandR", 3.5f)]
    [InlineData("DoubleSmash", 3.5f)]
    [InlineData("KickFrontR", 3.5f)]
    public void WhoeverGuardsIsSafeFromTheTallestToo(string blow, float from)
    {
        using var night = Night.In(GameScene.Carnival, seed: 4);
        night.Run(1);
        GameGlobeData.inputEnable = true;
        var maestro = Sparring.Face(night.Manager.currentAliveEnemies.First(static patron => patron.realName == "Maestro"), from);
        night.Run(0.3);
        Sparring.Strike(maestro, blow);
        night.Run(0.3);
        night.Hold(0.9, Key.Space);
        Assert.False(night.Manager.playerBip!.isFallDown);
    }

    [Theory]
    [InlineData("PunchHookR", 1.3f)]
    [InlineData("BackhandR", -1.3f)]
    [InlineData("KickFrontR", 0.9f)]
    public void AGuardHoldsAgainstWhoeverStandsBesideHim(string blow, float aside)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        night.Manager.transferPlayerPosition(new(-2, 0, 0), Quaternion.Identity, true);
        night.Run(0.3);
        CameraRigs.trackingBase!.Rotation *= Yaw.Turn(-aside);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        CameraRigs.trackingBase.Rotation *= Yaw.Turn(aside);
        night.Run(0.3);
        Sparring.Strike(otis, blow);
        night.Run(0.2);
        night.Hold(1, Key.Space);
        Assert.False(night.Manager.playerBip!.isFallDown);
    }

    private static bool Floors(AIAnimation blow, float from, Key answer, int height = 50)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        GameGlobeData.inputEnable = GameGlobeData.enableMovement = true;
        var fight = night.Manager;
        fight.transferPlayerPosition(new Vector3(2, 0, -2.5f), Quaternion.Identity, true);
        if (height != GameGlobeData.GetPlayerHeight()) fight.playerBip!.heightController!.UpdateOffsetAndResizePuppet(height);
        night.Run(height == 50 ? 0.3 : 2);
        fight.StartCombat();
        var otis = fight.getEnemyWithID(0)!;
        fight.Quarrel.MakeEnemyAggressive(otis);
        night.Run(0.1);

        Vector3 head = fight.playerBip!.getPlayerHeadPosition(), ahead = Vector3.Normalize(CameraRigs.cameraTransform!.Forward with { Y = 0 });
        (otis.difficulty, otis.Threatening) = (0, []);
        otis.EndWalkToAim();
        otis.StopCombatWalk();
        otis.agent!.ResetPath();
        otis.agent.Warp((head + ahead * from) with { Y = 0 });
        otis.animator!.Object.Rotation = Yaw.Turn(Yaw.Of(-ahead));
        otis.marionette!.Rebuild();
        night.Run(0.35);

        otis.actions.startPunch(blow, isForce: true);
        night.Run(Movements.All[blow.name].ImpactSeconds - 0.25);
        Input.Press(answer);
        night.Run(0.6);
        Input.Release(answer);
        return fight.playerBip.isFallDown;
    }
}
