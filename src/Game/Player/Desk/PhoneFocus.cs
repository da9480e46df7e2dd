namespace LastOrders;

/// <summary>What arrows and the pad's cross have chosen on the phone: the finger goes there, until the mouse moves again.</summary>
internal sealed class PhoneFocus(bool isByKeys)
{
    private const float Trembles = 12; // pixels that the mouse moves when somebody presses keys beside it

    private static readonly Vector2 TopEdge = new(0, PhoneParts.Tall / 2), BelowTheTitle = TopEdge + new Vector2(-120, -108);

    private Control? chosen;
    private Vector2 drift;
    private PhoneMenuType? page;
    private bool isNewPage; // its first line has still to be chosen for the player

    /// <summary>The player uses keys now, and not the mouse.</summary>
    public bool IsByKeys { get; private set; } = isByKeys;

    public Control? On => IsByKeys ? chosen.OrNull() : null;

    public Vector2? PlaceOn(Sheet screen) => On is { } on ? screen.PlaceOf(on)?.At : null;

    /// <summary>The finger stays where it is.</summary>
    public void LetGo() => chosen = null;

    public void GiveWayToMouse()
    {
        drift += Input.MouseMove;
        if (!IsByKeys || drift.Length() > Trembles) LeaveToMouse();
    }

    public void LeaveToMouse() => (IsByKeys, drift) = (false, default);

    /// <summary>
    /// To the next thing that can be pressed that way; the finger follows. Along a slider its value changes instead, and one that stands upright is left
    /// over its ends. Above the first line comes the dock: the way down to it may be long.
    /// </summary>
    /// <returns>Whether the player has pressed an arrow.</returns>
    public bool Move(CellphoneController phone)
    {
        var screen = phone.Screen;
        var way = new Vector2(Went(Key.Right, Key.PadRight) - Went(Key.Left, Key.PadLeft), Went(Key.Up, Key.PadUp) - Went(Key.Down, Key.PadDown));
        if (way == default) return false;
        (IsByKeys, drift) = (true, default);
        if (chosen.OrNull() is Slider slider && (slider.upright ? way.Y : way.X) is var along and not 0
            && !(slider.upright && slider.Value == (along > 0 ? slider.high : slider.low)))
        {
            slider.Step(along);
            return true;
        }
        var at = chosen.OrNull() ?? screen.PointedAt.OrNull() ?? (phone.IsWriting ? null : phone.Loud);
        var from = (at is null ? null : screen.PlaceOf(at)) ?? (TopEdge, default);
        var next = screen.Next(from.At, way, at);
        bool leaves = way.Y != 0 && next?.Object.GetAbove<ScrollView>() is null;
        if (leaves && screen.Object.GetBelow<ScrollView>()?.ReadOn(up: way.Y > 0) == true) return true;
        chosen = next ?? (way.Y > 0 ? screen.Next(new(from.At.X, -TopEdge.Y), way) : null) ?? chosen;
        if (chosen.OrNull() is { } found) screen.Reveal(found);
        return true;

        static int Went(Key key, Key pad) => Input.WentDown(key) || Input.WentDown(pad) ? 1 : 0;
    }

    /// <summary>While the finger is on nothing, Enter presses the page's loud key, wherever the cursor is.</summary>
    public bool TakeWhatIsLit(CellphoneController phone)
    {
        if (!Input.WentDown(Key.Enter) && !Input.WentDown(Key.PadSouth) || phone.Chosen.Exists() || phone.Loud is not { } loud) return false;
        (IsByKeys, chosen) = (true, loud);
        return true;
    }

    /// <summary>Who chooses by keys begins a page with its loud key, or with its first line.</summary>
    /// <returns>Whether the finger goes there.</returns>
    public bool BeginPage(CellphoneController phone)
    {
        var before = page;
        page = phone.currentMenu;
        isNewPage |= page != before;
        if (!isNewPage || page != before) return false; // a list that scrolls is in its place a frame later
        isNewPage = false;
        if (!IsByKeys) return false;
        chosen = (phone.IsWriting ? null : phone.Loud) ?? phone.Screen.Next(BelowTheTitle, -Vector2.UnitY) ?? chosen;
        return chosen is not null;
    }
}
