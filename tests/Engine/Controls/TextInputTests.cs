/*
 * Types, clicks and drags in a TextInput and checks its value, the text its label shows and the
 * clipboard. The constructor builds one field with a label and a hint, and records changes and
 * submissions in said. Hand queues the input and Play carries it out, while Focus, Blur and a
 * direct change of Value act at once. The value holds the whole text; the label shows the hint
 * when the value is empty, and just a part of a text too long for it.
 */
namespace Kestrin.Engine.Tests;

public class TextInputTests : ScreenTest
{
    readonly TextInput field;
    readonly Label label;
    readonly List<string> said = [];

    public TextInputTests()
    {
        field = Place<TextInput>("name", 0, 0, 200, 40);
        label = new SceneObject("text", field.Object).Add<Label>();
        label.Resize(180, 30);
        label.Pivot = Pivot.Left;
        field.Hint = "Your name";
        field.Submitted.Add(() => said.Add($"sent {TextInput.Current!.Value}"));
        field.Changed.Add(() => said.Add(field.Value));
    }

    [Fact]
    public void What_is_typed_arrives_and_the_hint_is_no_value()
    {
        Assert.Equal(("Your name", ""), (label.Text, field.Value));
        // What is typed before the click has no field to go to and is lost. The typed line break
        // neither enters the value nor submits; the Enter key does submit. Text typed in one go
        // reports one change.
        Hand.Type("lost").Click(At(0, 0)).Type("Adx\n").Strike(Key.Backspace).Type("a").Strike(Key.Enter);
        Play();
        Assert.Equal(["Adx", "Ad", "Ada", "sent Ada"], said);
        Assert.Equal("Ada", label.Text);
        Hand.Click(At(0, 200)).Type("more");
        Play();
        Assert.False(field.IsFocused);
        Assert.Equal("Ada", field.Value);
        field.Value = "";
        Assert.Equal("Your name", label.Text);
    }

    /// <summary>Whoever asks how much room the field takes counts its parts, too.</summary>
    [Fact]
    public void The_caret_is_never_taller_than_its_text()
    {
        Play();
        Assert.All(label.Object.AllBelow<Widget>(inactive: true), part => Assert.InRange(part.Height, 1, label.Height));
    }

    [Fact]
    public void A_limit_counts_units_and_never_halves_a_sign()
    {
        field.Limit = 4;
        field.Focus();
        // The sign takes two units, and 3 + 2 would exceed 4, so it is dropped whole. After that d
        // still fits and e does not.
        Hand.Type("abc").Type("😀").Type("de");
        Play();
        Assert.Equal("abcd", field.Value);
        field.Value = "ab😀cd";
        Assert.Equal("ab😀", field.Value);
        // One Backspace removes both units of the sign, so no half of it is left behind.
        Hand.Strike(Key.Backspace);
        Play();
        Assert.Equal("ab", field.Value);
    }

    [Fact]
    public void Keys_move_and_replace()
    {
        field.Value = "[b]cd";
        Assert.Equal("[b]cd", label.Text);
        field.Focus();
        // Delete takes the bracket, Right steps over b, X goes in there and Y at the end: b]cd,
        // bX]cd, bX]cdY.
        Hand.Strike(Key.Home).Strike(Key.Delete).Strike(Key.Right).Type("X").Strike(Key.End).Type("Y");
        Play();
        Assert.Equal("bX]cdY", field.Value);
        // The first cut has no selection and takes nothing. The second takes everything, and
        // pasting it twice doubles the text.
        Hand.Strike(Key.X, Key.LeftControl).Strike(Key.A, Key.LeftControl).Strike(Key.X, Key.LeftControl);
        Hand.Strike(Key.V, Key.LeftControl).Strike(Key.V, Key.LeftControl);
        Play();
        Assert.Equal("bX]cdYbX]cdY", field.Value);
        Hand.Strike(Key.A, Key.LeftControl).Type("new");
        Play();
        Assert.Equal("new", field.Value);
    }

    [Fact]
    public void A_sign_that_is_taken_out_again_leaves_the_caret_in_its_place()
    {
        // The handler changes the value while that value is being reported. Typing ! makes ad!z
        // and the handler turns it back into adz; the caret must then stand before z, or the last
        // letter would give adza.
        field.Changed.Add(() => field.Value = field.Value.Replace("!", ""));
        Hand.Click(At(0, 0)).Type("adz").Strike(Key.Left).Type("!").Type("a");
        Play();
        Assert.Equal("adaz", field.Value);
    }

    [Fact]
    public void Tab_leads_through_the_entries_that_can_be_touched()
    {
        var below = Place<TextInput>("below", 0, -100, 200, 40);
        var right = Place<TextInput>("right", 250, 0, 200, 40);
        Place<TextInput>("covered", 0, 100, 200, 40);
        Place<Button>("cover", 0, 100, 300, 60, depth: 5);
        field.Focus();
        // Tab goes to the right first, then down, then back to the start, and passes over the
        // entry beneath the button. Arriving selects what is there, so d replaces a, and after
        // Shift and Tab e replaces c.
        Hand.Type("a").Strike(Key.Tab).Type("b").Strike(Key.Tab).Type("c").Strike(Key.Tab).Type("d");
        Hand.Strike(Key.Tab, Key.LeftShift).Type("e");
        Play();
        Assert.Equal(("d", "b", "e"), (field.Value, right.Value, below.Value));
    }

