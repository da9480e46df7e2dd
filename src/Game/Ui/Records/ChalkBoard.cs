namespace LastOrders;

/// <summary>A board in the room on which messages to the player appear in chalk and fade again.</summary>
public sealed class ChalkBoard : Component
{
    private static List<ChalkBoard> boards = [];

    public TextView? text;

    /// <summary>What stands there when there is nothing new.</summary>
    public string atRest = "";

    /// <summary>Long enough to be noticed and read.</summary>
    public float seconds = 9;

    private Tween? fading;

    static ChalkBoard() => World.Renews(typeof(ChalkBoard));

    /// <summary>Writes on the board nearest to the player; false when there is none.</summary>
    public static bool Write(Notification notification)
    {
        var reader = Camera.Main.OrNull()?.Object.Position ?? Vector3.Zero;
        var nearest = boards.MinBy(b => Vector3.DistanceSquared(b.Object.Position, reader));
        nearest?.Show(string.Join("<br>", new[] { notification.GetTranslatedTitle(), notification.GetTranslatedDescription() }.Where(static t => t != "")));
        return nearest is not null;
    }

    protected override void OnStart()
    {
        if (fading is null) Rest();
    }

    protected override void OnEnabled() => boards.Add(this);
    protected override void OnDisabled() => boards.Remove(this);

    private void Show(string message)
    {
        if (!text.Exists()) return;
        fading?.Stop();
        text.Text = message;
        var chalk = text.colour with { W = 1 };
        text.colour = chalk;
        fading = Tween.Value(Object, 1, 0, 1, way => text.colour = chalk with { W = way }, delay: seconds);
        fading.Ended = Rest;
    }

    private void Rest()
    {
        if (!text.Exists() || atRest == "") return;
        text.Text = atRest;
        text.colour = text.colour with { W = 1 };
    }
}
