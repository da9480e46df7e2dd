namespace LastOrders.Engine;

public enum Align { Left, Centre, Right }

/// <summary>The phone's letters also hold its icons.</summary>
public enum Lettering { Plain, Headline, Phone }

/// <summary>Text in the world. It breaks at its width and shrinks where it wouldn't fit its height; colours are linear.</summary>
public sealed class TextView : PanelPart
{
    private string text = "";
    private PlacedGlyph[] letters = [];
    private (string, float, Align, Vector2, Lettering) arranged;

    public string Text
    {
        get => text;
        set => text = value ?? "";
    }

    /// <summary>Height of a line.</summary>
    public float height = 0.2f;

    public Align align = Align.Centre;

    public Lettering lettering;

    /// <summary>Makes the letters fatter; 0.1 turns a plain text into a bold one.</summary>
    public float weight;

    /// <summary>In the letters of signs and headlines, which know capitals and figures only.</summary>
    public bool isHeadline { get => lettering == Lettering.Headline; set => lettering = value ? Lettering.Headline : Lettering.Plain; }

    internal override void Draw(PanelPainter painter) => painter.Text(Letters(Typeface.Of(lettering)), colour, lettering, weight);

    private PlacedGlyph[] Letters(Typeface face)
    {
        var wanted = (text, height, align, size, lettering);
        if (arranged == wanted) return letters;
        arranged = wanted;
        return letters = text == "" ? [] : TextLayout.Arrange(face, text, height, align, size);
    }
}
