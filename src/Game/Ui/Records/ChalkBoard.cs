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

    private const float Legible = 6; // seconds that a message stands when another one waits

    private readonly List<string> waiting = [];
    private Tween? fading;
    private float since;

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

    protected override void OnFrame()
    {
        if (waiting.Count > 0 && !IsBeingRead) Next();
    }

    private bool IsBeingRead => fading is not null && Time.Now - since < Legible;

    /// <summary>Nothing is wiped off before it could be read.</summary>
    private void Show(string message)
    {
        if (!text.Exists()) return;
        if (!waiting.Contains(message)) waiting.Add(message);
        if (!IsBeingRead) Next();
    }

    private void Next()
    {
        string message = waiting[0];
        waiting.RemoveAt(0);
        since = Time.Now;
        fading?.Stop();
        text!.Text = message;
        var chalk = text.colour with { W = 1 };
        text.colour = chalk;
        fading = Tween.Value(Object, 1, 0, 1, way => text.colour = chalk with { W = way }, delay: seconds);
        fading.Ended = Rest;
    }

    private void Rest()
    {
        fading = null;
        if (!text.Exists() || atRest == "") return;
        text.Text = atRest;
        text.colour = text.colour with { W = 1 };
    }
}
