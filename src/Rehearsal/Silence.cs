namespace LastOrders.Rehearsals;

/// <summary>Catches what the game complains about, so that provoked errors don't clutter the output.</summary>
public sealed class Silence : IDisposable
{
    private readonly Action<LogLevel, string> before = Log.Writer;

    public Silence() => Log.Writer = (level, line) =>
    {
        if (level == LogLevel.Error) Errors.Add(line);
    };

    public List<string> Errors { get; } = [];

    public void Dispose() => Log.Writer = before;
}
