using System.Globalization;

namespace Kestrin.Studio.Films;

/// <summary>A part of a picture, as wide as the film's own shape wants it: left, top and width in shares of the picture.</summary>
public readonly record struct View(float Left, float Top, float Width)
{
    public static View Between(View a, View b, float way) =>
        new(a.Left + (b.Left - a.Left) * way, a.Top + (b.Top - a.Top) * way, a.Width + (b.Width - a.Width) * way);
}

/// <summary>The camera glides over a built picture while a line of the films' texts is shown.</summary>
public sealed record Shot(string Picture, float Seconds, View From, View To, int Line);

/// <summary>A film made of pictures that the game has anyway.</summary>
public sealed record Film(string File, int Width, int Height, float Rate, string Music, IReadOnlyList<Shot> Shots)
{
    public float Seconds => Shots.Sum(shot => shot.Seconds);

    public static Film Read(ContentFolder content, string file)
    {
        var root = content.Xml(file);
        var size = Numbers(root, "size", 2);
        return new(
            Text(root, "file"),
            (int)size[0],
            (int)size[1],
            Numbers(root, "rate", 1)[0],
            Text(root, "music"),
            [
                .. root.Elements("shot")
                    .Select(shot => new Shot(
                        Text(shot, "picture"),
                        Numbers(shot, "seconds", 1)[0],
                        ReadView(shot, "from"),
                        ReadView(shot, "to"),
                        (int)Numbers(shot, "line", 1)[0]
                    )),
            ]
        );

        string Text(XElement e, string name) => e.Attribute(name)?.Value ?? throw Wrong(e, $"{e.Name} needs '{name}'");

        View ReadView(XElement e, string name) =>
            Numbers(e, name, 3) is var n && n[0] >= 0 && n[1] >= 0 && n[2] > 0 && n[0] + n[2] <= 1.001f && n[1] + n[2] <= 1.001f
                ? new(n[0], n[1], n[2])
                : throw Wrong(e, $"'{name}' leaves the picture");

        float[] Numbers(XElement e, string name, int count)
        {
            var numbers = new List<float>();
            foreach (var part in Text(e, name).Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (float.TryParse(part, CultureInfo.InvariantCulture, out var number))
                    numbers.Add(number);
            return numbers.Count == count ? [.. numbers] : throw Wrong(e, $"'{name}' should be {count} numbers");
        }

        ContentException Wrong(XElement e, string reason) => new(new(file, ContentFolder.LineOf(e), reason));
    }
}
