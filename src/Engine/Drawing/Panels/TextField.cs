using System.Text;

namespace LastOrders.Engine;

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

    public void Write(string typed)
    {
        foreach (var letter in typed.EnumerateRunes())
        {
            if (letter.Value == Input.Rubout) Text = Text == "" ? "" : Text[..^Text.EnumerateRunes().Last().Utf16SequenceLength];
            else if (!Rune.IsControl(letter) && takes?.Invoke(letter) != false && Text.EnumerateRunes().Count() < most) Text += letter;
        }
    }

    internal override void Draw(PanelPainter painter)
    {
        if (arranged != (Text, height, size)) Arrange(Typeface.Of(lettering));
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
