namespace LastOrders.Rehearsals;

/// <summary>A stranger walks in and picks a fight. It ends when he has beaten enough of them, or lies on the floor himself.</summary>
public sealed class BarFight : IDisposable
{
    private const float Longest = 180; // seconds

    private readonly Night night;

    public BarFight(int seed)
    {
        night = Night.In(GameScene.ModernBar, seed);
        Scenes.KeepAcrossScenes(new SceneObject("stranger", new Rehearsal { alertness = Care = seed % 11 / 10f }));
    }

    /// <summary>How often he guards in time: 0 never, 1 always.</summary>
    public float Care { get; }
    public int Beaten { get; private set; }
    public bool Won { get; private set; }
    public float Seconds { get; private set; }

    /// <summary>What went wrong, if anything.</summary>
    public string? Fault { get; private set; }

    /// <summary>Called after every frame.</summary>
    public Action? Watch { get; set; }

    public void Play(int toBeat)
    {
        var fight = night.Manager;
        night.Run(0.5);
        for (; !Won && !fight.playerBip!.isFallDown && Seconds < Longest; Seconds += 1f / World.FramesPerSecond)
        {
            night.World.RunFrames();
            Watch?.Invoke();
            Beaten = Math.Max(Beaten, fight.defeatedEnemies);
            Won = Beaten >= toBeat || fight.GameState == GameState.GameEnd;
        }
        if (night.World.Errors > 0) Fault = $"{night.World.Errors} errors";
        else if (Seconds >= Longest) Fault = "no end: " + string.Join(", ", fight.currentAliveEnemies.Where(static e => e.Object.IsActive).Select(Describe));
    }

    public void Dispose() => night.Dispose();

    private static string Describe(EnemyBip patron) =>
        $"{patron.realName} {patron.State} life {patron.life} {patron.animator!.State} at {patron.animator.Object.Position:0.0}";
}
