/*
 * Paints each place of the book at three hours and lays the pictures out on one page. Paint loads
 * a separate PlaceModel for each shot, so the parallel painting shares no model.
 */
using Kestrin.Studio.Places;
using SkiaSharp;

namespace Kestrin.Studio.Pictures;

/// <summary>A page that shows all built places by day, dusk and night, in the light of the game.</summary>
static class StageSheets
{
    const int Width = 440,
        Height = 248;

    static readonly string[] times = ["Day", "Dusk", "Night"];

    public static void Places(StepFolders folders, string file)
    {
        var shots = new PlaceBook(folders.Content)
            .Places.SelectMany(text => times.Select(time => (Name: text.Text("name"), Time: time)))
            .ToArray();
        // Pictures may finish in any order; the shots array keeps the page's order. ToDictionary
        // throws on a repeated title, so place names must be unique.
        var pictures = shots
            .AsParallel()
            .Select(shot => (Title: $"{shot.Name} {shot.Time}", Picture: Paint(folders, shot.Name, shot.Time)))
            .ToDictionary(shot => shot.Title, shot => shot.Picture);
        PictureSheets.Page(
            file,
            shots.Select(shot => $"{shot.Name} {shot.Time}"),
            _ => (Width, Height),
            (canvas, title, place) =>
            {
                // Disposed once drawn, so a title can be drawn only once.
                using var picture = pictures[title];
                canvas.DrawBitmap(picture, place.Left, place.Top, SKSamplingOptions.Default);
            }
        );
    }

    static SKBitmap Paint(StepFolders folders, string name, string time)
    {
        var place = new PlaceModel(
            Path.Combine(folders.Output, PlaceBuilder.Model(name)),
            Path.Combine(folders.Output, PlaceBuilder.Sheet(name))
        );
        return PlacePainter.Paint(place, time, [], Width, Height);
    }
}
