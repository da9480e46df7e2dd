namespace LastOrders;

/// <summary>Words on a dark strip that is as large as they need.</summary>
public sealed class GlassNote
{
    private const float Letter = 0.41f, Sign = 0.85f; // widths, of a line's height; Chinese signs and Japanese syllables are wide
    private const float Margin = 0.7f;

    private readonly PictureView strip;
    private readonly TextView text;
    private readonly float widest;

    /// <param name="height">Of a line.</param>
    /// <param name="width">Where lines break.</param>
    public GlassNote(Glass glass, float height, float width, Vector4 ink, float shade = 0.6f, string name = "note")
    {
        widest = width;
        strip = new PictureView { colour = new(0.02f, 0.015f, 0.01f, shade), rounding = height * 0.4f, onTop = true };
        text = new TextView { height = height, size = new(width, 1), colour = ink, onTop = true };
        Panel = new SceneObject(name, strip);
        Panel.Add(new SceneObject("text", text) { LocalPosition = new(0, 0, -0.01f) });
        glass.Hang(Panel);
    }

    public SceneObject Panel { get; }
    public Vector2 Size => strip.size;

    /// <summary>Where lines begin: at the left they keep off the edge as far as above.</summary>
    public Align Align
    {
        set
        {
            text.align = value;
            text.Object.LocalPosition = new(value == Align.Left ? text.height * (Margin - 0.2f) : 0, 0, -0.01f);
        }
    }
    public Vector4 Ink { set => text.colour = value; }

    public Vector2 At
    {
        get => new(Panel.LocalPosition.X, Panel.LocalPosition.Y);
        set => Panel.LocalPosition = new(value, 0);
    }

    public string Text
    {
        get => text.Text;
        set
        {
            if (text.Text == value) return;
            text.Text = value;
            Fit(value);
        }
    }

    private void Fit(string words)
    {
        float line = text.height, longest = 0;
        int lines = 0;
        foreach (var paragraph in words.AsSpan().Split("<br>"))
        {
            float length = 0;
            foreach (char c in words.AsSpan(paragraph)) length += (c >= '\u3040' ? Sign : Letter) * line;
            lines += Math.Max(1, (int)MathF.Ceiling(length / (widest * 0.94f))); // lines end between words
            longest = Math.Max(longest, Math.Min(length, widest));
        }
        text.size = new(Math.Min(widest, longest + line), lines * line);
        strip.size = new(longest + line * Margin * 2, lines * line + line * Margin);
    }
}
