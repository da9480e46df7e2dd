namespace LastOrders.Engine;

/// <summary>Turns the parts of panels into triangles.</summary>
internal sealed class PanelPainter
{
    public void Text(string text, float height, Align align, Vector2 size, Vector4 colour) { }
    public void Area(Vector2 size, Vector4 colour, float rounding, Picture? picture) { }
    public void Slider(Slider slider) { }
    public void Toggle(Toggle toggle) { }
    public Vector4 Shade(Control control) => control.colour;
}
