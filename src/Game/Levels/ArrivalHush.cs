namespace LastOrders;

/// <summary>When the first stranger walks in the music stops, and everybody looks. Then it goes on as if nothing had been.</summary>
public sealed class ArrivalHush : Component
{
    public JukeboxPlayerBase? radio;
    public float seconds = 2.4f;

    private bool isOver;

    protected override void OnStart() => GameManager.instance!.onGameChangeState += Hush;

    private void Hush(GameState state)
    {
        if (isOver || state != GameState.Fighting || !this.Exists() || GameManager.instance.OrNull() is not { playerBip: { } stranger } night) return;
        isOver = true;
        radio.OrNull()?.radioMusicSource.OrNull()?.Hold();
        foreach (var patron in night.currentSceneEnemies) if (patron.Exists()) patron.company.Stare(stranger.headPoint.OrNull()?.Object);
        After(seconds, () => radio.OrNull()?.radioMusicSource.OrNull()?.Resume());
    }
}
