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
        int beaten = 0;
        for (; beaten < 17 && night.State == GameState.Fighting; beaten++)
        {
            var here = night.Manager.currentAliveEnemies;
            night.RunUntil(() => here.Count > 0, within: 5);
            night.Run(4);
            var loser = first switch { "newest" => here[^1], _ => Chance.Pick(here) };
            loser.setLife(0, false);
            night.Manager.RemoveAliveEnemy(loser);
            loser.Object.Root.DestroyNow();
        }
        Assert.Equal((17, GameState.GameEnd), (beaten, night.State));
        Assert.True(GameGlobeData.getBarIsFinished(GameScene.ModernBar));
    }

    private static void Invite(int count)
    {
        var spawner = CharacterSpawnManager.instance!;
        foreach (var regular in GameManager.instance!.currentAliveEnemies.ToArray())
        {
            GameManager.instance.currentAliveEnemies.Remove(regular);
            regular.Object.Root.DestroyNow();
        }
        GameManager.instance.initEnemyList();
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
