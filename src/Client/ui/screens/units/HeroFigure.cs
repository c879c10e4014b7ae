using System.Globalization;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>The picture of a whole hero.</summary>
static class HeroFigure
{
    const string Folder = "textures/figures/";

    /// <param name="visual">The costume's, when one is worn.</param>
    /// <param name="unitsOfMetre">Gives the widget the size that the hero has beside others; 0 leaves it.</param>
    public static void Show(TextureWidget widget, int visual, float unitsOfMetre)
    {
        var name = $"unit_{visual}";
        widget.Picture = Resources.Load<Picture>(Folder + name);
        if (unitsOfMetre == 0 || MetresHigh(name) is not { } metres)
            return;
        widget.Height = (int)(metres * unitsOfMetre);
        widget.Width = widget.Height * 3 / 4;
    }

    static float? MetresHigh(string name) =>
        Resources
            .Load<TextAsset>(Folder + "heights")
            ?.Text.Split('\n')
            .Select(line => line.Split(' '))
            .FirstOrDefault(line => line[0] == name)
            is [_, var metres]
            ? float.Parse(metres, CultureInfo.InvariantCulture)
            : null;
}
