using LastOrders.Engine;

namespace LastOrders.Tests;

/// <summary>Plays at keyboard and mouse: turns to whoever is angry and nearest, goes there and hits. Some see a blow coming.</summary>
internal sealed class Brawler(int seed)
{
    private const float PixelsPerRadian = 1 / 0.0022f;

    private static readonly Key[] Answers = [Key.Space, Key.LeftControl, Key.S];

    private readonly Random luck = new(seed);
    private readonly HashSet<Key> held = [];
    private float busyUntil;

    /// <summary>How often he sees to himself when somebody swings: 0 never, 1 always.</summary>
    public float Care { get; } = seed % 11 / 10f;

    /// <summary>Once a frame, before it.</summary>
    public void Play()
    {
        if (GameManager.instance.OrNull() is not { playerBip: { } me } fight || me.isFallDown || FindFoe(fight, me) is not { } foe)
        {
            Hold();
            return;
        }
        var to = foe.GetRootPosition() - me.getPlayerHeadPosition();
        float distance = (to with { Y = 0 }).Length(), turn = Yaw.Of(to) - Yaw.Of(CameraRigs.cameraTransform!.Forward);
        Input.MoveMouse(Math.Clamp(MathF.IEEERemainder(turn, MathF.Tau), -0.1f, 0.1f) * PixelsPerRadian, 0);
        if (Time.Now < busyUntil) return;

        busyUntil = Time.Now + 0.2f + luck.NextSingle() * 0.4f;
        if (foe.isAttacking && held.Overlaps(Answers)) return; // until it's over
        if (foe.isAttacking && luck.NextSingle() < Care) Hold(Answers[luck.Next(Answers.Length)]);
        else if (distance > 3.5f) Hold(Key.W);
        else if (luck.NextSingle() < 0.1f) Hold(luck.Next(2) == 0 ? Key.Q : Key.E);
        else if (luck.NextSingle() < 0.2f) Hold(luck.Next(2) == 0 ? Key.A : Key.D);
        else Hold(held.Contains(Key.MouseLeft) ? Key.MouseRight : Key.MouseLeft);
    }

    private static EnemyBip? FindFoe(GameManager fight, PlayerBip me) => fight.currentAliveEnemies
        .Where(static e => e.Exists() && !e.isDead && !e.isRunningAway)
        .OrderBy(static e => e.isAttacking ? 0 : e.State == EnemyState.Combat ? 1 : 2)
        .ThenBy(e => Vector3.Distance(e.animator!.Object.Position, me.getPlayerHeadPosition()))
        .FirstOrDefault();

    private void Hold(params Key[] keys)
    {
        foreach (var key in held.Except(keys)) Input.Release(key);
        foreach (var key in keys.Except(held)) Input.Press(key);
        held.Clear();
        held.UnionWith(keys);
    }
}
