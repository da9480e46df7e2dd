namespace LastOrders.Tests;

/// <summary>Bars before the way out of the police station, for the time that somebody big is about.</summary>
public sealed class EntranceDoorTests
{
    private static bool IsShut => Scenes.FindAll<EntranceDoor>().All(static leaf => leaf.IsShut);

    private static void Stand(float x) => GameManager.instance!.transferPlayerPosition(new(x, 0, 0), Yaw.Turn(-MathF.PI / 2), false);

    [Fact]
    public void BystandersFleeThenItShutsAndNobodyLeavesUntilHeIsBeaten()
    {
        using var night = Night.In(GameScene.PoliceStation, seed: 4);
        night.Manager.Waves.waveListOverride = [5, 3]; // Pip, who counts, and Diaz, who doesn't
        night.Run(3);
        foreach (var other in night.Manager.currentAliveEnemies.Where(static patron => patron.id is not 5 and not 3).ToArray())
        {
            night.Manager.currentAliveEnemies.Remove(other);
            other.Object.Root.Destroy();
        }
        night.Manager.Waves.CurrentPhase = 2;
        Stand(-14);
        night.Manager.StartCombat();
        GameGlobeData.SetGodModeOn(true);
        Sparring.Beat(night.Manager.getEnemyWithID(5)!);
        night.RunUntil(() => night.State == GameState.BossAnticipation, within: 40);
        Assert.False(IsShut, "it shuts on those who want to leave");
        night.RunUntil(static () => IsShut, within: 40);
        Assert.All(night.Manager.currentSceneEnemies, static patron => Assert.Equal(Scenes.Find<BossWarning>()!.Witness, patron));

        night.Run(1);
        Input.Press(Key.W);
        night.Run(3);
        Assert.True(night.Manager.playerBip!.GetRootPosition().X > -18.4f, "he has walked through bars");
        Input.Release(Key.W);
        Stand(-21);
        night.RunUntil(static () => !IsShut, within: 2); // whoever is outside is let in

        Stand(-10);
        night.RunUntil(static () => IsShut, within: 2);
        BossManager.instance!.CallBossDefeat();
        night.RunUntil(static () => !IsShut, within: 1);
    }
}
