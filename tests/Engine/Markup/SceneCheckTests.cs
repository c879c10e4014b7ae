/*
 * Checks that SceneCheck finds mistakes in scene and template files by reading them, with a reason
 * and a line for each. Tests put small files into memory, run the check on one file or on
 * everything, and compare the one mistake expected, or none. The cases cover references, texts and
 * colours, required fields, effects that stay for good, and what would look wrong on the screen.
 * Needy and Popup at the end are components made for these cases; the nullability of their fields
 * says what a scene must fill in.
 */
using Kestrin.Engine;

namespace Kestrin.Engine.Tests;

public class SceneCheckTests : WorldTest
{
    /// <summary>
    /// Filled through string.Format by the tests of what a person would see, whose widgets need a
    /// root and a panel around them.
    /// </summary>
    const string Screen = "<object><UIRoot /><panel>{0}</panel></object>";

    /// <summary>
    /// Fills slots but leaves target open, so it is complete only where the place that uses it sets
    /// the target.
    /// </summary>
    static readonly (string, string) needyTemplate = (
        "templates/needy.xml",
        "<template><object><Needy slots=\"#this\" /></object></template>"
    );

    static List<MarkupMistake> Check(string content, params (string Path, string Text)[] more)
    {
        Resources.Add(new MemorySource([("scenes/Page.xml", $"<scene>\n{content}\n</scene>"), .. more]));
        return SceneCheck.Check(Resources.Files("scenes/page").Single());
    }

    [Theory]
    [InlineData("<object><Fields friend=\"#gone\" /></object>", "nothing has the id")]
    [InlineData("<object tag=\"Dialogs\" active=\"false\" />", "must be active")]
    [InlineData("<object id=\"w\"><Popup rootWindow=\"#w\" /></object>", "put the window below it")]
    [InlineData("<object><Toggle value=\"true\" /></object>", "switched on")]
    [InlineData("<object><Fields word=\"@Nothing\" /></object>", "there is no text 'Nothing'")]
    [InlineData("<label text=\"@217\" />", "write @Gold for @217")]
    [InlineData("<label color=\"FCD255\" />", "'brass-light'")]
    [InlineData("<sprite color=\"141A2AA8\" />", "'ink/66'")]
    [InlineData("<sprite color=\"ink/200\" />", "no colour of the palette")]
    [InlineData("<sprite sprite=\"kit/nothing\" />", "there is no atlas 'kit'")]
    public void WhatWouldFailInSilence(string content, string reason)
    {
        SceneCheck.SharedTags.Add("Dialogs");
        SceneTexts.Find = id => id == "Gold" ? "Gold" : null;
        SceneTexts.KeyOf = id => id == "217" ? "Gold" : null;
        var mistakes = Check(content);
        SceneTexts.Find = null;
        SceneTexts.KeyOf = null;
        Assert.Contains(reason, Assert.Single(mistakes).Reason);
        Assert.Equal(2, mistakes[0].Line);
    }

    /// <summary>
    /// "none" counts as not set, a pattern that matches nothing as no entries, and "-" as an empty
    /// entry, which extras may hold but slots may not. Records inside a component are checked too.
    /// For a template the fields set at the place of use count as well, and the mistake is reported
    /// there.
    /// </summary>
    [Theory]
    [InlineData("<Needy target=\"#this\" slots=\"#this\" />", null)]
    [InlineData("<Needy slots=\"#this\" />", "Needy.target is not set")]
    [InlineData("<Needy target=\"none\" slots=\"#this\" />", "Needy.target is not set")]
    [InlineData("<Needy target=\"#this\" />", "Needy.slots is not set")]
    [InlineData("<Needy target=\"#this\" slots=\"#slot*\" />", "Needy.slots has no entries")]
    [InlineData("<Needy target=\"#this\" slots=\"#this -\" />", "Needy.slots has an empty entry")]
    [InlineData("<Needy target=\"#this\" slots=\"#this\" extras=\"- #this\" />", null)]
    [InlineData("<Needy target=\"#this\" slots=\"#this\"><tabs><tab number=\"1\" /></tabs></Needy>", "Tab.page is not set")]
    [InlineData("<use template=\"needy\"><Needy target=\"#this\" /></use>", null)]
    [InlineData("<use template=\"needy\" />", "Needy.target is not set")]
    public void RequiredFieldsMustBeSet(string content, string? reason)
    {
        var mistakes = Check($"<object>{content}</object>", needyTemplate);
        if (reason == null)
            Assert.Empty(mistakes);
        else
        {
            Assert.StartsWith(reason, Assert.Single(mistakes).Reason);
            Assert.Equal(2, mistakes[0].Line);
        }
    }

