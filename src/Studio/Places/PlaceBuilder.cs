/*
 * Turns each place text into one build step that writes a model and a sheet, and checks the same
 * texts for mistakes. Steps and Check each open a PlaceBook of their own. Steps only lists the
 * work: a place is built when the action of its step runs, and model and sheet then come from that
 * one Place.
 */
using Kestrin.Studio.Pictures;

namespace Kestrin.Studio.Places;

/// <summary>Each place becomes NAME.glb, what one sees, and NAME.xml, what the game must know.</summary>
public sealed class PlaceBuilder : IBuilder
{
    public string Kind => "places";
    public IReadOnlyList<string> Sources => ["Places", "Shapes"];

    public static string Model(string name) => $"places/{name}.glb";

    public static string Sheet(string name) => $"places/{name}.xml";

    public IEnumerable<ContactSheet> Sheets => [new("places", StageSheets.Places)];

    public IEnumerable<BuildStep> Steps(ContentFolder content)
    {
        var book = new PlaceBook(content);
        foreach (var text in book.Places)
        {
            var name = text.Text("name");
            yield return new(
                $"places/{name}",
                [PlaceBook.PropFile],
                [Model(name), Sheet(name)],
                folders =>
                {
                    var place = book.Build(text);
                    PlaceWriter.Write(place, folders.Out(Model(name)));
                    PlaceSheet.Write(place, text, book.Realm(text)).Save(folders.Out(Sheet(name)));
                }
            )
            {
                // Joins the elements the book gives for this place with the place's own text, so
                // that an edit to either changes the key.
                Key = string.Concat(book.Elements(text).Append(text)),
            };
        }
    }

    public IEnumerable<Mistake> Check(ContentFolder content)
    {
        var book = new PlaceBook(content);
        return book
            .Places.AsParallel()
            .AsOrdered()
            .SelectMany(text =>
            {
                try
                {
                    // ToArray makes the check run inside the try; left lazy, it could throw where
                    // the catch no longer reaches. A place that cannot be built gives one mistake,
                    // and the others are still checked.
                    return Places.Check.Run(book.Build(text)).Select(fault => PlaceBook.MistakeIn(text, fault)).ToArray();
                }
                catch (ContentException e)
                {
                    return [e.Mistake];
                }
            });
    }
}
