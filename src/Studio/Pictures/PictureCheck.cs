/*
 * Finds mistakes in the picture tables and drawings without writing anything. Run chains its
 * checks: table entries that nothing makes, targets made twice, drawings with missing values or
 * pieces, and pieces that would show their stretching. Only the last, Slices, paints, so it runs
 * in parallel over the pieces that are no icons, while the order of mistakes stays the same.
 */
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>Finds pictures that the tables name and nobody makes, drawings that can't be drawn, and slices that would show.</summary>
static class PictureCheck
{
    private const string Table = "tables/CSVTable/resource_game_image.csv";

    public static IEnumerable<Mistake> Run(ContentFolder content)
    {
        var library = new PieceLibrary(content);
        PictureRow[] pictures = [.. PictureList.Pictures(content)];
        AtlasRow[] atlases = [.. PictureList.Atlases(content)];
        return Named(content, library, pictures, atlases)
            .Concat(
                pictures.GroupBy(p => p.Target).Where(g => g.Count() > 1).Select(g => Wrong(g.Last(), $"{g.Key} is made twice"))
            )
            .Concat(pictures.SelectMany(p => Parts(p, content, library)))
            .Concat(
                library
                    .Names.Where(name => !library.IsIcon(name))
                    .AsParallel()
                    .AsOrdered()
                    .SelectMany(name => Slices(library.Find(name)!, library))
            );
    }

    private static Mistake Wrong(PictureRow row, string reason) => new(row.File, row.Line, reason);

    private static IEnumerable<Mistake> Named(
        ContentFolder content,
        PieceLibrary library,
        PictureRow[] pictures,
        AtlasRow[] atlases
    )
    {
        var made = pictures.Select(p => p.Target).ToHashSet();
        string[] lines = content.Has(Table) ? content.Text(Table).Split('\n') : [];
        // Only rows of exactly five fields are checked. TrimEnd takes a carriage return off the
        // last one, and i + 1 is the line counted from 1.
        for (int i = 2; i < lines.Length; i++) // below the names and the kinds of the columns
            if (lines[i].TrimEnd().Split(';') is [_, _, var kind, var path, var sprite])
            {
                // A texture is a target of its own. Any other kind is a sprite, which is there if
                // a row makes path/sprite or if a piece of that name is sorted into the atlas at
                // path.
                bool exists =
                    kind == "Texture"
                        ? made.Contains(path)
                        : made.Contains($"{path}/{sprite}")
                            || (
                                library.FileOf(sprite) is not null
                                && PictureList.AtlasOf(sprite, library.IsIcon(sprite), atlases) == path
                            );
                if (!exists)
                    yield return new(Table, i + 1, $"nobody has drawn {(kind == "Texture" ? path : $"{path}/{sprite}")}");
            }
    }

    private static IEnumerable<Mistake> Parts(PictureRow picture, ContentFolder content, PieceLibrary library)
    {
        if (!content.Has(picture.DrawingFile))
        {
            yield return Wrong(picture, $"there is no {picture.DrawingFile}");
            yield break;
        }
        string svg = PictureBuilder.Filled(picture, content);
        // Whatever brace is left after filling counts as a missing value, and only the first is
        // reported: with two values, {3} is. So a drawing can't use braces for anything else.
        int open = svg.IndexOf('{');
        if (open >= 0)
            yield return Wrong(picture, $"{picture.Drawing} needs a value for {svg[open..(svg.IndexOf('}', open) + 1)]}");
        // A name may come from the library or from an id in the document; for one with a brace, a
        // missing value was already reported above.
        foreach (string name in PieceLibrary.References(svg))
            if (library.FileOf(name) is null && !svg.Contains($"id=\"{name}\"") && !name.Contains('{'))
                yield return Wrong(picture, $"nobody has drawn {name}");
    }

    /// <summary>Between its slices a piece must look the same all along, or stretching it would show.</summary>
    private static IEnumerable<Mistake> Slices(Piece piece, PieceLibrary library)
    {
        if (piece.Border.IsEmpty)
            yield break;
        // Painted at one pixel a unit, so the slices' sizes are pixel positions too: width 64 with
        // 12 on both sides compares columns 12 to 51.
        int width = (int)piece.Width,
            height = (int)piece.Height;
        using SKBitmap drawn = Drawing.Of(piece, library).Paint(width, height);
        int left = (int)piece.Border.Left,
            right = width - (int)piece.Border.Right,
            top = (int)piece.Border.Top,
            bottom = height - (int)piece.Border.Bottom;
        if (left + width - right > 0 && !Even(left, right, height, (along, across) => drawn.GetPixel(along, across)))
            yield return new(piece.File, piece.Line, $"{piece.Name} isn't even between its left and right slice");
        // The same test along the other axis, so the coordinates change places.
        if (top + height - bottom > 0 && !Even(top, bottom, width, (along, across) => drawn.GetPixel(across, along)))
            yield return new(piece.File, piece.Line, $"{piece.Name} isn't even between its upper and lower slice");
    }

    /// <summary>
    /// Each pixel is compared with the first of its line, not with its neighbour, so a slow
    /// gradient is found too. The four channel differences may add up to 12: 3 in each pass, 13 in
    /// all fails.
    /// </summary>
    private static bool Even(int from, int to, int across, Func<int, int, SKColor> pixel)
    {
        for (int a = 0; a < across; a++)
        {
            SKColor first = pixel(from, a);
            for (int i = from + 1; i < to; i++)
            {
                SKColor other = pixel(i, a);
                if (
                    Math.Abs(first.Red - other.Red)
                        + Math.Abs(first.Green - other.Green)
                        + Math.Abs(first.Blue - other.Blue)
                        + Math.Abs(first.Alpha - other.Alpha)
                    > 12
                )
                    return false;
            }
        }
        return true;
    }
}
