/*
 * Checks components that animate, fade, layer or restyle widgets, in small scenes built by hand.
 * Run turns seconds into world steps, so that an assertion looks at a known moment of an effect.
 * Effects that belong to showing an object are restarted by switching it off and on with
 * SetActive. The label tests need the game tables and a GlobalFontManager in place before a
 * UILocalizeText is made, since text and size come from them.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class EffectWidgetTests : WorldTest
{
    /// <summary>
    /// Counts sixty steps to the second, so 0.1 gives 6. Rounding keeps a product a hair above a
    /// whole number from costing an extra step.
    /// </summary>
    static void Run(double seconds)
    {
        for (var i = 0; i < Math.Round(seconds * 60); i++)
            World.Step();
    }

    [Fact]
    public void A_popup_springs_up_each_time_it_is_shown()
    {
        var popup = new SceneObject("Popup");
        // The 3 would show up if the popup effect left the tween's own target in force. The scale
        // must instead go from 0.95 over 1.05 to 1.
        popup.Add<TweenScale>().To = new Vector3(3);
        popup.Add<PopupScaleShowInEffect>();
        for (var times = 0; times < 2; times++)
        {
            // Read before any step in the first round and right after SetActive in the second, so
            // the start scale must be set on activation, not on the first frame.
            Assert.Equal(0.95, popup.Transform.LocalScale.X, 0.001);
            Run(0.1);
            Assert.Equal(1.05, popup.Transform.LocalScale.X, 0.001);
            Run(0.15);
            Assert.Equal(1, popup.Transform.LocalScale.X, 0.001);
            popup.SetActive(false);
            popup.SetActive(true);
        }
        // Closed while it opens, it is whole the next time.
        Run(0.05);
        popup.SetActive(false);
        popup.SetActive(true);
        Run(0.25);
        // Compared exactly: the scale at which the opening was broken off must not become the new
        // resting size.
        Assert.Equal(Vector3.One, popup.Transform.LocalScale);
    }

    [Fact]
    public void What_appears_begins_anew_when_it_was_hidden_on_its_way()
    {
        var banner = new SceneObject("Banner");
        banner.Add<UIShowDirection>();
        // The flash is a child of the banner, so switching the banner off and on restarts both
        // effects.
        var flash = new SceneObject("Flash", banner).Add<Widget>();
        flash.Object.Add<UIFadeOutAtStart>();
        for (var times = 0; times < 2; times++)
        {
            // After 3 steps both still hold their start values. At 0.3 seconds both are under way
            // but not done, so hiding interrupts them. Had they carried on from there, the second
            // round would not find 0 and 1 again.
            Run(0.05);
            Assert.Equal((0, 1), (banner.Transform.LocalScale.X, flash.Alpha));
            Run(0.25);
            Assert.InRange(banner.Transform.LocalScale.X, 0.5f, 0.99f);
            Assert.InRange(flash.Alpha, 0.5f, 0.99f);
            banner.SetActive(false);
            banner.SetActive(true);
        }
    }

    [Fact]
    public void Particles_lie_where_their_widget_lies_or_above_their_panel()
    {
        var root = new SceneObject("Root");
        root.Add<UIRoot>();
        var panel = root.Add<Panel>();
        Widget Add(int depth)
        {
            var widget = new SceneObject($"{depth}", root).Add<Widget>();
            widget.Depth = depth;
            // A material for each widget keeps the two from sharing one draw call, which would
            // leave no place between them for the particles.
            widget.OwnMaterial = new Material(Shaders.Widget);
            return widget;
        }
        Add(0);
        Add(2);
        var sparks = new SceneObject("Sparks", root);
        var within = sparks.Add<ParticleSystem>();
        // Depth 1 lies between the widgets at 0 and 2, so the particles must take the queue of the
        // middle one of three draw calls. The emitter adds no call and goes one above the last.
        sparks.Add<UIParticleWidget>().Depth = 1;
        var emitter = new SceneObject("Above", root);
        var above = emitter.Add<ParticleSystem>();
        emitter.Add<UIEffectEmitter>();
        Run(0.1);
        var queues = panel.DrawCalls.Select(call => call.Queue).ToArray();
        Assert.Equal(3, queues.Length);
        Assert.Equal((queues[1], queues[2] + 1), (within.Queue, above.Queue));
    }

    [Fact]
    public void Clips_play_on_while_the_game_stands()
    {
        var o = new SceneObject("Hand");
        var clip = new Clip { Name = "Drag", Length = 2 };
        o.Add<ClipPlayer>().AddClip(clip);
        var player = o.Add<TimeScaleIndependentAnimation>();
        player.pauseWhenGameIsPaused = false;
        var ended = 0;
        player.Play("Drag", () => ended++);
        // Game time stands still from here on. The clip of 2 seconds must still be playing after
        // 1.9 and have ended, with one callback, after 2.1.
        Clock.Scale = 0;
        Run(1.9);
        Assert.True(player.IsPlaying());
        Run(0.2);
        Assert.Equal((false, 1), (player.IsPlaying(), ended));
        player.pauseWhenGameIsPaused = true;
        player.Play("Drag");
        // Longer than the clip, so it would have ended if it did not wait for the game. It ends
        // once the scale is 1 again.
        Run(3);
        Assert.True(player.IsPlaying());
        Clock.Scale = 1;
        Run(2.1);
        Assert.False(player.IsPlaying());
    }

    [Fact]
    public void Labels_follow_the_language_if_they_have_a_font_of_a_template()
    {
        GameTables.Use();
        var font = SceneObject.Template("Font");
        font.Add<BitmapFont>();
        var manager = new SceneObject("Fonts").Add<GlobalFontManager>();
        manager.fallbackFontPrefab = font;
        UILocalizeText Make(int text, bool templateFont, bool disabled = false)
        {
            var o = new SceneObject("Text");
            var label = o.Add<Label>();
            label.Text = "old";
            if (templateFont)
                label.BitmapFont = font.Get<BitmapFont>();
            // The object is inactive while the component is added, so that its fields are set
            // before it is first enabled.
            o.SetActive(false);
            var localized = o.Add<UILocalizeText>();
            localized.stringTableID = text;
            localized.isDisableTable = disabled;
            o.SetActive(true);
            return localized;
        }
        // In order: a table text, id 0 which gives "Empty", a label with the table disabled, and
        // one without the template's font. The last two keep "old".
        var texts = new[] { Make(1, true), Make(0, true), Make(1, true, true), Make(1, false) }.Select(text =>
            text.Get<Label>()!.Text
        );
        Assert.Equal([UGameTableManager.Instance.GetGameStringTableText(1), "Empty", "old", "old"], texts);
    }

    [Theory]
    [InlineData(1, 28, 25)]
    [InlineData(0, 18, 18)]
    public void A_text_has_a_size_for_each_language(int row, int english, int korean)
    {
        GameTables.Use();
        var font = SceneObject.Template("Font");
        font.Add<BitmapFont>();
        var manager = new SceneObject("Fonts").Add<GlobalFontManager>();
        manager.fallbackFontPrefab = font;
        var o = new SceneObject("Text");
        var label = o.Add<Label>();
        label.BitmapFont = font.Get<BitmapFont>();
        var text = o.Add<UILocalizeText>();
        text.fontSizeTableID = row;
        // Neither row expects 40 for Korean, so the size table wins over this list, even with row
        // 0.
        text.languageFontSize = [new() { language = "Korean", fontSize = 40 }];
        int SizeIn(string language)
        {
            manager.CurrentLanguage = language;
            GlobalFontManager.UpdateAllFonts();
            return label.FontSize;
        }
        // The tuple is evaluated from left to right: Korean first, then English on the same label,
        // so the size must also follow a second change.
        Assert.Equal((korean, english), (SizeIn("Korean"), SizeIn("English")));
    }
}
