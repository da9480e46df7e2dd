using LastOrders.Content;

namespace LastOrders.Tests.Flow;

/// <summary>Patrons without bodies: only who comes, who has gone, and whether the night can be won.</summary>
public sealed class WaveTests
{
    [Fact]
    public void InWhateverOrderTheyAreBeatenTheNightIsWon()
    {
        for (int seed = 1; seed <= 12; seed++)
        {
            using var night = Night.In(GameScene.ModernBar, seed);
            Invite(count: 13);
            night.Manager.StartCombat();
            int beaten = 0;
            for (; beaten < 17 && night.State == GameState.Fighting; beaten++)
            {
                night.RunUntil(() => night.Manager.currentAliveEnemies.Count > 0, within: 5);
                night.Run(Chance.Range(0f, 4f));
                var loser = Chance.Pick(night.Manager.currentAliveEnemies);
                loser.setLife(0, false);
                night.Manager.RemoveAliveEnemy(loser);
                loser.Object.Root.DestroyNow();
            }
            Assert.Equal((17, GameState.GameEnd, 0), (beaten, night.State, night.Manager.defeatedEnemies));
            Assert.True(GameGlobeData.getBarIsFinished(GameScene.ModernBar));
        }
    }

    private static void Invite(int count)
    {
        var spawner = CharacterSpawnManager.instance!;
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
