namespace LastOrders.Tests;

/// <summary>The fair, played together over a bad line. Seat 0 is the host's.</summary>
public sealed class FairCompanyTests
{
    [Fact]
    public void ThreeAtThreeStallsDontDisturbEachOtherAndSeeTheSameBoards()
    {
        using var table = Table.Of(3, Wire.Bad(), GameScene.Carnival);
        table.Run(2);
        string[] stalls = ["hoops", "darts", "ducks"];
        for (int i = 0; i < 3; i++)
        {
            string stall = stalls[i];
            table[i].Do(() => Scenes.Add(new SceneObject("visitor", new FairVisitor(stall))));
        }
        table.Run(20);
        string[] seen = [.. Enumerable.Range(0, 3).Select(i => string.Join(", ", stalls.Select(stall => table[i].Ask(() =>
        {
            var game = Scenes.Find("stall of " + stall)!.Get<MinigameControlComponent>()!;
            return $"{stall} {game.minigameState} {game.currentScore}";
        }))))];
        Assert.Equal("hoops win 7, darts win 10, ducks win 20", seen[0]);
        Assert.Equal([seen[0], seen[0]], seen[1..]);
    }

    /// <summary>He sees no game that was over before he came, disturbs none, and what he hits counts for everybody.</summary>
    [Fact]
    public void WhoComesAfterAGamePlaysTheNextOne()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(2);
        table[1].Do(static () => Scenes.Add(new SceneObject("visitor", new FairVisitor("darts"))));
        table.RunUntil(() => table.All(static () => Darts() == "win 10"), within: 30);

        var newcomer = table.Join();
        table.RunUntil(() => newcomer.Ask(static () => Peer.IsReady), within: 60);
        table.Run(5);
        Assert.Equal(["win 10", "win 10", "idle 0"], table.Seats.Select(static seat => seat.Ask(Darts)));

        newcomer.Do(static () => Scenes.Add(new SceneObject("visitor", new FairVisitor("darts"))));
        table.RunUntil(() => table.All(static () => Darts().StartsWith("playing", StringComparison.Ordinal)), within: 20);
        table.RunUntil(() => table.All(static () => Darts() == "win 10"), within: 30);
    }

    private static string Darts()
    {
        var game = Scenes.Find("stall of darts")!.Get<MinigameControlComponent>()!;
        return $"{game.minigameState} {game.currentScore}";
    }
}
