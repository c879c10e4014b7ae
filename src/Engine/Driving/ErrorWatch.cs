namespace Kestrin.Engine;

/// <summary>Collects the errors that are logged while it lives, so that a test or a drive script can fail on them.</summary>
public sealed class ErrorWatch : IDisposable
{
    readonly List<string> logged = [];
    readonly List<string> expected = [];
    readonly Func<bool> isOurs;

    /// <param name="isOurs">Asked on the thread that logs; tells apart tests that run side by side.</param>
    public ErrorWatch(Func<bool>? isOurs = null)
    {
        this.isOurs = isOurs ?? (() => true);
        Log.Written += Note;
    }

    /// <summary>All errors so far, the expected ones too.</summary>
    public IReadOnlyList<string> Logged
    {
        get
        {
            lock (logged)
                return [.. logged];
        }
    }

    /// <summary>The first error that nobody expected, or nothing.</summary>
    public string? Unexpected => Logged.FirstOrDefault(error => !expected.Exists(error.Contains));

    /// <summary>What is wrong at the end of a run: an unexpected error, or an expected one that never came.</summary>
    public string? Verdict =>
        Unexpected is { } error ? $"an error was logged: {error}"
        : expected.Find(text => !Logged.Any(line => line.Contains(text))) is { } missing
            ? $"the expected error '{missing}' was not logged"
        : null;

    /// <summary>Errors that contain this text are no failure, and at least one must come.</summary>
    public void Expect(string text) => expected.Add(text);

    public void Dispose() => Log.Written -= Note;

    void Note(LogLine line)
    {
        if (line.Level != LogLevel.Error || !isOurs())
            return;
        lock (logged)
            logged.Add(line.Text);
    }
}
