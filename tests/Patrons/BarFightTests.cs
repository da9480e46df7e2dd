namespace LastOrders.Tests;

public sealed class BarFightTests
{
    /// <summary>More of them: <c>dotnet run --project bench -c Release -- evenings 1000</c>.</summary>
    [Fact]
    public void TwentyFightsOfRandomPlayersComeToAnEnd()
    {
        int won = 0;
        for (int seed = 0; seed < 20; seed++)
        {
            using var night = Night.In(GameScene.ModernBar, seed);
            Scenes.KeepAcrossScenes(new SceneObject("stranger", new Rehearsal { alertness = seed % 11 / 10f }));
            var (room, player) = (night.Manager, night.Manager.playerBip!);
            night.RunUntil(() => player.isFallDown || room.defeatedEnemies >= 5 || room.GameState == GameState.GameEnd, within: 180);
            if (!player.isFallDown) won++;
        }
        Assert.InRange(won, 1, 19); // it can be won, and lost
    }

    [Theory]
    [InlineData(0, 6.2f, 3.1f)]     // the open floor
    [InlineData(4, -6.1f, 9.8f)]    // beside the counter, hit by the man behind it
    [InlineData(1, 16.1f, -0.2f)]   // far beyond it, the back to the wall
    [InlineData(0, 10.1f, -5.6f)]   // behind a table
    [InlineData(3, -14, -9.5f)]     // in a corner
    [InlineData(1, 4, 6.7f)]        // the back to him
    public void NobodyWhoStrikesAPatronAndStaysIsSafeAnywhere(int id, float x, float z)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(0.5);
        night.Manager.transferPlayerPosition(new Vector3(x, 0, z), Quaternion.Identity, true);
        night.Run(0.3);
        PatronTests.Strike(night.Manager.getEnemyWithID(id)!, 20);
        night.RunUntil(() => night.Manager.playerBip!.isFallDown, within: 90); // he has to find his way round a table, and to hit
    }
}
