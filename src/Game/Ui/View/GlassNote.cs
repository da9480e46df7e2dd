namespace LastOrders;

/// <summary>Words on a dark strip that is as large as they need.</summary>
public sealed class GlassNote
{
    private const float Margin = 0.7f; // of a line's height
    private const string Gap = "     "; // between phrases

    private readonly Glass glass;
    private readonly PictureView strip;
    private readonly TextView text;
    private readonly float widest;
    private string[]? said;

    /// <param name="height">Of a line.</param>
    /// <param name="width">Where lines break.</param>
    public GlassNote(Glass glass, float height, float width, Vector4 ink, float shade = 0.6f, string name = "note")
    {
        (this.glass, widest) = (glass, width);
        strip = new PictureView { colour = new(0.02f, 0.015f, 0.01f, shade), rounding = height * 0.4f, onTop = true };
        text = new TextView { height = height, size = new(width, 1), colour = ink, onTop = true };
        Panel = new SceneObject(name, strip);
        Panel.Add(new SceneObject("text", text) { LocalPosition = new(0, 0, -0.01f) });
        glass.Hang(Panel);
    }

    public SceneObject Panel { get; }
    public Vector2 Size => strip.size;

    public Align Align { set => text.align = value; }
    public Vector4 Ink { set => text.colour = value; }

    public Vector2 At
    {
        get => new(Panel.LocalPosition.X, Panel.LocalPosition.Y);
        set
        {
            Panel.LocalPosition = new(value, 0);
            Panel.Settle(); // a new one would be seen on its way there, across other words
        }
    }

    /// <summary>Hangs it, for this frame, at the first of these places where nothing hangs yet, or else at the last.</summary>
    public void HangAt(params ReadOnlySpan<Vector2> places)
    {
        int chosen = 0;
        while (chosen < places.Length - 1 && glass.Covered(places[chosen], Size / 2) > 0) chosen++;
        Take(places[chosen]);
    }

    /// <summary>Hangs it, for this frame, there, or right above or below what hangs there already.</summary>
    /// <param name="up">1, or -1 for down.</param>
    public void HangFrom(Vector2 place, int up) => Take(glass.NextFree(place, Size / 2, up));

    private void Take(Vector2 place)
    {
        At = place;
        if (Panel.ActiveSelf) glass.Take(place, Size / 2);
    }

    public string Text
    {
        get => text.Text;
        set
        {
            if (text.Text == value) return;
            text.Text = value;
            Fit();
        }
    }

    /// <summary>As many phrases on a line as there is room for: none is torn.</summary>
    public void Say(string[] phrases)
    {
        if (said is not null && phrases.AsSpan().SequenceEqual(said)) return;
        said = phrases;
        string all = phrases[0];
        foreach (string phrase in phrases.Skip(1))
        {
            float tall = HeightOf(all);
            string longer = all + Gap + phrase;
            all = HeightOf(longer) > tall ? $"{all}<br>{phrase}" : longer;
        }
        text.Text = all;
        Fit();
    }

    private float HeightOf(string words)
    {
        text.Text = words;
        return text.Measure(widest).Y;
    }

    private void Fit()
    {
        float line = text.height;
        var words = text.Measure(widest);
        text.size = words + new Vector2(line * 0.2f, 0);
        strip.size = words + new Vector2(line * Margin * 2, line * Margin);
    }
}
