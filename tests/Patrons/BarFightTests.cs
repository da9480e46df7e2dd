namespace LastOrders.Tests.Patrons;

public sealed class BarFightTests
{
    /// <summary>More of them: <c>dotnet run --project bench -c Release -- fights 1000</c>.</summary>
    [Fact]
    public void TwentyFightsOfRandomPlayersComeToAnEnd()
    {
        int won = 0;
        for (int seed = 0; seed < 20; seed++)
        {
            using var fight = new BarFight(seed);
            fight.Play();
            Assert.True(fight.Fault is null, $"Fight {seed}: {fight.Fault}");
            if (fight.Won) won++;
        }
        Assert.InRange(won, 5, 19); // it can be won, and lost
    }
}
