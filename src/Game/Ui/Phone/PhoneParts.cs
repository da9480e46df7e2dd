using static LastOrders.CellphoneColorSchemeType;

namespace LastOrders;

/// <summary>
/// What the phone's pages are built of. Lengths are points on a screen of 360 by 720: lines of 24 for what is read, 19 for what explains,
/// 42 for the page's name; nothing to press is lower than 48.
/// </summary>
public static class PhoneParts
{
    public const float Wide = 360, Tall = 720, Edge = 16;
    public const float Faint = 0.45f; // opacity of what can't be had now
    private const float CardRound = 20, LineRound = 14;

    /// <summary>The stickers' colours; they go with every theme.</summary>
    public static readonly Vector4 Red = Paint("DB4A3A"), Orange = Paint("EE8B2C"), Yellow = Paint("E9B62F"), Green = Paint("4FA35B"), Teal = Paint("2C97A0"),
        Blue = Paint("4A78C2"), Purple = Paint("8D5DB5"), Pink = Paint("E0608F"), Grey = Paint("7D7470"), White = Paint("FFFBF2");

    private static Vector4 Paint(string hex) => CellphoneColorScheme.Paint(hex);

    public static SceneObject Text(string text, float height, CellphoneColorSchemeType tone = aux1, Align align = Align.Left, float room = 0,
        float weight = 0) =>
        new("text", new TextView
        {
            Text = text, height = height, size = new(100, room > 0 ? room : height * 1.1f), align = align, lettering = Lettering.Phone, weight = weight,
            fills = true,
        }, new CellphoneColorSchemeApplyer(tone));

    public static SceneObject Sign(Icon icon, float size, CellphoneColorSchemeType? tone = null)
    {
        var view = new TextView
        {
            Text = Letter(icon), height = size * 1.25f, size = new(size * 1.3f, size * 1.3f), lettering = Lettering.Phone,
            colour = White
        };
        var sign = new SceneObject("icon", view);
        if (tone is { } wanted) sign.Add(new CellphoneColorSchemeApplyer(wanted));
        return sign;
    }

    public static string Letter(Icon icon) => icon == Icon.None ? "" : ((char)('\uE000' + (int)icon - 1)).ToString();

    /// <summary>An icon on a sticker.</summary>
    public static SceneObject Sticker(Icon icon, Vector4 colour, float size = 42)
    {
        var sticker = new SceneObject("sticker",
            new PictureView { size = new(size, size), rounding = size * 0.3f, colour = colour * new Vector4(0.5f, 0.5f, 0.5f, 1) });
        sticker.Add(At(0, size * 0.04f, new PictureView { size = new(size, size * 0.92f), rounding = size * 0.29f, colour = colour }));
        var sign = Sign(icon, size * 0.62f);
        sign.LocalPosition = new(0, size * 0.04f, 0);
        sticker.Add(sign);
        return sticker;
    }

    /// <summary>Somebody's face in a coloured ring.</summary>
    public static SceneObject Face(string who, float size, Vector4 behind, bool square = false)
    {
        var face = new SceneObject("face", new PictureView { size = new(size, size), rounding = square ? 16 : size, colour = behind });
        face.Add(At(0, 0, new PictureView { size = new(size, size), rounding = square ? 16 : size, picture = PictureFile.Load($"phone/{who}.png") }));
        return face;
    }

    public static SceneObject At(float x, float y, params ReadOnlySpan<Component> parts) => new("part", parts) { LocalPosition = new(x, y, 0) };

    public static SceneObject Column(float gap, params ReadOnlySpan<SceneObject?> children) => Fill(new Stack { gap = gap, fills = true }, children);

    public static SceneObject Card(params ReadOnlySpan<SceneObject?> children) => Card(0, new(14, 6, 14, 6), children);

    public static SceneObject Card(float gap, Vector4 margin, params ReadOnlySpan<SceneObject?> children)
    {
        var card = Fill(new Stack { gap = gap, margin = margin, rounding = CardRound, fills = true }, children);
        card.Add(new CellphoneColorSchemeApplyer(secondary));
        return card;
    }

    public static SceneObject Beside(float height, float gap, params ReadOnlySpan<SceneObject?> children) =>
        Fill(new Stack { isRow = true, isFixed = true, gap = gap, size = new(100, height), fills = true }, children);

    public static SceneObject Grid(int columns, float gap, params ReadOnlySpan<SceneObject?> children) =>
        Fill(new Stack { columns = columns, gap = gap, fills = true }, children);

    /// <summary>A coloured area with things lying on it, each where it was put.</summary>
    public static SceneObject Plate(float height, float rounding, Vector4 colour, params ReadOnlySpan<SceneObject?> children)
    {
        var plate = new SceneObject("plate", new PictureView { size = new(100, height), rounding = rounding, colour = colour, fills = true });
        foreach (var child in children)
            if (child is not null) plate.Add(child);
        return plate;
    }

    public static SceneObject Plate(float height, float rounding, CellphoneColorSchemeType colour, params ReadOnlySpan<SceneObject?> children)
    {
        var plate = Plate(height, rounding, Vector4.Zero, children);
        plate.Add(new CellphoneColorSchemeApplyer(colour));
        return plate;
    }

