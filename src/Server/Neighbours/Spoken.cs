namespace Kestrin.Server;

/// <summary>The small tables about the neighbours that are built into the program: a head line, then fields between semicolons.</summary>
static class Spoken
{
    public static List<string[]> Read(string table)
    {
        using var stream = typeof(Spoken).Assembly.GetManifestResourceStream(table)!;
        using var reader = new StreamReader(stream);
        return
        [
            .. reader
                .ReadToEnd()
                .Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                .Skip(1)
                .Select(line => line.Split(';')),
        ];
    }

    /// <summary>Chooses one of two neighbouring fields: English stands before Korean.</summary>
    public static string In(string language, string[] fields, int english) =>
        fields[language == "korean" ? english + 1 : english];
}
