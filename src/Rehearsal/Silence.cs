namespace LastOrders.Rehearsals;

/// <summary>Catches what the game complains about, so that provoked errors don't clutter the output.</summary>
public sealed class Silence : IDisposable
{
    private readonly Action<LogLevel, string> before = Log.Writer;

    public Silence() => Log.Writer = (level, line) =>
    {
        if (level == LogLevel.Error) Errors.Add(line);
        else if (level == LogLevel.Warn) Warnings.Add(line);
    };

    public List<string> Errors { get; } = [];

    /// <summary>Troubles that were mended.</summary>
    public List<string> Warnings { get; } = [];

    public void Dispose() => Log.Writer = before;
}
