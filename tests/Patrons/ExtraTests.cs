namespace LastOrders.Tests;

public class ExtraTests
{
    private static EnemyBip[] Extras(Night night) =>
        [.. night.Manager.currentSceneEnemies.Where(static guest => guest.Exists() && guest.role == EnemyRole.Extra)];

    /// <summary>From every seat and corner: booths, benches, a roof.</summary>
    [Theory, MemberData(nameof(VenueTests.Doors), MemberType = typeof(VenueTests))]
    public void WhoIsStruckIsPitiedGoesHomeAndIsNobodysVictory(GameScene scene)
    {
        using var night = Night.In(scene);
        night.Run(3);
        foreach (var victim in Extras(night))
        {
            victim.WakeUp();
            night.Run(0.3);
            victim.punchPlayer = night.Manager.playerBip;
            victim.ScenarioHitFallDown(null);
            Assert.True(SoundManager.instance!.IsCrowdCalling, "nobody booed");
        }
        int beaten = night.Manager.defeatedEnemies;
        HashSet<int> others = []; // a falling uncle takes somebody along now and then, and that one counts
        night.RunUntil(() =>
        {
            others.UnionWith(night.Manager.currentSceneEnemies.Where(guest => guest.Exists() && guest.isDead && night.Manager.EnemyCountsScore(guest))
                .Select(static guest => guest.id));
            return Extras(night).All(static left => left.GetWillBeDestroyedByFall()); // in the street below he lies as long as one looks
        }, within: 90);
        Assert.Equal(beaten + others.Count, night.Manager.defeatedEnemies);
    }

