namespace LastOrders;

/// <summary>
/// When a night is over, or the player is counted out, tells at an edge of the view how to go on, unless the player is looking at a board that does.
/// Whoever waits for a friend's hand in vain reads there how to leave.
/// </summary>
public sealed class LastWord : Component
{
    private const float Letters = 0.065f, Border = 0.06f;

    private GlassNote? note;

    /// <summary>Null while there is nothing to read.</summary>
    public GlassNote? Card => note is { Panel: { ActiveSelf: true } panel } && panel.Exists() ? note : null;

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass || !Camera.Main.Exists()) return;
        var board = ScoreManager.instance.OrNull()?.Scoreboard.FirstOrDefault(static board => board.HasToldWaysOn);
        string? words = board is null ? WayOut(GameManager.instance.OrNull()?.KnockOut) : board.IsInSight ? null : board.Words;
        if (words is null)
        {
            note?.Panel.SetActive(false);
            return;
        }
        if (note?.Panel.Exists() != true) note = new GlassNote(glass, Letters, 2.6f, new(1, 0.9f, 0.72f, 1));
        note.Panel.SetActive(true);
        note.Say(words.Split("<br>"));
        float edge = 1 - Border - note.Size.Y / 2;
        note.HangAt(new Vector2(0, -edge), new Vector2(0, edge)); // where a board hangs low the player looks up, and sees its upper part
    }

    private static string? WayOut(KnockOut? fall) => fall is { CanGiveUp: true } ? ScoreboardController.WaysOn(victory: false)
        : fall is { Count: { } seconds } ? YOX_LanguageSystem.Format("ID_KO_COUNT", "You're all out cold. The night is lost in {0} s.", seconds) + HostsWord
        : fall is not { CanLeave: true } ? null
        : Conduit.IsGuest ? YOX_LanguageSystem.Format("ID_KO_LEAVE", "{0}: go home without them", InputManager.NameOfTrigger())
        : YOX_LanguageSystem.Format("ID_KO_STREET", "{0}: back to the street, with everybody", InputManager.NameOfTrigger());

    private static string HostsWord => Conduit.IsGuest ? ""
        : "<br>" + YOX_LanguageSystem.Format("ID_KO_END", "{0}: end it now", InputManager.NameOfTrigger());
}
