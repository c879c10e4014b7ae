/*
 * Loads scenes written as XML in memory and checks the objects that come of them: field values,
 * references, templates, texts, logged mistakes and reloading. Load registers the files, loads the
 * scene and runs one step, after which tests look objects up by name, mostly through Part. Tests
 * of texts swap the static lookup in SceneTexts and set it back, because objects read it at the
 * moment they awake. The Fields component has a member for each kind of value, and Here and There
 * hold two components of one name to make it ambiguous.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public class SceneFileTests : WorldTest
{
    /// <summary>
    /// The scene lies in a subfolder under a capital name and is asked for as "page", so folder and
    /// case do not matter. The step completes the loading, without which there would be no Scene to
    /// return.
    /// </summary>
    static Scene Load(string scene, params (string Path, string Text)[] templates)
    {
        Resources.Add(new MemorySource([("scenes/menus/Page.xml", scene), .. templates]));
        Engine.World.AddScenes(new SceneFiles());
        var load = Engine.World.Load("page");
        Steps(1);
        return load.Scene!;
    }

    /// <summary>
    /// Finds by object name; an object with an id but no name in its file goes by the id. Throws
    /// when the object is missing.
    /// </summary>
    static T Part<T>(string name)
        where T : class => Engine.World.Find(name)!.Get<T>()!;

    [Fact]
    public void ClipsAndMaterialsByPath()
    {
        Load(
            """
            <scene><object name="Door">
              <ClipPlayer clips="clips/open clips/shut" defaultClip="clips/shut" /><Decal materials="materials/ring" size="2 2" />
            </object></scene>
            """,
            ("clips/open.xml", """<clip length="1"><move position="0: 0 0 0; 1: 10 0 0" ease="linear" /></clip>"""),
            ("clips/shut.xml", """<clip length="1"><move position="0: 10 0 0; 1: 0 0 0" ease="linear" /></clip>"""),
            ("materials/ring.xml", """<material shader="Unlit/Blended" _TintColor="FF0000" />""")
        );
        // With the step in Load this makes thirty, half of the clip's one second, so a way of 10
        // stands at 5.
        Steps(29);
        Assert.Equal(5, Engine.World.Find("Door")!.Transform.LocalPosition.X, 0.01f);
        // A clip given by its path is played by its last part alone.
        Assert.True(Part<ClipPlayer>("Door").Play("open"));
        Assert.Equal(Color.Red, Part<Decal>("Door").Material!.GetColor("_TintColor"));
    }

    /// <summary>
    /// Attribute names match fields without regard to case. In friends "-" is an empty entry and
    /// "#slot*" takes both slots in order. The last bar in words gives an empty last text, and the
    /// two spaces in word stay.
    /// </summary>
    [Fact]
    public void FieldsOfEveryKind()
    {
        Load(
            """
            <scene layer="UI">
              <object name="A" id="a" at="1 2 3" tag="Hero">
                <Fields number="-3" Big="1.5" flag="yes" word="a  b" kind="depth" place="1 2 3" color="#FF0000" curve="0 0; 1 10; 2 0"
                        friend="#b" friends="#b - #slot*" numbers="1 2 3" words="x|y z|" viewMask="UI|Actor" hidden="7"
                        changed="#b.Hear; #b.HearWord('hi'); #b.HearWord(#a.word)">
                  <rows><item name="one" count="1" /><item name="two" target="#b" /></rows>
                </Fields>
              </object>
              <object name="B" id="b" layer="Actor"><Fields /></object>
              <repeat count="2"><object id="slot{i}" at="{i * 10 - 5} 0" /></repeat>
            </scene>
            """
        );
        var a = Part<Fields>("A");
        var b = Engine.World.Find("B")!;
        Assert.Equal((-3, 1.5f, true, "a  b", ClearKind.Depth), (a.Number, a.Big, a.Flag, a.Word, a.Kind));
        // Halfway between the keys (0, 0) and (1, 10) the curve gives 5.
        Assert.Equal((new Vector3(1, 2, 3), Color.Red, 5), (a.Place, a.Color, a.Curve.At(0.5f)));
        Assert.Same(b.Get<Fields>(), a.Friend);
        Assert.Equal(["B", null, "slot1", "slot2"], a.Friends.Select(o => o?.Name));
        Assert.Equal([1f, 2, 3], a.Numbers);
        Assert.Equal(["x", "y z", ""], a.Words);
        Assert.Equal(Layers.Mask("UI", "Actor"), a.ViewMask);
        Assert.Equal(7, a.Hidden);
        Assert.Equal([("one", 1, null), ("two", 0, b)], a.Rows.Select(row => (row.Name, row.Count, row.Target)));
        // A takes its layer from the scene, B sets its own.
        Assert.Equal((Layers.Named("UI"), Layers.Named("Actor"), "Hero"), (a.Object.Layer, b.Layer, a.Object.Tag));
        // The repeat counts from 1, so slot2 lies at 2 * 10 - 5 = 15.
        Assert.Equal(15, Engine.World.Find("slot2")!.Transform.LocalPosition.X);
        // Three calls in the order written: without an argument, with a fixed text, and with the
        // value of a field of another object.
        a.Changed.Fire();
        Assert.Equal(["", "hi", "a  b"], b.Get<Fields>()!.Heard);
    }

    /// <summary>
    /// The condition is answered when the template is placed: b falls back on the default "small",
    /// and just the component whose condition holds is added.
    /// </summary>
    [Fact]
    public void ComponentsCanHangOnAnswers()
    {
        Load(
            """<scene><use id="a" template="kit/box" kind="big" /><use id="b" template="kit/box" /></scene>""",
            (
                "templates/kit/box.xml",
                """
                <template kind="small">
                  <object><Fields word="wide" when="{kind = big}" /><Fields word="narrow" when="{kind != big}" /></object>
                </template>
                """
            )
        );
        Assert.Equal(("wide", "narrow"), (Part<Fields>("a").Word, Part<Fields>("b").Word));
        Assert.Single(Engine.World.Find("a")!.GetAll<Fields>());
    }

    /// <summary>
    /// Values and parts go through two templates: word X passes the frame and gets its "!" in the
    /// box, and the slot of one fills the slot of the other. A Fields element inside &lt;use&gt;
    /// changes the template's component, so number becomes 9 and the rest stays.
    /// </summary>
    [Fact]
    public void TemplatesTakeValuesAndParts()
    {
        Load(
            """
            <scene>
              <use id="one" template="kit/frame" word="X" friend="#corner #maker"><object name="Inside" /><Fields number="9" /></use>
              <object id="corner" name="Outer" />
              <use name="Two" template="KIT/box" />
              <object id="maker"><Fields template="kit/box" /></object>
            </scene>
            """,
            (
                "templates/kit/frame.xml",
                """
                <template word="" friend=""><use template="kit/box" word="{word}" friend="{friend}" size="200 100"><slot /></use></template>
                """
            ),
            (
                "templates/kit/box.xml",
                """
                <template word="default" size="20 10" friend="none">
                  <object name="Box">
                    <Fields word="{word}!" number="4" friends="{friend}" />
                    <object id="corner" name="Corner" at="{size.x / 2 - 4} {-size.y / 2}"><slot /></object>
                  </object>
                </template>
                """
            )
        );
        Assert.Equal(("X!", 9), (Part<Fields>("one").Word, Part<Fields>("one").Number));
        Assert.Equal(("default!", 4), (Part<Fields>("Two").Word, Part<Fields>("Two").Number));
        // From the size 200 by 100: 200 / 2 - 4 = 96 and -100 / 2 = -50.
        Assert.Equal(new Vector3(96, -50, 0), Engine.World.Find("one")!.Child("Corner")!.Transform.LocalPosition);
        Assert.Equal("Corner", Engine.World.Find("Inside")!.Parent!.Name);
        // "#corner" was written in the scene and means the scene's Outer, not the box's own object
        // with the same id.
        Assert.Equal(["Outer", "maker"], Part<Fields>("one").Friends.Select(o => o!.Name));
        // The id or name at the place of use replaces the name in the template.
        Assert.Null(Engine.World.Find("Box"));
        // A template given to a field is built and held there.
        Assert.Equal("default!", Part<Fields>("maker").Template!.Get<Fields>()!.Word);
    }

    /// <summary>
    /// The shown one awakes while there is no lookup and gets the bare key; the later one awakes
    /// with it and gets "Or". A doubled @ stands for a plain one and is not looked up.
    /// </summary>
    [Fact]
    public void TextsAreLookedUpWhenTheObjectAwakes()
    {
        SceneTexts.Find = null;
        Load(
            """
            <scene>
              <object id="shown"><Fields word="@Gold" /></object>
              <object id="later" active="false"><Fields word="@Gold" /></object>
              <object id="mail"><Fields word="@@home" words="@@a|b" /></object>
              <object id="touched" active="false"><Fields word="@Gold" /></object>
            </scene>
            """
        );
        var roots = Engine.World.Active!.Roots;
        SceneTexts.Find = id => id == "Gold" ? "Or" : null;
        // Set by code before the object awakes, so the lookup must leave it alone.
        roots[3].Get<Fields>()!.Word = "12";
        foreach (var root in roots)
            root.SetActive(true);
        SceneTexts.Find = null;
        Assert.Equal(["Gold", "Or", "@home", "12"], roots.Select(root => root.Get<Fields>()!.Word));
        Assert.Equal(["@a", "b"], roots[2].Get<Fields>()!.Words);
    }

    /// <summary>
    /// A text still as the lookup left it is looked up again when its object reappears in another
    /// language; one changed by code since is kept.
    /// </summary>
    [Fact]
    public void WhatAppearsAgainInAnotherLanguageHasItsTextsInThatOne()
    {
        var language = SceneTexts.Language;
        SceneTexts.Find = _ => "Gold";
        Load("""<scene><object><Fields word="@Gold" /></object><object><Fields word="@Gold" /></object></scene>""");
        var roots = Engine.World.Active!.Roots;
        roots[1].Get<Fields>()!.Word = "12";
        SceneTexts.Language = "french";
        SceneTexts.Find = _ => "Or";
        // Hides all roots before showing them again, since the texts are renewed when an object
        // appears.
        foreach (var on in (bool[])[false, true])
        foreach (var root in roots)
            root.SetActive(on);
        SceneTexts.Find = null;
        SceneTexts.Language = language;
        Assert.Equal(["Or", "12"], roots.Select(root => root.Get<Fields>()!.Word));
    }

    [Fact]
    public void ALabelThatWasMeasuredWhileHiddenLaysOutItsTextAndNotTheKey()
    {
        Load("""<scene><label text="@Gold" active="false" /></scene>""");
        var label = Engine.World.Active!.Roots[0].Get<Label>()!;
        // Asking for the count makes the hidden label lay out its key, 5 characters. Once shown it
        // must drop that layout and count the 2 of the text.
        Assert.Equal("@Gold".Length, label.CharacterCount);
        SceneTexts.Find = _ => "Or";
        label.Object.SetActive(true);
        SceneTexts.Find = null;
        Assert.Equal("Or".Length, label.CharacterCount);
    }

    /// <summary>
    /// The faulty line is the second of the file, and its mistake is logged once with path and
    /// line. The object after it is still made, so one mistake does not cost the whole scene.
    /// </summary>
    [Theory]
    [InlineData("<object colour=\"red\" />", "an object has no 'colour'")]
    [InlineData("<object><Nothing /></object>", "there is no component 'Nothing'")]
    [InlineData("<object><Double /></object>", "write more of the name")]
    [InlineData("<object><Fields numbr=\"1\" /></object>", "Fields has no 'numbr'")]
    [InlineData("<object><Fields number=\"many\" /></object>", "'many' is no whole number")]
    [InlineData("<object><Fields friend=\"#gone\" /></object>", "nothing has the id 'gone'")]
    [InlineData("<object id=\"o\"><Fields changed=\"#o.Nope\" /></object>", "'#o' has no method 'Nope'")]
    [InlineData("<use template=\"kit/none\" />", "there is no template 'kit/none'")]
    [InlineData("<object layer=\"Sky\" />", "there is no layer 'Sky'")]
    [InlineData("<use template=\"round\" />", "the templates contain each other")]
    public void AMistakeIsLoggedWithItsLineAndLeftOut(string line, string reason)
    {
        // Announced before loading, since the error is logged during Load.
        ExpectError(reason);
        Load(
            $"<scene>\n{line}\n<object name=\"Good\" />\n</scene>",
            ("templates/round.xml", "<template><object><use template=\"round\" /></object></template>")
        );
        Assert.Contains(reason, Assert.Single(Errors));
        // The case of templates that contain each other is left out here: just its reason is
        // checked, not where it is reported.
        if (!line.Contains("round"))
            Assert.StartsWith("scenes/menus/Page.xml:2: ", Errors[0]);
        Assert.NotNull(Engine.World.Find("Good"));
    }

    [Fact]
    public void AMissingPictureIsSaidOnceAndCannotBeOverlooked()
    {
        ExpectError("textures/gone");
        Load("<scene><texture id=\"photo\" picture=\"textures/gone\" size=\"80 80\" /></scene>");
        Assert.Contains("there is no Picture 'textures/gone'", Assert.Single(Errors));
        Assert.Equal(Picture.Missing, Part<TextureWidget>("photo").Picture);
    }

    /// <summary>
    /// The second button is 80 by 2 * 20 = 40. With its pivot at the left edge, the middle of the
    /// collider lies 40 to the right of the object.
    /// </summary>
    [Fact]
    public void ButtonsCoverTheirSpriteAndShowTheirStateOnIt()
    {
        Load("<scene><repeat count=\"2\"><button id=\"b{i}\" size=\"80 {i * 20}\" pivot=\"Left\" /></repeat></scene>");
        var box = Part<BoxCollider>("b2");
        Assert.Equal((new Vector3(80, 40, 0), new Vector3(40, 0, 0)), (box.Size, box.Center));
        Assert.Same(Part<Sprite>("b2"), Part<Button>("b2").Target);
    }

    [Fact]
    public void ASavedFileShowsAtOnce()
    {
        var folder = Directory.CreateTempSubdirectory("kestrin").FullName;
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "scenes")).FullName, "Deck.xml");
        File.WriteAllText(file, "<scene><object name=\"Mast\" /></scene>");
        // Closed before the folder is deleted below.
        using (new LiveScenes(folder))
        {
            Engine.World.AddScenes(new SceneFiles());
            Engine.World.Load("Deck");
            Steps(1);
            File.WriteAllText(file, "<scene><object name=\"Sail\" /></scene>");
            // The change is noticed in real time, not in steps, so this keeps stepping with short
            // sleeps until the new object is there, for ten seconds at most.
            for (
                var end = DateTime.UtcNow.AddSeconds(10);
                Engine.World.Find("Sail") == null && DateTime.UtcNow < end;
                Thread.Sleep(10)
            )
                Steps(1);
            Assert.NotNull(Engine.World.Find("Sail"));
            Assert.Null(Engine.World.Find("Mast"));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// "replacing" holds for a plain load and not for an additive one. The first Starter is
    /// destroyed so that the second load begins without it.
    /// </summary>
    [Fact]
    public void SomeObjectsComeOnlyWhenTheSceneReplaces()
    {
        Load("<scene><object name=\"Starter\" when=\"replacing\" /></scene>");
        Assert.NotNull(Engine.World.Find("Starter"));
        Engine.World.DestroyNow(Engine.World.Find("Starter"));
        var more = Engine.World.LoadAdditive("PAGE");
        Steps(1);
        Assert.Empty(more.Scene!.Roots);
    }
}

/// <summary>
/// The defaults matter: a value that a scene does not name stays as it is here.
/// </summary>
public class Fields : Component
{
    public int Number,
        ViewMask;
    public float Big;
    public bool Flag;
    public string Word = "";
    public ClearKind Kind;
    public Vector3 Place;
    public Color Color;
    public Curve Curve = new();
    public Fields? Friend;
    public SceneObject?[] Friends = [];
    public SceneObject? Template;
    public List<float> Numbers = [];
    public string[] Words = [];
    public List<Row> Rows = [];
    public EventList Changed = new();

    /// <summary>
    /// Private, and still set from the scene through the attribute; the property below lets the
    /// test read it.
    /// </summary>
    [Authored]
    int hidden;

    public readonly List<string> Heard = [];
    public int Hidden => hidden;

    /// <summary>
    /// Called by name from a scene's event although private. Adds an empty text so that a call
    /// without an argument leaves a trace too.
    /// </summary>
    void Hear() => Heard.Add("");

    void HearWord(string word) => Heard.Add(word);
}

/// <summary>
/// Made from the &lt;item&gt; elements. What an item leaves out keeps its default, as the count 0
/// of "two" and the missing target of "one".
/// </summary>
[AuthoredRecord]
public class Row
{
    public string Name = "";
    public int Count;
    public SceneObject? Target;
}

/// <summary>
/// Shares the name Double with the class in There, so a scene that writes just &lt;Double /&gt; is
/// asked for more of the name.
/// </summary>
public static class Here
{
    public class Double : Component;
}

public static class There
{
    public class Double : Component;
}
