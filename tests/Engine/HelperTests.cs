namespace LastOrders.Tests;

public sealed class HelperTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(-1, 5, 4)]
    [InlineData(-5, 5, 0)]
    [InlineData(7, 5, 2)]
    [InlineData(5, 5, 0)]
    public void ARemainderIsNeverBelowZero(int k, int n, int rest) => Assert.Equal(rest, Helpers.mod(k, n));

    [Theory]
    [InlineData(-3, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 4)]
    [InlineData(1000, 1024)]
    [InlineData(1024, 1024)]
    public void ThereIsRoomInTheNextPowerOfTwo(int value, int power) => Assert.Equal(power, Helpers.ClosestPowerOfTwo(value));

    /// <summary>As every telephone has them.</summary>
    [Theory]
    [InlineData(0, 0xD5)]
    [InlineData(0.5f, 0xBA)]
    [InlineData(2, 0xAA)]
    [InlineData(-2, 0x2A)]
    public void ASampleFitsIntoAByte(float sample, byte packed)
    {
        Assert.Equal(packed, Helpers.ALawEncode(sample));
        for (int any = 0; any <= byte.MaxValue; any++) Assert.Equal(any, Helpers.ALawEncode(Helpers.ALawDecode((byte)any)));
    }

    [Fact]
    public void ARingHandsOutItsPlacesAndKnowsTheLastOnes()
    {
        var ring = new CircleBuffer<int>(7, 8, 9);
        Assert.Equal([7, 8, 9, 7], Enumerable.Range(0, 4).Select(_ => ring.GetNext()));
        ring.GetNext() = 5;
        Assert.Equal((5, 7, 9, 5), (ring[0], ring[1], ring[2], ring[3]));
    }

    [Fact]
    public void APoolMakesOnlyWhatIsMissing()
    {
        var pool = new ArrayPool<int>(3);
        var (first, second) = (pool.Get(), pool.Get());
        pool.Return(first);
        pool.Return(null);
        pool.Return(second);
        Assert.Same(first, pool.Get());
        Assert.Same(second, pool.Get());
        Assert.Equal(3, pool.Get().Length);
    }

    /// <summary>And stays a component of its own.</summary>
    [Fact]
    public void ACopyKnowsWhatItsModelKnows()
    {
        var model = new Tuned { given = 2.5f, own = "low" };
        _ = new SceneObject("radio", model);
        var copy = new Tuned();
        _ = new SceneObject("other", copy);
        Assert.Same(copy, copy.GetCopyOf(model));
        Assert.Equal((2.5f, "low", "other"), (copy.given, copy.own, copy.Object.Name));
        Assert.NotEqual(model.Id, copy.Id);
        Assert.Null(new Tunable().GetCopyOf(model));
    }

    private class Tunable : Component { public float given; }
    private sealed class Tuned : Tunable { public string own = ""; }
}
