namespace Kestrin.Data;

/// <summary>
/// Tables as files in a folder. Authored texts have a file for all languages in the folder "texts" beside it, a column each:
/// "game_string_english" is the column English of "game_string", followed by that of "keyed_string".
/// </summary>
public sealed class TableFolder(string folder) : ITableSource
{
    public string Read(string path)
    {
        var file = FileOf(path);
        if (file == Own(path))
            return File.ReadAllText(file);
        var rows = OneLanguage(File.ReadAllLines(file), LanguageOf(path));
        var keyed = Path.Combine(Path.GetDirectoryName(file)!, "keyed_string.csv");
        if (Path.GetFileName(file) == "game_string.csv" && File.Exists(keyed))
            rows = rows.Concat(OneLanguage(WithIds(File.ReadAllLines(keyed)), LanguageOf(path)).Skip(2));
        return string.Join('\n', rows);
    }

    public string FileOf(string path)
    {
        if (File.Exists(Own(path)) || !path.Contains('_'))
            return Own(path);
        var name = Path.GetFileName(path)[..^(LanguageOf(path).Length + 1)];
        var texts = Path.GetFullPath(Path.Combine(folder, "..", "texts", name + ".csv"));
        return File.Exists(texts) ? texts : Own(path);
    }

    string Own(string path) => Path.Combine(folder, path + ".csv");

    static string LanguageOf(string path) => path[(path.LastIndexOf('_') + 1)..];

    /// <summary>Puts a column of ids in front of texts that have only a key.</summary>
    static string[] WithIds(string[] lines) =>
        [.. lines.Where(line => line != "").Select(line => $"{TextKey.DeriveId(line.Split(';')[0])};{line}")];

    static IEnumerable<string> OneLanguage(string[] lines, string language)
    {
        var names = lines[0].ToLowerInvariant().Split(';');
        var text = Array.IndexOf(names, language);
        if (text < 0)
            throw new FileNotFoundException($"There are no texts in {language}.");
        var voices = Array.IndexOf(names, "voices");
        return lines
            .Select(line => line.Split(';'))
            .Select(fields =>
                fields.Length < names.Length ? "" : $"{fields[0]};{fields[text]}{(voices < 0 ? "" : ";" + fields[voices])}"
            );
    }
}