    [Fact]
    public void A_part_is_selected_with_the_keys()
    {
        field.Value = "one two three";
        field.Focus();
        Hand.Strike(Key.Left, Key.LeftControl).Strike(Key.Left, Key.LeftControl, Key.LeftShift).Strike(Key.C, Key.LeftControl);
        Play();
        Assert.Equal("two ", Hand.Clipboard);
        // Right ends the selection at its right edge, before "three", and Backspace takes the
        // space. Selecting back to the start and typing leaves 6three.
        Hand.Strike(Key.Right).Strike(Key.Backspace).Strike(Key.Home, Key.LeftShift).Type("6");
        Play();
        Assert.Equal("6three", field.Value);
        Hand.Strike(Key.End).Strike(Key.Left, Key.RightShift).Strike(Key.Left, Key.RightShift).Strike(Key.Delete);
        Play();
        Assert.Equal("6thr", field.Value);
        // Control and Backspace removes the whole word; the two further strikes meet an empty
        // field and change nothing.
        Hand.Strike(Key.Backspace, Key.LeftControl).Strike(Key.Backspace).Strike(Key.Delete);
        Play();
        Assert.Equal("", field.Value);
    }

    [Fact]
    public void A_part_is_selected_with_the_mouse()
    {
        field.Value = "one two three";
        var end = label.PlaceOf(7).X;
        // Dragging backwards from 7 to 4 selects "two". The wheel turn between the two typed signs
        // must not move the caret.
        Hand.Drag(At(end, 0), At(label.PlaceOf(4).X, 0)).Type("2").Roll(1).Type("!");
        Play();
        Assert.Equal("one 2! three", field.Value);
        Hand.Wait(60);
        Play();
        var word = At(label.PlaceOf(9).X, 0);
        Hand.Click(word).Click(word).Strike(Key.X, Key.LeftControl);
        Play();
        Assert.Equal(("one 2! ", "three"), (field.Value, Hand.Clipboard));
    }

    [Fact]
    public void A_long_text_shows_where_one_writes()
    {
        field.Focus();
        var text = string.Concat(Enumerable.Range(0, 40).Select(i => $"{i} "));
        Hand.Type(text);
        Play();
        // With the caret at the end, the label shows the tail of the text; without focus it shows
        // the beginning.
        Assert.EndsWith(label.Text, text);
        Assert.True(label.TextSize.X <= label.Width);
        field.Blur();
        Assert.StartsWith("0 1 2", label.Text);
        Assert.True(label.TextSize.X <= label.Width);
        field.Focus();
        Hand.Strike(Key.Home);
        Play();
        Assert.StartsWith("0 1 2", label.Text);
        Assert.True(label.TextSize.X <= label.Width);
        Hand.Click(At(-90, 0)).Type("-");
        Play();
        Assert.StartsWith("-0 1", field.Value);
        var seen = label.Text;
        // The pointer ends up outside the field, which reaches to 100, so the text has to scroll
        // along: the last signs copied were not visible before.
        Hand.Drag(At(0, 0), At(250, 0), steps: 50).Strike(Key.C, Key.LeftControl);
        Play();
        Assert.DoesNotContain(Hand.Clipboard[^4..], seen);
    }

    [Fact]
    public void One_sees_what_Backspace_takes_and_the_whole_of_a_text_that_fits_again()
    {
        field.Focus();
        var text = string.Concat(Enumerable.Range(10, 40));
        Hand.Type(text).Strike(Key.Home);
        for (var i = 0; i < 40; i++)
            Hand.Strike(Key.Right);
        for (var i = 0; i < 10; i++)
            Hand.Strike(Key.Backspace);
        Play();
        // The caret stands at 30 after ten signs are gone. The label has to show the five signs
        // before it and the five after it, which were at 40 to 45.
        Assert.Contains(text[25..30] + text[40..45], label.Text);
        Hand.Strike(Key.End).Strike(Key.A, Key.LeftControl).Type("n").Type("e").Type("w");
        Play();
        Assert.Equal("new", label.Text);
    }

    [Fact]
    public void A_whole_book_can_be_pasted()
    {
        var book = string.Concat(Enumerable.Range(0, 20000));
        field.Focus();
        Hand.Type(book);
        Play();
        // An empty label would pass the next check too, so it is ruled out first. The book has
        // 88,890 digits.
        Assert.NotEqual("", label.Text);
        Assert.EndsWith(label.Text, book);
        Hand.Strike(Key.Home);
        Play();
        Assert.StartsWith(label.Text, book);
    }
}
