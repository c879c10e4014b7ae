/*
 * Runs the launcher from the title scene to the login against real local servers, and checks what
 * it downloads, asks and loads. The constructor starts a game server and publishes version 1.0.0
 * on the content server; a test then changes the content, spoils answers or damages files and
 * calls Start again. Start builds a new world on the same two file stores, steps it and confirms
 * the dialogs, whose texts it gathers in said. TakeBundles tells which bundles were requested
 * since it was last called. Much of the state is static, so CleanUp puts it back.
 */
using System.Text;
using Kestrin.Client.GameOptions;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Client.Tests;

/// <summary>Starts the game again and again against a content server and a game server in the same process.</summary>
public sealed class LauncherTests : WorldTest, ISceneSource
{
    readonly string accounts = Directory.CreateTempSubdirectory("kestrin-accounts-").FullName;
    readonly ContentFixture content = new();
    readonly LocalServer server;
    readonly List<string> said = [];
    /// <summary>
    /// These outlast a single Start, so a second one finds what the first has downloaded. A test
    /// that wants an empty or a full disk replaces them before it starts.
    /// </summary>
    IFiles data = new MemoryFiles(),
        cache = new MemoryFiles();

    public LauncherTests()
    {
        Device.Network = Reachability.ReachableViaLocalAreaNetwork;
        GameTables.Use();
        server = LocalServer.Start(
            new ServerOptions { Data = accounts, Tables = new TableFolder(Checkout.Path("content/tables")) }
        );
        GameServers.Use($"{server.Address}");
        // Both languages are listed so that a test can see that only the one in use is fetched.
        // The text of a bundle is found later under things/ and the bundle's bare name.
        content.Publish(
            "1.0.0",
            ("encrypt/language-english.bundle", "hello"),
            ("encrypt/language-korean.bundle", "annyeong"),
            ("ingameres.bundle", "one"),
            ("outgameres.bundle", "two"),
            ("streaming-hero.bundle", "three")
        );
    }

    protected override void CleanUp()
    {
        // The servers stop before the accounts folder is deleted at the end, since the game server
        // keeps its data there.
        server.Dispose();
        content.Dispose();
        // These values are static and would otherwise reach into the next test, for instance a
        // patience of half a second.
        Device.Version = "1.0.0";
        Device.ShowPage = null;
        Transfer.Patience = TimeSpan.FromSeconds(25);
        ULanguageSetting.SetLanguage("english");
        SettingConfigScript.KestrinConfig = null;
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Directory.Delete(accounts, recursive: true);
    }

    /// <summary>The title with nothing to see, and two empty scenes.</summary>
    public SceneBuild? Read(string name) =>
        scene =>
        {
            // Other scenes stay empty, which is enough because Start looks only at the name of the
            // active scene.
            if (!name.Equals("Certification", StringComparison.OrdinalIgnoreCase))
                return;
            var root = new SceneObject("dialogs") { Tag = UGameStatices.CONST_TAG_UIDIALOG };
            var dialogs = root.AddWithBlanks<UISystemDialog>();
            // OpenDialog would take an active blank for an open dialog. The loop runs before the
            // two usable dialogs are made, so it doesn't touch them.
            foreach (var blank in root.AllBelow<UIDialog>(inactive: true))
                blank.Object.SetActive(false);
            dialogs.oneBtn_Dialog = Dialog(root);
            dialogs.twoBtn_DialogEx = Dialog(root);
            scene.Take(root);
            var login = new SceneObject("login");
            var launcher = new SceneObject("launcher");
            scene.Take(launcher);
            login.AddWithBlanks<ULoginCtrl>().launcherCtrl = launcher.AddWithBlanks<ULauncherCtrl>();
            login.Add<UStartPackage_Launcher>();
            scene.Take(login);
        };

