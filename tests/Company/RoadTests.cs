using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using LastOrders.Online;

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

    /// <summary>The relay may die and come back, or another take its place: nobody is thrown out.</summary>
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

    private static LineNews Wait(UdpLine line, LineEvent what, double seconds = 5)
    {
        LineNews news = default;
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Thread.Sleep(5);
            return line.Next(out news) && news.What == what;
        }, TimeSpan.FromSeconds(seconds)));
        return news;
    }
}
