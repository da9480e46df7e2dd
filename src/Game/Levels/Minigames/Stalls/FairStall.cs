namespace LastOrders;

/// <summary>
/// What all stalls do: the first hit begins the game, the board tells how it stands, bulbs are the clock, and whoever wins gets something.
/// </summary>
public sealed class FairStall : Component
{
    private const float Rests = 2.5f, Boasts = 4.5f; // seconds until the next game may begin, and until the board invites again

    public required MinigameControlComponent game;

    /// <summary>Whoever hits first presses them, and all peers hear it.</summary>
    public required CallMinigameActionComponent reset, start;

    public FairTarget[] targets = [];
    public GameLightGroup? bulbs;
    public ObjectSpawner? prize;
    public string invites = "";

    /// <summary>The whole board; its left half, which the score display writes; its right half.</summary>
    public required TextView call, score, time;

    public AudioClip? startSound, winSound, loseSound;

    private float endsAt, ended = -Boasts;

    private float Limit => game.timeLimitComponent?.delay ?? 0;
    private float Left => Math.Max(0, endsAt - Time.Now);

    protected override void OnStart()
    {
        foreach (var target in targets)
        {
            target.Touched += Begin;
            if (GameGlobeData.IsGuest)
                foreach (var worth in target.Worth) worth.activateEvents.Add(() => game.AddScore(worth.scoreValue)); // his board, too
        }
        game.StartGame.Add(Started);
        game.WinGame.Add(() => End(winSound));
        game.WinGame.Add(() => prize?.PrizeDispenserRespawn());
        game.LoseGame.Add(() => End(loseSound));
    }

    private void Begin()
    {
        if (game.IsPlaying || Time.Now < ended + Rests) return;
        reset.ActivateComponent();
        start.ActivateComponent();
    }

    private void Started()
    {
        endsAt = Time.Now + Limit;
        game.OnChangeScore.Invoke(0);
        Say(startSound);
    }

    private void End(AudioClip? clip)
    {
        game.timeLimitComponent?.DeactivateComponent();
        ended = Time.Now;
        Say(clip);
    }

    private void Say(AudioClip? clip) => SoundManager.instance.OrNull()?.playSound(clip, Object.Position, 0.8f);

    protected override void OnFrame()
    {
        bool boasts = Time.Now < ended + Boasts;
        string result = game.minigameState == MinigameState.win ? "WINNER!" : $"{game.currentScore} OF {game.winScore}. LOSER";
        call.Text = game.IsPlaying ? "" : boasts ? result : invites;
        score.Enabled = game.IsPlaying;
        time.Text = game.IsPlaying ? $"OF {game.winScore}\n{MathF.Ceiling(Left):0} S" : "";
        if (bulbs is null) return;
        var (pattern, pause) = game.minigameState switch
        {
            MinigameState.playing => (LampsPattern.progress, 0),
            MinigameState.win when boasts => (LampsPattern.flip_flop, 0.12f),
            MinigameState.lose when boasts => (LampsPattern.wave, 0.08f),
            _ => (LampsPattern.alternade, 0.7f),
        };
        bulbs.progress = Limit > 0 ? Left / Limit : 1;
        if (bulbs.defaultPattern == pattern) return;
        bulbs.timeBetweenStates = pause;
        bulbs.SetPattern(pattern);
    }
}
