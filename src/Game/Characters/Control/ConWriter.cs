using System.Globalization;

namespace LastOrders;

/// <summary>Writes controller files in the form in which they are read.</summary>
public sealed class ConWriter(TextWriter writer)
{
    public void Line(int depth, string text) => writer.WriteLine(new string('\t', depth) + text);
    public void Line(int depth, string word, float value) => Line(depth, word + " " + Text(value));
    public void Line(int depth, string word, bool value) => Line(depth, word + (value ? " true" : " false"));
    public void Line(int depth, string word, Vector3 value) => Line(depth, $"{word} {Text(value.X)} {Text(value.Y)} {Text(value.Z)}");
    public void Blank() => writer.WriteLine();

    public void Knots(int depth, string word, GenericTrajectory<float> knots)
    {
        Line(depth, word);
        for (int i = 0; i < knots.getKnotCount(); i++) Line(depth + 1, Text(knots.getKnotPosition(i)), knots.getKnotValue(i));
        Line(depth, "/" + word);
    }

    public void Knots(int depth, string word, GenericTrajectory<Vector3> knots)
    {
        Line(depth, word);
        for (int i = 0; i < knots.getKnotCount(); i++) Line(depth + 1, Text(knots.getKnotPosition(i)), knots.getKnotValue(i));
        Line(depth, "/" + word);
    }

    private static string Text(float value) => value.ToString("0.#######", CultureInfo.InvariantCulture);
}
