using LastOrders.Content;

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

    [Fact]
    public void EverybodyKnowsThatAFriendsBallIsMeantForAStall()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(2);
        table[1].Do(static () => Scenes.Add(new SceneObject("visitor", new FairVisitor("hoops"))));
        table.RunUntil(() => table[0].Ask(static () => Scenes.FindAll<objectController>().Any(static ball => ball.isAtPlay)), within: 15);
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

        table[1].Do(static () => Peer.StandBefore(Benny.Position, away: 3)); // or the two stand in each other's way
        newcomer.Do(static () => Scenes.Add(new SceneObject("visitor", new FairVisitor("darts"))));
        table.RunUntil(() => table.All(static () => Darts().StartsWith("playing", StringComparison.Ordinal)), within: 20);
        table.RunUntil(() => table.All(static () => Darts() == "win 10"), within: 30);
    }

    /// <summary>What he hits counts for those who play. He doesn't begin their game anew, nor is he left in it when it is over.</summary>
    [Fact]
    public void WhoComesInTheMiddleOfAGameOnlyHelps()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(2);
        table[1].Do(Hit);
        table.RunUntil(() => table.All(static () => Darts() == "playing 1"), within: 5);

        var newcomer = table.Join();
        table.RunUntil(() => newcomer.Ask(static () => Peer.IsReady), within: 12);
        newcomer.Do(Hit);
        table.Run(1);
        Assert.Equal(["playing 2", "playing 2", "idle 0"], table.Seats.Select(static seat => seat.Ask(Darts)));
        table.RunUntil(() => table[0].Ask(Darts) == "lose 2" && table[1].Ask(Darts) == "lose 2", within: 20);
        table.Run(4);
        newcomer.Do(Hit);
        table.RunUntil(() => table.All(static () => Darts() == "playing 1"), within: 5);

        static void Hit()
        {
            var balloon = Scenes.Find("stall of darts")!.Get<FairStall>()!.targets.First(static target => target.IsUp);
            balloon.Shot(balloon.Object.Position, 0);
        }
    }

    /// <summary>It once hung many steps off at a friend's, and its weight tore at the man until his game ended.</summary>
    [Fact]
    public void AnArrowSticksToTheSameFaceForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(3);
        int arrow = table[0].Ask(static () => Peer.Put(Toys.ToyArrow, new(0, 1, 0)));
        table.Run(1);
        table[0].Do(() =>
        {
            var it = Peer.Thing(arrow)!;
            it.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
            it.Get<RigidBody>()!.Teleport(Benny.Position - Vector3.UnitZ * 1.5f, Quaternion.Identity);
            it.Get<RigidBody>()!.Velocity = new(0, 0, 20);
        });
        for (int i = 0; i < 10; i++)
        {
            table.Run(0.3);
            foreach (var seat in table.Seats)
                Assert.InRange(seat.Ask(() => Vector3.Distance(Peer.Thing(arrow)!.Child("marker.tip")!.Position, Benny.Position)), 0, 2);
        }
    }

    private static SceneObject Benny => // he sits there for the whole evening
        GameManager.instance!.currentSceneEnemies.First(static one => one.Object.Root.Name == "Benny").getBodyByName("head")!.Object;

    private static string Darts()
    {
        var game = Scenes.Find("stall of darts")!.Get<MinigameControlComponent>()!;
        return $"{game.minigameState} {game.currentScore}";
    }
}
