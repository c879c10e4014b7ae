/*
 * Runs the studio's command line: it takes the options out of the words, reads the rest as a
 * command with names, and returns an exit code, 0 for success, 1 for failure and 2 after printing
 * the help. The local functions share the variables set up at the top. Option removes what it
 * reads, so options must be taken before names is computed, or their values would count as names.
 */
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Studio;
using Kestrin.Studio.Bundles;
using Kestrin.Studio.Screens;

var help = $"""
    studio build [--only KIND ...]    builds what has changed in the content
    studio pack [--patch DIR]         packs what is built for a content server, to DIR (out/patch)
                [--settings FILE]     with the secrets in this file (see src/Data/Settings/GameSettings.cs);
                                      by default that of the game on this machine
    studio install DIR                builds and packs, and copies to DIR what lies beside the program on a player's computer
    studio check [KIND ...]           looks for mistakes in the content
    studio sheet [NAME ...]           draws pages that show the built content, to OUT/sheets; without names lists them
    studio scene DRAWING NAME [GROUP] writes a first version of scenes/NAME.xml from screens/DRAWING.svg, or from one group of it
    options: --content DIR (content), --out DIR (out/content)
    kinds: {string.Join(' ', ContentPipeline.Builders.Select(b => b.Kind))}
    """;

var words = args.ToList();
var content = new ContentFolder(Option("--content") ?? "content");
var output = Option("--out") ?? "out/content";
var patch = Option("--patch") ?? "out/patch";
var settings = Option("--settings");
var isAttached = words.Remove(Attachment.Option);
if (isAttached)
    Attachment.Begin();
var names = words.Skip(1).Where(w => w != "--only").ToArray();
switch (words.FirstOrDefault())
{
    case "build":
        return Build(names);
    case "pack":
        // Only the pack command falls back to the settings on this machine. Install without
        // --settings leaves this null, and Pack then keeps the current GameSettings.
        settings ??= Path.Combine(Storage.UserFolder("Kestrin"), GameSettings.FileName);
        return Pack();
    // With any other number of names the guard fails and the help is shown.
    case "install" when names.Length == 1:
        return Install(names[0]);
    case "check":
        return Check();
    case "sheet":
        return Sheet();
    case "scene" when names.Length > 1:
        return Scene();
    default:
        Console.WriteLine(help);
        return 2;
}

string? Option(string name)
{
    var at = words.IndexOf(name);
    // An option that is the last word has no value; it counts as not given and stays among the
    // words.
    if (at < 0 || at + 1 == words.Count)
        return null;
    var value = words[at + 1];
    // Takes out the name and its value together: "build --out x places" leaves "build places".
    words.RemoveRange(at, 2);
    return value;
}

int Build(params string[] only)
{
    var result = ContentPipeline.Build(content.Root, output, new ProgressLines(pause: isAttached ? 100 : 1000), only);
    Console.WriteLine(
        $"{result.Built} built, {result.Kept} unchanged, {result.Mistakes.Count} failed in {result.Time.TotalSeconds:0.0} s"
    );
    return Report(result.Mistakes);
}

int Pack()
{
    try
    {
        if (settings != null)
            GameSettings.Current = GameSettings.Read(settings);
        Console.WriteLine($"{ContentPipeline.Pack(content.Root, output, patch)} bundles packed");
        return 0;
    }
    catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
    {
        Console.Error.WriteLine($"The downloads could not be brought up to date: {e.Message}");
        return 1;
    }
}

int Install(string target)
{
    // The order matters: packing needs a build without mistakes, and copying needs a good pack, so
    // a failure reported by either leaves the target untouched.
    if (Build() != 0 || Pack() != 0)
        return 1;
    Installation.Copy(output, patch, target);
    return 0;
}

int Check()
{
    var mistakes = ContentPipeline.Check(content, names);
    Console.WriteLine(mistakes.Count == 1 ? "1 mistake" : $"{mistakes.Count} mistakes");
    return Report(mistakes);
}

int Sheet()
{
    var sheets = ContentPipeline.Builders.SelectMany(b => b.Sheets).ToArray();
    // Without names the loop below draws nothing, and All holds for an empty list, so listing
    // returns 0.
    if (names.Length == 0)
        Console.WriteLine(string.Join(' ', sheets.Select(s => s.Name)));
    var folders = new StepFolders(content, Path.GetFullPath(output));
    foreach (var sheet in sheets.Where(s => names.Contains(s.Name)))
    {
        var file = folders.Out($"sheets/{sheet.Name}.png");
        try
        {
            sheet.Draw(folders, file);
        }
        catch (PlatformNotSupportedException e)
        {
            Console.Error.WriteLine($"{sheet.Name}: {e.Message}");
            return 1;
        }
        // Lists each picture whose name begins with the sheet's, such as places.png and
        // places2.png, so a sheet may have more than one page.
        foreach (var page in Directory.GetFiles(Path.GetDirectoryName(file)!, $"{sheet.Name}*.png").Order())
            Console.WriteLine(page);
    }
    // One unknown name makes the exit code 1, though the known sheets have been drawn by then.
    return names.All(n => sheets.Any(s => s.Name == n)) ? 0 : 1;
}

int Scene()
{
    try
    {
        Console.WriteLine(SceneWriter.WriteNew(content, names[0], names[1], names.ElementAtOrDefault(2)));
        return 0;
    }
    catch (ContentException e)
    {
        return Report([e.Mistake]);
    }
}

// Mistakes go to the error stream, apart from the summary on standard output, and a single one
// makes the exit code 1.
int Report(IReadOnlyList<Mistake> mistakes)
{
    foreach (var mistake in mistakes)
        Console.Error.WriteLine(mistake);
    return mistakes.Count == 0 ? 0 : 1;
}
