/*
 * Plans and carries out the drawing of textures and atlases. Steps reads the tables and yields a
 * step for each named atlas and for each picture whose atlas is null; the drawing happens only
 * when a step's function runs with its folders. There Draw fills in a row's values, embeds linked
 * pictures, resolves the pieces through Drawing and paints at Atlas.Scale pixels a unit. Planned
 * foretells the sprites of an atlas, so it must choose names and sizes just as AtlasStep does.
 */
using System.Xml.Linq;
using Kestrin.Engine;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>Draws the icons, the kit and everything that is made of them: atlases with their sheets, and single textures.</summary>
public sealed class PictureBuilder : IBuilder
{
    public string Kind => "pictures";
    public IReadOnlyList<string> Sources => ["Pictures"];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        var library = new PieceLibrary(content);
        PictureRow[] pictures = [.. PictureList.Pictures(content)];
        // Rows with an empty atlas get no step, but they stay in the list, since NamesOf asks
        // PictureList.AtlasOf with all rows.
        var rows = PictureList.Atlases(content).ToList();
        foreach (AtlasRow row in rows.Where(row => row.Atlas != ""))
            yield return AtlasStep(row, rows, content, library, [.. pictures.Where(p => p.Atlas == row.Atlas)]);
        foreach (PictureRow picture in pictures.Where(p => p.Atlas is null))
        {
            // Some pictures are read as plain bytes; these say so by their ending.
            string target = Path.HasExtension(picture.Target) ? picture.Target : picture.Target + ".png";
            yield return new(
                picture.Target,
                Inputs(picture, content, library),
                [target],
                folders =>
                {
                    using SKBitmap bitmap = Draw(picture, folders, library, out _);
                    PictureFile.Write(bitmap, folders.Out(target));
                }
            )
            {
                // The values come from the row, whose file Inputs doesn't list, so the key has to
                // carry them.
                Key = string.Join(' ', picture.Values),
                Needs = [.. PictureLinks.Needs(Filled(picture, content))],
            };
        }
    }

    public IEnumerable<Mistake> Check(ContentFolder content) => PictureCheck.Run(content);

    public IEnumerable<ContactSheet> Sheets =>
        [new("icons", PictureSheets.Icons), new("kit", PictureSheets.Kit), new("pictures", PictureSheets.Pictures)];

    private static BuildStep AtlasStep(
        AtlasRow row,
        List<AtlasRow> rows,
        ContentFolder content,
        PieceLibrary library,
        PictureRow[] made
    )
    {
        string[] names = [.. NamesOf(row, rows, library)];
        // The files of the atlas's own pieces, of pieces that its non-icons use, and of the
        // pictures made for it, each once because pieces may share a file.
        string[] inputs =
        [
            .. names
                .Concat(names.Where(n => !library.IsIcon(n)).SelectMany(n => library.UsedBy(content.Text(library.FileOf(n)!))))
                .Select(n => library.FileOf(n)!)
                .Concat(made.SelectMany(p => Inputs(p, content, library)))
                .Distinct(),
        ];
        return new(
            row.Atlas,
            inputs,
            [row.Atlas + ".png", row.Atlas + ".txt"],
            folders =>
            {
                var atlas = new Atlas();
                // Bitmaps are painted in parallel but reach the loop below in the order of names,
                // and only this step's own thread adds to the atlas, whose list isn't made for
                // several.
                var drawn = names
                    .AsParallel()
                    .AsOrdered()
                    .Select(name =>
                    {
                        Piece piece = library.Find(name)!;
                        // An icon width sets the shown width of each piece and the height follows:
                        // 48 for a piece of 64 × 32 gives 48 × 24, and a bitmap of 96 × 48.
                        float width = row.IconWidth > 0 ? row.IconWidth : piece.Width,
                            height = width * piece.Height / piece.Width;
                        return (piece, Bitmap: Paint(Drawing.Of(piece, library), width, height), width, height);
                    });
                foreach (var (piece, bitmap, width, height) in drawn)
                    atlas.Add(piece.Name, bitmap, piece.Border, width, height);
                // Arguments are evaluated from left to right, so drawing is set by Draw before its
                // size is read. These sprites have no slices.
                foreach (PictureRow picture in made)
                    atlas.Add(
                        picture.Name,
                        Draw(picture, folders, library, out Drawing drawing),
                        default,
                        drawing.Width,
                        drawing.Height
                    );
                atlas.Write(folders.Out(row.Atlas + ".png"), folders.Out(row.Atlas + ".txt"));
            }
        )
        {
            // Names and icon width decide what the atlas holds, and can change while the input
            // files stay the same.
            Key = string.Join(
                ' ',
                [row.IconWidth, .. names, .. made.Select(p => $"{p.Name}={p.Drawing} {string.Join(',', p.Values)}")]
            ),
            Needs = [.. made.SelectMany(p => PictureLinks.Needs(Filled(p, content))).Distinct()],
        };
    }

    /// <summary>The sprites that an atlas is going to have, with their sizes but without places: known before anything is drawn.</summary>
    public static AtlasSheet Planned(ContentFolder content, string atlas)
    {
        var library = new PieceLibrary(content);
        var rows = PictureList.Atlases(content).ToList();
        AtlasRow row = rows.First(row => row.Atlas == atlas);
        // The place 0, 0 and size 1 × 1 only fill the fields; the shown sizes are real. Links
        // aren't embedded here, so no output has to exist yet.
        var made =
            from picture in PictureList.Pictures(content)
            where picture.Atlas == atlas
            let drawing = new Drawing(XElement.Parse(Filled(picture, content)), library)
            select new AtlasSprite(picture.Name, 0, 0, 1, 1, default, drawing.Width, drawing.Height);
        return new([
            .. from name in NamesOf(row, rows, library)
            let piece = library.Find(name)!
            let width = row.IconWidth > 0 ? row.IconWidth : piece.Width
            select new AtlasSprite(name, 0, 0, 1, 1, piece.Border, width, width * piece.Height / piece.Width),
            .. made,
        ]);
    }

    private static IEnumerable<string> NamesOf(AtlasRow row, List<AtlasRow> rows, PieceLibrary library) =>
        library.Names.Where(name => PictureList.AtlasOf(name, library.IsIcon(name), rows) == row.Atlas);

    private static string[] Inputs(PictureRow picture, ContentFolder content, PieceLibrary library) =>
        content.Has(picture.DrawingFile)
            ? [picture.DrawingFile, .. library.UsedBy(Filled(picture, content)).Select(name => library.FileOf(name)!).Distinct()]
            : throw new ContentException(new(picture.File, picture.Line, $"there is no {picture.DrawingFile}"));

    private static SKBitmap Draw(PictureRow picture, StepFolders folders, PieceLibrary library, out Drawing drawing)
    {
        try
        {
            XElement svg = XElement.Parse(Filled(picture, folders.Content));
            // Has to come before Drawing, which copies the element.
            PictureLinks.Embed(svg, folders.Output);
            drawing = new Drawing(svg, library);
            return Paint(drawing, drawing.Width, drawing.Height);
        }
        catch (FormatException e)
        {
            // Drawing knows nothing of tables, so its complaint about a viewBox, a piece or a
            // number gets the row's file and line here.
            throw new ContentException(new(picture.File, picture.Line, e.Message), e);
        }
    }

    /// <summary>The text of the drawing with the row's values in place of {1}, {2} ...</summary>
    public static string Filled(PictureRow picture, ContentFolder content)
    {
        string text = content.Text(picture.DrawingFile);
        // Values count from 1 in the text: with gold as the first, #item-{1} becomes #item-gold. A
        // placeholder without a value stays, and PictureCheck reports it.
        for (int i = 0; i < picture.Values.Length; i++)
            text = text.Replace($"{{{i + 1}}}", picture.Values[i]);
        return text;
    }

    private static SKBitmap Paint(Drawing drawing, float width, float height) =>
        drawing.Paint((int)MathF.Ceiling(width * Atlas.Scale), (int)MathF.Ceiling(height * Atlas.Scale));
}
