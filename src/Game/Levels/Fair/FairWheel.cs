namespace LastOrders;

/// <summary>The big wheel takes part in every game: it hurries while anybody plays, flashes at each point, and its lights run round for whoever wins.</summary>
public sealed class FairWheel : Component
{
    private const float Hurries = 3, Flashes = 0.3f, Runs = 3; // times as fast; seconds

    public required SpinBehaviour spin;
    public required GameLightGroup bulbs;
    public required MinigameActionsBinder[] games;

    private readonly HashSet<MinigameID> played = [];
    private float calm, flashesUntil, runsUntil;

    protected override void OnStart()
    {
        calm = spin.speed;
        foreach (var game in games)
        {
            game.onStart.Add(() => played.Add(game.minigameID));
            game.onLose.Add(() => played.Remove(game.minigameID));
            game.onScoreIncrease.Add(() => flashesUntil = Time.Now + Flashes);
            game.onReset.Add(() => flashesUntil = Time.Now + 2 * Flashes);
            game.onWin.Add(() =>
            {
                played.Remove(game.minigameID);
                runsUntil = Time.Now + Runs;
            });
        }
    }

    protected override void OnFrame()
    {
        float wanted = calm * (played.Count > 0 ? Hurries : 1);
        spin.speed += (wanted - spin.speed) * Math.Min(1, Time.Delta);
        var (pattern, pause) = Time.Now < runsUntil ? (LampsPattern.wave, 0.04f) : Time.Now < flashesUntil
            ? (LampsPattern.flip_flop, 0.08f) : (LampsPattern.alternade, 0.9f);
        if (bulbs.defaultPattern == pattern) return;
        bulbs.timeBetweenStates = pause;
        bulbs.SetPattern(pattern);
    }
}
