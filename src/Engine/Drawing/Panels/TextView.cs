namespace LastOrders.Engine;

public enum Align { Left, Centre, Right }

/// <summary>Text in the world. Breaks at its width; colours are linear.</summary>
public sealed class TextView : PanelPart
{
    private string text = "";

    public string Text
    {
        get => text;
        set => text = value ?? "";
    }

    /// <summary>Height of a line.</summary>
    public float height = 0.2f;

    public Align align = Align.Centre;

    internal override void Draw(PanelPainter painter) => painter.Text(Text, height, align, size, colour);
}
