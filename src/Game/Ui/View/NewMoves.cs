namespace LastOrders;

/// <summary>
/// Names the stunts that the player has just pulled off, and what they are worth: else nobody would know what the crowd cheers at. The first time
/// it says what he has done.
/// </summary>
public sealed class NewMoves : Component
{
    private const float Letters = 0.1f, Widest = 2.4f, Bottom = 0.49f;
    private const float Seconds = 2.6f, More = 1.6f, Pop = 0.18f; // to read it, and what is new; and to grow
    private static readonly Vector4 Neon = new(1, 0.25f, 0.5f, 1);

    private GlassNote? note;
    private string names = "", deeds = "";
    private float since;

    /// <summary>What he reads now.</summary>
    public GlassNote? Card => note;

    protected override void OnEnabled() => DiscoveryManager.Discovered += Show;
    protected override void OnDisabled() => DiscoveryManager.Discovered -= Show;

    protected override void OnLateFrame()
    {
        if (note is null) return;
        bool waits = PlayerBip.Local is { isPhoneVisible: true }; // nobody writes over his phone
        note.Panel.SetActive(!waits);
        if (waits) since += Time.RealDelta;
        float age = Time.RealNow - since;
        note.Panel.LocalScale = new(0.6f + 0.4f * Eases.OutCirc(Math.Min(1, age / Pop)));
        if (age < Seconds + (deeds == "" ? 0 : More) && ScoreManager.instance.OrNull() is not { scoreMenuShown: true }) return; // the board says it, too
        note.Panel.Destroy();
        (note, names, deeds) = (null, "", "");
    }

    /// <summary>One blow may be several at once: they stand beside one another, for below are faces.</summary>
    private void Show(DiscoveryID move, PlayerBip? friend)
    {
        if (Get<Glass>() is not { } glass) return;
        if (names != "") names += "   ";
        if (friend.OrNull()?.network.OrNull()?.state?.nameString is { Length: > 0 } name) names += $"{name}: ";
        if (!DiscoveryManager.IsKnown(move)) // after a lost night it counts again, but is no news
        {
            string news = YOX_LanguageSystem.GetText("ID_CELLPHONE_NOTIFICATION_21", "New move!") + " ";
            if (!names.Contains(news, StringComparison.Ordinal)) names += news;
            deeds += (deeds == "" ? "" : " + ") + YOX_LanguageSystem.GetText($"ID_MOVE_{move.ToString().ToUpperInvariant()}", "");
        }
        names += $"{move} +{ScoreManager.MoveWorth}";
        note ??= new GlassNote(glass, Letters, Widest, Neon, name: "new move");
        note.Text = deeds == "" ? names : $"{names}<br>{deeds}";
        note.At = new(0, Bottom + note.Size.Y / 2);
        since = Time.RealNow;
    }
}
