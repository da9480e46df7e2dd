using LastOrders.Online;

namespace LastOrders.Tests;

/// <summary>Ways into a friend's bar that need no address. Whoever opens one sits at seat 0, where the table's line leads.</summary>
public sealed class FindingTests : IDisposable
{
    private readonly Table table = Table.Of(3, scene: GameScene.MainMenu, alone: true);

    public void Dispose() => table.Dispose();

    [Fact]
    public void OneComesByAFriendsNameAndAThirdFollowsWhoeverIsThere()
    {
        string[] names = ["Ann", "Bob", "Cat"];
        for (int i = 0; i < names.Length; i++)
        {
            string name = names[i];
            table[i].Do(() => MultiplayerManager.Rename(name));
        }
        table[0].Do(static () => MultiplayerManager.instance!.connectHost(MultiplayerManager.RoadTo($"{Lobby.Me.Id}")));
        table.RunUntil(() => table[0].Ask(static () => Conduit.IsHost && Peer.IsReady), within: 30);
        table[1].Do(static () => MultiplayerManager.instance!.connectHost(MultiplayerManager.RoadTo("ann")));
        table.RunUntil(() => table[1].Ask(static () => IsAtHisHosts()), within: 30);
        table[2].Do(static () => MultiplayerManager.instance!.connectHost(MultiplayerManager.RoadTo("Bob")));
        table.RunUntil(() => table[2].Ask(static () => IsAtHisHosts()), within: 30);
        table.Run(2);
        Assert.Equal(2, table[0].Ask(static () => Conduit.Connections.Count));
        Assert.Equal(3, table.Seats.Select(static seat => seat.Ask(static () => GameGlobeData.currentPlayerCharacterID)).Distinct().Count());
    }

    [Fact]
    public void WhoeverKnowsTheWordMeetsTheOthersAndInvitesNobody()
    {
        const string Word = "wednesday";
        table[0].Do(static () => MultiplayerManager.instance!.connectHost(MultiplayerManager.RoadTo(Word))); // nobody is called that
        table.RunUntil(() => table[0].Ask(static () => Conduit.IsHost && Peer.IsReady), within: 60);
        Assert.Equal(Room.NumberFor(Word), table[0].Ask(static () => MultiplayerManager.instance!.RoomName));
        table[1].Do(static () =>
        {
            MultiplayerManager.GroupWord = "Wednesday ";
            MultiplayerManager.instance!.MeetTheGroup();
        });
        table.RunUntil(() => table[1].Ask(static () => IsAtHisHosts()), within: 30);
        table[0].Do(static () => MultiplayerManager.instance!.inviteFriend(1));
        Assert.False(table[0].Ask(static () => MultiplayerManager.instance!.IsAwaited(1)));
    }

    /// <summary>Each sat alone in his own street.</summary>
    [Fact]
    public void WhoeverOpensTheGroupsRoomAtTheSameTimeMeetsTheOthersAllTheSame()
    {
        Seat[] both = [table[0], table[1]];
        foreach (var seat in both)
            seat.Do(static () =>
            {
                Lobby.instance!.Enabled = false; // they don't hear of one another until it is too late
                MultiplayerManager.GroupWord = "plum";
                MultiplayerManager.instance!.MeetTheGroup();
            });
        table.RunUntil(() => both.All(static seat => seat.Ask(static () => Conduit.IsHost && Peer.IsReady)), within: 60);
        foreach (var seat in both) seat.Do(static () => Lobby.instance!.Enabled = true);
        table.RunUntil(() => both.Any(static seat => seat.Ask(static () => Conduit.IsGuest)), within: 10);
        Assert.Equal(both.MaxBy(static seat => seat.Ask(static () => Lobby.Me.Id)), both.Single(static seat => seat.Ask(static () => Conduit.IsGuest)));
    }

    /// <summary>He is a guest from the moment he sets out, when he still stands in his own street.</summary>
    private static bool IsAtHisHosts() => Conduit.IsGuest && Conduit.Connections.Count == 1 && Peer.IsReady;
}
