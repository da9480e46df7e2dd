namespace LastOrders;

/// <summary>What is pressed gives way like rubber and jumps back a little too far.</summary>
public sealed class Squish : Component
{
    private const float Spring = 900, Damper = 24;

    public float pressed = 0.93f;

    private float scale = 1, speed;
    private Control? control;

    protected override void OnFrame()
    {
        control ??= Get<Control>();
        float goal = control is { IsPressed: true } ? pressed : 1;
        float dt = Math.Min(Time.RealDelta, 0.03f) / 4;
        for (int i = 0; i < 4; i++)
        {
            speed += ((goal - scale) * Spring - speed * Damper) * dt;
            scale += speed * dt;
        }
        if (MathF.Abs(scale - Object.LocalScale.X) > 1e-4f) Object.LocalScale = new(scale, scale, 1);
    }
}

/// <summary>What the finger is on lights up: the finger hides a part of it.</summary>
/// <param name="rest">The colour it has otherwise; none for a line of a card.</param>
public sealed class PointedLook(Control control, PanelPart part, CellphoneColorSchemeType? rest = null) : Component
{
    private const float Strength = 0.65f, Tint = 0.3f; // a switch that is off has the same colour

    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame()
    {
        if (CellphoneController.instance.OrNull()?.currentTheme is not { } theme) return;
        bool isLit = control is { IsPointedAt: true, IsLocked: false };
        part.colour = rest is { } colour ? Vector4.Lerp(theme[colour], theme.aux2, isLit ? Tint : 0) : theme.aux3 with { W = isLit ? Strength : 0 };
    }
}

/// <summary>A key has the theme's colour while Enter would take it, and no other one has it then.</summary>
/// <param name="isLoud">The one that is taken as long as nothing else is pointed at.</param>
public sealed class KeyLook(Control key, bool isLoud, Stack lip, Stack face, params TextView[] signs) : Component
{
    private const float Lip = 0.55f;

    public Control Key => key;
    public bool IsLoud => isLoud;

    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame()
    {
        if (CellphoneController.instance.OrNull() is not { currentTheme: { } theme } phone) return;
        bool isLit = phone.Lit == key;
        face.colour = isLit ? theme.selected : theme.aux3;
        lip.colour = face.colour with { W = Lip };
        foreach (var sign in signs) sign.colour = isLit ? theme.primary : theme.aux1;
    }
}

/// <summary>Moves the knob of a switch and lights it up.</summary>
public sealed class SwitchLook(Toggle toggle, PictureView track, PictureView knob) : Component
{
    private float share = -1;

    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame()
    {
        float goal = toggle.IsOn ? 1 : 0;
        share = share < 0 ? goal : float.Lerp(share, goal, 1 - MathF.Exp(-18 * Time.RealDelta));
        if (CellphoneController.instance.OrNull()?.currentTheme is not { } theme) return;
        track.colour = Vector4.Lerp(theme.aux3, theme.selected, share);
        float stretch = 1 + 0.35f * MathF.Abs(goal - share); // it is longer while it moves
        knob.size = new(25 * stretch, 25);
        knob.Object.LocalPosition = new((share - 0.5f) * (22 - 25 * (stretch - 1)), 0, 0);
    }
}

/// <summary>A cell that may be chosen: its rim lights up, and faintly while the finger is on it.</summary>
public sealed class ChosenLook(Toggle toggle, Stack rim) : Component
{
    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame()
    {
        if (CellphoneController.instance.OrNull()?.currentTheme is not { } theme) return;
        rim.colour = toggle.IsOn ? theme.selected : toggle is { IsPointedAt: true, IsLocked: false } ? theme.aux2 : theme.secondary;
    }
}

/// <summary>The page that is open has its key in the dock lit.</summary>
public sealed class DockLook(Toggle toggle, PictureView light, TextView sign, PictureView? dot) : Component
{
    private float share;

    protected override void OnFrame()
    {
        share = float.Lerp(share, toggle.IsOn ? 1 : 0, 1 - MathF.Exp(-16 * Time.RealDelta));
        if (CellphoneController.instance.OrNull()?.currentTheme is not { } theme) return;
        light.colour = toggle is { IsOn: false, IsPointedAt: true } ? theme.aux3 : theme.selected with { W = share };
        sign.colour = Vector4.Lerp(theme.aux2, theme.primary, share);
        if (dot is not null) dot.colour = Vector4.Lerp(theme.selected, theme.primary, share);
    }
}

/// <summary>Beer stands in the glass as high as the sound is loud, with foam that swings when it is poured.</summary>
public sealed class PourLook(Slider slider, PictureView drink, PictureView foam) : Component
{
    private const float Lowest = 22, Rim = 54; // points

    private float level = -1, speed;

    protected override void OnEnabled() => OnFrame();

    protected override void OnFrame()
    {
        float tall = slider.size.Y, goal = Lowest + (tall - Rim) * (slider.Value - slider.low) / (slider.high - slider.low);
        if (level < 0) level = goal;
        float dt = Math.Min(Time.RealDelta, 0.03f);
        speed += ((goal - level) * 260 - speed * 18) * dt;
        level += speed * dt;
        drink.size = new(44, Math.Max(10, level));
        drink.Object.LocalPosition = new(0, -tall / 2 + 5 + level / 2, 0);
        foam.Object.LocalPosition = new(0, -tall / 2 + 5 + level + 4, 0);
        foam.size = new(46, 22 + Math.Clamp(speed * 0.02f, -8, 12));
    }
}
