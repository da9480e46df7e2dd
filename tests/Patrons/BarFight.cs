using LastOrders.Engine;

namespace LastOrders.Tests;

/// <summary>One fight of a random player, from the first blow until somebody is out of the door or the player on the floor.</summary>
internal sealed class BarFight(int seed) : IDisposable
{
    private const float Longest = 120; // seconds

    private readonly Night night = Night.In(GameScene.ModernBar, seed);
    private readonly Brawler player = new(seed);

    public float Care => player.Care;
    public bool Won { get; private set; }
    public float Seconds { get; private set; }

    /// <summary>What went wrong, if anything.</summary>
    public string? Fault { get; private set; }

    /// <param name="watch">Called after every frame.</param>
    public void Play(Action? watch = null)
    {
        night.Run(0.5);
        var fight = night.Manager;
        GameGlobeData.inputEnable = GameGlobeData.enableMovement = true;
        fight.transferPlayerPosition(new Vector3(-2, 0, 0), Quaternion.Identity, true);
        var guests = fight.currentAliveEnemies.ToArray();
        fight.StartCombat();
        fight.MakeEnemyAggressive(guests[seed % guests.Length]);
        while (!fight.playerBip!.isFallDown && !Won)
        {
            player.Play();
            night.World.RunFrames();
            watch?.Invoke();
            Seconds += 1f / World.FramesPerSecond;
            Won = Array.Exists(guests, static guest => !guest.Exists());
            if (Seconds > Longest)
            {
                Fault = "no end: " + string.Join(", ", fight.currentAliveEnemies.Where(static e => e.Object.IsActive).Select(Describe));
                return;
            }
        }
        if (night.World.Errors > 0) Fault = $"{night.World.Errors} errors";
    }

    public void Dispose() => night.Dispose();

    private static string Describe(EnemyBip patron) =>
        $"{patron.realName} {patron.State} life {patron.life} {patron.animator!.State} at {patron.animator.Object.Position:0.0}";
}
