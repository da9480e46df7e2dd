namespace LastOrders.Engine;

/// <summary>One way to press controls: a ray from the mouse, or a fingertip that reaches into them.</summary>
public sealed class Pointer
{
    private Control? at;
    private bool wasPressed, wasFree;

    /// <summary>The control it is on, or the one it holds.</summary>
    public Control? Control => at.OrNull();

    /// <summary>Aims along a ray; call it every frame. Returns whether a control is in the way, so that the press goes nowhere else.</summary>
    public bool Aim(Vector3 from, Vector3 direction, bool pressed, float reach = 30)
    {
        var (found, where) = Nearest(from, direction, reach);
        return Use(found, where, pressed);
    }

    /// <summary>
    /// What lies under the free cursor is meant, and the left button presses it; call it every frame. What was down before the first one isn't a press.
    /// </summary>
    public void FollowMouse(Camera eye)
    {
        Input.CursorLocked = false;
        wasFree |= !Input.IsHeld(Key.MouseLeft);
        var (from, direction) = eye.RayThrough(Input.Pointer);
        Aim(from, direction, wasFree && Input.IsHeld(Key.MouseLeft));
    }

    private bool Use(Control? found, Vector2 where, bool pressed)
    {
        bool begins = pressed && !wasPressed;
        wasPressed = pressed;
        var held = Control;
        if (held is { IsPressed: true } && pressed)
        {
            if (held == found) held.Press(where);
            return true;
        }
        if (held is not null && (held != found || !pressed))
        {
            held.Release(held == found);
            held.IsPointedAt = held == found;
        }
        at = found;
        if (found is null) return false;
        found.IsPointedAt = true;
        if (begins) found.Press(where);
        return true;
    }

    private static (Control?, Vector2) Nearest(Vector3 from, Vector3 direction, float reach)
    {
        Control? best = null;
        Vector2 bestWhere = default;
        foreach (var part in World.Current.Views.Panels)
        {
            if (part is not Control control) continue;
            var thing = control.Object;
            float towards = Vector3.Dot(direction, thing.Forward);
            float distance = towards > 0.01f ? Vector3.Dot(thing.Position - from, thing.Forward) / towards : -1;
            if (distance < 0 || distance >= reach || !On(control, thing.ToLocal(from + direction * distance), out var where)) continue;
            (best, bestWhere, reach) = (control, where, distance);
        }
        return (best, bestWhere);
    }

    private static bool On(Control control, Vector3 local, out Vector2 where)
    {
        where = new Vector2(local.X / control.size.X + 0.5f, local.Y / control.size.Y + 0.5f);
        return where is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };
    }
}
