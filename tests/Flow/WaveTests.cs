using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Patrons without bodies: only who comes, who has gone, and whether the night can be won.</summary>
public sealed class WaveTests
{
    /// <summary>Some come twice, and can't while they are still here: whoever spares them to the last must not wait for ever.</summary>
    [Theory]
    [InlineData("newest")]
    [InlineData("anybody")]
    public void InWhateverOrderTheyAreBeatenTheNightIsWon(string first)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        Invite(count: 13);
        night.Manager.StartCombat();
        List<int> came = [.. night.Manager.currentAliveEnemies.Select(static patron => patron.id)];
        int beaten = 0;
        for (; beaten < 17 && night.State == GameState.Fighting; beaten++)
        {
            var here = night.Manager.currentAliveEnemies;
            night.RunUntil(() => here.Count > 0, within: 5);
            night.Run(4);
            var loser = first switch { "newest" => here[^1], _ => Chance.Pick(here) };
            var before = here.ToList();
            Lose(loser);
            night.Run(3);
            came.AddRange(here.Except(before).Select(static patron => patron.id));
        }
        Assert.Equal(night.Manager.Waves.list.Order(), came.Order());
        Assert.Equal((17, GameState.GameEnd), (beaten, night.State));
        Assert.True(GameGlobeData.getBarIsFinished(GameScene.ModernBar));
    }

    /// <summary>A place that only says who goes there.</summary>
    private sealed class Tavern : Bar
    {
        public override GameScene Scene => GameScene.ModernBar;
        public override Patron[] Patrons => [ModernBarPatrons.Otis, ModernBarPatrons.Rico];
    }

    [Fact]
    public void WithoutAListOfItsOwnEverybodyComesOnceAndThenItIsWon()
    {
        using var night = Night.In(GameScene.ModernBar);
        Scenes.Register(new SceneEntry("Tavern", static scene => new Tavern().Build(scene)));
        Scenes.Load("Tavern");
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.Manager.StartCombat();
        for (int beaten = 0; beaten < 2; beaten++)
        {
            Assert.Equal(GameState.Fighting, night.State);
            Lose(night.Manager.currentAliveEnemies[0]);
            night.Run(6);
        }
        Assert.Equal(GameState.GameEnd, night.State);
    }

    /// <summary>With one to go the player stood in an empty room for as long as others were still leaving it.</summary>
    [Fact]
    public void WhoeverIsTheLastToComeAgainDoesntWaitUntilTheOthersHaveLeft()
    {
        using var night = Night.In(GameScene.SaloonBar, seed: 5);
        night.Run(1);
        var room = night.Manager;
        room.StartCombat();
        _ = room.getTotalEnemiesToBeat();
        var last = room.getEnemyWithID(0)!;
        var others = room.currentAliveEnemies.Where(one => one != last).ToList();
        foreach (var other in others.Where(room.CanBeBeaten)) other.setLife(0, false);
        room.Waves.waveListOverride = [last.id];
        room.Waves.initEnemyList();
        room.Waves.CurrentPhase = 0;

        Sparring.Beat(last);
        for (int second = 0; second < 12 && (last.isDead || last.isFallDown); second++)
        {
            night.Run(1);
            if (others.Count == 0 || second % 2 == 0) continue;
            room.RemoveAliveEnemy(others[0]);
            others[0].Object.Root.Destroy();
            others.RemoveAt(0);
        }
        Assert.Equal((false, false, EnemyState.Combat), (last.isDead, last.isFallDown, last.State));
    }

    private static void Lose(EnemyBip loser)
    {
        loser.setLife(0, false);
        GameManager.instance!.RemoveAliveEnemy(loser);
        loser.Object.Root.DestroyNow();
    }

    private static void Invite(int count)
    {
        var spawner = CharacterSpawnManager.instance!;
        foreach (var regular in GameManager.instance!.currentAliveEnemies.ToArray())
        {
            GameManager.instance.currentAliveEnemies.Remove(regular);
            regular.Object.Root.DestroyNow();
        }
        GameManager.instance.Waves.initEnemyList();
        spawner.characters = [.. Enumerable.Range(0, count).Select(static id => new CharacterContainers
        {
            id = id, characterPrefab = new Template("patron " + id, () => new SceneObject("", new Ghost { id = id, Enabled = false })),
        })];
        spawner.spawnEnemies();
    }

    private sealed class Ghost : EnemyBip
    {
        public override void initCharacter(SimBodyData statesData) { }
        public override void StartWalkToAim(Vector3 destination, string animation) { }
    }
}
