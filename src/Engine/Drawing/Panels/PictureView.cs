namespace LastOrders.Engine;

/// <summary>A plain or rounded area, or an image.</summary>
public sealed class PictureView : PanelPart
{
    public Picture? picture;

    /// <summary>Radius of the corners.</summary>
    public float rounding;

    /// <summary>Not an area but the soft shadow of one.</summary>
    public bool isShadow;

    internal override void Draw(PanelPainter painter)
    {
        if (isShadow) painter.Shadow(size, colour, rounding);
        else painter.Area(size, colour, rounding, picture);
    }
}
