namespace LastOrders;

/// <summary>
/// Who looks out of the holes, and when. While nobody plays, one of them does now and then; hitting him begins the game. They get
/// quicker, and when time is up all of them come out to laugh.
/// </summary>
public sealed class WhackGame : Component
{
    private const float Between = 2.6f, Shows = 1.8f; // seconds while nobody plays
    private const float First = 0.72f, Last = 0.40f, Stays = 1, StaysLast = 0.64f;

    public required MinigameControlComponent game;
    public required WhackTarget[] heads;

    /// <summary>Told when somebody is struck who is worth less than nothing.</summary>
    public AudioClip? shame;

    private float next, began;
    private int latest = -1;

    protected override void OnStart()
    {
        next = Time.Now + 1;
        foreach (var worth in heads.SelectMany(static head => head.Worth).Where(static worth => worth.scoreValue < 0))
            worth.activateEvents.Add(() => SoundManager.instance.OrNull()?.playSound(shame, Object.Position, 0.9f));
        game.StartGame.Add(() => began = Time.Now);
        game.WinGame.Add(() => After(static head => head.Hide()));
        game.LoseGame.Add(() => After(static head => head.Rise(2.8f)));
    }

    protected override void OnFrame()
    {
        if (Time.Now < next || GameGlobeData.IsGuest) return;
        float hurry = game.IsPlaying ? Math.Clamp((Time.Now - began) / (game.timeLimitComponent?.delay ?? 20), 0, 1) : 0;
        next = Time.Now + (game.IsPlaying ? float.Lerp(First, Last, hurry) : Between);
        int[] free = [.. Enumerable.Range(0, heads.Length).Where(i => heads[i].IsHidden && i != latest)];
        if (free.Length == 0) return;
        latest = Chance.Pick(free);
        if (game.IsPlaying && heads[latest].Worth[0].scoreValue < 0 && Chance.Of(0.4f)) latest = Chance.Pick(free);
        heads[latest].Rise(game.IsPlaying ? float.Lerp(Stays, StaysLast, hurry) : Shows);
    }

    private void After(Action<WhackTarget> last)
    {
        foreach (var head in heads) last(head);
        next = Time.Now + 4.5f;
    }
}
