using System.Collections.Concurrent;

namespace Kestrin.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>The one log. Lines go to the error stream and to whoever listens; the last ones stay readable.</summary>
public static class Log
{
    const int Kept = 1000;
    static readonly ConcurrentQueue<LogLine> lines = new();
    static readonly ConcurrentDictionary<string, bool> toldOnce = new();

    public static event Action<LogLine>? Written;

    /// <summary>Lines below this level are kept but not printed.</summary>
    public static LogLevel Printed { get; set; } = LogLevel.Warning;

    public static IReadOnlyCollection<LogLine> Lines => lines;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warn(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>An exception where it is handled, with what it happened to.</summary>
    public static void Error(string where, Exception e) => Write(LogLevel.Error, $"{where}: {e}");

    /// <summary>For a mistake in the content, which is met again and again: one line until the world ends.</summary>
    public static void ErrorOnce(string text)
    {
        if (toldOnce.TryAdd(text, true))
            Error(text);
    }

    internal static void ForgetToldErrors() => toldOnce.Clear();

    public static void Clear() => lines.Clear();

    /// <summary>To the error stream only. Its terminal may have been closed, or the disk of its file be full; the game goes on.</summary>
    public static void Print(string text)
    {
        try
        {
            Console.Error.Write(text);
        }
        catch (IOException)
        {
            // There is nobody left to tell.
        }
    }

    static void Write(LogLevel level, string text)
    {
        var line = new LogLine(level, text);
        lines.Enqueue(line);
        while (lines.Count > Kept)
            lines.TryDequeue(out _);
        if (level >= Printed)
            Print((level == LogLevel.Info ? text : $"{level.ToString().ToLowerInvariant()}: {text}") + Environment.NewLine);
        Written?.Invoke(line);
    }
}
