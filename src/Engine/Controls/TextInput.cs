using System.Numerics;
using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// A line of text that the player writes. While it is empty and not written in, its label shows the hint; a sprite on its object
/// shows the focus by its family ("field-normal" and "field-focus").
/// </summary>
public sealed class TextInput : Component, IPress, IDrag, IClick
{
    [Authored]
    string value = "",
        hint = "";

    [Authored]
    Label? label;

    /// <summary>The label's own, which the hint dims; below 0 until it is known.</summary>
    [Authored]
    float labelAlpha = -1;

    public float HintAlpha = 0.55f;

    /// <summary>The longest text, in UTF-16 units; 0 for any length.</summary>
    public int Limit;

    /// <summary>Enter was pressed.</summary>
    public EventList Submitted = new();
    public EventList Changed = new();

    const int LettersBefore = 5,
        CaretWidth = 2;

    Caret? line;
    int caret,
        first;

    /// <summary>Where the selection began. It reaches to the caret, on either side.</summary>
    int anchor;
    bool held;

    /// <summary>The frame in which Tab has led here: it hears of the same key, and stays.</summary>
    long reachedIn = -1;

    /// <summary>The one that takes what is typed.</summary>
    public static TextInput? Focused { get; private set; }

    /// <summary>Asked before Enter submits a text. True when what lies over the entry has taken the key.</summary>
    public static Func<bool>? EnterTaken { get; set; }

    /// <summary>The one whose list is running.</summary>
    public static TextInput? Current { get; private set; }

    /// <summary>What was written; never the hint. Signs that a screen takes out again don't move the caret away from its place.</summary>
    public string Value
    {
        get => value;
        set
        {
            var text = Shorten(Clean(value ?? ""));
            Change(text, Math.Max(0, text.Length - (this.value.Length - caret)));
        }
    }

    public string Hint
    {
        get => hint;
        set
        {
            hint = value ?? "";
            Show();
        }
    }

    public Label? Label
    {
        get => label.Alive() ?? (label = Below<Label>(inactive: true));
        set
        {
            label = value;
            Show();
        }
    }

    public bool IsFocused => Focused == this;

    /// <summary>It is hidden, or something lies over it.</summary>
    public bool IsCovered => FreePlace() == null;

    int SelectionStart => Math.Min(anchor, caret);
    int SelectionEnd => Math.Max(anchor, caret);
    bool IsSelecting => anchor != caret;

    static bool HoldsShift => Input.Held(Key.LeftShift) || Input.Held(Key.RightShift);

    public override void OnCreated()
    {
        value = Shorten(Clean(value));
        Show();
    }

    /// <summary>By now a hint that stands in the string tables has been looked up.</summary>
    public override void OnStarted() => Show();

    public override void OnDisabled() => Blur();

    public override void OnDestroyed() => Blur();

    public void OnPress(bool pressed)
    {
        held = pressed && IsActive;
        if (!held)
            return;
        var extends = IsFocused && HoldsShift;
        Focus();
        if (PlaceAtPointer() is { } place)
            MoveTo(place, extends);
    }

    /// <summary>The wheel pulls as well, but holds nothing.</summary>
    public void OnDrag(Vector2 delta)
    {
        if (!held || !IsFocused || PlaceAtPointer() is not { } place)
            return;
        // At the right edge the text moves on, as it does at the left one.
        var isAtEdge = delta.X > 0 && place == first + Label?.Text.Length;
        MoveTo(isAtEdge ? Next(place) : place, selects: true);
    }

    /// <summary>A double click selects a word.</summary>
    public void OnClick()
    {
        if (!IsFocused || UICamera.CurrentTouch is not { IsRepeated: true })
            return;
        var word = caret;
        while (word > 0 && IsInWord(word - 1))
            word--;
        MoveTo(word);
        while (word < value.Length && IsInWord(word))
            word++;
        MoveTo(word, selects: true);
    }

    /// <summary>The end nearest to the pointer, counted in units of the text and not of the glyphs shown.</summary>
    int? PlaceAtPointer()
    {
        if (
            Label is not { } shown
            || UICamera.CurrentTouch is not { } touch
            || UICamera.CurrentCamera?.Camera is not { } camera
            || !shown.Transform.Meet(camera.ScreenRay(touch.Position), out var at)
        )
            return null;
        int? nearest = null;
        var best = float.MaxValue;
        for (int i = first, glyph = 0; i <= first + shown.Text.Length && i <= value.Length; i = Next(i), glyph++)
        {
            var away = MathF.Abs(shown.PlaceOf(glyph).X - at.X);
            if (away < best)
            {
                best = away;
                nearest = i;
            }
            if (i == value.Length)
                break;
        }
        return nearest;
    }

