using LastOrders.Rehearsals;

namespace LastOrders.Tests;

public sealed class CompanyTests
{
    [Fact]
    public void TwoMeet()
    {
        using var table = Table.Of(2);
        table.Run(3);
        Assert.Equal(2, table[0].Ask(static () => GameManager.instance!.players.Count));
        Assert.Equal(2, table[1].Ask(static () => GameManager.instance!.players.Count));
        Assert.Empty(table[1].Ask(static () => Peer.Complaints));
    }
}
