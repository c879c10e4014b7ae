/*
 * Checks what depends on the player's language: word filters for names and chat, signs that can be
 * typed, the language of the first start, fonts and banner addresses. The constructor prepares
 * what the tests share, first storage and client data, then a table manager fed by Words in place
 * of real tables, and then the font manager. Tests choose a language through that manager or the
 * client data and then call the helpers that read it.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public class LanguageTests : WorldTest
{
    sealed class Words : ITableSource
    {
        static readonly Dictionary<string, string> lists = new()
        {
            ["filtering_id_english_a"] = "rude",
            ["filtering_id_english_b"] = "Boss",
            ["filtering_english_a"] = "Silly",
            ["filtering_english_b"] = "Badword",
        };

        /// <summary>
        /// The last part of the path picks the word, and lists without one get "x", which occurs in
        /// none of the texts tested. The second row has an empty word, which must not match
        /// everything.
        /// </summary>
        public string Read(string path) => $"id;filtering\nint;text\n1;{lists.GetValueOrDefault(path.Split('/')[^1], "x")}\n2;\n";
    }

    readonly GlobalFontManager manager;

    public LanguageTests()
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        UClientGameDataUtil.LoadClientData();
        UGameTableManager.Instance = new UGameTableManager(new Words());
        // Loading the filter tables is enough here, and the made-up source has columns for no
        // other kind.
        foreach (var table in UGameTableManager.Instance.All.Where(table => table.Path.Contains("filtering")))
            table.Load();
        manager = new SceneObject("Fonts").Add<GlobalFontManager>();
    }

    /// <summary>
    /// Twelve letters are allowed and thirteen are not. The space in "so rude" is reported before
    /// the word is looked for. A word of the first list counts inside a longer name, one of the
    /// second as the whole name alone, so "boss" is caught and "bossy" passes.
    /// </summary>
    [Theory]
    [InlineData("a", ECheckSpecialCharType.NoticeStringLength)]
    [InlineData("abcdefghijklm", ECheckSpecialCharType.NoticeStringLength)]
    [InlineData("abcdefghijkl", ECheckSpecialCharType.None)]
    [InlineData("너구리", ECheckSpecialCharType.None)]
    [InlineData("so rude", ECheckSpecialCharType.SpecialCharAndSpace)]
    [InlineData("SoRude", ECheckSpecialCharType.Filtering)]
    [InlineData("boss", ECheckSpecialCharType.Filtering)]
    [InlineData("bossy", ECheckSpecialCharType.None)]
    [InlineData("None", ECheckSpecialCharType.EmptyString)]
    public void Names_are_checked(string name, ECheckSpecialCharType expected) =>
        Assert.Equal(expected, UGameStatices.IsIncludeFilteringID(name));

    /// <summary>
    /// In Korean the word from the first English list is still masked but the one from the second
    /// is not. The second list needs a whole word, so "Badwords" passes. Masked text comes back in
    /// lower case, untouched text exactly as it was said.
    /// </summary>
    [Theory]
    [InlineData("English", "Hello BadWord  There", "hello ***  there")]
    [InlineData("English", "Hello Badwords", "Hello Badwords")]
    [InlineData("Korean", "Hello BadWord there", "Hello BadWord there")]
    [InlineData("Korean", "How SILLY", "how ***")]
    public void Chat_is_masked(string language, string said, string shown)
    {
        manager.CurrentLanguage = language;
        Assert.Equal(shown, UGameStatices.GetFilteringText(said));
        Assert.Equal(said != shown, UGameStatices.IsIncludeFilteringText(said));
    }

    [Fact]
    public void Only_signs_that_fonts_have_can_be_typed()
    {
        // Single Hangul letters are kept, while the accented letter and the emoji are dropped.
        Assert.Equal("hi, ㅋ너!", UGameStatices.GetInputEditingText("hi, ㅋ너é😀!"));
        Assert.Equal("hi ", UGameStatices.CombineAblePVPText("hi\t "));
    }

    [Theory]
    [InlineData("Korean", "Korean", Language.None)]
    [InlineData("Thai", "Thai", Language.Japanese)]
    [InlineData("French", "English", Language.Japanese)]
    public void The_first_start_speaks_the_devices_language(string device, string expected, Language voice)
    {
        Device.Languages = [device];
        Device.Language = device;
        manager.SetDefaultLanguage();
        // The device's list is shared by all tests, so it is put back before anything can fail.
        Device.Languages = ["English"];
        Assert.Equal((expected, voice), (manager.CurrentLanguage, UClientGameDataUtil.clientData.gameVoice));
        Assert.Equal(expected.ToLowerInvariant(), ULanguageSetting.CurrentLanguage);
        // A second call has to replace even a language chosen in between with that of the device.
        manager.CurrentLanguage = "German";
        manager.SetDefaultLanguage();
        Assert.Equal(expected, manager.CurrentLanguage);
    }

    [Fact]
    public void Texts_follow_the_language_when_they_are_told()
    {
        var font = DynamicFont.Named("Lato Bold");
        var other = new SceneObject("Font").Add<BitmapFont>();
        other.DynamicFont = DynamicFont.Named("Lato");
        manager.globalFontInfo =
        [
            new GlobalFontInfo { language = "Thai", font = font },
            new GlobalFontInfo { language = "German", fontPrefab = other.Object },
        ];
        var text = new SceneObject("Text");
        text.Add<Label>();
        text.Add<GlobalFontForWidget>();
        manager.CurrentLanguage = "Thai";
        // Changing the language alone leaves the label as it was; the font comes with
        // UpdateAllFonts.
        Assert.Null(text.Get<Label>()!.Font);
        GlobalFontManager.UpdateAllFonts();
        Assert.Same(font, text.Get<Label>()!.Font);
        manager.CurrentLanguage = "German";
        GlobalFontManager.UpdateAllFonts();
        Assert.Same(other.DynamicFont, text.Get<Label>()!.Font);
    }

    /// <summary>
    /// The ending .jpg occurs twice and the tag belongs before the last one, in front of the query.
    /// A language without a code leaves a bare underscore.
    /// </summary>
    [Theory]
    [InlineData("German", "b.jpg/a_DE.jpg?1")]
    [InlineData("Arabic", "b.jpg/a_.jpg?1")]
    public void Banners_have_a_picture_for_each_language(string language, string expected)
    {
        UClientGameDataUtil.clientData.gameLanguage = language;
        Assert.Equal(expected, UGameStatices.CombineURLWithLanguage("b.jpg/a.jpg?1"));
    }
}
