namespace Kestrin.Studio.Screens;

/// <summary>Which text of the string tables stands where in the drawings: rows of screen, group, id and the text as drawn.</summary>
sealed class ScreenTexts
{
    public const string File = "screens/texts.csv";

    private readonly ILookup<(string Screen, string Text), (string Group, string Id)> rows;

    public ScreenTexts(ContentFolder content) => rows = Rows(content).ToLookup(r => (r.Screen, r.Text), r => (r.Group, r.Id));

    public static IEnumerable<(string Screen, string Group, string Id, string Text, int Line)> Rows(ContentFolder content)
    {
        string[] lines = content.Text(File).Split('\n');
        for (int i = 1; i < lines.Length; i++)
            if (lines[i].TrimEnd().Split(';', 4) is [var screen, var group, var id, var text])
                yield return (screen, group, id, text, i + 1);
    }

    /// <summary>Nothing for what code writes: names of players, numbers, times.</summary>
    public string? Find(string screen, string group, string text)
    {
        var found = rows[(screen, text)];
        return found.Any() ? found.OrderByDescending(r => r.Group == group).First().Id : null;
    }
}
