namespace LastOrders;

/// <summary>
/// Names the stunts that the player has just pulled off, and what they are worth: else nobody would know what the crowd cheers at. The first time
/// it says what he has done. It stands in the upper right corner, one after another: in the middle are the faces of those whom he fights.
/// </summary>
public sealed class NewMoves() : Bulletin(new(1, 1), letters: 0.078f, widest: 1.15f, hurry: 1, ink: new(1, 0.25f, 0.5f, 1))
{
    private const float Seconds = 2.6f, More = 1, Pop = 0.18f; // to read it, and what is new; and to grow

    protected override void OnEnabled() => DiscoveryManager.Discovered += Add;
    protected override void OnDisabled() => DiscoveryManager.Discovered -= Add;

    protected override void OnLateFrame()
    {
        if (ScoreManager.instance.OrNull() is { scoreMenuShown: true }) Clear(); // the board says it, too
        bool waits = PlayerBip.Local is { isPhoneVisible: true }; // nobody writes over his phone
        if (waits) Wait();
        Advance();
        if (Card is null) return;
        Card.Panel.SetActive(!waits);
        Card.Panel.LocalScale = new(0.6f + 0.4f * Eases.OutCirc(Math.Min(1, Age / Pop)));
    }

    private void Add(DiscoveryID move, PlayerBip? whose)
    {
        string text = whose.OrNull() is { isNetworked: true, network.state.nameString: { Length: > 0 } name } ? $"{name}: " : "";
        bool isNews = !DiscoveryManager.IsKnown(move); // after a lost night it counts again, but is no news
        if (isNews) text += YOX_LanguageSystem.GetText("ID_CELLPHONE_NOTIFICATION_21", "New move!") + " ";
        text += $"{move} +{ScoreManager.MoveWorth}";
        if (isNews) text += "<br>" + YOX_LanguageSystem.GetText($"ID_MOVE_{move.ToString().ToUpperInvariant()}", "");
        Tell(text, isNews ? Seconds + More : Seconds);
    }
}
