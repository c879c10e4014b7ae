/*
 * Turns drawn SVG screens into scene XML and compares the attributes with values worked out by
 * hand. The constructor writes the kit pieces, an icon, an atlas and the tables that a drawing may
 * refer to. Scene wraps a drawing in a screen of 1280 by 720, writes it as shop.svg and returns
 * the scene's outer element, and Of joins the asked attributes into one line to compare. Positions
 * in a scene run from middle to middle with y upwards, while the drawing counts from the top left
 * with y downwards.
 */
using System.Xml.Linq;
using Kestrin.Studio.Screens;

namespace Kestrin.Studio.Tests.Screens;

public sealed class SceneWriterTests : IDisposable
{
    private readonly ContentFixture content = new();

    public SceneWriterTests()
    {
        // The pieces' names matter here, not their looks: a button piece with 'primary' in its
        // name gives that kind, and 'bar-gain' gives the kind 'gain'.
        content.Write(
            "kit/basics.svg",
            """
            <svg xmlns="http://www.w3.org/2000/svg"><defs>
            <g id="panel" data-size="96 96" data-slice="24 24 24 24"><rect width="96" height="96"/></g>
            <g id="button-primary-normal" data-size="96 56" data-slice="18 18 18 18"><rect width="96" height="56"/></g>
            <g id="bar-back" data-size="48 16" data-slice="8 0 8 0"><rect width="48" height="16"/></g>
            <g id="bar-gain" data-size="32 10" data-slice="5 0 5 0"><rect width="32" height="10"/></g>
            <g id="star" data-size="24 24"><rect width="24" height="24"/></g>
            </defs></svg>
            """
        );
        content.Write("icons/item-gold.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 128 128'/>");
        content.Write("pictures/atlases.txt", "atlas/item;64;item-*\n");
        content.Write("tables/figures.csv", "visual;figure\n701;linnet\n");
        content.Write("screens/texts.csv", "screen;group;text ids;as drawn\nshop;buyButton;42;Buy\n");
    }

    public void Dispose() => content.Dispose();

    private XElement Scene(string drawing)
    {
        content.Write("screens/shop.svg", $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 1280 720'>{drawing}</svg>");
        return XElement.Parse(SceneWriter.Write(content.Content, "shop")).Element("use")!;
    }

    /// <summary>
    /// A missing attribute shows as "-", so a test can also state that something was left out.
    /// </summary>
    private static string Of(XElement element, params string[] names) =>
        string.Join(" | ", names.Select(name => element.Attribute(name)?.Value ?? "-"));

    [Fact]
    public void PlacesCountFromTheMiddleOfWhatIsAround()
    {
        XElement panel = Scene(
                """
                <g class="stock" transform="translate(340 160)"><use href="#panel" x="0" y="0" width="600" height="400"/>
                <g class="coin" transform="translate(10 20)"><use href="#item-gold" x="0" y="0" width="40"/></g></g>
                """
            )
            .Element("sprite")!;
        // The panel's middle is 340 + 300 = 640 and 160 + 200 = 360, the middle of the screen, so
        // no position is written.
        Assert.Equal("stock | kit/panel | 600 400 | -", Of(panel, "id", "sprite", "size", "at"));
        // The coin's middle is at 30 40 in a panel whose middle is at 300 200: 30 - 300 = -270 and
        // 200 - 40 = 160.
        Assert.Equal("coin | item/item-gold | 40 40 | -270 160", Of(panel.Element("sprite")!, "id", "sprite", "size", "at"));
    }

    [Fact]
    public void AButtonTakesItsTextFromTheTables()
    {
        XElement button = Scene(
                """
                <g class="buyButton" transform="translate(100 100)"><use href="#button-primary-normal" x="0" y="0" width="200" height="60"/>
                <text x="100" y="38" font-size="22" font-weight="700" text-anchor="middle" font-family="Averia Serif GWF" fill="#fff">Buy</text></g>
                """
            )
            .Elements("use")
            .Single();
        // The button's middle is at 200 130 on the screen: 200 - 640 = -440 and 360 - 130 = 230.
        Assert.Equal(
            "kit/button | buyButton | primary | 200 60 | @42 | -440 230",
            Of(button, "template", "id", "kind", "size", "text", "at")
        );
    }

    [Fact]
    public void ABarHasAValueAndEqualThingsAreRepeated()
    {
        XElement page = Scene(
            """
            <use href="#bar-back" x="0" y="0" width="106" height="16"/><use href="#bar-gain" x="3" y="3" width="50" height="10"/>
            <use href="#star" x="100" y="300" width="24"/><use href="#star" x="130" y="300" width="24"/><use href="#star" x="160" y="300" width="24"/>
            """
        );
        // The filling starts 3 inside the back, which leaves 106 - 6 = 100 for a full bar, and 50
        // of it is 0.5.
        Assert.Equal("kit/bar | gain | 0.5", Of(page.Element("use")!, "template", "kind", "value"));
        XElement row = page.Element("repeat")!;
        Assert.Equal("3", Of(row, "count"));
        // i starts at 1: the first star's middle is 100 + 12 = 112, and 112 - 640 = -528 = 30 -
        // 558. Upwards it is 360 - 312 = 48.
        Assert.Equal("{i * 30 - 558} 48", Of(row.Element("sprite")!, "at"));
    }

    [Fact]
    public void AFinishedSceneIsNeverOverwritten()
    {
        // An empty drawing is enough, but it has to exist before a scene can be written from it.
        Scene("");
        content.Write("scenes/shops/Shop.xml", "finished");
        // The name Shop is taken by a file in a folder below scenes, and that stops the writing;
        // Stall is free and gets its file.
        Assert.Throws<ContentException>(() => SceneWriter.WriteNew(content.Content, "shop", "Shop"));
        Assert.StartsWith("<", File.ReadAllText(SceneWriter.WriteNew(content.Content, "shop", "Stall")));
    }

    /// <summary>
    /// Checks the real screens, so a drawing that uses a piece or text missing from the game's
    /// content fails here.
    /// </summary>
    [Fact]
    public void TheDrawingsOfTheGameHoldNoUnknownPiecesAndTexts() =>
        Assert.Empty(ContentPipeline.Check([new ScreenBuilder()], ContentFixture.Real));
}
