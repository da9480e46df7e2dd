namespace LastOrders.Engine;

public enum LogLevel { Debug, Info, Warn, Error }

/// <summary>Lines for somebody who wants to know why. Nothing is logged every frame.</summary>
public static class Log
{
    public static LogLevel Lowest { get; set; } = LogLevel.Info;

    /// <summary>Where the lines go; the console unless a test listens.</summary>
    public static Action<LogLevel, string> Writer { get; set; } = static (level, line) =>
        (level >= LogLevel.Warn ? Console.Error : Console.Out).WriteLine(line);

    public static void Debug(string source, string text) => Write(LogLevel.Debug, source, text);
    public static void Info(string source, string text) => Write(LogLevel.Info, source, text);
    public static void Warn(string source, string text) => Write(LogLevel.Warn, source, text);
    public static void Error(string source, string text) => Write(LogLevel.Error, source, text);

    private static void Write(LogLevel level, string source, string text)
    {
        if (level >= Lowest) Writer(level, level >= LogLevel.Warn ? $"{level}: [{source}] {text}" : $"[{source}] {text}");
    }
}
