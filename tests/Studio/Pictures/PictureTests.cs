/*
 * Builds atlases and textures from small SVG drawings and compares pixels and sheet entries with
 * what was drawn. The constructor writes two icons, one kit piece and the list of atlases; a test
 * adds its own files before it calls Build or Check. Sheet then reads where a sprite lies, and
 * Pixel uses that entry to pick a colour from the atlas picture, so both need a finished Build.
 * The last test checks the game's real pictures instead.
 */
using Kestrin.Engine;
using Kestrin.Studio.Pictures;
using SkiaSharp;

namespace Kestrin.Studio.Tests.Pictures;

public sealed class PictureTests : IDisposable
{
    /// <summary>
    /// The blue icon is made from this text and so has the same id 'a' inside. A drawing that uses
    /// both must keep those ids apart, or one icon would show the other's shape.
    /// </summary>
    private const string Red =
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 128 128'><defs><path id='a' d='M0 0H128V128H0Z'/></defs><use href='#a' fill='#f00'/></svg>";

    private readonly ContentFixture content = new();

    public PictureTests()
    {
        content.Write("icons/item-red.svg", Red);
        content.Write("icons/item-blue.svg", Red.Replace("#f00", "#00f"));
        content.Write(
            "kit/basics.svg",
            """
            <svg xmlns="http://www.w3.org/2000/svg"><defs>
            <g id="plate" data-size="32 16" data-slice="8 0 8 0"><rect width="32" height="16" fill="#0f0"/></g>
            </defs></svg>
            """
        );
        content.Write("pictures/atlases.txt", "atlas/kit;0;-\natlas/item;64;item-*\n");
    }

    public void Dispose() => content.Dispose();

    private SKColor Pixel(AtlasSprite sprite, string atlas, double x, double y)
    {
        using SKBitmap picture = SKBitmap.Decode(content.Out(atlas + ".png"));
        // x and y run from 0 to 1 across the sprite. Multiplying by the size less one keeps 1 on
        // the last pixel: in a width of 128, 1 gives 127 and .5 gives 63.
        return picture.GetPixel(sprite.X + (int)(x * (sprite.Width - 1)), sprite.Y + (int)(y * (sprite.Height - 1)));
    }

    private AtlasSheet Sheet(string atlas)
    {
        using var text = new StreamReader(content.Out(atlas + ".txt"));
        return AtlasSheet.Read(text);
    }

    [Fact]
    public void SpritesLieWhereTheSheetSays()
    {
        Assert.Empty(content.Build(new PictureBuilder()).Mistakes);
        AtlasSheet items = Sheet("atlas/item");
        foreach (var (name, color) in new[] { ("item-red", SKColors.Red), ("item-blue", SKColors.Blue) })
        {
            AtlasSprite sprite = items.Find(name)!;
            // The atlas list asks for 64, and the sprite is stored with twice as many pixels as it
            // is shown wide.
            Assert.Equal((64f, 128), (sprite.ShownWidth, sprite.Width));
            // Both corners and the middle are tried, so a sprite that is shifted or cut off shows
            // up as a wrong colour.
            Assert.All([(0, 0), (1, 1), (.5, .5)], p => Assert.Equal(color, Pixel(sprite, "atlas/item", p.Item1, p.Item2)));
        }
        Assert.Equal(new SpriteBorder(8, 0, 8, 0), Sheet("atlas/kit").Find("plate")!.Border);
    }

    [Fact]
    public void ATextInAFontThatIsMissingIsDrawnInAnother()
    {
        // The letter is far larger than the 128 box, so its stem covers the middle pixel whichever
        // font stands in.
        content.Write(
            "icons/item-sign.svg",
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 128 128'>"
                + "<text x='64' y='180' font-family='Unheard Of' font-size='300' text-anchor='middle' fill='#f00'>I</text></svg>"
        );
        Assert.Empty(content.Build(new PictureBuilder()).Mistakes);
        Assert.Equal(SKColors.Red, Pixel(Sheet("atlas/item").Find("item-sign")!, "atlas/item", .5, .5));
    }

    [Fact]
    public void ADrawingUsesPiecesThatShareIds()
    {
        // The text isn't interpolated: {1} and {2} reach the file as they stand and are filled
        // from the list in made.txt.
        content.Write(
            "pictures/drawings/pair.svg",
            """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 32">
            <use href="#{1}" width="32"/><use href="#{2}" x="32" width="32"/></svg>
            """
        );
        // Each row names the target, the drawing and the values for {1}, {2} in order. The second
        // row swaps the icons, so the atlas sprite is red on the left and the texture blue.
        content.Write("pictures/made.txt", "atlas/item/both;pair;item-red item-blue\ntextures/both;pair;item-blue item-red\n");
        Assert.Empty(content.Build(new PictureBuilder()).Mistakes);
        AtlasSprite sprite = Sheet("atlas/item").Find("both")!;
        Assert.Equal((SKColors.Red, SKColors.Blue), (Pixel(sprite, "atlas/item", .25, .5), Pixel(sprite, "atlas/item", .75, .5)));
        using SKBitmap texture = SKBitmap.Decode(content.Out("textures/both.png"));
        // The drawing of 64 by 32 comes out at double size, so x = 30 is in the left half, which
        // ends at 64.
        Assert.Equal((128, 64, SKColors.Blue), (texture.Width, texture.Height, texture.GetPixel(30, 30)));
    }

    [Theory]
    [InlineData("textures/gem;pair;item-red item-green\n", "pictures/made.txt:1: nobody has drawn item-green")]
    [InlineData("textures/gem;pair;item-red\n", "pictures/made.txt:1: pair needs a value for {2}")]
    [InlineData("textures/gem;trio;item-red\n", "pictures/made.txt:1: there is no pictures/drawings/trio.svg")]
    [InlineData("", "tables/CSVTable/resource_game_image.csv:3: nobody has drawn textures/gem")]
    [InlineData("", "tables/CSVTable/resource_game_image.csv:5: nobody has drawn atlas/item/item-lost")]
    [InlineData("", "kit/uneven.svg:2: wedge isn't even between its left and right slice")]
    public void MistakesAreNamedWithTheirPlace(string made, string mistake)
    {
        content.Write(
            "pictures/drawings/pair.svg",
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8 8'><use href=\"#{1}\"/><use href=\"#{2}\"/></svg>"
        );
        content.Write("pictures/made.txt", made);
        // The slanted edge falls from y = 4 at x = 8 to y = 12 at x = 24. The part between the
        // slices therefore differs from column to column and can't be stretched without changing
        // the shape.
        content.Write(
            "kit/uneven.svg",
            """
            <svg xmlns="http://www.w3.org/2000/svg"><defs>
            <g id="wedge" data-size="32 16" data-slice="8 0 8 0"><path d="M0 0L32 16H0Z" fill="#0f0"/></g>
            </defs></svg>
            """
        );
        content.Write(
            "tables/CSVTable/resource_game_image.csv",
            "id;regionKey;type;atlas;sprite\nint;text;enum;text;text\n1;default;Texture;textures/gem;None\n"
                + "2;default;Sprite;atlas/item;item-red\n3;default;Sprite;atlas/item;item-lost\n"
        );
        Assert.Contains(mistake, content.Check(new PictureBuilder()));
    }

    [Fact]
    public void ThePicturesOfTheGameAreComplete() =>
        Assert.Empty(ContentPipeline.Check([new PictureBuilder()], ContentFixture.Real));
}