    public void Focus()
    {
        if (Focused == this)
            return;
        Focused?.Blur();
        Focused = this;
        caret = anchor = value.Length;
        Show();
    }

    public void Blur()
    {
        if (Focused != this)
            return;
        Focused = null;
        anchor = caret;
        Show();
    }

    public override void OnFrame()
    {
        if (Focused != this)
            return;
        if (Input.Text.Length > 0)
            Insert(Input.Text);
        var command = Input.Held(Key.LeftControl) || Input.Held(Key.RightControl) || Input.Held(Key.LeftSuper);
        if (command && Input.Typed(Key.V))
            Insert(Input.Source.Clipboard);
        if (command && IsSelecting && (Input.Typed(Key.C) || Input.Typed(Key.X)))
            Input.Source.Clipboard = value[SelectionStart..SelectionEnd];
        if (command && IsSelecting && Input.Typed(Key.X))
            Remove(caret);
        if (command && Input.Typed(Key.A))
            SelectAll();
        if (Input.Typed(Key.Backspace))
            Remove(command ? WordBefore() : Previous(caret));
        if (Input.Typed(Key.Delete))
            Remove(command ? WordAfter() : Next(caret));
        if (Input.Typed(Key.Left))
            MoveTo(
                IsSelecting && !HoldsShift ? SelectionStart
                    : command ? WordBefore()
                    : Previous(caret),
                HoldsShift
            );
        if (Input.Typed(Key.Right))
            MoveTo(
                IsSelecting && !HoldsShift ? SelectionEnd
                    : command ? WordAfter()
                    : Next(caret),
                HoldsShift
            );
        if (Input.Typed(Key.Home))
            MoveTo(0, HoldsShift);
        if (Input.Typed(Key.End))
            MoveTo(value.Length, HoldsShift);
        if ((Input.Down(Key.Enter) || Input.Down(Key.PadEnter)) && EnterTaken?.Invoke() != true)
            Fire(Submitted);
        if (Input.Down(Key.Tab) && Clock.Frame != reachedIn)
            GoOn(HoldsShift ? -1 : 1);
    }

    /// <summary>Writes on in the next entry of the screen, by rows, and after the last one in the first.</summary>
    void GoOn(int way)
    {
        var entries = ComponentType
            .Of(typeof(TextInput))
            .Living.OfType<TextInput>()
            .Select(entry => (Entry: entry, Place: entry.FreePlace()))
            .Where(entry => entry.Place != null)
            .OrderByDescending(entry => MathF.Round(entry.Place!.Value.Y))
            .ThenBy(entry => entry.Place!.Value.X)
            .Select(entry => entry.Entry)
            .ToList();
        if (entries.Count < 2 || !entries.Contains(this))
            return;
        var next = entries[(entries.IndexOf(this) + way + entries.Count) % entries.Count];
        next.reachedIn = Clock.Frame;
        next.Focus();
        next.SelectAll();
    }

    /// <summary>Its middle in the logical screen, unless it is hidden or something lies over it.</summary>
    Vector2? FreePlace()
    {
        if (!IsActive || Camera.Seeing(Object.Layer)?.WorldToScreen(Transform.Position) is not { } middle)
            return null;
        var place = new Vector2(middle.X, middle.Y);
        return UICamera.At(place) == Object ? place : null;
    }

    /// <summary>What is typed next replaces the whole text.</summary>
    public void SelectAll()
    {
        MoveTo(0);
        MoveTo(value.Length, selects: true);
    }

    void Insert(string text)
    {
        text = Clean(text);
        if (text.Length == 0)
            return;
        var place = SelectionStart;
        var rest = value.Remove(place, SelectionEnd - place);
        if (Limit > 0 && text.Length > Limit - rest.Length)
            text = Cut(text, Math.Max(0, Limit - rest.Length));
        Change(rest.Insert(place, text), place + text.Length);
    }

    /// <summary>Takes away what is selected, or else what lies between the caret and this place.</summary>
    void Remove(int to)
    {
        if (!IsSelecting)
            anchor = to;
        var place = SelectionStart;
        Change(value.Remove(place, SelectionEnd - place), place);
    }

    void MoveTo(int place, bool selects = false)
    {
        caret = place;
        if (!selects)
            anchor = place;
        Show();
    }

    void Change(string text, int place)
    {
        caret = anchor = Math.Min(place, text.Length);
        if (value == text)
        {
            Show();
            return;
        }
        value = text;
        Show();
        Fire(Changed);
    }

    void Fire(EventList list)
    {
        var outer = Current;
        Current = this;
        list.Fire();
        Current = outer;
    }

