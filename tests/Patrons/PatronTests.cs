namespace LastOrders.Tests;

/// <summary>What happens to somebody who only wanted a drink.</summary>
public sealed class PatronTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar, seed: 7);

    public void Dispose()
    {
        int errors = night.World.Errors;
        night.Dispose();
        Assert.Equal(0, errors);
    }

    [Fact]
    public void TheFirstFiveAreThereAndRestUntilTheyAreTouched()
    {
        night.Run(3);
        Assert.Equal([0, 1, 2, 3, 4], night.Manager.currentAliveEnemies.Select(static e => e.id));
        Assert.All(night.Manager.currentAliveEnemies, static e => Assert.True(e is { Object.IsActive: false, animator.Object.IsActive: true } && e.isInSpot()));

        var fist = Scenes.Add(new SceneObject("fist", new RigidBody { UseGravity = false }, new SphereCollider { Radius = 0.2f })
        {
            Tag = "playerTrunk_Hand", Layer = Layers.PlayerRole, Position = Patron(3).animator!.Object.Position + new Vector3(-1.8f, 3, 0),
        });
        fist.Get<RigidBody>()!.Velocity = new(20, 0, 0);
        night.RunUntil(() => Patron(3).Object.IsActive, within: 1);
    }

    /// <summary>With a player among them, who does nothing.</summary>
    [Fact]
    public void InTwoQuietMinutesEverybodyHasCompany()
    {
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Manager.transferPlayerPosition(new(-3.4f, 0, 3.5f), Quaternion.Identity, true);
        var (looked, talked, awake) = (new HashSet<int>(), new HashSet<int>(), new HashSet<int>());
        for (int i = 0; i < 480; i++)
        {
            night.Run(0.25);
            foreach (var patron in night.Manager.currentAliveEnemies)
            {
                if (patron.isPuppetActive) awake.Add(patron.id);
                if (patron.company.IsLooking) looked.Add(patron.id);
                if (patron.company.Partner is not { } partner) continue;
                talked.Add(patron.id);
                Assert.Same(patron, partner.company.Partner); // nobody talks to somebody who listens to a third
            }
        }
        Assert.NotEmpty(awake);
        Assert.Superset(awake, looked);
        Assert.True(talked.Count >= 2 && night.Manager.currentAliveEnemies.All(static patron => patron.isInSpot()));
    }

    [Fact]
    public void FiveBlowsSendHimCrawlingHome()
    {
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Manager.transferPlayerPosition(new(-12, 0, -6), Quaternion.Identity, true); // nobody falls in the door
        var otis = Patron(0);
        var face = otis.Object.Root.GetAllBelow<SkinView>(inactive: true)[0];
        List<(float Life, int Bruises)> course = [];
        for (int blow = 0; blow < 5; blow++)
        {
            Strike(otis, 20);
            night.Run(1);
            course.Add((otis.life, face.Bruises));
        }
        Assert.Equal([(80, 0), (60, 1), (40, 1), (20, 2), (0, 2)], course);

        Strike(otis, 20); // it doesn't get worse than that
        List<string> clips = [];
        for (int i = 0; i < 400 && otis.Exists(); i++)
        {
            if (clips.LastOrDefault() != otis.animator!.State) clips.Add(otis.animator.State);
            night.World.RunFrames(5);
        }
        Assert.False(otis.Exists());
        Assert.Equal(["Crawl", "crawlToStand", "Run"], clips.TakeLast(3));
        Assert.Equal(1, night.Manager.defeatedEnemies);
    }

    /// <summary>Otherwise nobody could come in for him, and the night would have no end.</summary>
    [Fact]
    public void WhoeverIsFlungOutOfThePlaceHasLost()
    {
        GameGlobeData.SetGodModeOn(true); // his friends would end the night first
        var otis = Patron(0);
        Strike(otis, 20);
        night.Run(1);
        otis.setRootPosition(new(-130, 0, -110), Quaternion.Identity);
        night.Run(12);
        Assert.False(otis.Exists());
        Assert.Equal(1, night.Manager.defeatedEnemies);
    }

    /// <summary>A blow that comes while he is getting up ends the movement that he was getting up by, and so does something that he ate.</summary>
    [Theory, InlineData("GetHit08"), InlineData("LoopVomit")]
    public void WhoeverIsDisturbedWhileHeGetsUpTriesAgain(string by)
    {
        var otis = Patron(0);
        Strike(otis, 20);
        night.Run(1);
        otis.FallDown();
        night.Run(0.5);
        otis.startStandUp((int)BipedalActions.standup3);
        otis.animator!.Play(by);
        night.RunUntil(() => !otis.isFallDown, within: 20);
    }

    /// <summary>Frozen in the middle of a fall, and struck again: he hangs where he is until the spell is over.</summary>
    [Fact]
    public void WhoIsFrozenStaysFrozen()
    {
        var otis = Patron(0);
        Strike(otis, 20);
        night.Run(1);
        night.Manager.Pause.setEnemiesSpeed(0);
        night.Run(0.1);
        var (hips, hand) = (otis.GetRootPosition(), otis.getBodyByName("rHand")!.Object.Position);
        Strike(otis, 20);
        night.Run(6);
        Assert.Equal((hips, hand), (otis.GetRootPosition(), otis.getBodyByName("rHand")!.Object.Position));

        night.Manager.Pause.setEnemiesSpeed(1);
        night.Run(3);
        Assert.True(Vector3.Distance(hand, otis.getBodyByName("rHand")!.Object.Position) > 0.1f);
    }

    [Fact]
    public void ALostPhoneStaysLost()
    {
        var mia = Patron(2);
        Strike(mia, 20);
        night.RunUntil(() => mia.State == EnemyState.Combat, within: 5);
        mia.ReturnToSpot();
        night.RunUntil(() => mia is { State: EnemyState.Hangingout, animator.State: "SitChair" }, within: 20);
    }

    /// <summary>On his way back nothing could beat him.</summary>
    [Fact]
    public void WhoeverCantGetToHisPlaceHangsOutBesideIt()
    {
        var rico = Patron(1);
        Vector3 place = new(-2.6f, 0, -12.5f); // in a booth, behind others
        night.Manager.Quarrel.hasAgressionString = false;
        Sparring.Stand(rico, new(0, 0, -4));
        rico.SetOriginalTransform(place, Quaternion.Identity, PositionOnGround.snapTo);
        night.Run(0.5);
        rico.ReturnToSpot();
        night.RunUntil(() => rico.State == EnemyState.Hangingout, within: 8);
        night.Run(1);
        Strike(rico, 20);
        night.Run(0.2);
        Assert.True(rico.life < 100);
    }

    [Fact]
    public void WhoeverIsHitJoinsTheFightAndAWomanTurnsTheRoomAgainstYou()
    {
        var fight = night.Manager;
        Strike(Patron(3), 20); // he has talked with nobody who would stand up for him
        night.Run(2.5);
        Assert.Equal(GameState.Fighting, fight.GameState);
        Assert.Equal(EnemyState.Combat, Patron(3).State);
        Assert.Equal(1, fight.Quarrel.getFightingEnemyCount());

        Strike(Patron(0), 20);
        night.Run(2.5);
        Assert.Equal(EnemyState.Combat, Patron(0).State);

        Assert.True(Patron(2).isFemale);
        var belly = Patron(2).getBodyByName("torso")!;
        foreach (int against in (int[])[2, 4]) // in a brawl that may happen, once
        {
            new Blow(belly, belly.Object.Position, default, 10) { By = fight.playerBip }.Land();
            night.Run(0.1);
            Assert.Equal(against, fight.Quarrel.getFightingEnemyCount());
            night.Run(2.5);
        }
    }

    /// <summary>Shot before he could get up, say.</summary>
    [Fact]
    public void WhoeverFellsOneAtOnceHasTheNextAgainstHim()
    {
        Sparring.Beat(Patron(3));
        night.Run(2.5);
        Assert.True(Patron(3).isDead);
        Assert.Equal(1, night.Manager.Quarrel.getFightingEnemyCount());
    }

    [Fact]
    public void ThreeFightersShareTheRoomRoundThePlayer()
    {
        var fight = night.Manager;
        night.Run(0.5);
        fight.transferPlayerPosition(new Vector3(-4, 0, -1), Quaternion.Identity, true);
        night.Run(0.3);
        EnemyBip[] fighters = [Patron(0), Patron(1), Patron(3)];
        fight.StartCombat();
        foreach (var patron in fighters) patron.startCombat(true);

        Dictionary<EnemyBip, Vector3> places = []; // where each of them taunts, or throws his glass
        night.RunUntil(() =>
        {
            foreach (var f in fighters)
                if (f.ThreateningIsPlaying)
                    places.TryAdd(f, (f.animator!.Object.Position - fight.playerBip!.getPlayerHeadPosition()) with { Y = 0 });
            return places.Count == fighters.Length;
        }, within: 10);
        Assert.All(places.Values, static place => Assert.InRange(place.Length(), 4.5f, 7)); // one and a half arm's lengths at least
        float[] ways = [.. places.Values.Select(static place => float.RadiansToDegrees(Yaw.Of(place))).Order()];
        Assert.All(ways.Zip(ways.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 45, 75));
    }

    private EnemyBip Patron(int id) => night.Manager.getEnemyWithID(id)!;

    internal static void Strike(EnemyBip patron, int damage, float push = 60)
    {
        patron.WakeUp();
        var chest = patron.getBodyByName("torso")!;
        patron.OnReceiveDamage(new Damage(patron.animator!.Object.Forward * -push, damage, Damage.DamageType.Hit, Damage.SourceType.Player,
            Damage.SourceType.Enemy, chest.Object.Position, Element.None, default), chest);
    }
}
