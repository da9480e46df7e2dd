using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using LastOrders.Online;
using LiteNetLib;

namespace LastOrders.Tests;

/// <summary>Real lines between two players: sealed, straight or by way of a relay.</summary>
public sealed class RoadTests
{
    private readonly Identity host = Identity.New(), guest = Identity.New();

    [Fact]
    public void BothKnowWhoIsAtTheOtherEndAndThatHeHasLeft()
    {
        using var own = UdpLine.Host(host, FreePort.Udp());
        using var his = UdpLine.Join(guest, $"127.0.0.1:{own.Port}", host.Id);
        var (there, here) = (Meet(own, his), 0);
        Assert.Equal((guest.Id, host.Id), (own.WhoIs(there), his.WhoIs(here)));

        byte[] largest = RandomNumberGenerator.GetBytes(own.Largest);
        own.Send(there, largest);
        own.Flush();
        Assert.Equal(largest, Wait(his, LineEvent.Packet).Packet);
        his.Dispose();
        Assert.Equal(there, Wait(own, LineEvent.Left).Peer); // long before silence alone would tell
    }

    [Fact]
    public void WhoeverClaimsToBeAFriendsHostIsNotBelieved()
    {
        using var impostor = UdpLine.Host(Identity.New(), FreePort.Udp());
        using var his = UdpLine.Join(guest, $"127.0.0.1:{impostor.Port}", host.Id);
        Assert.Equal(LineEvent.Unreachable, Wait(his, LineEvent.Unreachable, seconds: 30).What);
    }

    /// <summary>Somebody between them signs the guest's call as his own: the host would take the guest for him.</summary>
    [Fact]
    public void NobodyPassesAnothersCallOnAsHisOwn()
    {
        using var own = UdpLine.Host(host, FreePort.Udp());
        using UdpClient before = new(0), behind = new(0);
        using var his = UdpLine.Join(guest, $"127.0.0.1:{((IPEndPoint)before.Client.LocalEndPoint!).Port}", host.Id);
        using var thief = Identity.New();
        IPEndPoint? caller = null, door = new(IPAddress.Loopback, own.Port);
        int answers = 0;
        Assert.False(SpinWait.SpinUntil(() =>
        {
            while (before.Available > 0)
            {
                byte[] said = before.Receive(ref caller);
                byte[] point = said[1..66];
                if (said[0] == 0xC1) said = [0xC1, .. point, .. thief.PublicKey, .. thief.Sign("guest"u8.ToArray(), point)];
                behind.Send(said, door);
            }
            for (; behind.Available > 0; answers++) before.Send(behind.Receive(ref door), caller);
            return own.Next(out var news) && news.What == LineEvent.Joined;
        }, 2000));
        Assert.True(answers > 0);
    }

    /// <summary>Whoever has mistyped it shall not look at a loading screen for long.</summary>
    [Theory]
    [InlineData("127.0.0.1:9")]
    [InlineData("nobody.invalid")]
    public void WhereNobodyLivesOneLearnsItSoon(string address)
    {
        using var his = UdpLine.Join(guest, address);
        Assert.Equal(LineEvent.Unreachable, Wait(his, LineEvent.Unreachable, seconds: 8).What);
    }

    [Theory]
    [InlineData("127.0.0.1:7830127.0.0.1:7830", false)]
    [InlineData("192.168.0.5:99999", false)]
    [InlineData("192.168.0.5", true)]
    [InlineData("bar.example.org:7777", true)]
    [InlineData("fe80::1", true)]
    [InlineData("[fe80::1]:7777", true)]
    public void WhatCanBeAnAddress(string text, bool can) => Assert.Equal(can, UdpLine.IsAddress(text));

    /// <summary>Without seals, one forged packet with a guest's address would throw him out.</summary>
    [Fact]
    public void NobodyElseCanSpeakOrEndIt()
    {
        int port = FreePort.Udp();
        using var own = UdpLine.Host(host, port);
        using var his = UdpLine.Join(guest, $"127.0.0.1:{port}");
        int there = Meet(own, his);
        using var liar = new UdpClient(0);
        var chance = new Random(3);
        for (int i = 0; i < 20_000; i++)
        {
            byte[] lie = new byte[chance.Next(1, 300)];
            chance.NextBytes(lie);
            lie[0] = (byte)(i % 4 == 0 ? 0xC1 + i / 4 % 3 : i % 20); // also what the library itself says
            liar.Send(lie, lie.Length, new IPEndPoint(IPAddress.Loopback, i % 2 == 0 ? port : his.Port));
        }
        his.Send(0, [1, 2, 3]);
        his.Flush();
        var news = Wait(own, LineEvent.Packet);
        Assert.Equal((there, 3), (news.Peer, news.Packet.Length));
        Assert.False(his.Next(out _));
    }

