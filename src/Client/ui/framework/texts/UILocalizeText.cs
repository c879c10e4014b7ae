using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Keeps a label's text and font in the game's language. Labels without a font of a template stay as they are.</summary>
public abstract class LocalizedText : GlobalFont
{
    /// <summary>Only the font follows; code writes the text.</summary>
    public bool isDisableTable;
    public int stringTableID;

    protected abstract string? FindText(int id);

    protected override bool SetFontInLabel(EngineObject? font)
    {
        if (Get<Label>() is not { BitmapFont: not null } label)
            return false;
        label.BitmapFont = (font as SceneObject)?.Get<BitmapFont>();
        if (!isDisableTable)
            label.Text = (stringTableID >= 1 ? FindText(stringTableID) : null) ?? "Empty";
        SetSize(label);
        return true;
    }

    protected virtual void SetSize(Label label) { }
}

/// <summary>A size that suits a text in one language.</summary>
[AuthoredRecord]
public sealed class FLanguageFontSize
{
    /// <summary>Name of a <see cref="Data.Language"/>.</summary>
    public string language = "";
    public int fontSize;
}

/// <summary>With a text of the game, and a size for each language.</summary>
public sealed class UILocalizeText : LocalizedText
{
    /// <summary>A scene's own notes, from which the table of font sizes is filled. The label follows only the table.</summary>
    public FLanguageFontSize[] languageFontSize = [];

    /// <summary>Row of the font sizes; 0 keeps the label's.</summary>
    public int fontSizeTableID;

    protected override string? FindText(int id) => Tables.GetGameStringTable(id)?.game_string;

    protected override void SetSize(Label label)
    {
        if (Tables.GetLanguageFontSize(fontSizeTableID) is > 0 and var size)
            label.FontSize = size;
    }
}

/// <summary>With a text of the launcher, which is there before the game's.</summary>
public sealed class UILoginLocalizeText : LocalizedText
{
    protected override string? FindText(int id) => Tables.GetAppStringTable(id)?.game_string;
}
