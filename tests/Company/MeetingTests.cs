using System.Net;
using System.Net.WebSockets;
using System.Security.Cryptography;
using LastOrders.Cluster;
using LastOrders.Online;
using LastOrders.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace LastOrders.Tests;

/// <summary>How players hear of one another, in their own network and through a service.</summary>
public sealed class MeetingTests
{
    private static readonly Room Bar = new("DOCFQR_1", 1, 4, ":7777");

    [Fact]
    public void NeighboursAreHeardAndNobodySpeaksForAnother()
    {
        int port = FreePort.Udp();
        Identity ann = Identity.New(), bob = Identity.New(), liar = Identity.New();
        using var his = Neighbours.Meet(ann, port);
        using var hers = Neighbours.Meet(bob, port);
        using var theirs = Neighbours.Meet(liar, port);
        if (his is null || hers is null) return; // a machine without a network

        theirs!.Say(new IAmHere(new(ann.Id, "Ann", 0, "MainMenu", ann.Id)));
        his.Say(new IAmHere(new(ann.Id, "Ann", 0, "ModernBar", ann.Id, Bar)));
        var heard = (IAmHere)Hear(hers);
        Assert.Equal(("Ann", "ModernBar"), (heard.Who.Name, heard.Who.Place));
        Assert.True(IPEndPoint.TryParse(heard.Who.Room!.Address, out var at) && at.Port == 7777);
    }

    /// <summary>Anybody in the network can send such a key; here it would end the game.</summary>
    [Fact]
    public void AKeyOnACurveThatNobodyKnowsIsNobodys()
    {
        using var me = Identity.New();
        byte[] words = [1, 2, 3], signature = me.Sign(words);
        Assert.Equal(me.Id, Identity.Signer(me.PublicKey, signature, words));
        for (int at = 0; at < Identity.KeyLength; at++)
        {
            byte[] key = [.. me.PublicKey];
            key[at] ^= 0x2A;
            Assert.Null(Identity.Signer(key, signature, words));
        }
    }