    [Fact]
    public void AStrangerWhoOpensLinesAndSaysNothingShutsNoBar()
    {
        using var own = UdpLine.Host(host, FreePort.Udp());
        for (int i = 0; i < 80; i++) OpenAndSayNothing(new(IPAddress.Loopback, own.Port));
        using var his = UdpLine.Join(guest, $"127.0.0.1:{own.Port}", host.Id);
        Meet(own, his);
    }

    /// <summary>And whoever is in stays there.</summary>
    [Fact]
    public void AHundredWhomAFullBarTurnsAwayLeaveTheDoorFree()
    {
        using var own = UdpLine.Host(host, FreePort.Udp());
        string door = $"127.0.0.1:{own.Port}";
        List<UdpLine> inside = [];
        while (inside.Count < Session.Most - 1)
        {
            inside.Add(UdpLine.Join(Identity.New(), door));
            Meet(own, inside[^1]);
        }
        for (int i = 0; i < 100; i++)
        {
            using var late = UdpLine.Join(guest, door);
            Wait(late, LineEvent.Refused, also: own);
        }
        inside[0].Send(0, [7]);
        inside[0].Flush();
        Assert.Equal(7, Wait(own, LineEvent.Packet).Packet[0]);
        inside[0].Dispose();
        Wait(own, LineEvent.Left);
        using var his = UdpLine.Join(guest, door);
        Meet(own, his);
        inside.ForEach(static friend => friend.Dispose());
    }

    /// <summary>Games of different age don't let each other in, and trying again wouldn't help.</summary>
    [Fact]
    public void WhoeverCallsAnOlderGameLearnsThatItIsAnotherOne()
    {
        var door = new EventBasedNetListener();
        door.ConnectionRequestEvent += static asked => asked.AcceptIfKey("last orders 1");
        var roads = new SealedRoads(host, isHost: true);
        var older = roads.Carrier = new NetManager(door, roads) { UnsyncedEvents = true };
        older.Start();
        using var his = UdpLine.Join(guest, $"127.0.0.1:{older.LocalPort}");
        Assert.Equal(LineEvent.Misunderstood, Wait(his, LineEvent.Misunderstood).What);
        older.Stop();
    }

    /// <summary>An older game, and one that says what is no text at all.</summary>
    [Theory]
    [InlineData(new byte[] { 4, 0, (byte)'o', (byte)'l', (byte)'d' })]
    [InlineData(new byte[] { 4, 0, 0xFF, 0xFE, 0x80 })]
    public void WhoeverNamesAnotherGameIsTurnedAwayAndTheNextOneComesIn(byte[] named)
    {
        using var own = UdpLine.Host(host, FreePort.Udp());
        var ear = new EventBasedNetListener();
        DisconnectReason? why = null;
        ear.PeerDisconnectedEvent += (_, told) => why = told.Reason;
        var roads = new SealedRoads(Identity.New(), isHost: false);
        var stranger = roads.Carrier = new NetManager(ear, roads) { UnsyncedEvents = true };
        stranger.Start();
        stranger.Connect(new IPEndPoint(IPAddress.Loopback, own.Port), named);
        Assert.True(SpinWait.SpinUntil(() => own.Next(out _) || why is not null, 5000));
        Assert.Equal(DisconnectReason.ConnectionRejected, why);
        stranger.Stop();
        using var his = UdpLine.Join(guest, $"127.0.0.1:{own.Port}");
        Meet(own, his);
    }

    /// <summary>They come under many addresses, and nobody follows them up. Two friends who live together call meanwhile.</summary>
    [Fact]
    public void ForgedCallsKeepNobodyOut()
    {
        if (OperatingSystem.IsMacOS()) return; // it has only one address of its own
        using var own = UdpLine.Host(host, FreePort.Udp());
        var door = new IPEndPoint(IPAddress.Loopback, own.Port);
        for (int i = 0; i < 80; i++) Forge(i);
        UdpLine[] friends = [.. new[] { guest, Identity.New() }.Select(friend => UdpLine.Join(friend, $"{door}"))];
        var inside = new HashSet<UdpLine>();
        for (int i = 80; inside.Count < friends.Length; i++)
        {
            Assert.True(i < 1000);
            Forge(i);
            Thread.Sleep(5);
            own.Next(out _);
            foreach (var friend in friends)
                if (friend.Next(out var news) && news.What == LineEvent.Joined) inside.Add(friend);
        }
        foreach (var friend in friends) friend.Dispose();

        void Forge(int i)
        {
            using var stranger = Stranger(i % 250 + 1);
            stranger.Send(Written(new SealedRoads(Identity.New(), isHost: false), Request, door), door);
        }
    }

