using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// A line of text that the player writes. While it is empty and not written in, its label shows the hint; a sprite on its object
/// shows the focus by its family ("field-normal" and "field-focus").
/// </summary>
public sealed class TextInput : Component, IPress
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

    const int LettersBefore = 5;

    Caret? line;
    int caret,
        first;
    bool allSelected;

    /// <summary>The one that takes what is typed.</summary>
    public static TextInput? Focused { get; private set; }

    /// <summary>Asked before Enter submits a text. True when what lies over the entry has taken the key.</summary>
    public static Func<bool>? EnterTaken { get; set; }

    /// <summary>The one whose list is running.</summary>
    public static TextInput? Current { get; private set; }

    /// <summary>What was written; never the hint.</summary>
    public string Value
    {
        get => value;
        set => Change(Shorten(Clean(value ?? "")), int.MaxValue);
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
        if (!pressed || !IsActive)
            return;
        Focus();
        if (
            Label is not { } shown
            || UICamera.CurrentTouch is not { } touch
            || UICamera.CurrentCamera?.Camera is not { } camera
            || !shown.Transform.Meet(camera.ScreenRay(touch.Position), out var at)
        )
            return;
        allSelected = false;
        // The end nearest to the pointer, counted in units of the text and not of the glyphs shown.
        var best = float.MaxValue;
        for (int i = first, glyph = 0; i <= first + shown.Text.Length && i <= value.Length; i = Next(i), glyph++)
        {
            var away = MathF.Abs(shown.PlaceOf(glyph).X - at.X);
            if (away < best)
            {
                best = away;
                caret = i;
            }
            if (i == value.Length)
                break;
        }
        Show();
    }

    public void Focus()
    {
        if (Focused == this)
            return;
        Focused?.Blur();
        Focused = this;
        caret = value.Length;
        Show();
    }

    public void Blur()
    {
        if (Focused != this)
            return;
        Focused = null;
        allSelected = false;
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
        if (command && (Input.Typed(Key.C) || Input.Typed(Key.X)))
            Input.Source.Clipboard = value;
        if (command && Input.Typed(Key.X))
            Change("", 0);
        if (command && Input.Typed(Key.A))
            SelectAll();
        if (allSelected && (Input.Typed(Key.Backspace) || Input.Typed(Key.Delete)))
            Change("", 0);
        if (Input.Typed(Key.Backspace) && caret > 0)
            Change(value.Remove(Previous(caret), caret - Previous(caret)), Previous(caret));
        if (Input.Typed(Key.Delete) && caret < value.Length)
            Change(value.Remove(caret, Next(caret) - caret), caret);
        if (Input.Typed(Key.Left))
            MoveTo(Previous(caret));
        if (Input.Typed(Key.Right))
            MoveTo(Next(caret));
        if (Input.Typed(Key.Home))
            MoveTo(0);
        if (Input.Typed(Key.End))
            MoveTo(value.Length);
        if ((Input.Down(Key.Enter) || Input.Down(Key.PadEnter)) && EnterTaken?.Invoke() != true)
            Fire(Submitted);
    }

    /// <summary>What is typed next replaces the whole text.</summary>
    public void SelectAll()
    {
        caret = value.Length;
        allSelected = value.Length > 0;
        Show();
    }

    void Insert(string text)
    {
        text = Clean(text);
        if (allSelected && text.Length > 0)
        {
            Change(Shorten(text), int.MaxValue);
            return;
        }
        if (Limit > 0 && text.Length > Limit - value.Length)
            text = Cut(text, Math.Max(0, Limit - value.Length));
        if (text.Length > 0)
            Change(value.Insert(caret, text), caret + text.Length);
    }

    void MoveTo(int place)
    {
        caret = place;
        allSelected = false;
        Show();
    }

    void Change(string text, int place)
    {
        caret = Math.Min(place, text.Length);
        allSelected = false;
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
        var glyph = 0;
        for (var i = first; i < caret; i = Next(i))
            glyph++;
        var at = shown.PlaceOf(glyph);
        var start = allSelected ? shown.PlaceOf(0).X : at.X;
        line.Transform.LocalPosition = new((start + at.X) / 2, at.Y, 0);
        line.Resize(Math.Max(2, (int)(at.X - start)), (int)(shown.FontSize * 1.1f));
        line.Depth = shown.Depth + 1;
        line.Color = shown.Color;
        line.Show(allSelected);
    }

    void Prepare(Label shown)
    {
        shown.UsesMarkup = false;
        shown.MaxLines = 1;
        shown.Overflow = Overflow.Clamp;
        if (labelAlpha < 0)
            labelAlpha = shown.Alpha;
        line = shown.Below<Caret>(inactive: true) ?? new SceneObject("caret", shown.Object).Add<Caret>();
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
