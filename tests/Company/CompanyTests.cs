using LastOrders.Rehearsals;

namespace LastOrders.Tests;

public sealed class CompanyTests
{
    [Fact]
    public void AFallenFriendIsPulledToHisFeet()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        guest.Do(static () => GameManager.instance!.playerBip!.DealLethalDamage());
        table.Run(3);
        Assert.True(host.Ask(static () => Friend.isFallDown));

        host.Do(static () => Peer.StandBefore(Chest, away: 2.2f));
        table.Run(1);
        host.Do(static () => Peer.LookAt(Chest));
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        for (int i = 0; i < 12; i++)
        {
            table.Run(0.5);
            Console.WriteLine(host.Ask(static () => $"holds {GameManager.instance!.playerBip!.leftTEntityGrabber!.GetCurrentGrabbableEntity()} {GameManager.instance!.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()} chest {Chest} down {Friend.isFallDown}") + " | " +
             guest.Ask(static () => { var b = GameManager.instance!.playerBip!; return $"down {b.isFallDown} dragged {b.isDragging} leans {b.controller!.fallDownAngle:0} head at {b.getPlayerHeadPosition().Y:0.0} hips {b.GetRootPosition()} up {b.IsStandingUp()}"; }));
        }
        Assert.False(guest.Ask(static () => GameManager.instance!.playerBip!.isFallDown));
        Assert.False(host.Ask(static () => Friend.isFallDown));
        Assert.Empty(host.Ask(static () => Peer.Complaints));
        Assert.Empty(guest.Ask(static () => Peer.Complaints));
    }

    private static PlayerBip Friend => GameManager.instance!.players.First(static p => p.isNetworked);
    private static Vector3 Chest => Friend.getBodyByName("torso")!.Object.ToWorld(new Vector3(0, 0.9f, 0));
}