    /// <summary>
    /// The template alone lacks its target. That is no mistake while a scene places it and sets the
    /// target, but it is one when no scene uses it.
    /// </summary>
    [Theory]
    [InlineData("<use template=\"needy\"><Needy target=\"#this\" /></use>", 0)]
    [InlineData("<object />", 1)]
    public void OnlyATemplateThatScenesPlaceMayLeaveRequiredFieldsToThem(string content, int mistakes)
    {
        Resources.Add(new MemorySource(("scenes/Page.xml", $"<scene>{content}</scene>"), needyTemplate));
        Assert.Equal(mistakes, SceneCheck.All().Count);
    }

    [Theory]
    [InlineData("", "nothing removes this effect")]
    [InlineData("<SelfDestroy />", null)]
    public void EffectsMustGo(string mark, string? reason)
    {
        Resources.Add(
            new MemorySource(
                ("templates/Boom.xml", $"<template><object><ParticleSystem burst=\"5\" />{mark}</object></template>")
            )
        );
        // Cuts the middle out of the reason, after the first ": " and before " when". Without a
        // mistake the whole chain gives null, which is what the marked effect expects.
        Assert.Equal(
            reason,
            SceneCheck
                .Check(Resources.Files("templates/boom").Single())
                .SingleOrDefault()
                ?.Reason.Split(": ")[1]
                .Split(" when")[0]
        );
    }

    /// <summary>
    /// Labels at (0, 0) and (10, 5) share 90 by 25 and are reported, while 20 in width at (80, 0)
    /// is let pass. A button wholly inside a larger one is fine. A button at 600 that is 200 wide
    /// reaches 700, past the edge at 640, but inside a scroll view it may lie outside. The labels
    /// in the grid have no place of their own and are apart only once the grid has laid them out.
    /// </summary>
    [Theory]
    [InlineData(
        "<label text=\"One\" at=\"0 0\" size=\"100 30\" /><label text=\"Two\" at=\"10 5\" size=\"100 30\" />",
        "lies over"
    )]
    [InlineData(
        "<label text=\"One\" at=\"0 0\" size=\"100 30\" /><label text=\"Two\" at=\"10 5\" size=\"100 30\" active=\"false\" />",
        null
    )]
    [InlineData(
        "<label text=\"One\" at=\"0 0\" size=\"100 30\" /><label text=\"Two\" at=\"10 5\" size=\"100 30\" allow=\"overlap\" />",
        null
    )]
    [InlineData("<label text=\"One\" at=\"0 0\" size=\"100 30\" /><label text=\"Two\" at=\"80 0\" size=\"100 30\" />", null)]
    [InlineData(
        "<grid sorted=\"false\" cell=\"120 40\"><label text=\"One\" size=\"100 30\" /><label text=\"Two\" size=\"100 30\" /></grid>",
        null
    )]
    [InlineData("<button at=\"0 0\" size=\"100 30\" /><button at=\"40 10\" size=\"100 30\" />", "lies over")]
    [InlineData("<button at=\"0 0\" size=\"100 100\" /><button at=\"35 35\" size=\"20 20\" />", null)]
    [InlineData("<label text=\"Far too many words\" size=\"90 20\" />", "below 15")]
    [InlineData("<label text=\"Far too many words\" size=\"90 20\" overflow=\"Clamp\" />", "is cut off")]
    [InlineData("<label text=\"Far too many words\" size=\"90 50\" />", null)]
    [InlineData("<button at=\"600 0\" size=\"200 30\" />", "leaves the screen")]
    [InlineData("<scroll clip=\"0 0 300 300\"><button at=\"0 -900\" size=\"200 30\" /></scroll>", null)]
    public void WhatAPersonWouldSee(string content, string? reason)
    {
        var mistakes = Check(string.Format(Screen, content));
        if (reason == null)
            Assert.Empty(mistakes);
        else
            Assert.Contains(reason, Assert.Single(mistakes).Reason);
    }
}

/// <summary>
/// Fields that may not be null must be set by the scene: target, slots and the entries of slots.
/// </summary>
public class Needy : Component
{
    public SceneObject target = null!;
    public SceneObject[] slots = null!;
    /// <summary>
    /// The array may not be null but its entries may, so "-" is allowed in it.
    /// </summary>
    public SceneObject?[] extras = [];
    public SceneObject? optional;
    public List<Tab> tabs = [];

    /// <summary>
    /// Neither this type nor the property below is asked of a scene, although both are declared as
    /// not null.
    /// </summary>
    public Uri notForScenes = null!;
    public SceneObject FilledByCode { get; set; } = null!;

    /// <summary>
    /// Read from the &lt;tab&gt; elements; a missing page is reported as "Tab.page", by the
    /// record's name.
    /// </summary>
    [AuthoredRecord]
    public class Tab
    {
        public int number;
        public SceneObject page = null!;
    }
}

/// <summary>
/// Lets a test point rootWindow at the popup's own object, which the check refuses.
/// </summary>
public class Popup : Component
{
    public SceneObject? rootWindow;
}
