namespace LastOrders;

/// <summary>The score belongs to all: guests report to the host, and he tells everybody how it stands.</summary>
public sealed partial class GameManager
{
    private (int Hits, int KOs, int Beaten) toldScore;

    private IEnumerator<Wait> ShareScore()
    {
        while (Conduit.IsHost)
        {
            if (GameState != GameState.GameEnd) TellScore(); // what is struck later stands on nobody's board
            yield return Wait.RealSeconds(Tally.Late / 2);
        }
    }

    private void TellScore(bool again = false)
    {
        var score = (ScoreManager.GameHits, ScoreManager.GameKOs, defeatedEnemies);
        if (!Conduit.IsHost || score == toldScore && !again) return;
        toldScore = score;
        sendUpdateScore(Time.RealNow - ScoreManager.StartGameTime, score.GameHits, score.GameKOs, defeatedEnemies);
    }

    public void sendUpdateScore(float t, int h, int k, int r) => UpdateScoreEvent.Post(GlobalTargets.AllClients, t, h, k, r);

    public override void OnEvent(UpdateScoreEvent received)
    {
        if (!Conduit.IsGuest) return;
        defeatedEnemies = received.round; // whoever comes late hasn't seen them all fall
        _scoreManager.OrNull()?.updateScore(received.time, received.hits, received.kos, received.round);
        KnockOut.LieDownAgain();
    }

    public void sendAddHitScore() => AddHitScore.Post(GlobalTargets.OnlyServer);

    public override void OnEvent(AddHitScore received)
    {
        if (Conduit.IsHost && Get<BodyDeeds>()!.Count(received.Sender)) _scoreManager.OrNull()?.AddHit();
    }

    public void sendDiscoveryFound(int id, PlayerBip? whose)
    {
        if (whose.OrNull() != playerBip && (whose.Exists() || Conduit.IsHost)) FriendsDiscovery.Post(id, EntityOf(whose));
        DiscoveryFoundEvent.Post(id); // after the other one it is no news
    }

    /// <summary>The sender's own, or he would have said whose.</summary>
    public override void OnEvent(DiscoveryFoundEvent received) =>
        DiscoveryManager.DiscoveryFound((DiscoveryID)received.discoveryID, true, Teller(received));

    /// <summary>The host also sees what his guests' things do, and whom they fell.</summary>
    public override void OnEvent(FriendsDiscovery received) =>
        DiscoveryManager.DiscoveryFound((DiscoveryID)received.discoveryID, true, On<PlayerBip>(received.player));

    /// <summary>For whoever has come late.</summary>
    public void SendDiscoveries()
    {
        if (Conduit.IsHost) UpdateDiscoveryFound.Post(GlobalTargets.AllClients,
            string.Join(',', DiscoveryManager.DiscoveredAchievements.Select(static found => (int)found.ID)));
    }

    public override void OnEvent(UpdateDiscoveryFound received)
    {
        if (Conduit.IsGuest) _scoreManager.OrNull()?.updateDiscoveryFound(received.discovery ?? "");
    }

    public void SendScoreboardDownEvent() => OnFinalScoreboardDown.Post();

    public override void OnEvent(OnFinalScoreboardDown received)
    {
        if (received.IsFromHost) _scoreManager.OrNull()?.OnAllBarsClosed();
    }
}
