/*
 * Binds a button to each language and each voice, and marks the current ones through OnRedrawUI. A
 * change of the game's language is confirmed first and then handed to the options window, whose
 * RestartIn keeps the choices of all pages before it goes to the login. A change of voice needs no
 * restart: ChangeVoice refuses it, sets it at once through SetVoice, or passes it to
 * AskForDownload, which comes back to SetVoice when the voices are there.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>
/// The language page of the options: the game's language, whose change restarts the game, and that of the voices.
/// </summary>
public sealed partial class UILocalizeOption : OptionPage
{
    const int Restart = TextKey.Str_ChangeLocalize_RestartGame,
        NotYet = TextKey.ComingSoon;

    static readonly Dictionary<Language, int> names = new()
    {
        [Language.Korean] = TextKey.Korean,
        [Language.Japanese] = TextKey.Japanese,
        [Language.English] = TextKey.English,
        [Language.Thai] = TextKey.Thai,
        [Language.SimplifiedChinese] = TextKey.ChineseSimplified,
        [Language.TraditionalChinese] = TextKey.ChineseTraditional,
        [Language.Turkish] = TextKey.Turkish,
        [Language.Indonesian] = TextKey.Indonesian,
    };

    public LanguageOption[] languages,
        voices;
    public SceneObject voiceRoot;

    /// <summary>
    /// The current language is kept as text, so the enum's name is compared with it regardless of
    /// case: "korean" matches Language.Korean.
    /// </summary>
    static bool IsCurrent(Language language) =>
        ULanguageSetting.CurrentLanguage.Equals($"{language}", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// A language that isn't in the table, such as None, gives text number 0 instead of an
    /// exception.
    /// </summary>
    public static string GetLanguageString(Language language) => Tables.GetGameStringTableText(names.GetValueOrDefault(language));

    public override void OnCreated()
    {
        foreach (var choice in languages)
            choice.button.Clicked.Set(() => ChangeLanguage(choice.language));
        foreach (var choice in voices)
            choice.button.Clicked.Set(() => ChangeVoice(choice.language));
        // The voices are hidden when there is no active setting as well as when it turns them off.
        voiceRoot.SetActive(SettingConfigScript.ActiveSetting is { enableLanguage: true });
        downloadPopup.SetActive(false);
        OnRedrawUI();
    }

    public override void ActiveWindow()
    {
        base.ActiveWindow();
        // The marks are set anew at each opening, from the values that hold then.
        OnRedrawUI();
    }

    void OnRedrawUI()
    {
        foreach (var choice in languages)
            choice.selected.SetActive(IsCurrent(choice.language));
        foreach (var choice in voices)
            choice.selected.SetActive(choice.language == Settings.gameVoice);
    }

    void ChangeLanguage(Language language)
    {
        // Without this, a press on the current language would offer a restart that changes
        // nothing.
        if (IsCurrent(language))
            return;
        UISystemDialog.ShowPopupDialog_TwoEX(
            TextKey.Str_Notice,
            Restart,
            TextKey.Confirm,
            TextKey.Cancel,
            () => World.Find<UIGameOptionManage>()?.RestartIn(language)
        );
    }

    void ChangeVoice(Language language)
    {
        if (language == Settings.gameVoice)
            return;
        // The order counts. Korean and English get the notice whether or not their voices are
        // there; None needs no voices and is set directly; of the rest, those without a key go to
        // the download.
        if (language is Language.Korean or Language.English)
            UISystemDialog.ShowPopupDialog_One(TextKey.Str_Notification, NotYet, TextKey.Confirm);
        else if (language == Language.None || UStatices.VoiceHasKey(language))
            SetVoice(language);
        else
            AskForDownload(language);
    }

    void SetVoice(Language language)
    {
        // The setting comes first, because OnRedrawUI compares each voice with it.
        Settings.gameVoice = language;
        OnRedrawUI();
    }
}

/// <summary>A language to choose.</summary>
public sealed class LanguageOption : UIBaseCtrl
{
    public Language language;
    public Button button;
    public SceneObject selected;
}
