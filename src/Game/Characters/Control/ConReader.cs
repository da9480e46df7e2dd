using System.Globalization;

namespace LastOrders;

/// <summary>Goes through a controller file line by line and names the place of every mistake.</summary>
public sealed class ConReader(string text, string file)
{
    private const int LongestLine = 195;
    private readonly StringReader reader = new(text);
    private string[] words = [];
    private int number;

    /// <summary>The kind of the present line, of <see cref="ConUtils"/>.</summary>
    public int Type { get; private set; }

    /// <summary>Trimmed.</summary>
    public string Line { get; private set; } = "";

    /// <summary>The line's second word: a name or a choice.</summary>
    public string Word => words.Length > 1 ? words[1] : throw Wrong("needs something after it");

    public float Number => NumberAt(1);
    public Vector3 Vector => new(NumberAt(1), NumberAt(2), NumberAt(3));

    /// <summary>Only "true" is true.</summary>
    public bool Flag => Word == "true";

    public int Whole => int.TryParse(Word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value)
        ? value : throw Wrong($"needs a whole number, not '{Word}'");

    /// <summary>Goes to the next line. False at the end of a block: its last word, the end of the text, or a line that is too long.</summary>
    public bool Read(int blockEnd)
    {
        if (reader.ReadLine() is not { } line) return false;
        number++;
        if (line.Length > LongestLine) return false;
        Line = line.Trim();
        words = Line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Type = ConUtils.getConLineType(Line);
        return Type != blockEnd;
    }

    public void ReadKnots(GenericTrajectory<float> knots, int blockEnd)
    {
        while (Read(blockEnd))
            if (Type == ConUtils.CON_NOT_IMPORTANT) knots.addKnot(NumberAt(0), NumberAt(1));
    }

    public void ReadKnots(GenericTrajectory<Vector3> knots, int blockEnd)
    {
        while (Read(blockEnd))
            if (Type == ConUtils.CON_NOT_IMPORTANT) knots.addKnot(NumberAt(0), Vector);
    }

    private float NumberAt(int word)
    {
        if (word >= words.Length) throw Wrong(word == 0 ? "needs numbers" : $"needs {word} number{(word > 1 ? "s" : "")}");
        return float.TryParse(words[word], NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value : throw Wrong($"needs a number, not '{words[word]}'");
    }

    private InvalidDataException Wrong(string trouble) => new($"{file}:{number}: '{Line}' {trouble}.");
}
