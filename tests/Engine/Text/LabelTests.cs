/*
 * Checks what labels show, where their lines break and how large they become, along with the
 * typewriter and the message list built on them. Text and size are set on one label per test and
 * the layout is read back at once, with no step between. Fill writes four vertices and four
 * colours for each drawn character, which Quads and Colors count and thin out. PlaceOf gives the
 * position of a character, and as y points up, a lower value means a later line.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class LabelTests : WorldTest
{
    readonly Label label;

    public LabelTests() => label = new SceneObject("label").Add<Label>();

    int Quads()
    {
        List<Vector3> vertices = [];
        label.Fill(vertices, [], []);
        return vertices.Count / 4;
    }

    uint[] Colors()
    {
        List<uint> colors = [];
        label.Fill([], [], colors);
        return [.. colors.Chunk(4).Select(four => four[0])];
    }

    /// <summary>
    /// A code must be known or have the right number of hex digits: five digits, or six letters G,
    /// stay as text. A written backslash and n turn into a line break.
    /// </summary>
    [Theory]
    [InlineData("[FF0000]a[-]b", "ab")]
    [InlineData("a[-]", "a")]
    [InlineData("[u]a[/u] [x] [12345] [GGGGGG]", "a [x] [12345] [GGGGGG]")]
    [InlineData("[FF0000]never closed", "never closed")]
    [InlineData("one\\ntwo", "one\ntwo")]
    [InlineData("a[", "a[")]
    public void Codes_vanish_and_other_brackets_stay(string text, string seen) => Assert.Equal(seen, Markup.Visible(text));

    [Theory]
    [InlineData("[FF0000]red[-]")]
    [InlineData("[u][-]\\n")]
    public void Codes_in_the_texts_of_players_print_as_they_stand(string text)
    {
        // Codes around the player's text still work and vanish, while those inside it stay
        // visible.
        Assert.Equal(text, Markup.Visible("[00FF00]" + Markup.Plain(text) + "[-]"));
        label.Width = 400;
        label.Text = Markup.Plain(text);
        // One line only: the written backslash and n must not break a player's text.
        Assert.Equal((text.Length, 1), (label.CharacterCount, label.LineCount));
    }

    [Fact]
    public void Colours_nest_and_reach_no_further_than_their_text()
    {
        label.Color = Color.White;
        label.Text = "[FF0000]a[00FF00]b[-]c[-]d[-]e[0000FF]f";
        // Colours are packed with alpha highest and red lowest, so FF0000 becomes 0xFF0000FF. Each
        // [-] goes back one colour, and the surplus one before "e" changes nothing.
        Assert.Equal([0xFF0000FF, 0xFF00FF00, 0xFF0000FF, 0xFFFFFFFF, 0xFFFFFFFF, 0xFFFF0000], Colors());
        label.Text = "g";
        // The blue left open in the last text must not colour this one.
        Assert.Equal([0xFFFFFFFF], Colors());
        label.Alpha = 0.5f;
        label.Text = "[FF000080]h";
        // Both alphas are multiplied: 0.5 x 0x80 / 0xFF is about 0.25, or 0x40.
        Assert.Equal([0x400000FF], Colors());
    }

    [Fact]
    public void The_size_is_right_as_soon_as_the_text_is_set()
    {
        label.Text = "Kestrel";
        var width = label.Width;
        Assert.InRange(width, 50, 80);
        label.Text = "Kestrel Kestrel";
        // Two words and the space between them, for which up to 8 units are allowed.
        Assert.InRange(label.Width, width * 2, width * 2 + 8);

        label.Overflow = Overflow.ResizeHeight;
        // Wide enough for one word but not for two.
        label.Width = width + 5;
        Assert.Equal(2, label.LineCount);
        Assert.InRange(label.Height, 40, 50);
    }

    [Fact]
    public void A_number_takes_its_unit_to_the_next_line()
    {
        label.Overflow = Overflow.ResizeHeight;
        label.Width = 400;
        label.Text = "Knocks down for 1.2";
        // Leaves just enough room for the text up to the number, so that the unit added next has
        // to wrap.
        var width = label.Width = (int)label.TextSize.X + 5;
        label.Text = "Knocks down for 1.2 s.";
        // The first line loses more than 20 units, since the number goes down together with its
        // unit.
        Assert.InRange(label.TextSize.X, 50, width - 20);
        Assert.Equal(2, label.LineCount);
    }

    [Fact]
    public void The_lines_of_a_centred_text_are_about_equally_long()
    {
        const string Words = "Choose a rival. A win raises your score, the score raises your league.";
        label.Overflow = Overflow.Free;
        label.Text = Words;
        var all = label.TextSize.X;
        label.Overflow = Overflow.ResizeHeight;
        label.Width = (int)(all * 0.9f);
        // Filling the first line would take up to 0.9 of the whole. A centred text is split near
        // the middle instead, while the left-aligned one below is filled.
        Assert.InRange(label.TextSize.X, all * 0.45f, all * 0.65f);
        Assert.Equal(2, label.LineCount);
        label.Pivot = Pivot.Left;
        label.Text = Words + " ";
        Assert.InRange(label.TextSize.X, all * 0.75f, all * 0.9f);
    }

    /// <summary>
    /// The second sentence gets its own line where both are of fair length. A very short first
    /// sentence, or the full stop of "crit." before a small letter, does not decide the break.
    /// </summary>
    [Theory]
    [InlineData("The cabins are full. Send someone on shore leave.", "Send")]
    [InlineData("One realm isn't welcome on this island. Change the team. Please!", "Change")]
    [InlineData("Slow. The other sentence is so much longer that it fills both.", "much")]
    [InlineData("All your heroes' crit. damage rises while it rains at sea.", "rises")]
    public void Two_sentences_of_a_centred_text_get_a_line_each(string text, string second)
    {
        label.Overflow = Overflow.ResizeHeight;
        label.Width = 370;
        label.Text = text;
        var start = text.IndexOf(second, StringComparison.Ordinal);
        Assert.Equal(2, label.LineCount);
        Assert.True(label.PlaceOf(start).Y < label.PlaceOf(start - 1).Y);
    }

    /// <summary>
    /// The last text is what the second line must hold. "better." takes "fight" along, but "Porch"
    /// stays alone, and so does a word after a break written into the text.
    /// </summary>
    [Theory]
    [InlineData("All the heroes of the team fight better.", 300, "fight better.")]
    [InlineData("숫자가 있는 스킬이 브레이크 포인트를 깎아요.", 330, "포인트를 깎아요.")]
    [InlineData("네 꼭짓점에 있는 같은 블록 네 개를 고르세요.", 310, "네 개를 고르세요.")]
    [InlineData("브레이크 등급 A 달성", 150, "달성")]
    [InlineData("It lasts for about 1.2 s", 165, "about 1.2 s")]
    [InlineData("Clear Bramble's Porch", 150, "Porch")]
    [InlineData("All the heroes of the team fight\nbetter.", 300, "better.")]
    public void A_word_stands_alone_on_the_last_line_only_where_it_looks_better(string text, int width, string last)
    {
        label.Pivot = Pivot.Left;
        label.Overflow = Overflow.ResizeHeight;
        label.Width = width;
        label.Text = text;
        var start = text.Length - last.Length;
        Assert.Equal(2, label.LineCount);
        Assert.True(label.PlaceOf(start).Y < label.PlaceOf(start - 1).Y);
        // The last character is on the same line as the first one of the expected text, so nothing
        // wraps in between.
        Assert.Equal(label.PlaceOf(start).Y, label.PlaceOf(text.Length - 1).Y);
    }

    /// <summary>Large windows get a larger sheet, since there one screen may fill it.</summary>
    [Fact]
    public void The_sheet_of_glyphs_stays_small_in_a_long_session()
    {
        label.Overflow = Overflow.Free;
        label.Text = "The quick brown fox jumps over the lazy dog 0123456789 AGPRSVWXYZ";
        // Fifteen sizes, from 100 to 240, each bring new glyphs. Filling makes the label draw
        // them, and the time that passes lets old ones give way, so the sheet need not grow.
        for (label.FontSize = 100; label.FontSize < 250; label.FontSize += 10)
        {
            Quads();
            World.Step(30);
        }
        Assert.Equal(2048, label.Material!.MainPicture!.Width);
    }

    [Fact]
    public void A_text_without_room_shrinks_or_is_cut()
    {
        label.Size = new(80, 24);
        label.Text = "Words that need much more room";
        Assert.InRange(label.DrawnSize, 8, 17);
        // Room is 80 wide; one unit is allowed for rounding.
        Assert.True(label.TextSize.X <= 81);
        label.Overflow = Overflow.Clamp;
        // Clamp keeps the full size of 18 and cuts the text, where Shrink had made it smaller.
        Assert.Equal((18, 1), (label.DrawnSize, label.LineCount));
        label.Overflow = Overflow.Shrink;
        label.Size = new(600, 24);
        // With enough room shrinking must not change the size.
        Assert.Equal(18, label.DrawnSize);
    }

    /// <summary>
    /// Korean breaks at spaces but not at a no-break space, Japanese between characters. The
    /// Japanese full stop must not begin a line, so it pulls one more character down. A word wider
    /// than the label is cut.
    /// </summary>
    [Theory]
    [InlineData("안녕하세요 여러분 반갑습니다", 90, "안녕하세요 |여러분 |반갑습니다")]
    [InlineData("안녕하세요 첫\u00A0불씨", 110, "안녕하세요 |첫\u00A0불씨")]
    [InlineData("空飛ぶ船へようこそ。", 60, "空飛ぶ|船へよ|うこ|そ。")]
    [InlineData("Unbreakable", 60, "Unbrea|kable")]
    public void Lines_break_where_the_script_allows(string text, int width, string lines)
    {
        label.Overflow = Overflow.ResizeHeight;
        label.Width = width;
        label.Text = text;
        var broken = "";
        // Puts a bar before each character that lies lower than the one before it.
        for (var i = 0; i < text.Length; i++)
            broken += (i > 0 && label.PlaceOf(i).Y < label.PlaceOf(i - 1).Y ? "|" : "") + text[i];
        Assert.Equal(lines, broken);
    }

    [Fact]
    public void The_pivot_aligns_the_text()
    {
        label.Size = new(200, 40);
        label.Text = "I";
        var left = new List<Vector3>();
        label.Pivot = Pivot.Left;
        var middle = new List<Vector3>();
        label.Fill(left, [], []);
        label.Pivot = Pivot.Center;
        label.Fill(middle, [], []);
        // Places are relative to the pivot: at Left the text starts near 0, at Center its middle
        // lies there. Vertices 0 and 2 are opposite corners of the quad, so their mean is its
        // middle.
        Assert.InRange(left[0].X, -1, 4);
        Assert.InRange((middle[0].X + middle[2].X) / 2, -1.5f, 1.5f);
        Assert.InRange((middle[0].Y + middle[2].Y) / 2, -3, 3);
    }

    [Fact]
    public void A_typewriter_cuts_no_code_and_types_while_the_game_stands()
    {
        label.Text = "[FF0000]abc[-]def";
        var typewriter = label.Object.Add<Typewriter>();
        typewriter.CharactersPerSecond = 60;
        Clock.Scale = 0;
        // At 60 characters a second each step types one, even with game time at rest. Three steps
        // show "abc" in red, and the code before it costs no time.
        Steps(3);
        Assert.True(typewriter.IsTyping);
        Assert.Equal([0xFF0000FF, 0xFF0000FF, 0xFF0000FF], Colors());
        typewriter.Finish();
        Assert.Equal(6, Quads());
        label.Text = "abcdefgh";
        // After Finish a new text appears whole; only Restart hides it and types it again.
        Assert.Equal(8, Quads());
        typewriter.Restart();
        Assert.Equal(0, Quads());
        Steps(8);
        Assert.False(typewriter.IsTyping);
    }

    [Fact]
    public void Messages_above_a_figure_push_each_other_up_and_are_used_again()
    {
        var list = new SceneObject("figure").Add<TextList>();
        list.Add("first", Color.White, 0.5f);
        Steps(5);
        list.Add("second", Color.Red, 0.5f);
        Steps(5);
        var first = list.Object.Children[0];
        var second = list.Object.Children[1];
        // The older message must lie above the newer one by at least the newer one's height.
        Assert.True(first.Transform.LocalPosition.Y >= second.Transform.LocalPosition.Y + second.Get<Label>()!.Height);
        Steps(60);
        Assert.False(list.IsShowing);
        list.Add("third", Color.White, 0.5f);
        // After 60 more steps both are hidden, and the third message takes over one of their two
        // objects instead of adding another.
        Assert.Equal((2, 1), (list.Object.Children.Count, list.Object.Children.Count(child => child.ActiveSelf)));
    }
}
