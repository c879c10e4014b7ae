namespace Kestrin.Studio.Pictures;

/// <summary>
/// An atlas and the icons that lie in it: names, * at the end stands for any ending. Without a width for icons these are pieces of
/// the kit; without an atlas they lie in none.
/// </summary>
public sealed record AtlasRow(string Atlas, float IconWidth, string[] Pieces, int Line)
{
    public bool Holds(string piece) =>
        Pieces.Any(p => p.EndsWith('*') ? piece.StartsWith(p[..^1], StringComparison.Ordinal) : piece == p);
}

/// <summary>
/// A picture that is made by filling a drawing: <paramref name="Target"/> is a texture ("textures/…") or a sprite ("atlas/mark/break-1").
/// </summary>
public sealed record PictureRow(string Target, string Drawing, string[] Values, string File, int Line)
{
    public string DrawingFile => $"{PictureList.Folder}/drawings/{Drawing}.svg";

    /// <summary>The atlas of a sprite, and null for a texture.</summary>
    public string? Atlas => Target.StartsWith("atlas/", StringComparison.Ordinal) ? Target[..Target.LastIndexOf('/')] : null;
    public string Name => Target[(Target.LastIndexOf('/') + 1)..];
}

/// <summary>What pictures there are: the lists in the content's folder "pictures".</summary>
public static class PictureList
{
    public const string KitAtlas = "atlas/kit";

    public const string Folder = "pictures",
        AtlasFile = Folder + "/atlases.txt";

    public static IEnumerable<AtlasRow> Atlases(ContentFolder content) =>
        from row in Rows(content, AtlasFile, 3)
        select new AtlasRow(row.Cells[0], float.Parse(row.Cells[1]), row.Cells[2].Split(' '), row.Line);

    /// <summary>Where an icon or a piece of the kit lies as a sprite; nothing when it doesn't.</summary>
    public static string? AtlasOf(string piece, bool isIcon, IEnumerable<AtlasRow> atlases) =>
        atlases.FirstOrDefault(row => isIcon == row.IconWidth > 0 && row.Holds(piece)) is { } row
            ? row.Atlas == ""
                ? null
                : row.Atlas
            : isIcon
                ? null
                : KitAtlas;

    public static IEnumerable<PictureRow> Pictures(ContentFolder content) =>
        from file in content.Files(Folder, "*.txt")
        where file != AtlasFile
        from row in Rows(content, file, 3)
        select new PictureRow(
            row.Cells[0],
            row.Cells[1],
            row.Cells[2].Split(' ', StringSplitOptions.RemoveEmptyEntries),
            file,
            row.Line
        );

    private static IEnumerable<(string[] Cells, int Line)> Rows(ContentFolder content, string file, int cells)
    {
        if (!content.Has(file))
            yield break;
        string[] lines = content.Text(file).Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            if (line.Length == 0 || line[0] == '#')
                continue;
            string[] row = line.Split(';');
            if (row.Length != cells)
                throw new ContentException(new(file, i + 1, $"a row has {cells} cells, this one {row.Length}"));
            yield return (row, i + 1);
        }
    }
}
