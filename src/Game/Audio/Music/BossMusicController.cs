namespace LastOrders;

/// <summary>Beside a radio: it falls silent when somebody big is announced, and has a song for his fight.</summary>
public sealed class BossMusicController : Component
{
    private const int BossStation = 1;

    protected override void OnStart()
    {
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Add(FallSilent);
        boss.onBossFightStart.Add(PlayBossSong);
    }

    protected override void OnDestroyed()
    {
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Remove(FallSilent);
        boss.onBossFightStart.Remove(PlayBossSong);
    }

    private void FallSilent()
    {
        Get<JukeboxPlayer>()?.StopRadio();
        Get<BoomboxPlayer>()?.StopRadio();
    }

    private void PlayBossSong()
    {
        if (Get<BoomboxPlayer>() is not { } boombox) return;
        if (boombox.radioMusicSource.Exists()) boombox.radioMusicSource.Volume = 1;
        boombox.PlayRadioStation(BossStation);
    }
}
