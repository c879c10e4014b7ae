/*
 * Reads the command line into one Options object whose properties can't be set from outside. Read
 * goes through the arguments once and looks each name up in three tables: switches stand alone,
 * texts take the next argument, and numbers take it as a whole number. The entries set the
 * properties, and Check then judges the combinations, because options may come in any order.
 * Whatever is wrong throws a FormatException, whose message the program prints before it ends with
 * status 2.
 */
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    /// <summary>
    /// Written by hand, not built from the tables below, so a new option, default or limit must be
    /// changed here too.
    /// </summary>
    public const string Help = """
        ./play [options]
          --data DIR          where settings, downloads and saved games lie (default: the user's data folder)
          --server HOST:PORT  plays on this server instead of the one that comes with the game
          --size WxH          size of the window (default 1280x720)
          --help              this text

        For developers:
          --scene NAME        begins with this scene
          --account NAME      signs in with this name first; a new name is a new account
          --language NAME     with --account: chooses English or Korean first, as the options do
          --progress STAGE    with a new --account: this stage (10011 to 50291) and all before it are cleared, and the account
                              has the level, heroes, gear and money of a player who has come so far
          --stock N           with --progress: the account also has N heroes, orbs and emblems of all kinds, for long lists
          --stage ID          with --account: begins in this stage's battle; with --headless and no script it plays on
                              automatic to the end of the result, and exits with 1 when an error was logged
          --tutorial ID       with --account: begins in this tutorial, and the later ones follow at their stages; with --scene
                              or --stage it waits for its own moment. In a battle the key Q ends a step. A new account gets
                              the progress that its tutorial needs
          --headless          without window and sound, as fast as it can; the own server's clock follows the game's
          --quick             with --drive: as fast and repeatable as --headless, but with a window that draws each shot
          --seed N            makes chance repeatable
          --log               prints every line of the log; otherwise only warnings and errors
          --stats             writes a line of figures at the end: frame times, memory, seconds until each scene was shown,
                              and how the battle of --stage went
          --drive FILE        plays a script; ends with status 0, or with 1 at a line that fails or an error in the log.
                              content/scenes/README.md lists the steps, among them:
                                later 8h                       sets the clocks of game and own server forward; also 30m, 7d
                                press X,Y  move X,Y  release   a finger, for joystick and aiming
                                hold KEY 2                     a key, held for so many seconds
        """;

    public bool Headless { get; private set; }
    /// <summary>
    /// Together with --headless no window is made, and the run goes as with --headless alone.
    /// </summary>
    public bool Quick { get; private set; }

    /// <summary>Nobody watches: time passes by frames, not by the clock.</summary>
    public bool IsUnwatched => Headless || Quick;

    /// <summary>Neither a person nor a script steers.</summary>
    public bool PlaysAlone => Headless && Drive == null;
    /// <summary>
    /// Null without a script, which together with Headless makes PlaysAlone true.
    /// </summary>
    public string? Drive { get; private set; }
    public string? Data { get; private set; }
    public string DataFolder => Data ?? Storage.UserFolder("Kestrin");
    /// <summary>
    /// Follows --data, so a run with a folder of its own also has its own settings.
    /// </summary>
    public string SettingsFile => Path.Combine(DataFolder, GameSettings.FileName);
    public string? Server { get; private set; }
    /// <summary>
    /// Values from the command line have passed the limits in ReadSize.
    /// </summary>
    public (int Width, int Height) Size { get; private set; } = (1280, 720);
    /// <summary>
    /// Null lets the game take its seed from the system's tick count.
    /// </summary>
    public int? Seed { get; private set; }
    public string? Scene { get; private set; }
    public string? Account { get; private set; }
    public string? Language { get; private set; }
    public int? Progress { get; private set; }
    /// <summary>
    /// Zero means that the option wasn't given, so --stock 0 passes Check even without --progress.
    /// </summary>
    public int Stock { get; private set; }
    public int? Stage { get; private set; }
    public int? Tutorial { get; private set; }
    public bool Stats { get; private set; }
    public bool PrintsLog { get; private set; }

    /// <summary>The game begins with its logo and downloads, as it does for players.</summary>
    public bool IsNormalStart => Scene == null && Account == null;
    public bool ShowsHelp { get; private set; }

    /// <summary>
    /// The tables are static and shared, so each entry gets the object to change as an argument.
    /// They lie inside the class because the setters are private.
    /// </summary>
    static readonly Dictionary<string, Action<Options>> switches = new()
    {
        ["--headless"] = options => options.Headless = true,
        ["--quick"] = options => options.Quick = true,
        ["--stats"] = options => options.Stats = true,
        ["--log"] = options => options.PrintsLog = true,
        ["--help"] = options => options.ShowsHelp = true,
        ["-h"] = options => options.ShowsHelp = true,
    };

    /// <summary>With a value behind them.</summary>
    static readonly Dictionary<string, Action<Options, string>> texts = new()
    {
        ["--drive"] = (options, value) => options.Drive = value,
        ["--data"] = (options, value) => options.Data = value,
        ["--server"] = (options, value) => options.Server = ReadServer(value),
        ["--size"] = (options, value) => options.Size = ReadSize(value),
        ["--scene"] = (options, value) => options.Scene = value,
        ["--account"] = (options, value) => options.Account = value,
        ["--language"] = (options, value) => options.Language = value,
    };

    /// <summary>
    /// Any whole number gets in here, also a negative one; Check limits progress and stock
    /// afterwards.
    /// </summary>
    static readonly Dictionary<string, Action<Options, int>> numbers = new()
    {
        ["--seed"] = (options, value) => options.Seed = value,
        ["--progress"] = (options, value) => options.Progress = value,
        ["--stock"] = (options, value) => options.Stock = value,
        ["--stage"] = (options, value) => options.Stage = value,
        ["--tutorial"] = (options, value) => options.Tutorial = value,
    };

    /// <summary>
    /// Collected from the tables, so a new entry there appears without a change here.
    /// </summary>
    public static IEnumerable<string> Names => [.. switches.Keys, .. texts.Keys, .. numbers.Keys];

    /// <exception cref="FormatException">With what is wrong, as a person wants to read it.</exception>
    public static Options Read(IReadOnlyList<string> args)
    {
        var options = new Options();
        for (var i = 0; i < args.Count; i++)
        {
            var name = args[i];
            // Moves the loop's own index on, so the value isn't read again as an option: for
            // --size 800x600 at 0 and 1, i becomes 1 here and the loop goes on at 2. Only called
            // for options with a value; a missing or empty one throws.
            string Value() => ++i < args.Count && args[i] != "" ? args[i] : throw new FormatException($"{name} needs a value");
            int Number() =>
                int.TryParse(Value(), out var number) ? number : throw new FormatException($"{name} needs a whole number");
            // An option given twice is simply set twice, so --seed 1 --seed 2 leaves 2.
            if (switches.TryGetValue(name, out var turnOn))
                turnOn(options);
            else if (texts.TryGetValue(name, out var take))
                take(options, Value());
            else if (numbers.TryGetValue(name, out var count))
                count(options, Number());
            else
                throw new FormatException($"'{name}' is no option; --help lists them");
        }
        // Must come after the loop: in --stage 10011 --account Ann the account isn't known yet
        // when the stage is read.
        options.Check();
        return options;
    }

    /// <summary>
    /// Throws at the first broken rule, so a person sees one message at a time.
    /// </summary>
    void Check()
    {
        // Game.Play relies on this when it asks the script whether it awaits a picture.
        if (Quick && Drive == null)
            throw new FormatException("--quick needs --drive");
        // The names must match exactly, so korean in small letters is refused.
        if (Language != null && (Account == null || Language is not ("English" or "Korean")))
            throw new FormatException("--language needs --account, and English or Korean");
        if (Tutorial != null && Account == null)
            throw new FormatException("--tutorial needs --account");
        // Stage and scene would both decide where the game begins, so only one is allowed.
        if (Stage != null && (Account == null || Scene != null))
            throw new FormatException("--stage needs --account and no --scene");
        // Stands before the early return below, which would otherwise let --stock without
        // --progress through.
        if (Stock != 0 && (Progress == null || Stock is < 0 or > HeadStart.MostStock))
            throw new FormatException($"--stock needs --progress and a number up to {HeadStart.MostStock}");
        // All that follows concerns --progress. The last digit must be 1: 10031 % 10 gives 1 and
        // passes, 10032 gives 2 and is refused.
        if (Progress is not { } stage)
            return;
        // The progress is written straight into the game's own server, which another server
        // doesn't offer. One named in the settings isn't seen here; Game then only logs a warning.
        if (Account == null || Server != null)
            throw new FormatException("--progress needs --account and the game's own server");
        // Whether there is such a stage is known when the tables are loaded.
        if (stage is < 10011 or > 59991 || stage % 10 != 1)
            throw new FormatException("--progress needs a stage of the adventure, like 10031 or 50291");
    }

    /// <summary>
    /// Takes exactly two whole numbers around a small x, from 320x180 up to 16384x16384. 1920x1080
    /// gives (1920, 1080); 300x200 fails at the width.
    /// </summary>
    static (int, int) ReadSize(string text) =>
        text.Split('x') is [var width, var height]
        && int.TryParse(width, out var w)
        && int.TryParse(height, out var h)
        && w is >= 320 and <= 16384
        && h is >= 180 and <= 16384
            ? (w, h)
            : throw new FormatException("--size needs width and height like 1920x1080");

    /// <summary>
    /// Splits at the last colon, because an IPv6 host holds colons itself. In localhost:7000 it is
    /// at 9, and 7000 is the port; an index of 0 would mean no host. The ushort keeps the port to
    /// 65535, and zero is refused. The text is returned unchanged, without the prefix used for the
    /// test.
    /// </summary>
    static string ReadServer(string text) =>
        text.LastIndexOf(':') is > 0 and var colon
        && ushort.TryParse(text[(colon + 1)..], out var port)
        && port > 0
        && Uri.TryCreate($"http://{text}", UriKind.Absolute, out _)
            ? text
            : throw new FormatException("--server needs host and port like 127.0.0.1:7000");
}
