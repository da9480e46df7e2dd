namespace LastOrders.Engine;

/// <summary>
/// A screen. Whatever hangs below its object lies flat on it and is drawn in the order of the tree, the last on top; only x and y
/// of a part's place count. Lengths are points: scale the object to make the screen as large as wanted.
/// </summary>
public sealed class Sheet : PanelPart
{
    private const float Slop = 9; // points that a finger may slide and still press

    private Control? held;
    private ScrollView? pulled;
    private Vector2 began, last;
    private bool wasPressed, pulls;

    public Sheet() => layer = PanelLayer.Screen;

    /// <summary>Asked when a press ends on something; who says no lets it end without effect.</summary>
    public Predicate<Control>? mayPress;

    /// <summary>A finger is down, wherever it is.</summary>
    public bool IsTouched => wasPressed;

    /// <summary>What the finger is on.</summary>
    public Control? PointedAt { get; private set; }

    internal override void Draw(PanelPainter painter)
    {
        var before = painter.Enter(Vector2.Zero, window: size);
        DrawBelow(painter, Object);
        painter.Leave(before);
    }

    /// <summary>Not while drawing: it must be right for fingers too, and where nothing is drawn.</summary>
    protected override void OnFrame() => Arrange();

    /// <summary>Puts everything in its place now; done in every frame anyway.</summary>
    public void Arrange() => Stack.Arrange(Object);

    /// <summary>One finger or one cursor. Sliding over a list pulls the list; it no longer presses what lay under the finger.</summary>
    /// <param name="at">From the middle of the sheet, in points; nothing when it is elsewhere.</param>
    public void Touch(Vector2? at, bool pressed, float wheel = 0)
    {
        var (found, where, list) = at is { } place ? Find(Object, place) : default;
        if (found != PointedAt && PointedAt.Exists()) PointedAt.IsPointedAt = false;
        PointedAt = found;
        if (found is not null) found.IsPointedAt = true;
        if (wheel != 0) (list ?? Object.GetBelow<ScrollView>())?.Push(wheel); // beside every list it means the first

        if (pressed && !wasPressed && at is { } start)
        {
            (began, last, pulled, pulls, held) = (start, start, list, false, found);
            held?.Press(where);
        }
        else if (pressed && at is { } now)
        {
            if (!pulls && pulled.Exists() && held?.Follows != true && MathF.Abs(now.Y - began.Y) > Slop)
            {
                pulls = true;
                held.OrNull()?.Release(inside: false);
                held = null;
            }
            if (pulls) pulled.OrNull()?.Pull(now.Y - last.Y);
            else if (held is { Follows: true } && held.Exists()) held.Press(PlaceOn(held, now));
            last = now;
        }
        else if (!pressed && wasPressed)
        {
            if (held.OrNull() is { } one) one.Release(inside: found == one && (one.Follows || mayPress?.Invoke(one) != false));
            if (pulls) pulled.OrNull()?.LetGo();
            held = null;
        }
        wasPressed = pressed;
    }

    /// <summary>Where a part lies on the sheet, its middle and its size; nothing when it is out of sight or scrolled away.</summary>
    public (Vector2 At, Vector2 Size)? PlaceOf(PanelPart part)
    {
        Vector2 at = default;
        for (var thing = part.Object; thing != Object; thing = thing.Parent!)
        {
            if (thing.Parent is null || !thing.ActiveSelf) return null;
            at += new Vector2(thing.LocalPosition.X, thing.LocalPosition.Y);
            if (thing.Parent.Get<ScrollView>() is { } list) at.Y += list.Offset;
        }
        return (at, part.size);
    }

    /// <summary>The nearest control in a direction: rather one straight ahead than one that is near but aside.</summary>
    /// <param name="start">Sideways it goes on in this one's line.</param>
    public Control? Next(Vector2 from, Vector2 way, Control? start = null)
    {
        var (list, high) = way.X != 0 && start is not null ? (start.Object.GetAbove<ScrollView>(), PlaceOf(start)?.Size.Y) : default;
        Control? best = null;
        float least = float.MaxValue;
        foreach (var control in Controls())
        {
            if (PlaceOf(control) is not { } there) continue;
            var gap = there.At - from;
            if (high + there.Size.Y < MathF.Abs(gap.Y) * 2 || high is not null && control.Object.GetAbove<ScrollView>() != list) continue;
            float ahead = Vector2.Dot(gap, way), aside = MathF.Abs(gap.X * way.Y - gap.Y * way.X);
            aside = Math.Max(0, aside - MathF.Abs(way.X != 0 ? there.Size.Y : there.Size.X) / 2);
            if (ahead < 8 || ahead + aside * 3 >= least) continue;
            (best, least) = (control, ahead + aside * 3);
        }
        return best;
    }

    /// <summary>Scrolls until a control can be seen.</summary>
    public void Reveal(Control control)
    {
        if (control.Object.GetAbove<ScrollView>() is { } list && PlaceOf(list) is { } window && PlaceOf(control) is { } there)
            list.Show(there.At.Y - window.At.Y, there.Size.Y / 2);
    }

    /// <summary>All that could be pressed now, from top to bottom as the tree has it.</summary>
    public IEnumerable<Control> Controls() => Below(Object).Where(static c => c is not ScrollView && !c.IsLocked);

    private static IEnumerable<Control> Below(SceneObject thing) =>
        thing.Children.Where(static c => c.ActiveSelf).SelectMany(static c => c.Components.OfType<Control>().Where(static k => k.Enabled).Concat(Below(c)));

    private Vector2 PlaceOn(Control control, Vector2 at)
    {
        var (middle, size) = PlaceOf(control) ?? default;
        return (at - middle) / size + new Vector2(0.5f);
    }

    /// <summary>The last one drawn is on top, so it is asked first.</summary>
    private static (Control?, Vector2, ScrollView?) Find(SceneObject thing, Vector2 at)
    {
        for (int i = thing.Children.Count - 1; i >= 0; i--)
        {
            var child = thing.Children[i];
            if (!child.ActiveSelf) continue;
            var local = at - new Vector2(child.LocalPosition.X, child.LocalPosition.Y);
            var list = child.Get<ScrollView>();
            if (list is null || list.Covers(local))
            {
                var (below, whereBelow, scrolls) = Find(child, list is null ? local : local - new Vector2(0, list.Offset));
                if (below is not null) return (below, whereBelow, scrolls ?? list);
                if (scrolls is not null || list is not null) return (null, default, scrolls ?? list);
            }
            foreach (var component in child.Components)
                if (component is Control { Enabled: true } control and not ScrollView && control.Covers(local))
                    return (control, local / control.size + new Vector2(0.5f), null);
            if (child.Get<Stack>() is { stops: true } sheet && sheet.Covers(local)) return (null, default, null);
        }
        return default;
    }

    private static void DrawBelow(PanelPainter painter, SceneObject thing)
    {
        foreach (var child in thing.Children)
        {
            if (!child.ActiveSelf) continue;
            var list = child.Get<ScrollView>();
            var outside = painter.Enter(new(child.LocalPosition.X, child.LocalPosition.Y), child.LocalScale.X, child.Get<Stack>()?.opacity ?? 1, list?.size);
            foreach (var component in child.Components)
                if (component is PanelPart { Enabled: true } part && !painter.IsHidden(part.size * 1.5f)) part.Draw(painter);
            var unscrolled = painter.Enter(new(0, list?.Offset ?? 0));
            DrawBelow(painter, child);
            painter.Leave(unscrolled);
            painter.Leave(outside);
        }
    }
}
