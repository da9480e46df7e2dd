namespace LastOrders;

/// <summary>
/// The last message to the player, on a card at the picture's edge, until he has confirmed it, done what it says or had time to read it.
/// It comes when nothing is asked of him, and waits on the phone afterwards.
/// </summary>
public sealed class Hints : Component
{
    private const float Letters = 0.072f, Widest = 1.35f, Border = 0.06f;
    private const float Quiet = 0.6f, Look = 3, Letter = 0.06f; // seconds between two cards; to notice one, and to read a letter
    private static readonly Vector4 Ink = new(0.95f, 0.92f, 0.84f, 1);

    private GlassNote? card;
    private Notification? read, old;
    private float since;

    /// <summary>The card that is shown now.</summary>
    public GlassNote? Card => card;

    protected override void OnLateFrame()
    {
        if (NotificationsManager.instance.OrNull() is not { } messages || Get<Glass>() is not { } glass) return;
        if (read is not null && Time.RealNow > since + Look + Letter * card!.Text.Length) old = read;
        var next = !CanRead() || Get<Lessons>() is { IsBusy: true } ? null
            : read is { Locked: true } && read != old ? read
            : messages.LastNotification is { Locked: true } last && last != old ? last : null;
        if (next != read) Turn(glass, next);
        if (read is null || card is null) return;

        float slide = Eases.OutCirc(Math.Min(1, (Time.RealNow - since) / 0.4f));
        card.HangAt(new Vector2(-glass.Edge + Border + card.Size.X * (slide - 0.5f), 1 - Border - card.Size.Y / 2));
        if (slide >= 1 && (InputManager.AnyTriggerPressed() || HasDone(read.notificationTitle))) messages.SetNotificationAsViewed(read);
    }

    protected override void OnDestroyed() => card?.Panel.Destroy();

    private void Turn(Glass glass, Notification? next)
    {
        if (card is not null)
        {
            if (GameGlobeData.isLoading) NotificationsManager.CurrentDisplayingNotification = read!.TitleID; // it comes again in the street
            card.Panel.Destroy();
            (card, read, since) = (null, null, Time.RealNow + Quiet);
        }
        if (next is null || Time.RealNow < since) return;
        (read, since) = (next, Time.RealNow);
        string[] lines = [next.GetTranslatedTitle().ToUpperInvariant(), next.GetTranslatedDescription(),
            YOX_LanguageSystem.Format("ID_HINT_CONFIRM", "{0}: got it", InputManager.NameOfTrigger())];
        card = new GlassNote(glass, Letters, Widest, Ink, 0.72f) { Align = Align.Left, Text = string.Join("<br>", lines.Where(static l => l != "")) };
    }

    /// <summary>Not while the player fights, sees himself lie, or another board.</summary>
    private static bool CanRead() => !GameGlobeData.isLoading && !Fray.IsOn && !Fray.IsWithTheBoss && !GameGlobeData.isGamePaused
        && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd, playerBip: { isFallDown: false, isPhoneVisible: false, HelpsSomebody: false } };

    private static bool HasDone(NotificationTitle title) =>
        title == NotificationTitle.GRABITEM && PlayerBip.Local is { HoldsSomething: true };
}
