using System.Text;
using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>Something that the player is asked to write.</summary>
/// <param name="done">Gets it without the spaces round it; never an empty one.</param>
/// <param name="takes">Which letters belong into it; all, unless it is choosy.</param>
public sealed record Wanted(string title, string start, int most, Action<string> done, Predicate<Rune>? takes = null)
{
    /// <summary>The page that asks, to which one comes back.</summary>
    public PhoneMenuType from = PhoneMenuType.Social;
}

/// <summary>A line to write into, with keys below for those who have a pad or a finger; a keyboard writes into it too.</summary>
internal static class TypingPage
{
    private const string Rows = "1234567890\nqwertyuiop\nasdfghjkl-\nzxcvbnm.:'";

    public static SceneObject Build(CellphoneController phone, Wanted wanted, TextField line)
    {
        var card = Card(0, new(16, 12, 16, 12), new SceneObject("line", line, new CellphoneColorSchemeApplyer(aux1)));
        var rows = Rows.Split('\n').Select(row => Beside(50, 3, [.. row.Select(letter => Letter(line, letter.ToString(), letter.ToString()))]));
        return PhonePages.Page(phone, wanted.title,
        [
            card, Space(6), .. rows,
            Beside(50, 3, Capital(line), Letter(line, " ", Say("ID_PHONE_SPACE", "space")).Width(150), Letter(line, Input.Rubout.ToString(), PhoneParts.Letter(Icon.Back))),
            Space(10), Key(Say("ID_PHONE_OK", "OK"), phone.TextDone, height: 60),
        ]);
    }

    /// <summary>One writes faster than the phone's other keys let themselves be pressed.</summary>
    private static SceneObject Letter(TextField line, string typed, string shown) => Cap(shown, () => line.Write(typed));

    /// <summary>Turns the last letter into a capital, and back.</summary>
    private static SceneObject Capital(TextField line) => Cap("aA", () =>
    {
        if (line.Text == "") return;
        char last = line.Text[^1];
        line.Text = line.Text[..^1] + (char.IsLower(last) ? char.ToUpperInvariant(last) : char.ToLowerInvariant(last));
    });

    private static SceneObject Cap(string shown, Action pressed)
    {
        var cap = Plate(46, 11, aux3, Text(shown, 25, aux1, Align.Centre, 30).Width(shown.Length > 2 ? 140 : 30));
        var button = cap.Add(new Button { colour = default });
        button.Clicked.Add(pressed);
        cap.Add(new Squish { pressed = 0.85f });
        return cap;
    }
}
