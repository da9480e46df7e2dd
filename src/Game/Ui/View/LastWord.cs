namespace LastOrders;

/// <summary>
/// When a night is over, or the player is counted out, tells at the lower edge of the view how to go on, unless the player is looking at a board that does.
/// Whoever waits for a friend's hand in vain reads there how to leave.
/// </summary>
public sealed class LastWord : Component
{
    private const float Letters = 0.065f, Border = 0.06f;
    private const float Legible = 10; // units, from a board of full size

    private GlassNote? note;

    /// <summary>Null while there is nothing to read.</summary>
    public GlassNote? Card => note is { Panel: { ActiveSelf: true } panel } && panel.Exists() ? note : null;

    protected override void OnLateFrame()
    {
        if (Get<Glass>() is not { } glass || Camera.Main.OrNull() is not { } eye) return;
        var board = ScoreManager.instance.OrNull()?.Scoreboard.FirstOrDefault(static board => board.HasToldWaysOn)?.VictoryText;
        string? words = board is null ? WayOut(GameManager.instance.OrNull()?.KnockOut) : CanRead(board, eye) ? null : board.Text;
        if (words is null)
        {
            note?.Panel.SetActive(false);
            return;
        }
        if (note?.Panel.Exists() != true) note = new GlassNote(glass, Letters, 2.6f, new(1, 0.9f, 0.72f, 1));
        note.Panel.SetActive(true);
        note.Text = words.Replace("<br>", "     ");
        note.At = new(0, -1 + Border + note.Size.Y / 2);
    }

    private static string? WayOut(KnockOut? fall) => fall is { CanGiveUp: true } ? ScoreboardController.WaysOn(victory: false)
        : fall is { Count: { } seconds } ? $"{ScoreboardController.WaysOn(victory: false).Split("<br>")[0]}<br>{seconds}"
        : fall is not { CanLeave: true } ? null
        : GameGlobeData.IsGuest ? YOX_LanguageSystem.Format("ID_KO_LEAVE", "{0}: go home without them", InputManager.NameOfTrigger())
        : YOX_LanguageSystem.Format("ID_KO_STREET", "{0}: back to the street, with everybody", InputManager.NameOfTrigger());

    private static bool CanRead(TextView board, Camera eye)
    {
        var way = board.Object.Position - eye.Object.Position;
        var seen = eye.ToPicture(board.Object.Position);
        return way.Length() < Legible * board.Object.Scale.X && seen is { Z: > 0, X: > 0.1f and < 0.9f, Y: > 0.05f and < 0.95f }
            && Vector3.Dot(board.Object.Forward, way) > 0;
    }
}
