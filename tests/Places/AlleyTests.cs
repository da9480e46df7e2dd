using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Thirty metres, and people all the way.</summary>
public sealed class AlleyTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.AlleyBar, seed: 3);

    public AlleyTests() => night.Run(2.5);

    public void Dispose()
    {
        int errors = night.World.Errors;
        night.Dispose();
        Assert.Equal(0, errors);
    }

    [Fact]
    public void AllAreThereFromTheBeginningEachOnHisOwnSpot()
    {
        var places = night.Manager.currentAliveEnemies.Select(static patron => patron.OriginalPosition).ToList();
        Assert.Equal(14, places.Count);
        Assert.All(places.Index(), one => Assert.All(places.Take(one.Index), other => Assert.True(Vector3.Distance(one.Item, other) > 2)));
    }

    [Fact]
    public void WhoeverIsPassedComesAlongAndIsNotBeatenForIt()
    {
        var vera = Patron("Vera");
        float home = vera.OriginalPosition.X;
        night.Manager.changeGameState(GameState.Fighting);
        CameraRigs.trackingBase!.Position += new Vector3(home - 12 - CameraRigs.cameraTransform!.Position.X, 0, 0);
        night.RunUntil(() => vera.State == EnemyState.Hangingout && vera.animator!.Object.Position.X < home - 9, within: 14);
        Assert.False(vera.isDead);
    }

    [Fact]
    public void WhoeverIsThrownIntoTheStallBringsItDown()
    {
        var stall = Scenes.Find<BreakableBuilding>()!;
        var parts = stall.parts.Select(static part => part.Object).ToList();
        var bottle = Barware.BeerBottle.Make(parts[0].Position + new Vector3(3, 3.2f, -6), Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(0, 1, 15);
        night.Run(6); // the last boards are still on their way down after four
        Assert.True(stall.breaked, "it stands");
        Assert.All(parts, static part => Assert.True(!part.Exists() || part.Position.Y < 3.6f, $"{part.Name} hangs at {part.Position}"));
    }

    [Fact]
    public void WhoeverBacksIntoTheStallDoesNot()
    {
        var stall = Scenes.Find<BreakableBuilding>()!;
        var before = stall.parts.Aggregate(Vector3.Zero, static (sum, part) => sum + part.Object.Position) / stall.parts.Count - Vector3.UnitZ * 7;
        night.Manager.transferPlayerPosition(before with { Y = GameGlobeData.planeLevel }, Yaw.Turn(MathF.PI), movePuppet: true);
        Input.Press(Key.S);
        night.Run(3);
        Input.Release(Key.S);
        Assert.False(stall.breaked);
    }

    [Theory]
    [InlineData(3.5f)]
    [InlineData(4.2f)]
    public void NorDoesWhoeverRunsPastIt(float lane)
    {
        var (stall, mick) = (Scenes.Find<BreakableBuilding>()!, Sparring.Face(Patron("Mick"), 4));
        mick.agent!.Warp(new(-72, 0, lane));
        mick.marionette!.Rebuild();
        night.Run(0.3);
        mick.FallDown(); // from where he gets up, and goes home
        night.RunUntil(() => mick.GetRootPosition().X > -44, within: 20);
        Assert.False(stall.breaked);
    }

    /// <summary>Or she is flung up as soon as somebody wakes her.</summary>
    [Fact]
    public void NobodyLivesOnTheGrate()
    {
        var draft = Scenes.Find<GravityForceBehaviour>()!.Get<Collider>()!.Bounds;
        Assert.All(night.Manager.currentSceneEnemies, who => Assert.True(
            Vector3.Distance(Vector3.Clamp(who.OriginalPosition, draft.Min, draft.Max) with { Y = 0 }, who.OriginalPosition with { Y = 0 }) > 1, who.realName));
    }

    /// <summary>Only whoever was pushed into it has somebody to be angry with.</summary>
    [Fact]
    public void WhoeverIsTakenAlongByTheSteamBlamesNobody()
    {
        var sal = Patron("Sal");
        sal.setRootPosition(Scenes.Find<GravityForceBehaviour>()!.Object.Position with { Y = 0 }, sal.OriginalRotation);
        sal.WakeUp();
        night.RunUntil(() => sal.isFallDown, within: 2);
        night.RunUntil(() => !sal.isFallDown, within: 20);
        night.Run(2);
        Assert.Equal(EnemyState.Hangingout, sal.State);
    }

    [Fact]
    public void TheRedDoorOpensWhenLeonIsGone()
    {
        var door = Scenes.Find("part.redDoor")!;
        var shut = door.Forward;
        Patron("Leon").setLife(0, false);
        night.Run(2.5);
        Assert.True(Vector3.Dot(shut, door.Forward) < 0.2f);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void MickRunsOnceUnlessHeWasDrivenPastHisCorner(bool isCutOff)
    {
        var mick = Patron("Mick");
        mick.WakeUp();
        mick.startCombat(true);
        if (isCutOff) mick.setRootPosition(Scenes.Find("Cut off")!.Position with { Y = 0 }, Quaternion.Identity);
        night.Run(1);
        night.RunUntil(() => mick.State != EnemyState.ChangingSpot, within: 20);    // he may have turned back by himself, too far from everybody
        mick.setLife(0, false);
        Assert.Equal(isCutOff, mick.isDead);
        if (!isCutOff) night.RunUntil(() => mick.animator!.Object.Position.X < -60, within: 30);
    }

    /// <summary>Be it one that only shakes him, one that drives him off his place, or one that floors him.</summary>
    [Theory, InlineData(60, false), InlineData(170, false), InlineData(60, true)]
    public void MicksFirstBlowAtHisRefugeCounts(float push, bool isFloored)
    {
        var mick = Patron("Mick");
        mick.WakeUp();
        mick.setLife(0, false);
        mick.RunToNextPosition();
        night.RunUntil(() => mick is { State: EnemyState.Hangingout, isWalkToAim: false } && mick.isInSpot(), within: 30);
        PatronTests.Strike(mick, 20, push);
        if (isFloored) mick.FallDown();
        float life = mick.life;
        night.RunUntil(() => mick is { isHurting: false, isFallDown: false }, within: 12);
        Assert.Equal((EnemyState.Combat, life), (mick.State, mick.life));
    }

    /// <summary>Nobody calls him, and nobody sees him, until one stands before his box.</summary>
    [Fact]
    public void SomebodyWaitsInACartonAndComesOutWithHisFistsUp()
    {
        var zed = Patron("Zed");
        Assert.False(zed.Object.Parent!.ActiveSelf);
        var carton = Scenes.Find<NPCActivator>()!.Object;
        night.Manager.transferPlayerPosition(carton.Position + new Vector3(4, 0, 1), Quaternion.Identity, movePuppet: true);
        night.Run(0.3);
        Assert.True(zed.Object.Parent.ActiveSelf && !carton.Exists());
        night.RunUntil(() => zed.State == EnemyState.Combat, within: 2);
    }

    [Fact]
    public void MosStallIsMoAndRoccosShackIsHisHome()
    {
        var (mo, rocco) = (Patron("Mo"), Patron("Rocco"));
        float home = rocco.OriginalPosition.X;
        night.Manager.StartCombat();
        var stall = Scenes.Find<BreakableBuilding>()!;
        stall.Run(stall.BreakBuilding(stall.parts[0].Object.Position));
        Scenes.FindAll<ShackPart>().First(static part => part is { Object.Name: "ShackBoard", carries.Count: > 0 }).Loosened.Invoke();
        night.Run(1);
        Assert.True(mo is { femaleRunningAway: true, walkToAimAnimation: "Run" });
        Assert.Equal(1, night.Manager.KnockOuts[mo.Object.Root.Name]);
        Assert.Equal(home - 12, rocco.OriginalPosition.X, 0.1f);
    }

    private EnemyBip Patron(string name) => night.Manager.currentAliveEnemies.First(patron => patron.realName == name);
}
