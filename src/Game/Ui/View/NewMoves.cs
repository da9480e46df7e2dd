namespace LastOrders;

/// <summary>Names the stunts that the player has just pulled off, and what they are worth: else nobody would know what the crowd cheers at.</summary>
public sealed class NewMoves : Component
{
    private const float Letters = 0.1f, Widest = 2.4f, Height = 0.58f;
    private const float Seconds = 2.6f, Pop = 0.18f; // to read it, and to grow
    private static readonly Vector4 Neon = new(1, 0.25f, 0.5f, 1);

    private GlassNote? note;
    private float since;

    /// <summary>What he reads now.</summary>
    public GlassNote? Card => note;

    protected override void OnEnabled() => DiscoveryManager.Discovered += Show;
    protected override void OnDisabled() => DiscoveryManager.Discovered -= Show;

    protected override void OnLateFrame()
    {
        if (note is null) return;
        float age = Time.RealNow - since;
        note.Panel.LocalScale = new(0.6f + 0.4f * Eases.OutCirc(Math.Min(1, age / Pop)));
        if (age < Seconds && ScoreManager.instance.OrNull() is not { scoreMenuShown: true }) return; // the board says it, too
        note.Panel.Destroy();
        note = null;
    }

    /// <summary>One blow may be several at once: they stand beside one another, for below are faces.</summary>
    private void Show(DiscoveryID move)
    {
        if (Get<Glass>() is not { } glass) return;
        // after a lost night it counts again, but is no news
        string news = DiscoveryManager.IsKnown(move) ? "" : YOX_LanguageSystem.GetText("ID_CELLPHONE_NOTIFICATION_21", "New move!") + " ";
        string before = note is null ? "" : note.Text + "   ";
        if (news != "" && before.StartsWith(news, StringComparison.Ordinal)) news = "";
        note ??= new GlassNote(glass, Letters, Widest, Neon, name: "new move") { At = new(0, Height) };
        note.Text = $"{before}{news}{move} +{ScoreManager.MoveWorth}";
        since = Time.RealNow;
    }
}
