/*
 * Checks the static helpers of UGameStatices and the typed reads from loosely typed maps and
 * lists. The earlier tests hand in literals and compare the results; the last three build small
 * trees of scene objects, because searching children, placing widgets and choosing a tween depend
 * on what hangs on the objects. No test relies on another having run.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class StaticesTests : WorldTest
{
    /// <summary>
    /// The second path is cut at its dot although that dot belongs to a folder, and the third, with
    /// neither prefix nor extension, comes back as it is.
    /// </summary>
    [Theory]
    [InlineData("Assets/Resources/UI/Icon.png", "UI/Icon")]
    [InlineData("Assets/CDNAssets/a.b/c", "a")]
    [InlineData("UI/Icon", "UI/Icon")]
    public void Resource_paths_lose_folder_and_extension(string path, string expected) =>
        Assert.Equal(expected, UGameStatices.SubStringAssetsPath(path));

    [Fact]
    public void Colours_are_written_as_labels_read_them()
    {
        var orange = UGameStatices.HexToColor("[FF8000]");
        // Hexadecimal 80 is 128, so green is 128 / 255. The brackets are accepted on the way in
        // and not written on the way out.
        Assert.Equal(new Color(1, 128 / 255f, 0), orange);
        Assert.Equal("FF8000", UGameStatices.ColorToHex(orange));
    }

    [Fact]
    public void Pieces_that_say_nothing_are_filled_in_and_a_wrong_number_of_them_is_an_error()
    {
        // An unreadable piece takes the default of its place: green becomes 1 as in white, and the
        // y below becomes 0 as in a zero vector.
        Assert.Equal(new Color(128 / 255f, 1, 0), UGameStatices.GetParsingColor("128/x/0"));
        Assert.Equal(new Vector3(3, 0, 5), UGameStatices.GetParsingVector3("3/x/5"));
        Assert.Equal((Color.White, Vector3.Zero), (UGameStatices.GetParsingColor("None"), UGameStatices.GetParsingVector3("")));
        Assert.Throws<FormatException>(() => UGameStatices.GetParsingColor("1/2/3/4/5"));
        Assert.Throws<FormatException>(() => UGameStatices.GetParsingVector3("1/2"));
    }

    [Fact]
    public void Bits_and_numbers_turn_into_each_other()
    {
        Assert.Equal(-5, UGameStatices.ToNumeral(UGameStatices.ToBinary(-5)));
        Assert.Equal((true, false), (UGameStatices.GetTurorial(5, 3), UGameStatices.GetTurorial(5, 2)));
        Assert.Throws<ArgumentException>(() => UGameStatices.ToNumeral(new(33)));
    }

    [Fact]
    public void Loose_values_keep_their_kinds()
    {
        var map = Json.ReadMap("""{ "n": 5, "f": 5.0, "style": "EaseOut", "none": "", "list": [1, 2] }""")!;
        Assert.Equal(
            (5, 5L, 5u, 5f, 0),
            (map.Get<int>("n"), map.Get<long>("n"), map.Get<uint>("n"), map.Get<float>("f"), map.Get<int>("x"))
        );
        Assert.Equal(
            (TweenMethod.EaseOut, TweenMethod.Linear),
            (map.GetEnum<TweenMethod>("style"), map.GetEnum<TweenMethod>("none"))
        );
        // 5.0 was read as a fraction and isn't turned into an int, even though nothing would be
        // lost.
        Assert.Throws<InvalidCastException>(() => map.Get<int>("f"));
        var list = map.Get<List<object?>>("list")!;
        Assert.Equal((2, 0), (list.Get<int>(TweenMethod.EaseIn), list.Get<int>(2)));
    }

    [Fact]
    public void Searches_below_a_parent_pass_over_what_is_hidden()
    {
        var root = new SceneObject("Root");
        var hidden = new SceneObject("Panel", root);
        hidden.SetActive(false);
        var lost = new SceneObject("Icon", hidden);
        Assert.Null(UGameStatices.FindChildrenGameObject(root, "Icon"));
        var icon = new SceneObject("Icon", root);
        Assert.Same(icon.Transform, UGameStatices.FindChildrenGameObject(root, "Icon"));
        // The search starts at the lost icon itself here: the start is looked at too, and an
        // inactive parent above it doesn't rule it out.
        Assert.Same(lost.Transform, UGameStatices.FindChildrenGameObject(hidden.Children[0], "Icon"));
        // The match stands first although the panel is the earlier child, and null fills the other
        // place.
        Assert.Equal([icon.Transform, null], UGameStatices.FindChildTransform(root, "Icon"));
    }

    [Fact]
    public void An_added_widget_stands_where_the_template_did_only_when_asked()
    {
        var parent = new SceneObject("Parent") { Layer = 11 };
        var template = SceneObject.Template("Cell");
        template.Transform.LocalPosition = new Vector3(3, 4, 0);
        template.Transform.LocalScale = new Vector3(2, 2, 2);
        var plain = UGameStatices.AddWidgetChild(parent, template);
        var placed = UGameStatices.AddWidgetChild(parent, template, true);
        // Without the flag the template's position and scale give way to zero and one; the layer
        // comes from the parent.
        Assert.Equal((Vector3.Zero, Vector3.One, 11), (plain.Transform.LocalPosition, plain.Transform.LocalScale, plain.Layer));
        Assert.Equal((new Vector3(3, 4, 0), 2), (placed.Transform.LocalPosition, placed.Transform.LocalScale.X));
    }

    [Fact]
    public void The_last_tween_to_end_is_none_that_loops()
    {
        var o = new SceneObject();
        Tween Make(float delay, float duration, TweenStyle style, int group = 1)
        {
            var tween = o.Add<TweenPosition>();
            tween.Delay = delay;
            tween.Duration = duration;
            tween.Style = style;
            tween.Group = group;
            return tween;
        }
        Make(0, 1, TweenStyle.Once);
        var longest = Make(1, 0.5f, TweenStyle.Once);
        Make(0, 9, TweenStyle.Loop);
        Make(0, 9, TweenStyle.Once, 2);
        // Delay and duration count together: 1 + 0.5 = 1.5 beats 0 + 1. The two that last 9 drop
        // out, one because it loops, the other because its group is 2.
        Assert.Same(longest, UGameStatices.FindBestEventTweener(o, 1));
        Assert.Null(UGameStatices.FindBestEventTweener(null, 1));
    }
}