    /// <summary>From another address, but on this machine.</summary>
    private static UdpClient Stranger(int number) => new(new IPEndPoint(new IPAddress([127, 0, 1, (byte)number]), 0));

    /// <summary>Nobody takes all its seats. It may die and come back, or another take its place: nobody is thrown out.</summary>
    [Fact]
    public void ThroughARelayWhichMayBeReplaced()
    {
        byte[] key = RandomNumberGenerator.GetBytes(32);
        var relay = new Relay(key, 0);
        int port = relay.Port;
        var desk = new RelayDesk(new(IPAddress.Loopback, port), key);
        using var own = UdpLine.Host(host, FreePort.Udp());
        var seat = Ticket.FromAddress(desk.TicketFor(host.Id, 0))!.Value;
        own.SitAt(seat.Relay, seat.Ticket);
        own.Next(out _);
        if (!OperatingSystem.IsMacOS())
        {
            using var stranger = Stranger(1);
            for (ushort i = 100; i < 130; i++) stranger.Send(Ticket.FromAddress(desk.TicketFor(host.Id, i))!.Value.Ticket.Written(), seat.Relay);
        }
        using var his = UdpLine.Join(guest, desk.TicketFor(host.Id, 7), host.Id);
        int there = Meet(own, his);
        Assert.True(relay.Passed > 2);

        relay.Dispose();
        Thread.Sleep(1000);
        using var other = new Relay(key, port);
        own.Send(there, [9]);
        for (int i = 0; i < 80; i++)
        {
            own.Send(there, [9]);
            own.Flush();
            Thread.Sleep(100);
            own.Next(out _);
            if (his.Next(out var news)) { Assert.Equal((LineEvent.Packet, 9), (news.What, news.Packet[0])); return; }
        }
        Assert.Fail("Nothing came through the second relay.");
    }

    [Theory]
    [InlineData(0, 0, 0, true)]
    [InlineData(1, 0, 0, false)]
    [InlineData(0, 1, 0, false)]
    [InlineData(0, 0, 100_000, false)]
    public void ATicketIsGoodForOneSeatAndForAWhile(ulong otherRoom, ushort otherSeat, uint later, bool isGood)
    {
        byte[] key = [1, 2, 3];
        var ticket = Ticket.Issue(key, 5, 1, 1000);
        var changed = ticket with { Room = ticket.Room + otherRoom, Seat = (ushort)(ticket.Seat + otherSeat) };
        Assert.Equal(isGood, changed.IsGood(key, 999 + later));
        Assert.Equal(ticket.Written(), Ticket.Read(ticket.Written())!.Value.Written());
    }

    private static int Meet(UdpLine own, UdpLine his)
    {
        int there = -1;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Thread.Sleep(5);
            if (own.Next(out var news) && news.What == LineEvent.Joined) there = news.Peer;
            return his.Next(out var answer) && answer.What == LineEvent.Joined;
        }, 10_000));
        if (there < 0) there = Wait(own, LineEvent.Joined).Peer;
        return there;
    }

    private const byte Request = 6, Nothing = 1; // the library's own words

    /// <summary>As a guest's line opens, but it never asks to be let in.</summary>
    private static void OpenAndSayNothing(IPEndPoint door)
    {
        using var socket = new UdpClient(0) { Client = { ReceiveTimeout = 50 } };
        var roads = new SealedRoads(Identity.New(), isHost: false);
        for (byte[]? answer = null; answer is null;)
        {
            socket.Send(Written(roads, Request, door), door);
            try { answer = socket.Receive(ref door); }
            catch (SocketException) { continue; } // he answers only so many in a second
            int length = answer.Length;
            roads.ProcessInboundPacket(ref door, ref answer, ref length);
        }
        socket.Send(Written(roads, Nothing, door), door);
    }

    private static byte[] Written(SealedRoads roads, byte word, IPEndPoint end)
    {
        var (data, offset, length) = (new byte[64], 0, 1);
        data[0] = word;
        roads.ProcessOutBoundPacket(ref end, ref data, ref offset, ref length);
        return data[offset..(offset + length)];
    }

    /// <param name="also">Lives meanwhile.</param>
    private static LineNews Wait(UdpLine line, LineEvent what, double seconds = 5, UdpLine? also = null)
    {
        LineNews news = default;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Thread.Sleep(5);
            also?.Next(out _);
            return line.Next(out news) && news.What == what;
        }, TimeSpan.FromSeconds(seconds)));
        return news;
    }
}