    /// <summary>Signs beyond the first 65536 take two units and stay whole.</summary>
    int Next(int at) => Math.Min(value.Length, at + (at < value.Length && char.IsHighSurrogate(value[at]) ? 2 : 1));

    int Previous(int at) => Math.Max(0, at - (at > 1 && char.IsLowSurrogate(value[at - 1]) ? 2 : 1));

    int WordBefore()
    {
        var at = caret;
        while (at > 0 && !IsInWord(at - 1))
            at--;
        while (at > 0 && IsInWord(at - 1))
            at--;
        return at;
    }

    int WordAfter()
    {
        var at = caret;
        while (at < value.Length && IsInWord(at))
            at++;
        while (at < value.Length && !IsInWord(at))
            at++;
        return at;
    }

    /// <summary>Both halves of a sign beyond the first 65536 are, so that no word ends within it.</summary>
    bool IsInWord(int at) => char.IsLetterOrDigit(value[at]) || char.IsSurrogate(value[at]);

    string Shorten(string text) => Limit > 0 && text.Length > Limit ? Cut(text, Limit) : text;

    static string Cut(string text, int length) =>
        text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];

    static string Clean(string text)
    {
        if (!text.AsSpan().ContainsAnyInRange('\0', '\x1F') && !text.Contains('\x7F'))
            return text;
        var clean = new StringBuilder(text.Length);
        foreach (var c in text)
            if (!char.IsControl(c))
                clean.Append(c);
        return clean.ToString();
    }

    void Show()
    {
        if (Label is not { } shown || !Object.InWorld)
            return;
        if (!line.Lives())
            Prepare(shown);
        if (Get<Sprite>() is { } frame)
            SpriteStates.Show(frame, IsFocused ? "focus" : "normal");
        var hinting = value.Length == 0 && !IsFocused;
        shown.Alpha = labelAlpha * (hinting ? HintAlpha : 1);
        if (hinting)
            shown.Text = hint;
        else
            ShowAroundCaret(shown);
        line!.Object.SetActive(IsFocused);
        if (!IsFocused)
            return;
        var start = shown.PlaceOf(GlyphAt(SelectionStart));
        var end = shown.PlaceOf(GlyphAt(SelectionEnd));
        line.Transform.LocalPosition = new((start.X + end.X) / 2, start.Y, 0);
        line.Resize(Math.Max(CaretWidth, (int)(end.X - start.X)), CaretHeight(shown));
        line.Depth = shown.Depth + 1;
        line.Color = shown.Color;
        line.Show(asVeil: IsSelecting);
    }

    static int CaretHeight(Label shown) => (int)(shown.FontSize * 1.1f);

    /// <summary>The glyph of the part shown that stands at a place of the text.</summary>
    int GlyphAt(int place)
    {
        var glyph = 0;
        for (var i = first; i < place; i = Next(i))
            glyph++;
        return glyph;
    }

    void Prepare(Label shown)
    {
        shown.UsesMarkup = false;
        shown.MaxLines = 1;
        shown.Overflow = Overflow.Clamp;
        if (labelAlpha < 0)
            labelAlpha = shown.Alpha;
        line = shown.Below<Caret>(inactive: true) ?? new SceneObject("caret", shown.Object).Add<Caret>();
        // Also while nobody writes: it counts as a part of the field when a page is fitted to a taller window.
        line.Resize(CaretWidth, CaretHeight(shown));
        line.Object.Layer = shown.Object.Layer;
    }

    /// <summary>
    /// A text that is too long for its label shows the part in which the player writes, with the letters before the caret that
    /// Backspace would take, or else its beginning.
    /// </summary>
    void ShowAroundCaret(Label shown)
    {
        // No letter is narrower than a unit: of a very long text, only what may be seen is measured.
        var most = shown.Width;
        first = IsFocused ? Math.Max(Math.Min(first, Back(caret, LettersBefore)), caret - most) : 0;
        var end = Math.Min(value.Length, (IsFocused ? caret : 0) + most);
        shown.Text = value[first..caret];
        while (IsFocused && first < caret && shown.TextSize.X > shown.Width)
            shown.Text = value[(first = Next(first))..caret];
        shown.Text = value[first..end];
        if (shown.TextSize.X <= shown.Width)
        {
            // A text that has become shorter leaves no room empty.
            while (first > 0 && shown.TextSize.X <= shown.Width)
                shown.Text = value[(first = Previous(first))..end];
            if (shown.TextSize.X > shown.Width)
                shown.Text = value[(first = Next(first))..end];
        }
        while (end > (IsFocused ? caret : 0) && shown.TextSize.X > shown.Width)
            shown.Text = value[first..(end = Previous(end))];
    }

    int Back(int at, int letters)
    {
        for (; letters > 0; letters--)
            at = Previous(at);
        return at;
    }
}
