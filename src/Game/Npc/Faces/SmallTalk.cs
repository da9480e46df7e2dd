namespace LastOrders;

/// <summary>Who has an answer when somebody asks into the room: a line a pair of questions and answers, in assets/texts/TALK.tsv.</summary>
public static class SmallTalk
{
    private const string Path = "texts/TALK.tsv";

    private static readonly Lazy<ILookup<(string Asks, string Question), (string Name, string Words)>> answers = new(static () =>
        Resources.ReadText(Path).Split('\n').Skip(1).Select(static row => row.TrimEnd('\r').Split('\t')).Where(static row => row.Length == 4)
            .ToLookup(static row => (row[0], row[1]), static row => (row[2], row[3])));

    /// <summary>Somebody who knows what to say to that, with his line.</summary>
    /// <param name="others">Who listens and may speak.</param>
    public static (EnemyBip Who, SpokenLine Line)? AnswerTo(EnemyBip asking, string question, IEnumerable<EnemyBip> others)
    {
        var known = answers.Value[(asking.realName, question)];
        foreach (var other in others)
            foreach (var (name, words) in known)
                if (other.realName == name && other.emotionSystem!.expression.Lines(DialogType.Casual).FirstOrDefault(line => line.Text == words) is { } line)
                    return (other, line);
        return null;
    }
}
