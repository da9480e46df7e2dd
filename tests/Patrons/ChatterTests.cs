namespace LastOrders.Tests;

/// <summary>Small talk at the bar.</summary>
public sealed class ChatterTests
{
    [Fact]
    public void NobodyTellsAJokeTwiceWithinMinutesNotEvenInAnotherNight()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        Dictionary<string, float> heard = [];
        for (int visit = 0; visit < 3; visit++)
        {
            string last = "";
            for (int i = 0; i < 80; i++)
            {
                night.Run(1);
                var talking = GameManager.instance!.currentAliveEnemies.Find(static one =>
                    one.emotionSystem.OrNull()?.expression is { lip.Line: { } line } says && says.Lines(DialogType.Casual).Contains(line));
                if (talking?.emotionSystem!.expression.lip!.Line!.Text is not { } words || words == last) continue;
                Assert.False(heard.TryGetValue(words, out float at) && Time.RealNow < at + 240, $"once more: {words}");
                (heard[words], last) = (Time.RealNow, words);
            }
            SceneLoader.LoadScene(GameScene.ModernBar, 0);
            night.Run(8);
        }
        Assert.InRange(heard.Count, 15, 60);
    }
}
