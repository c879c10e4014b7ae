using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Changes the language while texts are on the screen. The game itself begins anew for that.</summary>
public sealed class LanguageBench : Component
{
    public override void OnCreated() => Tables.LoadFullCSV();

    public void Speak(Language language)
    {
        GlobalFontManager.Instance?.CurrentLanguage = $"{language}";
        UGameTableManager.Reset();
        Tables.LoadFullCSV();
        GlobalFontManager.UpdateAllFonts();
    }
}
