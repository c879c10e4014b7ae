/*
 * Checks helpers that stand mostly by themselves: text escaping, event handlers set by name, small
 * pictures, debug lines, movie names, packing, and the loading of files, assets and voices.
 * Several tests replace shared static state such as Storage or the settings, and put other values
 * back before they assert, so that a failure does not leak into the next test. Tests that need
 * real files make a temporary folder and delete it at the end.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class HelperTests : WorldTest
{
    sealed class Listener : Component
    {
        public readonly List<int> Heard = [];
        public int Number;

        public void Hear(int number) => Heard.Add(number);
    }

    /// <summary>
    /// Characters outside ASCII become their UTF-8 bytes, so the euro sign gives three codes and é
    /// two. Tab and Hangul stay as they are.
    /// </summary>
    [Theory]
    [InlineData("a b\t€é", "a%20b\t%E2%82%AC%C3%A9")]
    [InlineData("100%'", "100%25%27")]
    [InlineData("한", "한")]
    public void Escaped_texts_are_read_back(string text, string escaped)
    {
        Assert.Equal(escaped, EscapeString.Escape(text));
        Assert.Equal(text, EscapeString.Unescape(escaped));
    }

    /// <summary>
    /// A coded tab is read as a space and a coded curly apostrophe as a straight one. What is no
    /// valid code, is not a known one or is cut off stays as written, while a good code after it is
    /// still read.
    /// </summary>
    [Theory]
    [InlineData("%09%E2%80%99", " '")]
    [InlineData("%zz%E2%82%AD%20", "%zz%E2%82%AD ")]
    [InlineData("cut%C3%", "cut%C3%")]
    public void Codes_that_are_never_written_are_read_or_kept(string escaped, string text) =>
        Assert.Equal(text, EscapeString.Unescape(escaped));

    [Fact]
    public void A_handler_gets_what_a_field_holds_when_the_event_fires()
    {
        var listener = new SceneObject("Listener").Add<Listener>();
        var events = new EventList();
        // Listener has no method of this name. The next call has to replace the handler, not add
        // to it, and so the list below holds a single 7.
        UGameStatices.SetEventDelegate(events, listener, "Replaced");
        UGameStatices.SetEventDelegateParam(events, listener, nameof(Listener.Hear), listener, nameof(Listener.Number));
        // The number is set after the handler was registered. Had the value been taken at
        // registration, the listener would hear 0.
        listener.Number = 7;
        events.Fire();
        Assert.Equal([7], listener.Heard);
    }

    [Fact]
    public void A_picture_has_its_border_where_it_was_asked_for()
    {
        // One pixel with a border on the left and at the bottom makes a 2 by 2 picture. White has
        // green 255 and red has 0, so the second value shows the inner pixel at the top right,
        // with rows running from the top.
        var picture = UGameStatices.MakeTex(1, 1, Color.White, (Left: 1, Right: 0, Top: 0, Bottom: 1), Color.Red);
        var greens = picture.Pixels!.Chunk(4).Select(pixel => (int)pixel[1]);
        Assert.Equal([0, 255, 0, 0], greens);
    }

    [Theory]
    [InlineData(1.9f, 16)]
    [InlineData(-1, 0)]
    public void A_sector_is_outlined_degree_by_degree(float angle, int lines)
    {
        UGameStatices.DebugDrawSector(new SceneObject("Hero").Transform, 1, 2, 0, 1, 0, angle, Vector3.Zero);
        Assert.Equal(lines, DebugLines.Count);
    }

    /// <summary>
    /// The longer side counts whichever way the screen is held: 2960 / 1440 is about 2.06 and gets
    /// the wide movie, 1920 / 1080 is about 1.78 and does not. A height of zero must fall back to
    /// the plain name.
    /// </summary>
    [Theory]
    [InlineData(2160, 1080, "_18x9")]
    [InlineData(1440, 2960, "_18x9")]
    [InlineData(1920, 1080, "")]
    [InlineData(1920, 0, "")]
    public void Wide_screens_have_a_movie_of_their_own(int width, int height, string tag) =>
        Assert.Equal(
            $"intro{tag}_{ULanguageSetting.CurrentLanguage}.mp4",
            UAssetBundleManager.GetIntroMovieURLByDevice("intro.mp4", width, height)
        );

    [Fact]
    public void Packed_data_is_standard_BZip2_and_its_stream_stays_open()
    {
        // The position is just past "skipped, ", which is nine characters, so packing has to start
        // there and not at the beginning of the stream.
        var data = new MemoryStream("skipped, and the rest"u8.ToArray()) { Position = 9 };
        var packed = DataCompress.Compress(data).ToArray();
        // BZh is the signature of BZip2, and the digit after it gives the block size in units of
        // 100 kB.
        Assert.Equal("BZh3"u8.ToArray(), packed[..4]);
        Assert.Equal("and the rest"u8.ToArray(), DataCompress.Decompress(packed));
        Assert.True(data.CanRead);
    }

    [Fact]
    public void A_nickname_file_that_cannot_be_read_counts_as_none()
    {
        var folder = Directory.CreateTempSubdirectory("kestrin-nick-");
        // A folder under the file's own name makes reading fail although something of that name
        // exists.
        folder.CreateSubdirectory(UUserNickID.userNickFileName);
        Storage.Use(new DiskFiles(folder.FullName), new MemoryFiles());
        var nickname = UUserNickID.ReadUserNickID();
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        folder.Delete(true);
        Assert.Equal("", nickname);
    }

    [Fact]
    public void A_released_asset_stays_the_same_for_those_who_use_it_and_goes_without_them()
    {
        var folder = Directory.CreateTempSubdirectory("kestrin-assets-");
        var texts = folder.CreateSubdirectory("texts").FullName;
        foreach (var name in (string[])["used", "unused"])
            File.WriteAllText(Path.Combine(texts, $"{name}.txt"), name);
        Resources.Add(new FolderSource(folder.FullName, "texts"));
        // This variable is used again further down, which keeps the asset alive through the
        // collection; the unused one is held by a weak reference alone.
        var used = Resources.Load<TextAsset>("texts/used");
        var unused = LoadWeakly("texts/unused");

        UResourceDelegator.ReleaseResource(typeof(TextAsset), "texts/unused");
        UResourceDelegator.GC_Collect();
        Assert.False(unused.IsAlive);
        UResourceDelegator.ClearResourceManager();
        Assert.Same(used, Resources.Load<TextAsset>("texts/used"));
        // The second asset is read from disk again, so the folder may not be deleted before this
        // line.
        Assert.Equal("unused", Resources.Load<TextAsset>("texts/unused")!.Text);
        folder.Delete(true);
    }

    /// <summary>
    /// The strong reference must stay out of the test's own frame. If this were inlined, the
    /// runtime could keep the asset alive there and the collection would not free it.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    static WeakReference LoadWeakly(string path) => new(Resources.Load<TextAsset>(path)!);

    [Theory]
    [InlineData(Language.Korean, true, "Sound/Voice/Korean/hero_01")]
    [InlineData(Language.Korean, false, "")]
    [InlineData(Language.None, true, "")]
    public void A_voice_is_played_only_in_a_language_that_is_on_the_device(Language language, bool isOnDevice, string path)
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        // The shared configuration is kept and put back before the assertion, so a failing case
        // does not change it for other tests.
        var before = SettingConfigScript.KestrinConfig;
        SettingConfigScript.KestrinConfig = new FKestrinConfig { settings = [new FSetting { enableLanguage = true }] };
        UClientGameDataUtil.clientData.gameVoice = language;
        if (isOnDevice)
            UStatices.SetEnableVoice(language);
        var file = new UTable_Voice { voice_file = "hero_01" }.localize_voice_file;
        SettingConfigScript.KestrinConfig = before;
        UClientGameDataUtil.ResetClientData();
        Assert.Equal(path, file);
    }
}
