namespace LastOrders.Tests;

public sealed class PaceTests
{
    /// <summary>Half an hour on computers of different speed, with a screen that shows sixty pictures a second.</summary>
    /// <param name="high">Milliseconds for a picture of full size.</param>
    /// <param name="low">The same at low quality.</param>
    [Theory]
    [InlineData(8, 4, Quality.High, 1)]
    [InlineData(25, 10, Quality.High, 0.75f)]
    [InlineData(60, 12, Quality.Low, 1)]
    [InlineData(900, 70, Quality.Low, 0.625f)]
    [InlineData(2000, 400, Quality.Low, 0.5f)]
    public void APictureGetsAsManyPixelsAsTheComputerCanDraw(float high, float low, Quality quality, float scale)
    {
        var pace = new Pace(Quality.High);
        int changes = 0;
        for (float now = 0; now < 1800;)
        {
            var before = (pace.Quality, pace.Scale);
            float needed = (pace.Quality == Quality.High ? high : low) * pace.Scale * pace.Scale / 1000;
            float taken = needed > 0.05f ? needed : MathF.Ceiling(needed * 60) / 60;
            pace.Tell(taken, pace.Quality);
            now += taken;
            if (before != (pace.Quality, pace.Scale)) changes++;
        }
        Assert.Equal((quality, scale), (pace.Quality, pace.Scale));
        Assert.InRange(changes, 0, 20); // nobody likes a picture that keeps changing
    }

    /// <summary>Two hours on a good computer; every other minute somebody walks into another place.</summary>
    [Fact]
    public void HitchesDontSpoilThePicture()
    {
        var pace = new Pace(Quality.High);
        for (int picture = 1; picture < 2 * 3600 * 60; picture++)
        {
            pace.Tell(picture % (120 * 60) == 0 ? 1.2f : 1 / 60f, pace.Quality);
            Assert.Equal((Quality.High, 1), (pace.Quality, pace.Scale));
        }
    }
}
