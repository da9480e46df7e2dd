namespace LastOrders;

/// <summary>
/// News in a corner of the picture: one card after another, each for as long as it takes to read it. Whoever has news only says what, and for how
/// long.
/// </summary>
/// <param name="corner">1 is right and high, -1 left and low.</param>
/// <param name="hurry">Seconds by which a card goes sooner while others wait.</param>
public abstract class Bulletin(Vector2 corner, float letters, float widest, float hurry, Vector4 ink) : Component
{
    private const float Border = 0.06f;

    private readonly Queue<(Func<string?> Words, float Seconds, float From)> news = new();
    private float since, until;

    /// <summary>What the player reads now.</summary>
    public GlassNote? Card { get; private set; }

    protected bool IsIdle => Card is null && news.Count == 0;

    /// <summary>Seconds for which the player has read it.</summary>
    protected float Age => Time.RealNow - since;

    protected void Tell(string text, float seconds) => Tell(() => text, seconds);

    /// <param name="words">Asked for when it is their turn; null if they are no news any more.</param>
    /// <param name="late">Seconds until then, at least.</param>
    protected void Tell(Func<string?> words, float seconds, float late = 0) => news.Enqueue((words, seconds, Time.RealNow + late));

    protected void Clear()
    {
        news.Clear();
        PutAway();
    }

    /// <summary>The player can't read it in this frame.</summary>
    protected void Wait() => (since, until) = (since + Time.RealDelta, until + Time.RealDelta);

    protected void Advance()
    {
        if (Card is not null && Time.RealNow > until - (news.Count > 0 ? hurry : 0)) PutAway();
        if (Get<Glass>() is not { } glass) return;
        if (Card is null && !GameGlobeData.isLoading && news.TryPeek(out var next) && Time.RealNow >= next.From)
        {
            news.Dequeue();
            if (next.Words() is not { } words) return;
            Card = new GlassNote(glass, letters, widest, ink) { Text = words };
            (since, until) = (Time.RealNow, Time.RealNow + next.Seconds);
        }
        if (Card is not null) Card.HangFrom(corner * (new Vector2(glass.Edge, 1) - new Vector2(Border) - Card.Size / 2), up: -Math.Sign(corner.Y));
    }

    private void PutAway()
    {
        Card?.Panel.Destroy();
        Card = null;
    }
}
