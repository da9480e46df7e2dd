namespace LastOrders.Tests;

public class GeometryTests
{
    [Theory]
    [InlineData("0 0 0  4 0 0", "1 2 0  1 2 9", "1 0 0  1 2 0")]    // across
    [InlineData("0 0 0  4 0 0", "6 1 0  9 1 0", "4 0 0  6 1 0")]    // past the end
    [InlineData("0 0 0  4 0 0", "0 1 0  2 1 0", "1 0 0  1 1 0")]    // side by side: in the middle of what they share
    [InlineData("3 0 0  3 0 0", "0 1 0  8 1 0", "3 0 0  3 1 0")]    // a point
    [InlineData("0 0 0  8 0 0", "5 1 0  5 1 0", "5 0 0  5 1 0")]
    public void TheShortestWayBetweenTwoLines(string one, string other, string expected)
    {
        var (way, wish) = (Line(one).getShortestSegmentTo(Line(other)), Line(expected));
        Assert.True(Vector3.Distance(way.a, wish.a) + Vector3.Distance(way.b, wish.b) < 1e-4f, $"{way}");
    }

    private static Segment Line(string text)
    {
        var n = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(float.Parse).ToArray();
        return new(new(n[0], n[1], n[2]), new(n[3], n[4], n[5]));
    }
}