    /// <summary>The first blow sends him home, and he may not get there.</summary>
    [Fact]
    public void WhoIsKnockedOutOnHisWayHomeStandsOnTheBoardOnce()
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(3);
        var victim = Extras(night).First(static extra => !extra.isFemale);
        for (int i = 0; i < 6; i++)
        {
            var head = victim.getBodyByName("head")!;
            new Blow(head, head.Object.Position, new(60, 0, 60), 30) { By = night.Manager.playerBip }.Land();
            night.Run(1);
        }
        Assert.Equal((true, 1, 0), (victim.isDead, ScoreManager.GameKOs, night.Manager.defeatedEnemies));
    }

    /// <summary>In the middle of a fight as many are awake as may be. Nobody farther off drinks on with a bullet in him.</summary>
    [Fact]
    public void WhoIsStruckMindsItHoweverManyAreAwake()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        foreach (var patron in night.Manager.currentAliveEnemies.ToArray()) patron.ActivateEnemy(night.Manager.Object, null);
        Assert.True(night.Manager.Quarrel.checkActiveEnemyCount() >= GameGlobeData.getLimitActiveCharacterCount());
        var victim = Extras(night).First(static extra => !extra.isPuppetActive);
        var head = victim.controller!.head;
        Assert.True(new Blow(head, head.Object.Position, new(120, 0, 0), 20) { Kind = BlowKind.Thing }.Land());
        night.Run(0.2);
        Assert.True(victim is { isPuppetActive: true, isHurting: true, life: < 100 });
    }

    [Theory, InlineData(GameScene.Airport), InlineData(GameScene.ModernBar), InlineData(GameScene.PoliceStation)]
    public void WhoeverStrikesOneOfThemSoonHasAManToFight(GameScene scene)
    {
        using var night = Night.In(scene);
        night.Run(3);
        var victim = Extras(night).First(static extra => !extra.isFemale);
        victim.WakeUp();
        night.Run(0.3);
        victim.punchPlayer = night.Manager.playerBip;
        victim.ScenarioHitFallDown(null);
        night.RunUntil(() => night.Manager.currentAliveEnemies.Exists(static guest => guest is { State: EnemyState.Combat, isFemale: false }), within: 2);
    }

    [Fact]
    public void WhoHasBeenSickGoesHomeAndPutsUpNoFists()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        night.Manager.StartCombat();
        var guests = Extras(night).Take(3).ToArray();
        foreach (var guest in guests) guest.SendEnemyBarf(0);
        night.RunUntil(() =>
        {
            Assert.DoesNotContain(guests, static guest => guest.Exists() && guest.isInCombat());
            return Array.TrueForAll(guests, static guest => guest.femaleRunningAway);
        }, within: 6);
        Assert.DoesNotContain(guests, static guest => guest._canBeAggressiveWithoutInteraction);
    }

    [Fact]
    public void WhoeverIsTeasedInHisBoothLooksUpAndStaysThere()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var guest = Extras(night).First(static extra => extra.Hangingout == "SitDrink");
        guest.WakeUp();
        var fist = guest.headTransform!.Position + Vector3.UnitY;
        for (int i = 0; i < 14; i++)
        {
            Patience.Try(night.Manager.playerBip!, fist, isArmed: false);
            night.Run(0.4);
            Assert.Equal((EnemyState.Hangingout, "SitDrink"), (guest.State, guest.animator!.State));
        }
        Assert.True(guest.patience.IsUneasy);
    }

    /// <summary>He came as near as he could, and sat down on nothing.</summary>
    [Fact]
    public void WhoeverIsPushedOutOfHisBoothStandsAndGoesHome()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var guest = Extras(night).First(static extra => extra.Hangingout == "SitDrink");
        guest.WakeUp();
        guest.agent!.Warp(guest.OriginalPosition.AddZ(6));
        guest.marionette!.Rebuild();
        night.RunUntil(() => guest.isWalkToAim, within: 3);
        night.RunUntil(() => guest.State != EnemyState.Hangingout, within: 12);
        Assert.DoesNotContain("Sit", guest.animator!.State);
    }

    [Fact]
    public void TheyCostAsLittleAsAPicture()
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(10);
        Assert.All(Extras(night), static extra => Assert.False(extra.isPuppetActive));
        Assert.InRange(Extras(night).Length, 6, 12);
    }

    [Fact]
    public void EverybodyAtATableSeesThemDoTheSame()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(6);
        string seen = table[0].Ask(Evening);
        Assert.NotEqual("", seen);
        Assert.Equal(seen, table[1].Ask(Evening));

        static string Evening() =>
            string.Join(", ", GameManager.instance!.currentSceneEnemies.Where(static guest => guest.role == EnemyRole.Extra).OrderBy(static guest => guest.id)
            .Select(static guest => $"{guest.realName} {guest.animator!.State} {guest.animator.Object.Position:0.0}"));
    }

    /// <summary>There is no floor to stand on between bench and table: he slides along, as he sits.</summary>
    [Fact]
    public void WhoeverSitsInABoothIsOutOfItBeforeHeStands()
    {
        const float Stands = 2.6f; // units that his hips are above the floor
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var sitters = night.Manager.currentSceneEnemies.Where(static one => one.SitsInABooth).ToArray();
        Assert.Equal(5, sitters.Length);
        foreach (var he in sitters)
        {
            he.WakeUp();
            night.Run(0.1);
            he.StartRunAway();
            night.RunUntil(() =>
            {
                var hips = he.GetRootPosition();
                Assert.True(hips.Y < Stands || NavMesh.RoomAt(hips) > 0.2f, $"{he.GetRealName()} stands at {hips}: {he.animator!.State}");
                return he.isWalkToAim && NavMesh.RoomAt(hips) >= NavMesh.Person;
            }, within: 3);
            he.Object.Root.DestroyNow();
        }
    }

    /// <summary>He neither runs on the spot there nor presses against the bench's back, behind which the nearest floor is.</summary>
    [Theory]
    [InlineData("Stan", BlowAnswer.Reel, -1)]
    [InlineData("Paloma", BlowAnswer.Fall, -1)]
    [InlineData("Tracy", BlowAnswer.Fall, -1)] // innermost, between bench and table
    [InlineData("Tracy", BlowAnswer.Fall, 1)]  // across her neighbour's legs
    public void WhoeverIsStruckInABoothComesOutOfIt(string name, BlowAnswer answer, float towardsTheAisle)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var he = night.Manager.currentSceneEnemies.Single(one => one.Object.Root.Name == name);
        he.WakeUp();
        night.Run(0.1);
        var head = he.getBodyByName("head")!;
        new Blow(head, head.Object.Position, Vector3.UnitZ * 200 * towardsTheAisle, 10) { By = night.Manager.playerBip, Answer = answer }.Land();
        night.RunUntil(() => NavMesh.RoomAt(he.GetRootPosition() with { Y = 0 }) >= NavMesh.Person, within: 4);
    }

    /// <summary>Sooner or later a blow floors him just as he would set off.</summary>
    [Fact]
    public void WhoeverIsBeatenInABoothGoesHome()
    {
        const float Reach = 3.2f, OverTheBacks = 4.6f; // units
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        GameGlobeData.SetGodModeOn(true);
        night.Run(1);
        var he = night.Manager.currentSceneEnemies.Single(static one => one.Object.Root.Name == "Paloma");
        var head = he.getBodyByName("head")!.Object;
        for (int blow = 0; !he.isDead; blow++)
        {
            Assert.True(blow < 20 && he.Exists(), "he got away");
            var way = (head.Position - CameraRigs.cameraTransform!.Position) with { Y = 0 };
            if (way.Length() > Reach && Booth.WayOut(head.Position with { Y = 0 }, OverTheBacks) is { } beside)
            {
                night.Manager.transferPlayerPosition(beside, Yaw.Turn(Yaw.Of(way)), true);
                night.Run(0.15);
            }
            night.LookAt(head.Position);
            night.Hold(0.7, blow % 2 == 0 ? Key.MouseRight : Key.MouseLeft);
            night.Run(0.3);
        }
        night.RunUntil(() => !he.Exists(), within: 45);
    }
}