    /// <summary>A cell that can be chosen: a rim lights up round it.</summary>
    public static SceneObject Choice(bool isOn, float rounding, Action<bool> chosen, params ReadOnlySpan<SceneObject?> children)
    {
        var cell = Fill(new Stack { margin = new(4, 4, 4, 4), rounding = rounding, fills = true });
        var inside = Fill(new Stack { margin = new(3, 3, 3, 3), rounding = rounding - 3, fills = true }, children);
        cell.Add(inside);
        var toggle = cell.Add(new Toggle { IsOn = isOn, colour = default });
        toggle.Changed.Add(on => CellphoneController.instance.OrNull()?.PressButton(toggle, () => chosen(on)));
        cell.Add(new ChosenLook(toggle, cell.Get<Stack>()!));
        cell.Add(new PointedLook(toggle, inside.Get<Stack>()!, secondary));
        cell.Add(new Squish());
        return cell;
    }

    public static SceneObject Fill(Stack stack, params ReadOnlySpan<SceneObject?> children)
    {
        var thing = new SceneObject("stack", stack);
        foreach (var child in children)
            if (child is not null) thing.Add(child);
        return thing;
    }

    public static SceneObject Space(float height) => new("space", new Stack { isFixed = true, size = new(10, height) });

    /// <summary>Above a group of cards.</summary>
    public static SceneObject Heading(string id, string english) => Beside(32, 0, Space(2).Width(6), Text(Say(id, english), 21, aux2, weight: 0.04f));

    /// <summary>One line of a card: what it is, what it's called, and what can be done with it.</summary>
    public static SceneObject Row(SceneObject? sign, string title, string? detail = null, SceneObject? end = null, float height = 58, Action? pressed = null)
    {
        var words = detail is null ? Text(title, 24, room: 50) : Column(0, Text(title, 24, room: 27), Text(detail, 19, aux2, room: 21));
        var row = Beside(detail is null ? height : Math.Max(height, 62), 12, sign, words, end);
        if (pressed is null) return row;
        row.Get<Stack>()!.rounding = LineRound;
        Press(row, pressed);
        row.Add(new PointedLook(row.Get<Button>()!, row.Get<Stack>()!));
        return row;
    }

    /// <summary>Lets something be pressed, all of it.</summary>
    /// <param name="rest">Its colour, which lights up under the finger.</param>
    public static SceneObject Press(SceneObject thing, Action pressed, CellphoneColorSchemeType? rest = null)
    {
        var button = thing.Add(new Button { colour = default });
        button.Clicked.Add(() => CellphoneController.instance.OrNull()?.PressButton(button, pressed));
        if (rest is not null) thing.Add(new PointedLook(button, thing.Get<PanelPart>()!, rest));
        thing.Add(new Squish());
        return thing;
    }

    /// <summary>A row that is switched on and off. While it is locked it is faint, and deaf.</summary>
    public static SceneObject Switch(SceneObject sign, string title, string? detail, bool isOn, Action<bool> changed, bool isLocked = false)
    {
        var track = new PictureView { size = new(52, 30), rounding = 15 };
        var knob = new PictureView { size = new(25, 25), rounding = 13, colour = White };
        var end = new SceneObject("switch", track);
        end.Add(At(0, 0, knob));
        var row = Row(sign, title, detail, end);
        var toggle = row.Add(new Toggle { IsOn = isOn, IsLocked = isLocked, colour = default });
        if (isLocked) row.Get<Stack>()!.opacity = Faint;
        toggle.Changed.Add(on => CellphoneController.instance.OrNull()?.PressButton(toggle, () => changed(on)));
        row.Add(new SwitchLook(toggle, track, knob));
        row.Get<Stack>()!.rounding = LineRound;
        row.Add(new PointedLook(toggle, row.Get<Stack>()!));
        return row;
    }

    /// <summary>A fat key with a lower lip.</summary>
    /// <param name="loud">Enter takes it, unless something else is pointed at; there is one on a page.</param>
    public static SceneObject Key(string text, Action pressed, Icon icon = Icon.None, bool loud = true, float height = 56)
    {
        var key = Fill(new Stack { isFixed = true, size = new(100, height), rounding = height * 0.36f, fills = true });
        var face = Fill(new Stack
        {
            isFixed = true, isRow = true, gap = 8, size = new(100, height - 5), rounding = height * 0.34f, margin = new(14, 0, 14, 0),
            fills = true
        });
        if (icon != Icon.None) face.Add(Sign(icon, 32));
        face.Add(Text(text, 26, aux1, icon == Icon.None ? Align.Centre : Align.Left, height - 8, 0.05f));
        key.Add(face);
        Press(key, pressed);
        key.Add(new KeyLook(key.Get<Button>()!, loud, key.Get<Stack>()!, face.Get<Stack>()!, [.. face.GetAllBelow<TextView>()]));
        return key;
    }

    public static SceneObject Width(this SceneObject thing, float width)
    {
        var part = thing.Get<PanelPart>()!;
        (part.size.X, part.fills) = (width, false);
        return thing;
    }

    public static string Say(string id, string english) => YOX_LanguageSystem.GetText(id, english);
}
