namespace LastOrders.Engine;

/// <summary>A plain or rounded area, or an image.</summary>
public sealed class PictureView : PanelPart
{
    public Picture? picture;

    /// <summary>Radius of the corners.</summary>
    public float rounding;

    internal override void Draw(PanelPainter painter) => painter.Area(size, colour, rounding, picture);
}
