namespace LastOrders;

/// <summary>The blue of the cars outside comes and goes. When somebody big is announced, red lamps turn over his door until he is beaten.</summary>
public sealed class StationLights : Component
{
    public required LampGroup beacon, alarm;

    private const float Turn = 2.6f, Alarmed = 0.9f; // seconds

    private bool isAlarmed;
    private float buzzedUntil;

    protected override void OnStart()
    {
        if (BossManager.instance.OrNull() is not { } boss) return;
        boss.onBossAnticipation.Add(() => isAlarmed = true);
        boss.onBossDefeat.Add(() => isAlarmed = false);
    }

    /// <summary>Somebody has pressed the red button on the front desk.</summary>
    public void Buzz(float seconds) => buzzedUntil = Time.Now + seconds;

    protected override void OnFrame()
    {
        beacon.Level = 0.25f + 0.75f * Sweep(Turn);
        alarm.Level = isAlarmed || Time.Now < buzzedUntil ? 0.2f + 1.1f * Sweep(Alarmed) : 0;
    }

    /// <summary>A lamp that looks this way once in so many seconds.</summary>
    private static float Sweep(float seconds) => MathF.Pow(0.5f + 0.5f * MathF.Cos(Time.Now * MathF.Tau / seconds), 3);
}
