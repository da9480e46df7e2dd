using System.Text;

namespace LastOrders.Engine;

/// <summary>A part of a panel that reacts to a pointer: the mouse's ray or a fingertip.</summary>
public abstract class Control : PanelPart
{
    /// <summary>Greyed out and deaf.</summary>
    public bool IsLocked { get; set; }

    /// <summary>A pointer is on it.</summary>
    public bool IsPointedAt { get; internal set; }

    public bool IsPressed { get; private set; }

    /// <param name="at">On the control: 0,0 is its lower left, 1,1 its upper right.</param>
    internal void Press(Vector2 at)
    {
        if (IsLocked) return;
        if (!IsPressed) OnPressed(at);
        else OnDragged(at);
        IsPressed = true;
    }

    internal void Release(bool inside)
    {
        if (IsPressed) OnReleased(inside && !IsLocked);
        IsPressed = false;
    }

    /// <summary>A finger that slides on it moves it, not the list that it lies in.</summary>
    internal virtual bool Follows => false;

    protected virtual void OnPressed(Vector2 at) { }
    protected virtual void OnDragged(Vector2 at) { }
    protected virtual void OnReleased(bool inside) { }
}

/// <summary>Calls its listeners when a press ends on it.</summary>
public sealed class Button : Control
{
    public float rounding = 0.05f;
    public EventList Clicked { get; } = new();

    internal override void Draw(PanelPainter painter) => painter.Area(size, painter.Shade(this), rounding, null);

    protected override void OnReleased(bool inside)
    {
        if (inside) Clicked.Invoke();
    }
}

/// <summary>A switch that is on or off.</summary>
public sealed class Toggle : Control
{
    /// <summary>Setting it from code doesn't tell the listeners.</summary>
    public bool IsOn { get; set; }

    public EventList<bool> Changed { get; } = new();

    internal override void Draw(PanelPainter painter) => painter.Toggle(this);

    protected override void OnReleased(bool inside)
    {
        if (!inside) return;
        IsOn = !IsOn;
        Object.Parent?.GetAbove<ToggleGroup>()?.Switched(this);
        Changed.Invoke(IsOn);
    }
}

/// <summary>Of the toggles below its object, at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Pressing the one that is on switches it off.</summary>
    public bool mayBeEmpty;

    internal void Switched(Toggle one)
    {
        foreach (var other in Object.GetAllBelow<Toggle>(inactive: true))
            if (other != one) other.IsOn = false;
        if (!one.IsOn && !mayBeEmpty) one.IsOn = true;
    }
}

/// <summary>A value that is dragged along a bar.</summary>
public sealed class Slider : Control
{
    private float value;

    public float low;
    public float high = 1;

    /// <summary>Presses on an arrow that lead from one end to the other.</summary>
    public int presses = 20;

    /// <summary>Stands upright: the value grows upward.</summary>
    public bool upright;

    public EventList<float> Changed { get; } = new();

    /// <summary>The finger has let go, or a key has moved it: for what is too much to do at every point of its way.</summary>
    public EventList<float> Settled { get; } = new();

    /// <summary>Setting it from code doesn't tell the listeners.</summary>
    public float Value
    {
        get => Math.Clamp(value, low, high);
        set => this.value = value;
    }

    /// <summary>As far as a press on an arrow leads.</summary>
    public void Step(float steps)
    {
        Set(Math.Clamp(Value + steps * (high - low) / presses, low, high));
        Settled.Invoke(Value);
    }

    internal override bool Follows => true;

    internal float Share => high > low ? (Value - low) / (high - low) : 0;

    internal override void Draw(PanelPainter painter) => painter.Slider(this);

    protected override void OnPressed(Vector2 at) => OnDragged(at);

    protected override void OnDragged(Vector2 at)
    {
        Set(low + (high - low) * Math.Clamp(upright ? at.Y : at.X, 0, 1));
    }

    protected override void OnReleased(bool inside) => Settled.Invoke(Value);

    private void Set(float wanted)
    {
        if (wanted == value) return;
        value = wanted;
        Changed.Invoke(wanted);
    }
}

/// <summary>Something that a finger pushes about on its panel: it stays under the finger, and its object moves.</summary>
public sealed class Handle : Control
{
    /// <summary>How far its middle may go from where it hangs.</summary>
    public Vector2 room = new(100);

    public EventList Moved { get; } = new();

    internal override bool Follows => true;
    internal override void Draw(PanelPainter painter) { }

    protected override void OnDragged(Vector2 at)
    {
        var there = new Vector2(Object.LocalPosition.X, Object.LocalPosition.Y) + (at - new Vector2(0.5f)) * size;
        Object.LocalPosition = new(Vector2.Clamp(there, -room, room), Object.LocalPosition.Z);
    }

    protected override void OnReleased(bool inside) => Moved.Invoke();
}

/// <summary>One line that is written into: whatever is typed while it can be seen lands here. A long one shows its end.</summary>
public sealed class TextField : PanelPart
{
    private const float CaretBeat = 1.1f; // seconds

    private PlacedGlyph[] letters = [];
    private (string, float, Vector2) arranged;
    private float end;

    public string Text { get; set; } = "";
    public int most = 32;
    public float height = 26;
    public Lettering lettering = Lettering.Phone;

    /// <summary>Which letters it takes; all, unless somebody is choosy.</summary>
    public Predicate<Rune>? takes;

    /// <summary>All that stands here is marked: the next letter takes its place.</summary>
    public bool isMarked;

    public void Write(string typed)
    {
        foreach (var letter in typed.EnumerateRunes())
        {
            bool rubsOut = letter.Value == Input.Rubout;
            if (!rubsOut && (Rune.IsControl(letter) || takes?.Invoke(letter) == false)) continue;
            if (isMarked) Text = "";
            else if (rubsOut && Text != "") Text = Text[..^Text.EnumerateRunes().Last().Utf16SequenceLength];
            isMarked = false;
            if (!rubsOut && Text.EnumerateRunes().Count() < most) Text += letter;
        }
    }

    internal override void Draw(PanelPainter painter)
    {
        if (arranged != (Text, height, size)) Arrange(Typeface.Of(lettering));
        if (isMarked && Text != "")
        {
            var left = painter.Enter(new((end - size.X / 2) / 2, 0));
            painter.Area(new(end + size.X / 2 + height * 0.2f, height * 1.15f), colour with { W = colour.W * 0.25f }, height * 0.15f, null);
            painter.Leave(left);
        }
        painter.Text(letters, colour, lettering);
        if (Time.RealNow % CaretBeat > CaretBeat / 2) return;
        var before = painter.Enter(new(end + height * 0.1f, 0));
        painter.Area(new(height * 0.08f, height * 0.95f), colour, 0, null);
        painter.Leave(before);
    }

    protected override void OnFrame() => Write(Input.Typed);

    private void Arrange(Typeface face)
    {
        arranged = (Text, height, size);
        int start = 0;
        while (TextLayout.Width(face, Text[start..], height) > size.X && start < Text.Length) start += char.IsHighSurrogate(Text[start]) ? 2 : 1;
        string seen = Text[start..];
        letters = seen == "" ? [] : TextLayout.Arrange(face, seen, height, Align.Left, size with { X = size.X + height });
        foreach (ref var letter in letters.AsSpan()) letter = letter with { Corner = letter.Corner + new Vector2(height / 2, 0) };
        end = -size.X / 2 + TextLayout.Width(face, seen, height);
    }
}