    static UIDialog Dialog(SceneObject root)
    {
        // Start reads the text and fires the confirm button of whatever dialog is open, so these
        // parts have to be real.
        var dialog = new SceneObject("dialog", root).AddWithBlanks<UIDialog>();
        dialog.descLabel = new SceneObject("text", dialog.Object).Add<Label>();
        dialog.confirmButton = new SceneObject("confirm", dialog.Object).Add<Button>();
        dialog.cancelButton = new SceneObject("cancel", dialog.Object).Add<Button>();
        return dialog;
    }

    /// <summary>One start of the program, until the login or this moment. Every dialog is confirmed, and noted.</summary>
    string Start(Func<bool>? until = null)
    {
        // A new world and a reset player with the old files amount to a restart: what was in
        // memory is gone, what was stored remains.
        World.Start(new WorldSettings { Scenes = [this] });
        EmptyContent.Add();
        Storage.Use(data, cache);
        ULocalPlayer.Reset();
        World.Load("Certification");
        said.Clear();
        // The limit is in real time because the servers answer on their own, however many frames
        // pass.
        for (var end = DateTime.UtcNow.AddSeconds(20); DateTime.UtcNow < end; Thread.Sleep(1))
        {
            World.Step();
            // Asked after the step but before the dialogs, so the condition can see a dialog that
            // is still unconfirmed. A condition on said.Count is met one step after the last
            // counted dialog was confirmed.
            if (until?.Invoke() == true)
                return "stopped";
            if (World.Active?.Name is "LocalLogin" or "Logo")
                return World.Active.Name;
            if (OpenDialog is not { } open)
                continue;
            // The text is noted first, because confirming may close the dialog or change what it
            // says.
            said.Add(open.descLabel.Text);
            open.confirmButton.Clicked.Fire();
        }
        // Running out of time is no exception: the comparison in the test fails and shows this
        // text.
        return $"still in {World.Active?.Name} after: {string.Join(" | ", said.TakeLast(3))}";
    }

    static UIDialog? OpenDialog => World.FindAll<UIDialog>().FirstOrDefault(dialog => dialog.Object.ActiveInHierarchy);

    /// <summary>
    /// Null when no bundle in use holds the asset, which tests rely on to see that a bundle has
    /// gone.
    /// </summary>
    static string? Thing(string name) => Resources.Load<TextAsset>($"things/{name}")?.Text;

    [Fact]
    public void OnlyWhatIsMissingOrHasChangedIsDownloaded()
    {
        Assert.Equal("LocalLogin", Start());
        Assert.Contains("MB", Assert.Single(said));
        // The names come sorted and without their folder, so encrypt/ doesn't show. Korean is
        // missing because English is in use.
        Assert.Equal(
            ["ingameres.bundle", "language-english.bundle", "outgameres.bundle", "streaming-hero.bundle"],
            content.TakeBundles()
        );
        // Streaming bundles are found when they are needed.
        Assert.Equal(("hello", "one", "three"), (Thing("language-english"), Thing("ingameres"), Thing("streaming-hero")));

        Assert.Equal("LocalLogin", Start());
        Assert.Empty(said);
        Assert.Empty(content.TakeBundles());

        // The manifest lists bundles by the hash of their bytes, so English and outgameres count
        // as unchanged although they lie in a new folder. Only the changed and the new bundle are
        // fetched, and the hero, no longer listed, can't be loaded.
        content.Publish(
            "1.0.1",
            ("encrypt/language-english.bundle", "hello"),
            ("encrypt/language-korean.bundle", "annyeong"),
            ("ingameres.bundle", "one, changed"),
            ("outgameres.bundle", "two"),
            ("streaming-monster.bundle", "four")
        );
        Assert.Equal("LocalLogin", Start());
        Assert.Equal(["ingameres.bundle", "streaming-monster.bundle"], content.TakeBundles());
        Assert.Equal(("one, changed", "four", null), (Thing("ingameres"), Thing("streaming-monster"), Thing("streaming-hero")));

        // The choice has to be saved and flushed, since the next start reads from the stores
        // again.
        UClientGameDataUtil.clientData.gameLanguage = "Korean";
        UClientGameDataUtil.SaveClientData();
        Preferences.Flush();
        ULanguageSetting.SetLanguage("korean");
        Assert.Equal("LocalLogin", Start());
        Assert.Equal(["language-korean.bundle"], content.TakeBundles());
        Assert.Equal("annyeong", Thing("language-korean"));
    }

