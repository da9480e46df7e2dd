namespace LastOrders.Tests;

public sealed class LampTests
{
    /// <summary>What is lit in the open air is the sum of all lamps, each as bright as it is now; and nothing is left of those that went out.</summary>
    [Fact]
    public void LampsAddUpAndGoOut()
    {
        const int Figures = 5 * 18; // no whole number of steps
        Probes Lit(Func<int, float> light) => new(5, 1, 1, default, Vector3.One, [.. Enumerable.Range(0, Figures).Select(i => (Half)light(i))]);
        var always = Lit(static i => i * 0.01f);
        LampGroup[] groups =
            [new("neon", Vector3.One) { Probes = Lit(static i => 3 - i * 0.02f), Level = 0.4f }, new("fire", Vector3.One) { Probes = Lit(static _ => 1e-6f) }];

        var sum = always.With(groups, null);
        for (int i = 0; i < Figures; i++) Assert.Equal(i * 0.01f + 0.4f * (3 - i * 0.02f), (float)sum.Colours[i], 0.003f);

        groups[0].Level = 0;
        var dark = always.With(groups, sum);
        Assert.Same(sum.Colours, dark.Colours);
        for (int i = 0; i < Figures; i++) Assert.Equal(i * 0.01f, (float)dark.Colours[i], 0.001f);
    }

    /// <summary>Paint on a wall was black wherever the nearest probe stood inside that.</summary>
    [Theory]
    [InlineData(1.1f)]
    [InlineData(1.5f)]
    [InlineData(1.9f)]
    public void AWallIsLitByTheAirBeforeIt(float wall)
    {
        float[] air = [0, 0, 1, 1, 1, 1];
        var probes = new Probes(6, 1, 1, default, Vector3.One, [.. Enumerable.Range(0, 6 * 18).Select(i => (Half)air[i / 3 % 6])]);
        Assert.Equal(Vector3.One, probes.On(new(wall, 0, 0), Vector3.UnitX));
    }
}
