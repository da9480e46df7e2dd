using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace LastOrders.Engine;

/// <summary>One letter: where it lies in the sheet, and its measures as shares of the letter size.</summary>
internal readonly record struct Glyph(Vector2 Low, Vector2 High, Vector2 Offset, Vector2 Size, float Advance);

/// <summary>
/// The letters of a font as distances to their outlines, which stay sharp at any size. Each is made when it is first
/// needed: six languages have too many to make them all.
/// </summary>
internal sealed unsafe class Typeface
{
    public const int SheetSize = 2048;
    private const int LetterSize = 40;
    private const int Cell = 56;
    private const int Columns = SheetSize / Cell;

    /// <summary>For everybody who writes: where its letters lie stays the same as long as the program runs.</summary>
    public static readonly Typeface Plain = new("type/Text.ttf"), Headline = new("type/Display.ttf"), Phone = new("type/Phone.ttf");

    public static Typeface Of(Lettering lettering) => lettering switch { Lettering.Headline => Headline, Lettering.Phone => Phone, _ => Plain };

    private readonly Dictionary<int, Glyph> glyphs = [];
    private readonly byte[] file;
    private readonly string name;

    private Typeface(string name)
    {
        this.name = name;
        try
        {
            file = File.ReadAllBytes(Assets.PathOf(name));
            // the library would believe it, and end the program
            if (!file.AsSpan().StartsWith("\0\x01\0\0\0"u8)) throw new InvalidDataException("it is no TrueType file");
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error("Text", $"'{name}' can't be read, there will be no letters: {error.Message}");
            file = [];
        }
    }

    /// <summary>One byte a pixel: 128 is the outline, more is inside.</summary>
    public byte[] Sheet { get; } = new byte[SheetSize * SheetSize];

    /// <summary>Grows with every new letter.</summary>
    public int Version { get; private set; }

    public Glyph Get(int letter) => glyphs.TryGetValue(letter, out var glyph) ? glyph : glyphs[letter] = Make(letter);

    private Glyph Make(int letter)
    {
        if (file.Length == 0 || glyphs.Count >= Columns * Columns) return default;
        Raylib.SetTraceLogLevel(TraceLogLevel.Error); // it would complain about every letter with an accent
        fixed (byte* data = file)
        {
            var made = Raylib.LoadFontData(data, file.Length, LetterSize, &letter, 1, FontType.Sdf);
            if (made is null) return default;
            var glyph = Place(*made);
            Raylib.UnloadFontData(made, 1);
            return glyph;
        }
    }

    private Glyph Place(in GlyphInfo made)
    {
        int width = Math.Min(made.Image.Width, Cell), height = Math.Min(made.Image.Height, Cell);
        var advance = made.AdvanceX / (float)LetterSize;
        if (made.Image.Data is null || width == 0) return new Glyph(default, default, default, default, advance);

        int left = Version % Columns * Cell, top = Version / Columns * Cell;
        for (int y = 0; y < height; y++)
            Marshal.Copy((nint)made.Image.Data + y * made.Image.Width, Sheet, (top + y) * SheetSize + left, width);
        Version++;
        var size = new Vector2(width, height);
        return new Glyph(new Vector2(left, top) / SheetSize, (new Vector2(left, top) + size) / SheetSize,
            new Vector2(made.OffsetX, made.OffsetY) / LetterSize, size / LetterSize, advance);
    }

    public override string ToString() => name;
}

/// <summary>A letter at its place: x to the right and y up from the middle of the text.</summary>
internal readonly record struct PlacedGlyph(Glyph Glyph, Vector2 Corner, float Scale);

/// <summary>Breaks a text into lines and, where a language needs more room than there is, makes it smaller until it fits.</summary>
internal static class TextLayout
{
    private const float LettersInLine = 0.8f; // the rest of a line's height is air
    private const float Smallest = 0.25f;

    public static PlacedGlyph[] Arrange(Typeface face, string text, float height, Align align, Vector2 room)
    {
        for (float scale = height; ; scale *= 0.93f)
        {
            var lines = Break(face, text, scale, room.X, out bool fits);
            fits &= lines.Count == 1 || lines.Count * scale <= room.Y * 1.05f;
            if (fits || scale < height * Smallest) return Place(face, lines, scale, align, room.X);
        }
    }

    public static Vector2 Measure(Typeface face, string text, float height, float widest)
    {
        var lines = Break(face, text, height, widest, out _);
        return new(lines.Max(line => Width(face, line, height)), lines.Count * height);
    }

    /// <summary>Of a single line.</summary>
    public static float Width(Typeface face, string line, float height) =>
        line.EnumerateRunes().Sum(rune => face.Get(rune.Value).Advance) * height * LettersInLine;

    private static List<string> Break(Typeface face, string text, float height, float width, out bool fits)
    {
        var lines = new List<string>();
        fits = true;
        foreach (string paragraph in text.ReplaceLineEndings("\n").Replace("<br>", "\n").Split('\n'))
        {
            int start = 0, lastGap = -1;
            float x = 0;
            for (int i = 0; i < paragraph.Length; i++)
            {
                if (char.IsLowSurrogate(paragraph[i])) continue;
                x += face.Get(Letter(paragraph, i)).Advance * height * LettersInLine;
                if (paragraph[i] == ' ')
                {
                    if (!Binds(paragraph, i)) lastGap = i;
                }
                else if (i > start && MayBreak(paragraph[i - 1], paragraph[i])) lastGap = i - 1;
                if (x <= width || i == start) continue;
                if (lastGap < start)
                {
                    fits = false; // a single word is too long
                    continue;
                }
                lines.Add(paragraph[start..(lastGap + 1)].TrimEnd());
                start = i = lastGap + 1;
                (x, lastGap, i) = (0, -1, i - 1);
            }
            lines.Add(paragraph[start..]);
        }
        return lines;
    }

    private static PlacedGlyph[] Place(Typeface face, List<string> lines, float height, Align align, float width)
    {
        var placed = new List<PlacedGlyph>();
        float scale = height * LettersInLine, y = lines.Count * height / 2 - (height - scale) / 2;
        foreach (string line in lines)
        {
            float length = Width(face, line, height);
            float x = align switch { Align.Left => -width / 2, Align.Right => width / 2 - length, _ => -length / 2 };
            foreach (var rune in line.EnumerateRunes())
            {
                var glyph = face.Get(rune.Value);
                if (glyph.Size.X > 0) placed.Add(new PlacedGlyph(glyph, new Vector2(x + glyph.Offset.X * scale, y - glyph.Offset.Y * scale), scale));
                x += glyph.Advance * scale;
            }
            y -= height;
        }
        return [.. placed];
    }

    private static int Letter(string text, int at) => Rune.TryGetRuneAt(text, at, out var rune) ? rune.Value : '?';

    /// <summary>The French leave air before some signs, and within their quotation marks: no line ends there.</summary>
    private static bool Binds(string text, int gap) =>
        gap + 1 < text.Length && ":;!?»".Contains(text[gap + 1]) || gap > 0 && text[gap - 1] == '«';

    /// <summary>Between Chinese signs and Japanese syllables a line may end; not within a word of katakana, nor before a small letter or a full stop.</summary>
    private static bool MayBreak(char before, char letter) =>
        letter is >= '\u3040' and <= '\u9fff' && !"ーぁぃぅぇぉっゃゅょ".Contains(letter) && !(IsKatakana(before) && IsKatakana(letter));

    private static bool IsKatakana(char letter) => letter is >= '\u30a0' and <= '\u30ff';
}
