/*
 * Looks up a typeface by family name in a folder that holds one unrelated font or none. Each case
 * gets a fresh temporary folder, because xUnit makes a new object of the class for it.
 */
using Kestrin.Engine;
using Kestrin.Studio.Pictures;
using SkiaSharp;

namespace Kestrin.Studio.Tests.Pictures;

/// <summary>On a system that lacks the game's fonts.</summary>
public sealed class FontTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-fonts-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    SKTypeface TypefaceOfTheLogo() =>
        new Fonts(new FontFiles([folder])).FromFamilyName(
            "Averia Serif GWF",
            SKFontStyleWeight.Bold,
            SKFontStyleWidth.Normal,
            SKFontStyleSlant.Upright
        );

    [Theory]
    [InlineData("DejaVuSerif-Bold.ttf")]
    [InlineData("Unheard-Of.ttf")]
    public void AnotherFontStandsIn(string file)
    {
        // The same font is saved under both names, and the family is compared with the one read
        // here, so the file's name has no say in the result.
        var other = FontFiles.Installed.Typeface("Lato");
        using var stream = other.OpenStream();
        using var bytes = SKData.Create(stream);
        File.WriteAllBytes(Path.Combine(folder, file), bytes.ToArray());
        Assert.Equal(other.FamilyName, TypefaceOfTheLogo().FamilyName);
    }

    [Fact]
    public void WithoutAnyFontThePictureFails() => Assert.Throws<InvalidDataException>(TypefaceOfTheLogo);
}
