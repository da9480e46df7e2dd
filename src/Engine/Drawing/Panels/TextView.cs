namespace LastOrders.Engine;

public enum Align { Left, Centre, Right }

/// <summary>Text in the world. It breaks at its width and shrinks where it wouldn't fit its height; colours are linear.</summary>
public sealed class TextView : PanelPart
{
    private string text = "";
    private PlacedGlyph[] letters = [];
    private (string, float, Align, Vector2, bool) arranged;

    public string Text
    {
        get => text;
        set => text = value ?? "";
    }

    /// <summary>Height of a line.</summary>
    public float height = 0.2f;

    public Align align = Align.Centre;

    /// <summary>In the letters of signs and headlines, which know capitals and figures only.</summary>
    public bool isHeadline;

    internal override void Draw(PanelPainter painter) => painter.Text(Letters(isHeadline ? Typeface.Headline : Typeface.Plain), colour, isHeadline);

    private PlacedGlyph[] Letters(Typeface face)
    {
        var wanted = (text, height, align, size, isHeadline);
        if (arranged == wanted) return letters;
        arranged = wanted;
        return letters = text == "" ? [] : TextLayout.Arrange(face, text, height, align, size);
    }
}
