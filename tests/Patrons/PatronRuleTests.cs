namespace LastOrders.Tests;

/// <summary>What a player relies on without ever having been told.</summary>
public sealed class PatronRuleTests
{
    [Theory]
    [InlineData(1, "Knockdown01GetUp")]
    [InlineData(-1, "Knockdown02GetUp")]
    public void OnHisBackHeSitsUpAndOnHisBellyHePushesHimselfUp(int chestUp, string clip)
    {
        using var night = Night.InShowroom("Otis");
        var otis = Scenes.Find<EnemyBip>()!;
        otis.WakeUp();
        night.Run(0.5);
        otis.FallDown();
        night.Run(1);
        TurnOver(otis, chestUp);
        night.RunUntil(() => otis.animator!.State.EndsWith("GetUp", StringComparison.Ordinal), within: 20);
        Assert.Equal(clip, otis.animator!.State);
    }

    /// <summary>Nobody likes to be struck by somebody whom he can't see.</summary>
    [Fact]
    public void TheyHoldBackWhileOneTurnsHisBackOnThem()
    {
        int eyeToEye = BlowsIn(seconds: 60, "Otis", away: false), fromBehind = BlowsIn(seconds: 60, "Otis", away: true);
        Assert.True(eyeToEye >= 10 && fromBehind * 2 < eyeToEye, $"{eyeToEye} blows face to face, {fromBehind} from behind.");
    }

    /// <summary>One wins without beating him, and he has glasses to wash.</summary>
    [Fact]
    public void TheBarkeeperStrikesNowAndThen() => Assert.InRange(BlowsIn(seconds: 160, "Walt", away: false), 7, 40);

    [Theory]
    [InlineData("Otis", 1)]
    [InlineData("Mia", 0)]  // women and whoever pours the beer are no heroic deed
    [InlineData("Walt", 0)]
    public void OnlySomeCountForTheEndOfTheNight(string name, int counts)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies.Find(e => e.realName == name)!;
        PatronTests.Strike(patron, 200);
        night.Run(1);
        Assert.True(patron.isDead);
        Assert.Equal(counts, night.Manager.defeatedEnemies);
    }

    [Fact]
    public void NobodyStrikesWhileTheWindowIsInTheBackground()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        night.Manager.StartCombat();
        night.Manager.Quarrel.MakeEnemyAggressive(night.Manager.getEnemyWithID(0)!);
        night.Run(1);
        Vector3 Otis() => night.Manager.getEnemyWithID(0)!.GetRootPosition();

        night.World.Focus(false);
        night.Run(0.2);
        var place = Otis();
        night.Run(2);
        Assert.True(Vector3.Distance(place, Otis()) < 0.01f);
        night.World.Focus(true);
        night.Run(2);
        Assert.True(Vector3.Distance(place, Otis()) > 0.5f);
    }

    private static int BlowsIn(double seconds, string name, bool away)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(1);
        GameGlobeData.SetGodModeOn(true);
        GameGlobeData.inputEnable = true;
        var fight = night.Manager;
        var opponent = fight.currentAliveEnemies.First(patron => patron.realName == name);
        foreach (var other in fight.currentSceneEnemies.Where(patron => patron.Exists() && patron != opponent).ToArray()) other.Object.Root.DestroyNow();
        fight.Waves.waveListOverride = []; // nobody else comes in and takes his turn
        fight.transferPlayerPosition(new Vector3(-2, 0, 0), Quaternion.Identity, true);
        fight.StartCombat();
        fight.Quarrel.MakeEnemyAggressive(opponent);
        (int blows, bool wasAttacking) = (0, false);
        for (double now = 0; now < seconds; now += 1 / 24.0)
        {
            var eye = CameraRigs.cameraTransform!.Position;
            var way = (opponent.animator!.Object.Position - eye) with { Y = 0 };
            night.LookAt(eye + (away ? -way : way));
            night.World.RunFrames();
            if (opponent.isAttacking && !wasAttacking) blows++;
            wasAttacking = opponent.isAttacking;
        }
        return blows;
    }

    /// <summary>Lays him on his back or on his belly, as he lies.</summary>
    private static void TurnOver(Bipedal somebody, int chestUp)
    {
        Vector3 Place(string part) => somebody.getBodyByName(part)!.Object.Position;
        var hips = Place("pelvis");
        var spine = Vector3.Normalize(Place("head") - hips);
        var chest = Vector3.Normalize(Vector3.Cross(Place("rUpperArm") - Place("lUpperArm"), spine));
        var lying = Vector3.Normalize(spine with { Y = 0 });
        var now = Frame(spine, chest);
        var wanted = Frame(lying, Vector3.UnitY * chestUp);
        var turn = wanted * Quaternion.Conjugate(now);
        foreach (var muscle in somebody.marionette!.Muscles)
        {
            var part = muscle.Body.Object;
            part.SetPose(hips + Vector3.UnitY + Vector3.Transform(part.Position - hips, turn), turn * part.Rotation);
            (muscle.Body.Velocity, muscle.Body.AngularVelocity) = (default, default);
        }
    }

    private static Quaternion Frame(Vector3 up, Vector3 ahead)
    {
        var aside = Vector3.Normalize(Vector3.Cross(up, ahead));
        var front = Vector3.Cross(aside, up);
        return Quaternion.CreateFromRotationMatrix(new(aside.X, aside.Y, aside.Z, 0, up.X, up.Y, up.Z, 0, front.X, front.Y, front.Z, 0, 0, 0, 0, 1));
    }
}
