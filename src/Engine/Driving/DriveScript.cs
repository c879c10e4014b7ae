using System.Globalization;
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Plays the game by a script, a step a line; content/scenes/README.md lists the steps. Called once after each frame, so that it
/// serves a window, a run without one and tests alike.
/// </summary>
public sealed class DriveScript
{
    const double UsualLimit = 60,
        ReactionLimit = 5;

    readonly record struct Line(int Number, string Text);

    readonly Line[] lines;
    readonly Driver driver;
    readonly ErrorWatch errors;

    /// <summary>Buttons that close the messages which chance may bring.</summary>
    readonly List<string> dismissers = [];
    readonly string folder;
    readonly Func<Picture?> capture;
    int at;
    string clicked = "";
    int lastBegun = -1;
    double begun = -1;
    bool isHolding;

    /// <param name="errors">An error that it has not expected ends the script.</param>
    /// <param name="folder">Where pictures and lists of widgets are written.</param>
    /// <param name="capture">The frame just drawn; nothing where nobody draws.</param>
    public DriveScript(string text, ErrorWatch errors, string folder = ".", Func<Picture?>? capture = null)
        : this(text, errors, folder, capture, new Driver()) { }

    /// <summary>A piece of a longer script works the same pointer and keys, so that the rest of it is heard, too.</summary>
    DriveScript(string text, ErrorWatch errors, string folder, Func<Picture?>? capture, Driver driver)
    {
        lines =
        [
            .. text.Split('\n').Select((line, i) => new Line(i + 1, WithoutComment(line).Trim())).Where(line => line.Text != ""),
        ];
        this.driver = driver;
        this.errors = errors;
        this.folder = folder;
        this.capture = capture ?? (() => Graphics.Device.Capture());
    }

    /// <summary>The line that could not be carried out and why.</summary>
    public string? Error { get; private set; }

    public bool IsDone => Error != null || at == lines.Length && !driver.IsBusy;

    /// <summary>Frames are drawn only while <see cref="AwaitsPicture"/>, so a picture has to wait for one.</summary>
    public bool DrawsOnDemand { get; init; }

    public bool AwaitsPicture { get; private set; }

    /// <summary>Steps of the game's own: each gives pieces of script, and is asked for the next when one has been played.</summary>
    public IReadOnlyDictionary<string, Func<string, IEnumerable<string>>> Guides { get; init; } =
        new Dictionary<string, Func<string, IEnumerable<string>>>();

    /// <summary>The guide that leads now, and the piece that it has given.</summary>
    IEnumerator<string>? guide;
    DriveScript? piece;

    /// <summary>Told when a step "reach" is done: what was clicked last before it.</summary>
    public Action<string>? Reached { get; init; }

    /// <summary>The step that is being carried out, for a message.</summary>
    string Place => lastBegun < 0 ? "before the first line" : $"line {lines[lastBegun].Number}: {lines[lastBegun].Text}";

    /// <summary>Runs frames until the script ends; what failed, or nothing.</summary>
    /// <param name="errors">The caller's own watch, with the errors that it expects.</param>
    public static string? Play(string text, ErrorWatch? errors = null)
    {
        using var own = errors == null ? new ErrorWatch() : null;
        var script = new DriveScript(text, errors ?? own!);
        do World.Step();
        while (!script.Frame());
        return script.Error ?? own?.Verdict;
    }

    /// <summary>Carries out what can be done now. True when the script has ended.</summary>
    public bool Frame()
    {
        if (Error == null && errors.Unexpected is { } logged)
            Error = $"{Place}: an error was logged: {logged}";
        while (!IsDone && !driver.IsBusy)
        {
            var text = lines[at].Text;
            lastBegun = at;
            if (begun < 0)
                begun = Clock.SinceStart;
            string? problem;
            double limit;
            try
            {
                (problem, limit) = Try(text);
            }
            catch (Exception e) when (e is FormatException or IOException or UnauthorizedAccessException)
            {
                problem = e.Message;
                limit = 0;
            }
            if (problem == null)
            {
                at++;
                begun = -1;
                continue;
            }
            if (Clock.SinceStart - begun >= limit)
                Error = $"{Place}: {problem}";
            break;
        }
        return IsDone;
    }

