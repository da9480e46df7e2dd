using System.Buffers.Binary;

namespace LastOrders.Tests;

public sealed class TypeTests
{
    /// <summary>Only the characters that the texts use are in the typefaces. If one is missing here: art/build type.</summary>
    [Theory]
    [InlineData("Text")]
    [InlineData("Display")]
    public void ATypefaceHasEveryCharacterOfEveryLanguage(string face)
    {
        var known = CharactersOf(File.ReadAllBytes(Assets.PathOf($"type/{face}.ttf")));
        var texts = Directory.GetFiles(Assets.PathOf("texts"), "*.tsv").SelectMany(static file => File.ReadAllText(file)).Where(static c => !char.IsControl(c));
        Assert.Empty(texts.Where(c => !known.Contains(c)).Distinct());
    }

    /// <summary>Reads the font's own table of ranges (cmap, format 4).</summary>
    private static HashSet<char> CharactersOf(byte[] font)
    {
        int Number(int at) => BinaryPrimitives.ReadUInt16BigEndian(font.AsSpan(at));
        int Long(int at) => (int)BinaryPrimitives.ReadUInt32BigEndian(font.AsSpan(at));

        int entry = Enumerable.Range(0, Number(4)).Select(static i => 12 + 16 * i).Single(at => font.AsSpan(at, 4).SequenceEqual("cmap"u8));
        int map = Long(entry + 8);
        int table = Enumerable.Range(0, Number(map + 2)).Select(i => map + Long(map + 8 + 8 * i)).First(at => Number(at) == 4);
        int twice = Number(table + 6); // two bytes for each range: first all ends, then, after a gap of two, all starts
        var characters = new HashSet<char>();
        for (int i = 0; i < twice; i += 2)
            for (int c = Number(table + 16 + twice + i); c <= Number(table + 14 + i) && c < 0xFFFF; c++)
                characters.Add((char)c);
        return characters;
    }
}