    [Fact]
    public void AnotherCopyOfTheGameWithTheSamePatchNumberHasItsOwnAssets()
    {
        Start();
        // The version number stays the same and only the content differs, so the number alone
        // can't tell whether the files are current.
        content.Publish(
            "1.0.0",
            ("encrypt/language-english.bundle", "hello"),
            ("ingameres.bundle", "one, changed"),
            ("outgameres.bundle", "two"),
            ("streaming-monster.bundle", "four")
        );
        Assert.Equal("LocalLogin", Start());
        Assert.Equal(("one, changed", "four", null), (Thing("ingameres"), Thing("streaming-monster"), Thing("streaming-hero")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("streaming-hero")]
    public void WhatIsLostInTheCacheIsFetchedBeforeThePlayerGoesOn(string lost)
    {
        Start();
        // Every name contains the empty text, so the first case clears the whole cache and the
        // second loses just one bundle. The names are copied first because the loop deletes from
        // the same store.
        foreach (var name in cache.Names.Where(name => name.Contains(lost)).ToArray())
            cache.Delete(name);
        Assert.Equal("LocalLogin", Start());
        Assert.Contains("MB", Assert.Single(said));
        Assert.Equal("three", Thing("streaming-hero"));
    }

    [Fact]
    public void AssetsHaveKeysAndLeaveWithTheirBundles()
    {
        Assert.Equal("LocalLogin", Start());
        var manager = UResourceDelegator.Instance.ResourceManager;
        var key = manager.GetResourcePathToKey(typeof(TextAsset), "Things/ingameres");
        Assert.Equal("one", (UResourceDelegator.LoadResource(typeof(TextAsset), key) as TextAsset)?.Text);
        // The key doesn't depend on upper or lower case nor on the folder: "Things/ingameres" and
        // "moved/ingameres" give the same one.
        Assert.Equal(key, manager.GetResourcePathToKey(typeof(TextAsset), "moved/ingameres"));
        Assert.Equal(
            UResourceDelegator.INVALID_RESOURCE_KEY,
            manager.GetResourcePathToKey(typeof(TextAsset), "things/streaming-nobody")
        );

        var load = UAssetBundleManager.LoadAssetOp("things/streaming-hero", typeof(TextAsset), isAsync: true)!;
        // An asynchronous load has nothing to give until World.Step has carried it to its end.
        Assert.Null(load.GetAsset());
        Until(load);
        Assert.Equal(("three", "streaming-hero.bundle"), (load.GetAsset<TextAsset>()?.Text, load.GetAssetBundleName));
        // The bundle holds only a text; the scene itself comes from Read, which leaves it empty.
        // Loaded additively, it joins the scenes that are already there.
        var scene = Assert.IsType<FLoadSceneAsyncOperation>(
            UAssetBundleManager.LoadSceneOp("Things/streaming-hero", isAsync: true)
        );
        scene.LoadLevelAdditive();
        Until(scene);
        Assert.Contains(World.Scenes, loaded => loaded.Name == "things/streaming-hero");
        // After the unloading the bundle can be loaded once more, and the asset taken from it
        // earlier is still alive.
        UAssetBundleManager.UnloadAllAssetBundles();
        Until(UAssetBundleManager.LoadAssetOp("things/streaming-hero", typeof(TextAsset), isAsync: true)!);
        Assert.True(load.GetAsset<TextAsset>().Lives());
        // Only the streaming bundle leaves; the manifest, the language and the two resource
        // bundles stay loaded.
        UAssetBundleManager.UnloadAllAssetBundles();
        Assert.Equal(
            [UStatices.GetPlatformName, "encrypt/language-english.bundle", "ingameres.bundle", "outgameres.bundle"],
            UAssetBundleManager.LoadedNames.Order()
        );
    }

    static void Until(FLoadOperation load) => Until(() => load.IsDone);

    static void Until(Func<bool> isReached)
    {
        // Unlike Start this confirms no dialog, so a question stays open for the test to answer.
        // Running out of time fails the test here.
        for (var end = DateTime.UtcNow.AddSeconds(20); !isReached(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end);
            World.Step();
        }
    }

    [Fact]
    public void TheEventLogFollowsEveryRunToItsEnd()
    {
        var failures = 1;
        // The fixture notes the name before it calls Spoil, so the last one is the request at hand
        // while requests come one by one. The name is compared first, so other files don't use up
        // the one failure.
        content.Spoil = answer =>
            content.Asked[^1] == "language-english.bundle" && failures-- > 0
                ? answer with
                {
                    File = new CutStream(answer.File!, 3),
                }
                : answer;
        Start();
        // Only the tail is compared, as the log may hold events from before this start.
        Assert.Equal([0, 1, 2, 4, 3], FunnelTypes()[^5..]);
        Assert.Contains(GameEventLog.Events, sent => sent.Values.ContainsValue("PatchDownloading"));
        Start();
        // The first run ended with a 3, and the run with nothing to download puts another one
        // behind it.
        Assert.Equal([3, 3], FunnelTypes()[^2..]);

        static int[] FunnelTypes() =>
            [
                .. GameEventLog
                    .Events.Where(sent => sent is { LogId: 1, DetailId: 10 })
                    .Select(sent => sent.Values["Type"])
                    .OfType<string>()
                    .Select(int.Parse),
            ];
    }

    [Fact]
    public void VoicesAreFetchedWhenSomebodyWantsToHearThem()
    {
        content.Publish(
            "1.0.0",
            ("encrypt/language-english.bundle", "hello"),
            ("ingameres.bundle", "one"),
            ("outgameres.bundle", "two"),
            ("voiceloc-japanese.bundle", "konnichiwa"),
            ("voiceloc-korean.bundle", "annyeong")
        );
        Assert.Equal("LocalLogin", Start());
        // Forgets the requests of the start, so that only those caused by the button are compared
        // at the end.
        content.TakeBundles();
        // The loop below waits for this to change, so it has to begin at None.
        UClientGameDataUtil.clientData.gameVoice = Language.None;
        var page = SceneObject.Template("languages");
        var options = page.AddWithBlanks<UILocalizeOption>();
        var voice = new SceneObject("voice", page).AddWithBlanks<LanguageOption>();
        voice.language = Language.Japanese;
        voice.button = voice.Object.Add<Button>();
        options.voices = [voice];
        // The button of the copy is pressed, not that of the template, so everything has to be set
        // before the copy is made.
        World.Copy(page).Below<LanguageOption>()!.button.Clicked.Fire();

        // Until would leave the dialogs open, so this loop confirms them itself. It ends without
        // failing when time is up, and the comparison after it tells.
        for (
            var end = DateTime.UtcNow.AddSeconds(20);
            UClientGameDataUtil.clientData.gameVoice == Language.None && DateTime.UtcNow < end;
            Thread.Sleep(1)
        )
        {
            OpenDialog?.confirmButton.Clicked.Fire();
            World.Step();
        }
        Assert.Equal(
            (Language.Japanese, true),
            (UClientGameDataUtil.clientData.gameVoice, UStatices.VoiceHasKey(Language.Japanese))
        );
        Assert.Equal(["voiceloc-japanese.bundle"], content.TakeBundles());
    }

    [Fact]
    public void MaintenanceIsToldUntilItIsOver()
    {
        var version = """<gameVersion value="1.0.0" />""";
        content.Configure(
            version,
            """<maintenance value="true" /><maintenanceUTC0 value="2026-01-03-15-05" /><maintenanceMsg_English value="{0} h {1} min" />"""
        );
        Assert.Equal("stopped", Start(() => said.Count == 2));
        // The placeholders take the hours and minutes left until maintenanceUTC0. The hours aren't
        // broken up into days, hence 51. Confirming leads to the same message again.
        Assert.Equal(["51 h 4 min", "51 h 4 min"], said);
        // A server that closes while somebody plays says so as well.
        UISystemDialog.ShowPopupDialog_ErrorCode(1168);
        // Nothing confirms the dialog during these frames, so it is still open when it is looked
        // for.
        for (var i = 0; i < 10; i++)
            World.Step();
        Assert.Contains(
            World.FindAll<UIDialog>(),
            dialog => dialog.Object.ActiveInHierarchy && dialog.descLabel.Text == "51 h 4 min"
        );
        content.Configure(version);
        Assert.Equal("LocalLogin", Start());
    }

    [Fact]
    public void AServerMayOpenWithANewPatch()
    {
        content.Configure("""<gameVersion value="1.0.0" />""", """<maintenance value="true" />""");
        var isOpen = false;
        var end = Start(() =>
        {
            // While the player reads: later, the game would already be asking, and could get half of each patch.
            if (!isOpen && OpenDialog != null)
                content.Publish("1.0.1", ("encrypt/language-english.bundle", "good day"), ("ingameres.bundle", "new"));
            // Set after the check above, so the patch is published once, at the first dialog. The
            // false lets Start go on to confirm that dialog.
            isOpen |= OpenDialog != null;
            return false;
        });
        Assert.Equal(("LocalLogin", "good day", "new"), (end, Thing("language-english"), Thing("ingameres")));
    }

    [Fact]
    public void AServerThatFallsSilentIsAskedAgain()
    {
        // Has to be well below the minute of silence that follows, or the test would run into its
        // own limit.
        Transfer.Patience = TimeSpan.FromSeconds(0.5);
        var silences = 2;
        content.Spoil = answer =>
            content.Asked[^1].EndsWith(".bundle") && silences-- > 0
                ? answer with
                {
                    File = new CutStream(answer.File!, 3, silence: TimeSpan.FromMinutes(1)),
                }
                : answer;
        Assert.Equal("LocalLogin", Start());
        // One question about the download and one dialog for each of the two silences.
        Assert.Equal(3, said.Count);
    }

    [Fact]
    public void AnOldProgramGoesNoFurther()
    {
        // Even when the page can't be opened, the start has to go on and repeat its demand.
        Device.ShowPage = _ => throw new System.ComponentModel.Win32Exception("no browser");
        content.Configure(
            """<gameVersion value="1.0.0" /><forceUpdateVersion value="1.1.0" /><marketURL value="https://example.org/" />"""
        );
        Assert.Equal("stopped", Start(() => said.Count == 3));
        // The demand comes back unchanged after each confirmation, and no bundle is requested
        // meanwhile.
        Assert.Single(said.Distinct());
        Assert.Empty(content.TakeBundles());
        // Back from the market the start is tried anew, and the old demand doesn't outlast it.
        World.SetFocus(true);
        Until(() => World.Active?.Name == "Logo");
        Assert.Null(OpenDialog);
    }

    [Fact]
    public void ARecommendedUpdateIsOfferedUntilThePlayerPutsItOff()
    {
        // It keeps its data inside the accounts folder, which CleanUp deletes after this server
        // has stopped at the end of the test.
        using var newer = LocalServer.Start(
            new ServerOptions
            {
                Data = Path.Combine(accounts, "newer"),
                Tables = new TableFolder(Checkout.Path("content/tables")),
                ClientVersion = new(1, 1, 0),
            }
        );
        GameServers.Use($"{newer.Address}");
        // Confirming doesn't get past the offer: it returns with the same text, and is open again
        // when Start stops.
        Assert.Equal("stopped", Start(() => said.Count == 2));
        Assert.Single(said.Distinct());
        OpenDialog!.cancelButton!.Clicked.Fire();
        // Putting the update off leads on to the question about the download, as in any first
        // start.
        Until(() => OpenDialog?.descLabel.Text.Contains("MB") == true);
        Assert.False(ULocalPlayer.Instance.isReturnMarket);
    }

    [Fact]
    public void AForcedDownloadIsAnnouncedInFull()
    {
        Start();
        var all = content.TakeBundles();
        // No bundle has changed, yet forceDownCount makes the next start ask and fetch the full
        // list again.
        content.Configure("""<gameVersion value="1.0.0" /><forceDownCount value="2" />""");
        Start();
        Assert.Contains("MB", Assert.Single(said));
        Assert.Equal(all, content.TakeBundles());
    }

    /// <summary>
    /// The first root closes the config element and opens a second, which isn't valid XML. The
    /// second has no gameVersion and selects a server that no settings block is named after.
    /// </summary>
    [Theory]
    [InlineData("""<gameVersion value="1.0.0" /></config><config>""")]
    [InlineData("""<select_server value="Nobody" />""")]
    public void AConfigurationThatMakesNoSenseLeadsBackToTheStart(string root)
    {
        content.Configure(root);
        Assert.Equal("Logo", Start());
        Assert.Single(said);
        Assert.Matches(@"^fail download URL : \S+$", (string)GameEventLog.Events.Last().Values["DetailMsg"]!);
    }

    [Fact]
    public void AnEntryWhoseSceneCantBeHadIsTriedAgain()
    {
        ExpectError("The bundle streaming-hero.bundle can't be had");
        Start();
        foreach (var lost in cache.Names.Where(name => name.Contains("streaming-hero")).ToArray())
            cache.Delete(lost);
        // Every file now breaks off after 3 bytes, so the deleted bundle can't be fetched until
        // the script is lifted.
        content.Spoil = answer => answer with { File = new CutStream(answer.File!, 3) };
        var player = ULocalPlayer.Instance;
        // The fields are set by hand as a scene change would leave them, because the loading page
        // reads from them where to go.
        player.currentSceneMode = player.loadingToNextSceneMode = UGameDefine.ESceneModeType.Scene_InGameSkillPreview;
        player.loadingToNextSceneName = "things/streaming-hero";
        new SceneObject("page").AddWithBlanks<GameLoadingPage>();

        UIDialog? question = null;
        Until(() => (question = World.FindAll<UIDialog>().FirstOrDefault(dialog => dialog.Object.ActiveInHierarchy)) != null);
        // The answers have to be whole again before the question is confirmed, since that starts
        // the next attempt.
        content.Spoil = answer => answer;
        question!.confirmButton.Clicked.Fire();
        Until(() => World.Active?.Name == "things/streaming-hero");
        Assert.Equal("three", Thing("streaming-hero"));
    }

    [Fact]
    public void AScenesBundleIsFetchedBeforeTheSceneIsLoaded()
    {
        Start();
        foreach (var lost in cache.Names.Where(name => name.Contains("streaming-hero")).ToArray())
            cache.Delete(lost);
        var player = ULocalPlayer.Instance;
        player.SceneChangeAsync(UGameDefine.ESceneModeType.Scene_InGameSkillPreview, "things/streaming-hero");
        Until(() => World.Active?.Name == "things/streaming-hero");
        Assert.Contains("streaming-hero.bundle", UAssetBundleManager.LoadedNames);
        Assert.Equal("things/streaming-hero", player.loadingToNextSceneName);
        // The change sets the name of the next scene but leaves the current mode as it was.
        Assert.NotEqual(UGameDefine.ESceneModeType.Scene_InGameSkillPreview, player.currentSceneMode);
    }

    /// <summary>Each transfer may break anywhere, or arrive altered; the game may end at any moment.</summary>
    [Fact]
    public void WhateverHappensToDownloadsTheGameStartsInTheEnd()
    {
        var chance = new Random(5);
        content.Spoil = answer =>
        {
            // About one file in three is cut. The cut lies anywhere from 0 to one byte before the
            // end, so a cut file is never complete.
            if (answer.File is not { } file || chance.Next(3) > 0)
                return answer;
            return answer with { File = new CutStream(file, chance.NextInt64(file.Length)) };
        };
        for (var round = 0; round < 25; round++)
        {
            // Empty stores make each round download everything again, under new breaks.
            data = new MemoryFiles();
            cache = new MemoryFiles();
            var frames = chance.Next(10, 60);
            // Counts steps: with 10 the condition holds at the eleventh, and the run is dropped
            // wherever it is. A login before that ends it sooner.
            Start(() => --frames < 0);
            // When the list of bundles itself was cut, the game begins anew.
            for (var starts = 0; Start() != "LocalLogin"; starts++)
                Assert.True(starts < 20, said.LastOrDefault());
            Assert.Equal(("hello", "one", "three"), (Thing("language-english"), Thing("ingameres"), Thing("streaming-hero")));
        }
    }

    [Fact]
    public void DamagedFilesAreFetchedAgain()
    {
        ExpectError("The bundle 'Android' can't be loaded");
        ExpectError("AssetBundleManifest.manifest is damaged");
        Start();
        // Cut to half, the last nine bytes set to zero, and empty: the second keeps its length, so
        // comparing sizes wouldn't reveal it.
        foreach (
            var damage in (Func<byte[], byte[]>[])
                [bytes => bytes[..(bytes.Length / 2)], bytes => [.. bytes[..^9], .. new byte[9]], _ => []]
        )
        {
            foreach (var files in (IFiles[])[data, cache])
            foreach (var name in files.Names.Where(name => !name.EndsWith(".json") && !name.EndsWith("downloads.txt")))
                files.Write(name, damage(files.Read(name)!));
            Assert.Equal("LocalLogin", Start());
            Assert.Equal(("hello", "one", "two"), (Thing("language-english"), Thing("ingameres"), Thing("outgameres")));
            // Nothing asks whether it is sound before it is needed, and then nobody can wait.
            Assert.Equal("three", Thing("streaming-hero"));
        }
    }

    [Fact]
    public void AFullDiskIsNamedAndTheDownloadGoesOnWhenThereIsRoom()
    {
        var full = new FullFiles();
        // Both stores are the same object, so they share the room that is left.
        data = full;
        cache = full;
        full.Room = 2;
        Assert.Equal(
            "LocalLogin",
            Start(() =>
            {
                // Three texts are the question about the download and two complaints. Room is made
                // then, so the next attempt succeeds and the count below stays at 2.
                if (said.Count == 3)
                    full.Room = int.MaxValue;
                return false;
            })
        );
        Assert.Equal(2, said.Count(text => text.Contains("no room")));
    }

    /// <summary>Takes a few bundles only.</summary>
    sealed class FullFiles : IFiles
    {
        readonly MemoryFiles files = new();
        public int Room;

        public void Write(string name, ReadOnlySpan<byte> content)
        {
            // Only names with "bundle" use up room, so settings can still be saved. With Room at 2
            // two writes pass and the third throws; failed writes count down too, which the large
            // number set later makes good.
            if (name.Contains("bundle") && Room-- <= 0)
                throw new IOException("No space left on device");
            files.Write(name, content);
        }

        public IEnumerable<string> Names => files.Names;

        public byte[]? Read(string name) => files.Read(name);

        public Stream? Open(string name) => files.Open(name);

        public bool Delete(string name) => files.Delete(name);

        public bool Exists(string name) => files.Exists(name);

        public long SizeOf(string name) => files.SizeOf(name);
    }
}
