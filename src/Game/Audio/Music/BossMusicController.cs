namespace LastOrders;

/// <summary>
/// Beside the radio of a place: it falls silent when somebody big is announced, and plays one song for his fight, until he is beaten.
/// </summary>
public sealed class BossMusicController : Component
{
    private const int BossStation = 1;

    private JukeboxPlayer? radio;
    private (int Station, float Volume) before;
    private bool isBossNear;

    protected override void OnStart()
    {
        radio = Get<JukeboxPlayer>();
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Add(FallSilent);
        boss.onBossFightStart.Add(PlayBossSong);
        boss.onBossDefeat.Add(PlayOn);
    }

    protected override void OnDestroyed()
    {
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Remove(FallSilent);
        boss.onBossFightStart.Remove(PlayBossSong);
        boss.onBossDefeat.Remove(PlayOn);
    }

    private void FallSilent()
    {
        if (radio is null || isBossNear) return;
        (before, isBossNear) = ((radio.CurrentStation, radio.Volume), true);
        radio.StaysOn = true; // nobody draws a song meanwhile
        radio.StopRadio();
    }

    private void PlayBossSong()
    {
        if (radio is null) return;
        FallSilent();
        radio.ChangeVolume(1);
        radio.PlayAlone(BossStation);
    }

    private void PlayOn()
    {
        if (radio is null || !isBossNear) return;
        (radio.StaysOn, isBossNear) = (false, false);
        radio.ChangeVolume(before.Volume);
        radio.PlayRadioStation(before.Station);
    }
}
