namespace Kestrin.Studio.Screens;

/// <summary>Which text of the string tables stands where in the drawings: rows of screen, group, key and the text as drawn.</summary>
sealed class ScreenTexts
{
    public const string File = "screens/texts.csv";

    private readonly ILookup<(string Screen, string Text), (string Group, string Key)> rows;

    public ScreenTexts(ContentFolder content) => rows = Rows(content).ToLookup(r => (r.Screen, r.Text), r => (r.Group, r.Key));

    public static IEnumerable<(string Screen, string Group, string Key, string Text, int Line)> Rows(ContentFolder content)
    {
        string[] lines = content.Text(File).Split('\n');
        for (int i = 1; i < lines.Length; i++)
            if (lines[i].TrimEnd().Split(';', 4) is [var screen, var group, var key, var text])
                yield return (screen, group, key, text, i + 1);
    }

    /// <summary>Nothing for what code writes: names of players, numbers, times.</summary>
    public string? Find(string screen, string group, string text)
    {
        var found = rows[(screen, text)];
        return found.Any() ? found.OrderByDescending(r => r.Group == group).First().Key : null;
    }
}
