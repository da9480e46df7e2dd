namespace LastOrders;

/// <summary>
/// Names the stunts that the player has just pulled off, and what they are worth: else nobody would know what the crowd cheers at. The first time
/// it says what he has done. It stands in the upper right corner, one after another: in the middle are the faces of those whom he fights.
/// </summary>
public sealed class NewMoves : Component
{
    private const float Letters = 0.078f, Widest = 1.15f, Border = 0.06f, Gap = 0.02f;
    private const float Seconds = 2.6f, More = 1; // to read it, and what is new
    private const float Hurry = 1, Pop = 0.18f;   // so much less when others wait; and to grow
    private static readonly Vector4 Neon = new(1, 0.25f, 0.5f, 1);

    private readonly Queue<(string Text, bool IsNews)> moves = new();
    private GlassNote? note;
    private float since, until;

    /// <summary>What he reads now.</summary>
    public GlassNote? Card => note;

    protected override void OnEnabled() => DiscoveryManager.Discovered += Add;
    protected override void OnDisabled() => DiscoveryManager.Discovered -= Add;

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass) return;
        if (ScoreManager.instance.OrNull() is { scoreMenuShown: true }) // the board says it, too
        {
            moves.Clear();
            until = 0;
        }
        bool waits = PlayerBip.Local is { isPhoneVisible: true }; // nobody writes over his phone
        if (waits) (since, until) = (since + Time.RealDelta, until + Time.RealDelta);
        if (note is not null && Time.RealNow > until - (moves.Count > 0 ? Hurry : 0))
        {
            note.Panel.Destroy();
            note = null;
        }
        if (note is null && moves.TryDequeue(out var next)) Show(glass, next.Text, next.IsNews);
        if (note is null) return;
        note.Panel.SetActive(!waits);
        note.Panel.LocalScale = new(0.6f + 0.4f * Eases.OutCirc(Math.Min(1, (Time.RealNow - since) / Pop)));
        Place(glass, note);
    }

    private void Add(DiscoveryID move, PlayerBip? whose)
    {
        string text = whose.OrNull() is { isNetworked: true, network.state.nameString: { Length: > 0 } name } ? $"{name}: " : "";
        bool isNews = !DiscoveryManager.IsKnown(move); // after a lost night it counts again, but is no news
        if (isNews) text += YOX_LanguageSystem.GetText("ID_CELLPHONE_NOTIFICATION_21", "New move!") + " ";
        text += $"{move} +{ScoreManager.MoveWorth}";
        if (isNews) text += "<br>" + YOX_LanguageSystem.GetText($"ID_MOVE_{move.ToString().ToUpperInvariant()}", "");
        moves.Enqueue((text, isNews));
    }

    private void Show(Glass glass, string text, bool isNews)
    {
        note = new GlassNote(glass, Letters, Widest, Neon, name: "new move") { Text = text };
        since = Time.RealNow;
        until = since + Seconds + (isNews ? More : 0);
    }

    /// <summary>Below whatever else he reads there.</summary>
    private void Place(Glass glass, GlassNote card)
    {
        float right = glass.Edge - Border, top = 1 - Border;
        if (Get<SpectatorView>()?.Area is { } outside) top = outside.At.Y - outside.Half.Y - Gap * 2;
        if (Get<Lessons>()?.Card is { At.Y: > 0 } lesson && lesson.Panel.Exists() && lesson.At.X + lesson.Size.X / 2 > right - card.Size.X - Gap)
            top = Math.Min(top, lesson.At.Y - lesson.Size.Y / 2 - Gap);
        card.At = new(right - card.Size.X / 2, top - card.Size.Y / 2);
    }
}