    [Fact]
    public void WhoCantReadHisKeyForAMomentIsHimselfAgainAfterwards()
    {
        string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.key");
        ulong id = Identity.In(file).Id;
        using (new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None)) Assert.NotEqual(id, Identity.In(file).Id);
        Assert.Equal(id, Identity.In(file).Id);
        File.Delete(file);
    }

    /// <summary>What any store has to do.</summary>
    [Fact]
    public async Task AStoreKnowsWhoIsAboutAndWhoKnowsWhom()
    {
        await Contract(new MemoryStore(new FriendBook()));
    }

    /// <summary>A full disk behaves like a folder that isn't there: what couldn't be written is written when it can be.</summary>
    [Fact]
    public void OnlyFriendshipsThatBothWantAreKeptAndNoneIsLost()
    {
        string folder = Path.Combine(Path.GetTempPath(), $"friends-{Guid.NewGuid():N}"), file = Path.Combine(folder, "friends.json");
        var book = new FriendBook(file);
        for (ulong nobody = 100; nobody < 5000; nobody++) book.Befriend(7, nobody);
        book.Befriend(1, 2);
        book.Befriend(2, 1);
        book.TidyUp();
        Assert.NotNull(book.Trouble);

        Directory.CreateDirectory(folder);
        File.WriteAllText(file, """{"3":[4,5],"4":[3],"6":null}""" + "\n[8,");
        book.TidyUp();
        Assert.Null(book.Trouble);
        Assert.True(new FileInfo(file).Length < 40);

        var again = new FriendBook(file);
        Assert.Equal([2ul], again.Of(1));
        Assert.Equal([3ul], again.Of(4));
        Assert.Empty(again.Of(7));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task SoDoesOneThatIsSpreadOverManyMachines()
    {
        using var machine = Host.CreateDefaultBuilder().ConfigureLogging(static logging => logging.ClearProviders()).JoinNobody(FreePort.Tcp(), FreePort.Tcp())
            .Build();
        await machine.StartAsync(TestContext.Current.CancellationToken);
        await Contract(new ClusterStore(machine.Services.GetRequiredService<IGrainFactory>()));
        await machine.StopAsync(TestContext.Current.CancellationToken);
    }

    private static async Task Contract(IOnlineStore store)
    {
        await store.Note(new(1, "Ann", 0, "ModernBar", 1, Bar));
        await store.Note(new(2, "Bob", 1, "MainMenu", 2, Bar with { Name = "DOCIQR_2" }));
        await store.Note(new(3, "Cat", 1, "MainMenu", 3, Bar with { Players = 4 }));
        Assert.Equal([1ul], (await store.OpenRooms(10)).Select(static host => host.Id));
        Assert.Equal("Bob", (await store.Find(2))!.Name);

        string group = Room.NumberFor("The Regulars");
        Assert.Equal((15, group), (group.Length, Room.NumberFor(" the regulars ")));
        await store.Note(new(4, "Dan", 1, "MainMenu", 4, Bar with { Name = group }));
        Assert.Equal([1ul], (await store.OpenRooms(10)).Select(static host => host.Id));
        Assert.Equal([4ul], (await store.OpenRooms(10, group)).Select(static host => host.Id));
        await store.Forget(4);
        Assert.Empty(await store.OpenRooms(10, group));

        await store.Befriend(1, 2);
        Assert.Empty(await store.FriendsOf(1));
        await store.Befriend(2, 1);
        Assert.Equal([2ul], await store.FriendsOf(1));

        var heard = new List<Note>();
        var ear = await store.Listen(2, note =>
        {
            heard.Add(note);
            return Task.CompletedTask;
        });
        Assert.True(await store.Tell(2, new IAmGone(1)));
        await ear.DisposeAsync();
        Assert.False(await store.Tell(2, new IAmGone(1)));
        Assert.Equal([new IAmGone(1)], heard);
        await store.Forget(1);
        Assert.Null(await store.Find(1));
        Assert.Empty(await store.OpenRooms(10));
    }

    /// <summary>Through a real socket: a stranger sees open rooms, without an address; only friends are called over.</summary>
    [Fact]
    public async Task AServiceBringsFriendsTogetherAndKeepsStrangersAway()
    {
        var store = new MemoryStore(new FriendBook());
        byte[] key = RandomNumberGenerator.GetBytes(32);
        await using var server = new OpenService(new Reception(store, new RelayDesk(new(IPAddress.Loopback, 7771), key)));
        Identity ann = Identity.New(), bob = Identity.New(), eve = Identity.New();
        using Service hers = new(ann, server.Address), his = new(bob, server.Address), spy = new(eve, server.Address);
        var host = new Somebody(ann.Id, "Ann", 0, "ModernBar", ann.Id, Bar with { Name = $"DOCIQR_{ann.Id}" });
        hers.Say(new IAmHere(host));
        hers.Say(new Befriend(bob.Id));
        his.Say(new Befriend(ann.Id));
        Assert.True(SpinWait.SpinUntil(() => store.FriendsOf(bob.Id).Result.Count == 1 && store.Find(ann.Id).Result is not null, 5000));

        hers.Say(new Invitation(bob.Id, host));
        hers.Say(new Invitation(eve.Id, host));
        Assert.Equal("Ann", ((Invitation)Hear(his)).From.Name);
        spy.Say(new Refusal(ann.Id, eve.Id)); // nobody has invited her
        his.Say(new Refusal(ann.Id, bob.Id));
        Assert.Equal(new Refusal(ann.Id, bob.Id), Hear(hers));
        his.Say(new WayWanted(ann.Id));
        Assert.NotNull(Ticket.FromAddress(((Way)Hear(his)).Address));
        spy.Say(new WayWanted(ann.Id));
        Assert.Equal("", ((Way)Hear(spy)).Address);
        string group = Room.NumberFor("wednesday");
        var regular = Identity.New();
        using Service theirs = new(regular, server.Address);
        theirs.Say(new IAmHere(new(regular.Id, "Gus", 0, "ModernBar", regular.Id, Bar with { Name = group })));
        Assert.True(SpinWait.SpinUntil(() => store.Find(regular.Id).Result is not null, 5000));
        spy.Say(new WayWanted(regular.Id));
        Assert.Equal("", ((Way)Hear(spy)).Address);
        spy.Say(new WayWanted(regular.Id, group)); // who knows the word may come
        Assert.NotNull(Ticket.FromAddress(((Way)Hear(spy)).Address));

        his.Say(new WhoIsAbout());
        Assert.Equal("", ((IAmHere)Hear(his)).Who.Room!.Address);
    }

    /// <summary>Into a bar for friends, whose host his own friend has never met. Whoever isn't let in there himself calls nobody.</summary>
    [Fact]
    public async Task AGuestCallsHisFriendOver()
    {
        var store = new MemoryStore(new FriendBook());
        await using var server = new OpenService(new Reception(store, new RelayDesk(new(IPAddress.Loopback, 7771), RandomNumberGenerator.GetBytes(32))));
        Identity ann = Identity.New(), bob = Identity.New(), cat = Identity.New(), eve = Identity.New();
        var bar = Bar with { Name = $"DOCIQR_{ann.Id}" };
        await store.Note(new(ann.Id, "Ann", 0, "ModernBar", ann.Id, bar));
        foreach (var (one, other) in new[] { (ann, bob), (bob, cat), (eve, cat) })
        {
            await store.Befriend(one.Id, other.Id);
            await store.Befriend(other.Id, one.Id);
        }
        using Service guest = new(bob, server.Address), friend = new(cat, server.Address), stranger = new(eve, server.Address);
        friend.Say(new WayWanted(ann.Id));
        Assert.Equal("", ((Way)Hear(friend)).Address);
        stranger.Say(new Invitation(cat.Id, new(eve.Id, "Eve", 0, "ModernBar", ann.Id, bar)));
        stranger.Say(new WayWanted(ann.Id));
        Assert.Equal("", ((Way)Hear(stranger)).Address); // by now her invitation has been read

        guest.Say(new Invitation(cat.Id, new(bob.Id, "Bob", 0, "ModernBar", ann.Id, bar)));
        Assert.Equal("Bob", ((Invitation)Hear(friend)).From.Name);
        friend.Say(new WhoIsAbout());
        Assert.Equal("Ann", ((IAmHere)Hear(friend)).Who.Name);
        friend.Say(new WayWanted(ann.Id));
        Assert.NotNull(Ticket.FromAddress(((Way)Hear(friend)).Address));
    }

    [Fact]
    public async Task WhoeverCantProveWhoHeIsHearsNothing()
    {
        await using var server = new OpenService(new Reception(new MemoryStore(new FriendBook()), null));
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(server.Address, TestContext.Current.CancellationToken);
        var line = new NoteLine(socket);
        Assert.IsType<Riddle>(await line.Hear(TimeSpan.FromSeconds(5)));
        var me = Identity.New();
        await line.Say(new Proof(me.PublicKey, me.Sign("something else"u8.ToArray())));
        Assert.Null(await line.Hear(TimeSpan.FromSeconds(5)));
    }

    [Fact]
    public async Task NobodyTakesThePlaceOfOthersNotEvenThroughAWebServer()
    {
        await using var server = new OpenService(new Reception(new MemoryStore(new FriendBook()), null));
        var callers = new List<ClientWebSocket>();
        for (int i = 0; i < 64; i++) Assert.True(await IsHeard("203.0.113.5"));
        Assert.False(await IsHeard("198.51.100.1, 203.0.113.5")); // he can write what he likes before the web server's own word
        Assert.True(await IsHeard("203.0.113.6"));
        foreach (var caller in callers) caller.Dispose();

        async Task<bool> IsHeard(string from)
        {
            var socket = new ClientWebSocket();
            callers.Add(socket);
            socket.Options.SetRequestHeader("X-Forwarded-For", from);
            await socket.ConnectAsync(server.Address, TestContext.Current.CancellationToken);
            return await new NoteLine(socket).Hear(TimeSpan.FromSeconds(5)) is Riddle;
        }
    }

    private static Note Hear(IMeetingPoint point)
    {
        Note? note = null;
        Assert.True(SpinWait.SpinUntil(() => point.Next(out note), 5000));
        return note!;
    }

    /// <summary>The service as it runs.</summary>
    private sealed class OpenService : IAsyncDisposable
    {
        private readonly WebApplication web;

        public OpenService(Reception reception)
        {
            int port = FreePort.Tcp();
            Address = new($"ws://localhost:{port}/");
            var builder = WebApplication.CreateSlimBuilder();
            builder.Logging.ClearProviders();
            var door = new Door(IPAddress.Loopback);
            door.Open(builder, port);
            web = builder.Build();
            door.Lead(web, reception);
            web.Start();
        }

        public Uri Address { get; }

        public ValueTask DisposeAsync() => web.DisposeAsync();
    }
}
