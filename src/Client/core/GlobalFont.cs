using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Keeps a text in the font of the game's language. Wakes up late, when a scene's bootstrap has settled the language and loaded
/// the texts.
/// </summary>
[Order(HookOrder.Texts)]
public abstract class GlobalFont : Component
{
    /// <summary>For which the font was set last.</summary>
    string language = "";

    public override void OnCreated() => SetFont();

    /// <summary>False when nothing was to be done, or there is nothing to do it to.</summary>
    public bool SetFont()
    {
        if (GlobalFontManager.Instance is not { } manager || language == manager.CurrentLanguage)
            return false;
        if (!SetFontInLabel((EngineObject?)manager.CurrentFontPrefab ?? manager.CurrentFont))
            return false;
        language = manager.CurrentLanguage;
        return true;
    }

    /// <param name="font">An object with a <see cref="BitmapFont"/>, a <see cref="DynamicFont"/>, or nothing for the text's own.</param>
    protected abstract bool SetFontInLabel(EngineObject? font);
}

/// <summary>For a label with a font of its own.</summary>
public class GlobalFontForWidget : GlobalFont
{
    protected override bool SetFontInLabel(EngineObject? font)
    {
        if (Get<Label>() is not { } label)
            return false;
        label.Font = font as DynamicFont ?? (font as SceneObject)?.Get<BitmapFont>()?.DynamicFont;
        return true;
    }
}

/// <summary>For a label whose font stands on a template's object.</summary>
public class GlobalFontForWidget_UIFont : GlobalFont
{
    protected override bool SetFontInLabel(EngineObject? font)
    {
        if (Get<Label>() is not { } label)
            return false;
        label.BitmapFont = (font as SceneObject)?.Get<BitmapFont>();
        return true;
    }
}