    /// <summary>What is not so yet, and for how many seconds since the step began that is no failure.</summary>
    (string? Problem, double Limit) Try(string line)
    {
        var space = line.IndexOf(' ');
        var (step, rest) = space < 0 ? (line, "") : (line[..space], line[(space + 1)..].Trim());
        if (rest == "" && step != "release")
            throw new FormatException($"'{step}' needs more, or there is no such step");
        switch (step)
        {
            case "wait":
                var (name, limit) = TakeLimit(rest);
                return (IsShown(name) ? null : $"was not shown within {limit:0.#} s", limit);
            case "reach":
                var (wanted, longest) = TakeLimit(rest);
                if (Driver.Find(wanted) is not { } found || !Driver.CanClick(found))
                {
                    Dismiss();
                    return ($"could not be clicked within {longest:0.#} s", longest);
                }
                Reached?.Invoke(clicked);
                return default;
            case "type":
                return (driver.Type(rest), ReactionLimit);
            case "click":
                clicked = rest;
                return (Click(rest), ReactionLimit);
            case "dismiss":
                dismissers.Add(rest);
                return default;
            case "key":
                var struck = Keys(rest);
                driver.Press(struck[^1], struck[..^1]);
                return default;
            case "hold":
                return Hold(rest);
            case "press":
                if (!rest.Contains(','))
                    return (driver.PressOn(rest), ReactionLimit);
                driver.PressAt(Point(rest));
                return default;
            case "move":
                driver.MoveTo(Point(rest));
                return default;
            case "release":
                driver.Release();
                return default;
            case "later":
                Clock.Skip(Span(rest));
                return default;
            case "error":
                errors.Expect(rest);
                return default;
            case "drag" or "carry":
                if (rest.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var from, var to])
                    throw new FormatException($"{step} needs two points");
                if (step == "drag")
                    driver.Drag(Point(from), Point(to));
                else
                    driver.Carry(Point(from), Point(to));
                return default;
            case "sleep":
                var seconds = Number(rest);
                return (Clock.SinceStart - begun >= seconds ? null : "is sleeping", double.MaxValue);
            case "expect":
                var unwanted = rest.StartsWith("not ", StringComparison.Ordinal);
                if (unwanted)
                    rest = rest[4..].Trim();
                return (
                    Driver.Shows(rest) != unwanted ? null
                    : unwanted ? "is still shown"
                    : "is not shown",
                    ReactionLimit
                );
            case "check" when rest == "texts":
                var illegible = string.Join("; ", Driver.IllegibleTexts());
                return (illegible == "" ? null : illegible, 0);
            case "shot":
                AwaitsPicture = DrawsOnDemand && !AwaitsPicture;
                if (AwaitsPicture)
                    return ("nothing was drawn", ReactionLimit);
                // Without a window there is nothing to see; scripts run the same there.
                if (capture() is { } picture)
                    File.WriteAllBytes(Path.Combine(folder, rest), picture.ToPng());
                return default;
            case "dump":
                File.WriteAllLines(Path.Combine(folder, rest), Driver.Seen().Select(widget => widget.ToString()));
                return default;
            default:
                return (FollowGuide(step, rest), double.MaxValue);
        }
    }

    string? FollowGuide(string step, string rest)
    {
        guide ??= Guides.TryGetValue(step, out var guides)
            ? guides(rest).GetEnumerator()
            : throw new FormatException($"there is no step '{step}'");
        if (piece?.Frame() != false)
        {
            if (piece?.Error is { } error)
                throw new FormatException(error);
            piece = guide.MoveNext()
                ? new DriveScript(guide.Current, errors, folder, capture, driver) { DrawsOnDemand = DrawsOnDemand }
                : null;
        }
        AwaitsPicture = piece is { AwaitsPicture: true };
        if (piece != null)
            return "is under way";
        guide = null;
        return null;
    }

    /// <summary>When the click can't be done, a message that may be in its way is closed for the next try.</summary>
    string? Click(string what)
    {
        var problem = driver.Click(what);
        if (problem != null)
            Dismiss();
        return problem;
    }

    void Dismiss()
    {
        foreach (var button in dismissers)
            if (driver.Click(button) == null)
                break;
    }

    /// <summary>Presses the keys when the step begins, and lets them go when their time is over.</summary>
    (string? Problem, double Limit) Hold(string text)
    {
        if (text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var names, var seconds])
            throw new FormatException("hold needs a key and seconds");
        var keys = Keys(names);
        var isOver = Clock.SinceStart - begun >= Number(seconds);
        if (!isHolding)
            driver.Hold(keys);
        if (isOver)
            driver.Release(keys);
        isHolding = !isOver;
        return (isOver ? null : "is holding", double.MaxValue);
    }

    /// <summary>One key, or several like "leftcontrol+a".</summary>
    static Key[] Keys(string text) =>
        [
            .. text.Split('+')
                .Select(name =>
                    Enum.TryParse<Key>(name, ignoreCase: true, out var key)
                        ? key
                        : throw new FormatException($"there is no key '{name}'")
                ),
        ];

    static TimeSpan Span(string text) =>
        (text[^1], Number(text[..^1])) switch
        {
            (_, not (>= 0 and <= 100_000)) => throw new FormatException($"'{text}' is too long a time, or below zero"),
            ('s', var seconds) => TimeSpan.FromSeconds(seconds),
            ('m', var minutes) => TimeSpan.FromMinutes(minutes),
            ('h', var hours) => TimeSpan.FromHours(hours),
            ('d', var days) => TimeSpan.FromDays(days),
            _ => throw new FormatException($"'{text}' is no time like 30m, 8h or 7d"),
        };

    /// <summary>The screens of the menus have left their scenes, so that they stay over loads.</summary>
    static bool IsShown(string name)
    {
        bool isIt(string? scene) => name.Equals(scene, StringComparison.OrdinalIgnoreCase);
        return World.Scenes.Any(scene => scene.Roots.Any(root => root.ActiveInHierarchy && (isIt(scene.Name) || isIt(root.File))))
            || Driver.Find(name) != null;
    }

    static (string, double) TakeLimit(string text) =>
        text.LastIndexOf(' ') is > 0 and var space
        && double.TryParse(text[(space + 1)..], CultureInfo.InvariantCulture, out var limit)
            ? (text[..space].Trim(), limit)
            : (text, UsualLimit);

    static Vector2 Point(string text) =>
        text.Split(',') is [var x, var y]
            ? new Vector2((float)Number(x), (float)Number(y))
            : throw new FormatException($"'{text}' is no point like 300,200");

    static double Number(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"'{text}' is no number");

    /// <summary>A '#' after a blank; colours and ids keep theirs.</summary>
    static string WithoutComment(string line)
    {
        if (line.TrimStart().StartsWith('#'))
            return "";
        var at = line.IndexOf(" # ", StringComparison.Ordinal);
        return at < 0 ? line : line[..at];
    }
}
