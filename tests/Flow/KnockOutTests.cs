namespace LastOrders.Tests;

/// <summary>The player falls; how the night goes on is decided by who is still standing a few seconds later.</summary>
public sealed class KnockOutTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);
    private readonly Loser player = new() { Enabled = false };
    private readonly List<GameState> states = [];

    public KnockOutTests()
    {
        Scenes.Add(new SceneObject("player", player));
        night.Manager.players = [player];
        night.Manager.playerBip = player;
        night.Manager.StartCombat();
        night.Manager.onGameChangeState += states.Add;
    }

    public void Dispose() => night.Dispose();

    [Fact]
    public void NobodyStandingIsANightLostOnce()
    {
        player.isFallDown = true;
        for (int report = 0; report < 3; report++) night.Manager.KnockOut.OnPlayerKnockOut(player);
        night.Run(0.5);
        Assert.Equal(0, Time.Scale);
        night.Run(15);
        Assert.Equal([GameState.PlayerKO, GameState.GameEnd], states);
        Assert.Equal((1, 1f), (GameGlobeData.loseGameCount, Time.Scale));
        Assert.True(GameGlobeData.enableMovement);
    }

    [Fact]
    public void WhoeverGetsUpInTimeFightsOn()
    {
        player.isFallDown = true;
        night.Manager.KnockOut.OnPlayerKnockOut(player);
        night.RunUntil(() => night.State == GameState.PlayerKO, within: 10);
        player.isFallDown = false;
        night.Manager.KnockOut.ResumeFighting();
        night.Run(15);
        Assert.Equal([GameState.PlayerKO, GameState.WaitingFight, GameState.Fighting], states);

        player.isFallDown = true; // and once more, with nobody to help him
        night.Manager.KnockOut.OnPlayerKnockOut(player);
        night.Run(15);
        Assert.Equal([GameState.PlayerKO, GameState.GameEnd], states[3..]);
    }

    [Fact]
    public void ANightThatIsWonStaysWon()
    {
        player.isFallDown = true;
        night.Manager.KnockOut.OnPlayerKnockOut(player);
        night.Manager.CallVictory();
        night.Run(15);
        night.Manager.KnockOut.ResumeFighting();
        night.Run(3);
        Assert.Equal([GameState.GameEnd], states);
    }

    private sealed class Loser : PlayerBip
    {
        public override void setLife(float num, bool add) { }
        public override void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState) { }
    }
}
