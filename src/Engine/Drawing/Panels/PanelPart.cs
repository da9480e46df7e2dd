using System.Drawing;

namespace LastOrders.Engine;

/// <summary>
/// A flat piece of interface somewhere in the world, centred on its object. It is read by somebody who looks along the
/// object's forward axis. Parts of one panel hang below one object and lie a little nearer to the reader each (z below 0).
/// </summary>
public abstract class PanelPart : Component
{
    /// <summary>Width and height in the world.</summary>
    public Vector2 size = new(1, 0.3f);

    public Vector4 colour = Vector4.One;

    /// <summary>In a row of a sheet it takes the width that the others leave.</summary>
    public bool fills;

    public PanelLayer layer;

    /// <summary>Seen through walls and people, for panels right before the eyes.</summary>
    public bool onTop { get => layer >= PanelLayer.Top; set => layer = value ? PanelLayer.Top : PanelLayer.Scene; }

    /// <param name="at">From its middle.</param>
    internal bool Covers(Vector2 at) => MathF.Abs(at.X) <= size.X / 2 && MathF.Abs(at.Y) <= size.Y / 2;

    /// <summary>Seen from the front, whatever its depth: from its lower left corner to its upper right one.</summary>
    public RectangleF GetWorldRect()
    {
        Vector3 low = Object.ToWorld(new(-size / 2, 0)), high = Object.ToWorld(new(size / 2, 0));
        return RectangleF.FromLTRB(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>The other one hangs nowhere over its edge.</summary>
    public bool FullyContains(PanelPart other) => GetWorldRect().Contains(other.GetWorldRect());

    internal abstract void Draw(PanelPainter painter);

    /// <summary>The parts of a sheet are drawn by it, in the order of their tree.</summary>
    protected override void OnEnabled()
    {
        if (Object.Parent?.GetAbove<Sheet>() is null) World.Current.Views.Panels.Add(this);
    }

    protected override void OnDisabled() => World.Current.Views.Panels.Remove(this);
}

/// <summary>
/// Signs hang on something coarse that mustn't hide them; a screen may be touched, so a fingertip hides it; the others stand over everything, and the
/// last even over tints: it is read while the picture is black.
/// </summary>
public enum PanelLayer { Scene, Screen, Top, OverTints }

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

    /// <summary>Width and height that it takes where its lines end before such a width.</summary>
    public Vector2 Measure(float widest) => TextLayout.Measure(Typeface.Of(lettering), text, height, widest);

    internal override void Draw(PanelPainter painter) => painter.Text(Letters(Typeface.Of(lettering)), colour, lettering, weight);

    private PlacedGlyph[] Letters(Typeface face)
    {
        var wanted = (text, height, align, size, lettering);
        if (arranged == wanted) return letters;
        arranged = wanted;
        return letters = text == "" ? [] : TextLayout.Arrange(face, text, height, align, size);
    }
}

/// <summary>A plain or rounded area, or an image.</summary>
public sealed class PictureView : PanelPart
{
    public Picture? picture;

    /// <summary>Radius of the corners.</summary>
    public float rounding;

    /// <summary>Not an area but the soft shadow of one.</summary>
    public bool isShadow;

    /// <summary>It reaches beyond all four corners of what a camera sees.</summary>
    internal bool Fills(Camera camera)
    {
        foreach (var corner in (ReadOnlySpan<Vector2>)[Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One])
        {
            var (from, way) = camera.RayThrough(corner);
            float toward = Vector3.Dot(way, Object.Forward), distance = Vector3.Dot(Object.Position - from, Object.Forward) / toward;
            if (toward <= 0 || distance <= 0 || !Covers(Object.ToLocal(from + way * distance).AsVector2())) return false;
        }
        return true;
    }

    internal override void Draw(PanelPainter painter)
    {
        if (isShadow) painter.Shadow(size, colour, rounding);
        else painter.Area(size, colour, rounding, picture);
    }
}

/// <summary>
/// What a camera sees, for a <see cref="PictureView"/>: screens, mirrors, photographs. It is drawn only while somebody can
/// see it, and never more than one of them in a picture of the game, however many there are.
/// </summary>
public sealed class LivePicture(string name, int width, int height) : Picture(name, width, height, [])
{
    /// <summary>Seconds between two images; 0 as often as its turn comes.</summary>
    public float pause = 0.125f;

    /// <summary>The game's picture in which it was last on a panel in sight.</summary>
    internal int SeenIn { get; set; } = -1;

    /// <summary>Real seconds.</summary>
    internal double DrawnAt { get; set; } = double.NegativeInfinity;
}
