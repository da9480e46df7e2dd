namespace LastOrders.Tests;

public sealed class SegmentTests
{
    /// <summary>They cross, pass each other, run side by side, are only points.</summary>
    [Theory]
    [InlineData("-1 0 0", "1 0 0", "0 1 -1", "0 1 1", 1)]
    [InlineData("0 0 0", "1 0 0", "3 1 0", "3 2 0", 2.236f)]
    [InlineData("0 0 0", "4 0 0", "1 2 0", "2 2 0", 2)]
    [InlineData("0 0 0", "1 0 0", "-3 0 0", "-2 0 0", 2)]
    [InlineData("1 1 1", "1 1 1", "1 1 4", "1 1 4", 3)]
    [InlineData("0 0 0", "1 0 0", "0.9 5 0", "1.4 0.3 0", 0.504f)]
    public void TheShortestWayBetweenTwo(string a, string b, string c, string d, float expected)
    {
        Segment one = new(At(a), At(b)), two = new(At(c), At(d));
        Assert.Equal(expected, one.getShortestSegmentTo(two).Length, 0.01f);
        Assert.Equal(expected, two.getShortestSegmentTo(one).Length, 0.01f);
    }

    private static Vector3 At(string text) =>
        new([.. text.Split(' ').Select(static word => float.Parse(word, System.Globalization.CultureInfo.InvariantCulture))]);
}
