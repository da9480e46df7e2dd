using System.Runtime.InteropServices;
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
        try { file = File.ReadAllBytes(Assets.PathOf(name)); }
        catch (IOException error)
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
