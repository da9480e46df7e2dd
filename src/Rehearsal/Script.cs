using System.Globalization;

namespace LastOrders.Rehearsals;

/// <summary>
/// Plays what stands in a file, a moment a line: the same scene before and after a change, for pictures and for trying something out.
/// What can be written there is listed in <see cref="Verbs"/>.
/// <code>
/// be Kai                # without a time: before the place opens
/// 1.0 at 4 12 90        # seconds since the start
/// 1.2 give right Pint
/// +0.5 tap MouseRight   # so much after the line before
/// +0.1 strip swing 12 0.04
/// </code>
/// </summary>
public sealed class Script : Component
{
    private const double Settling = 0.14; // seconds of pictures until light, shadow and edges are right

    private readonly string name;
    private readonly PriorityQueue<Line, (double At, int Order)> lines = new(), promised = new();
    private int count;
    private string? shot;
    private Func<bool>? awaited;
    private double waited, stopped, patience; // seconds

    private Script(string name) => this.name = name;

    private readonly record struct Line(Verb Verb, string[] Words, int Number);

    /// <summary>The window stays open after the last line.</summary>
    public bool Stays { get; set; }

    public bool IsOver => lines.Count == 0 && promised.Count == 0 && shot is null;

    /// <summary>A picture is wanted now or very soon.</summary>
    public bool NeedsPictures => shot is not null || TakesOne(promised, Time.RealNow) || (awaited is null && TakesOne(lines, Time.RealNow - waited));

    /// <exception cref="FormatException">Says which line nobody understands, and what can be written.</exception>
    public static Script Read(string file) => Read(Path.GetFileName(file), File.ReadAllLines(file));

    /// <inheritdoc cref="Read(string)"/>
    public static Script Read(string name, params IReadOnlyList<string> text)
    {
        var script = new Script(name);
        double at = 0;
        for (int i = 0; i < text.Count; i++)
        {
            string[] words = text[i].Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0) continue;
            if (!double.TryParse(words[0], CultureInfo.InvariantCulture, out double time)) time = -1;
            else
            {
                at = time = words[0][0] == '+' ? at + time : time;
                words = words[1..];
            }
            if (Verbs.Find(words) is not { } verb) throw new FormatException($"{name}:{i + 1}: '{text[i].Trim()}' means nothing here.\n\n{Verbs.Help}");
            script.lines.Enqueue(new Line(verb, words[1..], i + 1), (time, script.count++));
        }
        return script;
    }

    /// <summary>Does something later, as if it stood in the file, whatever the file waits for.</summary>
    public void Later(double seconds, params string[] words) =>
        promised.Enqueue(new Line(Verbs.Find(words)!, words[1..], 0), (Time.RealNow + seconds, count++));

    /// <summary>The clock of the lines that follow stands still until then.</summary>
    public void WaitFor(Func<bool> isSo, double atMost) => (awaited, stopped, patience) = (isSo, Time.RealNow - waited, Time.RealNow + atMost);

    /// <summary>The present picture goes into this file.</summary>
    public void Shoot(string file) => shot = file;

    /// <summary>For the window: where to put the picture that it has just drawn.</summary>
    public string? TakeShot() => Interlocked.Exchange(ref shot, null);

    protected override void OnCreated() => Do(lines, -1);

    protected override void OnFrame()
    {
        Do(promised, Time.RealNow);
        if (awaited is not null)
        {
            if (!awaited() && Time.RealNow < patience) return;
            (awaited, waited) = (null, Time.RealNow - stopped);
        }
        Do(lines, Time.RealNow - waited);
    }

    private static bool TakesOne(PriorityQueue<Line, (double At, int Order)> lines, double now) =>
        lines.UnorderedItems.Any(line => line.Element.Verb.TakesPictures && line.Priority.At < now + Settling);

    private void Do(PriorityQueue<Line, (double At, int Order)> due, double now)
    {
        while ((due != lines || awaited is null) && due.TryPeek(out var line, out var when) && when.At <= now)
        {
            due.Dequeue();
            try { line.Verb.Do(this, line.Words); }
            catch (Exception error) { Log.Error("Script", $"{name}:{line.Number}: {line.Verb.Name} {string.Join(' ', line.Words)}: {error.Message}"); }
        }
    }
}
