namespace LastOrders.Engine;

/// <summary>
/// A window onto a longer column: its object's only child. Pulled with a finger, pushed with the wheel; it runs
/// on and bounces. Its colour is that of the bar at its edge, which shows where one is.
/// </summary>
public sealed class ScrollView : Control
{
    private const float Notch = 90, Bounce = 14, Friction = 4.5f;

    private float speed, wanted;
    private bool isPulled;

    /// <summary>How far the content has moved up, in points.</summary>
    public float Offset { get; private set; }

    /// <summary>So much of its lower end lies under something else.</summary>
    public float foot;

    public ScrollView() => colour = new(0, 0, 0, 0.3f);

    private float Height => Object.Children is [var content, ..] && content.Get<PanelPart>() is { } part ? part.size.Y : 0;

    public float Farthest => Math.Max(0, Height - size.Y);

    /// <summary>At once, without sliding there.</summary>
    public void JumpTo(float offset) => (Offset, speed, wanted) = (offset, 0, 0);

    /// <summary>Brings a place of the window into sight.</summary>
    public void Show(float y, float halfHeight)
    {
        float above = y + halfHeight - size.Y / 2 + 12, below = y - halfHeight + size.Y / 2 - foot - 12;
        if (above > 0) wanted -= above;
        else if (below < 0) wanted -= below;
    }

    /// <summary>Half a window on, up or down: for lines that can be read but not chosen.</summary>
    /// <returns>False if there is nothing more to see that way.</returns>
    public bool ReadOn(bool up)
    {
        const float Little = 40; // an edge, or the start of a margin
        float goal = Offset + wanted, way = Math.Clamp(goal + (up ? -0.5f : 0.5f) * size.Y, 0, Farthest) - goal;
        if (MathF.Abs(way) < Little) return false;
        wanted += way;
        return true;
    }

    /// <summary>The column is as wide as the window, and hangs from its upper edge.</summary>
    internal void Arrange()
    {
        if (Object.Children is not [var content, ..] || content.Get<Stack>() is not { } stack) return;
        stack.size.X = size.X;
        Stack.Arrange(content);
        float top = (size.Y - Height) / 2;
        if (content.LocalPosition.Y != top) content.LocalPosition = new(0, top, 0);
    }

    internal void Pull(float up)
    {
        isPulled = true;
        bool beyond = Offset + up < 0 || Offset + up > Farthest;
        Offset += beyond ? up * 0.35f : up;
        speed = float.Lerp(speed, up / Math.Max(0.005f, Time.RealDelta), 0.4f);
        wanted = 0;
    }

    internal void LetGo() => isPulled = false;

    internal void Push(float notches) => wanted -= notches * Notch;

    internal override void Draw(PanelPainter painter)
    {
        if (Farthest <= 1) return;
        float bar = Math.Max(36, size.Y * size.Y / Height), way = size.Y - bar - 8;
        var before = painter.Enter(new(size.X / 2 - 4, size.Y / 2 - 4 - bar / 2 - way * Math.Clamp(Offset / Farthest, 0, 1)));
        painter.Area(new(4, bar), colour, 2, null);
        painter.Leave(before);
    }

    protected override void OnFrame()
    {
        float dt = Time.RealDelta;
        if (wanted != 0)
        {
            float part = wanted * (1 - MathF.Exp(-Bounce * dt));
            if (MathF.Abs(wanted) < 0.5f) part = wanted;
            Offset = Math.Clamp(Offset + part, 0, Farthest);
            wanted -= part;
        }
        if (isPulled) return;
        Offset += speed * dt;
        speed *= MathF.Exp(-Friction * dt);
        float home = Math.Clamp(Offset, 0, Farthest);
        if (home == Offset) return;
        Offset = float.Lerp(Offset, home, 1 - MathF.Exp(-Bounce * dt));
        speed *= 0.7f;
    }
}
