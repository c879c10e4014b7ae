/*
 * Puts a scripted SDK behind the bridge and checks how accounts, pages, push messages and the log
 * deal with its answers. The constructor resets the player, gives it a network, hands over the SDK
 * and then opens the session, an order that the tests repeat when they swap the SDK. A test
 * scripts answers, calls the game's code and steps a few frames so that callbacks arrive; others
 * feed a callback in directly as JSON with a handler's number. Results are read from the list of
 * outcomes, the dialogs, the log or the SDK's recorded calls. The bridge is static, so CleanUp
 * takes the SDK out again.
 */
using System.Reflection;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class PublisherTests : MenuFixture
{
    /// <summary>
    /// Answers holds what a call returns at once, and End sets how a call with a callback finishes.
    /// An ending serves repeated calls of that name until another one replaces it.
    /// </summary>
    readonly ScriptedSdk sdk = new();
    /// <summary>
    /// Collects the outcome of each callback in order, so comparing the whole list also catches one
    /// that is missing or comes twice.
    /// </summary>
    readonly List<bool> told = [];

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static HVSDKController Account => HVSDKController.Instance;

    public PublisherTests()
    {
        ULocalPlayer.Reset();
        ULocalPlayer.Instance.CreateNetwork("127.0.0.1:1");
        // The SDK has to be in place before InitSession, which opens the session with whatever the
        // bridge holds then.
        Bridge.Use(sdk);
        Account.InitSession();
    }

    protected override void CleanUp()
    {
        Bridge.Use(null);
    }

    /// <summary>
    /// Asks for a channel and steps three frames, enough for a scripted ending to reach the
    /// callback. The list stays empty if the server or the player has to decide first.
    /// </summary>
    void Link(HalvornChannelType channel)
    {
        Account.TryConnectChannel(channel, told.Add);
        Step(3 * Frame);
    }

    /// <summary>
    /// Describes one way out when a channel is already in use. Its type decides what follows: in
    /// these tests, type 2 makes the game ask its server about the other account.
    /// </summary>
    static JsonMap Option(int type) =>
        new()
        {
            ["type"] = type,
            ["playerId"] = "P7",
            ["channelCode"] = 1,
            ["channelId"] = "c7",
            ["region"] = "KR",
        };

    [Fact]
    public void Without_an_SDK_a_channel_is_refused_and_the_screen_is_free_again()
    {
        Bridge.Use(null);
        // The constructor has already opened a session with the SDK, so it is opened anew now that
        // there is none.
        Account.InitSession();
        Session.GetInstance()!.IssueOTP((result, _, _) => told.Add(result.IsSuccess));
        Link(HalvornChannelType.Facebook);
        // The first refusal answers the one-time password, the second the channel.
        Assert.Equal([false, false], told);
        Assert.Contains("isn't available", Dialogs.oneBtn_Dialog.descLabel.Text);
        // Without an SDK the waiting sign is gone again, and channel, region and purchase limit
        // have fixed fallbacks.
        Assert.Equal(
            (false, "0", "CN", false),
            (
                Dialogs.delayUI.Object.ActiveSelf,
                Account.GetChannelTypeToString(),
                Account.GetRegionFromSession(),
                Account.IsShowBuyLimitUI()
            )
        );
    }

    [Fact]
    public void Linked_channels_stand_in_the_log_until_they_are_let_go()
    {
        sdk.End("hvg_session_connectToChannel", Result.SUCCESS);
        Link(HalvornChannelType.AppleGameCenter);
        Link(HalvornChannelType.Facebook);
        // Each linked channel is written as its number and a comma, ordered by number and not by
        // time: Game Center came first but is 3, Facebook is 1.
        Assert.Equal("1,3,", Account.GetChannelTypeToString());
        Assert.Equal(
            (1, 21, "1"),
            (
                GameEventLog.Events.Last().LogId,
                GameEventLog.Events.Last().DetailId,
                GameEventLog.Events.Last().Values["ChannelResult"]
            )
        );

        // Cancelling must leave the list of channels alone; otherwise Google's 2 would turn up in
        // the text below.
        sdk.End("hvg_session_connectToChannel", Result.USER_CANCELED);
        Link(HalvornChannelType.GooglePlus);
        sdk.End("hvg_session_disconnectFromChannel", Result.SUCCESS);
        Account.DisconnectFromChannel(HalvornChannelType.Facebook, told.Add);
        Step(3 * Frame);
        Assert.Equal("3,", Account.GetChannelTypeToString());
        // Two links, the cancelled one and the release of Facebook, in the order of the calls.
        Assert.Equal([true, true, false, true], told);
    }

    /// <summary>
    /// Plays the game server by handing an answer to the request that was sent last. One has to be
    /// waiting, or Last throws, so Link must have led to a question first. Without an answer object
    /// an empty one goes along, for cases where just the code matters.
    /// </summary>
    static void AnswerChannel(ResultCode result, ChannelSyncUserDataRes? answer = null) =>
        UGameProtocol.instance.Receive(answer ?? new(), result, AWebClientModule.instance!.client.Waiting.Last());

    [Fact]
    public void A_channel_of_another_account_leads_to_that_account()
    {
        sdk.End(
            "hvg_session_connectToChannel",
            Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID,
            ("channelConnectOptionList", new List<object?> { Option(1), Option(2) })
        );
        sdk.End("hvg_session_selectChannelConnectOption", Result.SUCCESS);
        Link(HalvornChannelType.Facebook);
        // Nothing is told yet, because the other account is still being looked up and the player
        // hasn't chosen.
        Assert.Empty(told);
        AnswerChannel(
            ResultCode.Success,
            new ChannelSyncUserDataRes
            {
                Hash = 77,
                UserNo = 5,
                UserName = "Ben",
                HalvornPID = "P7",
            }
        );
        Assert.StartsWith("Lv.1 Ben", Dialogs.twoBtn_Dialog.descLabel.Text);

        Dialogs.twoBtn_Dialog.confirmButton.Click();
        Step(3 * Frame);
        // The option of type 2 is taken although type 1 stands first in the list. Its fields
        // follow in the order type, channel code, player, channel id and region.
        Assert.Contains(sdk.Calls, call => call.StartsWith("hvg_session_selectChannelConnectOption 2 1 P7 c7 KR "));
        Assert.Equal([true], told);
        // The hash comes from the server's answer, so from here on the game speaks for the other
        // account.
        Assert.Equal((77u, "1,"), (NetGlobalData.Hash, Account.GetChannelTypeToString()));
    }

    [Theory]
    [InlineData(142, true)]
    [InlineData(135, false)]
    public void An_account_that_the_game_does_not_know_begins_anew_or_not_at_all(int code, bool isAsked)
    {
        sdk.End(
            "hvg_session_connectToChannel",
            Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID,
            ("channelConnectOptionList", new List<object?> { Option(2) })
        );
        Link(HalvornChannelType.Facebook);
        AnswerChannel((ResultCode)code);
        // The code decides between two dialogs: 142 asks with two buttons whether to go on, 135
        // ends with a notice that has one.
        Assert.Equal((isAsked, !isAsked), (Dialogs.twoBtn_Dialog.Object.ActiveSelf, Dialogs.oneBtn_Dialog.Object.ActiveSelf));
    }

    [Fact]
    public void A_new_player_signs_in_as_the_account_that_the_game_does_not_know()
    {
        sdk.End(
            "hvg_session_connectToChannel",
            Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID,
            ("channelConnectOptionList", new List<object?> { Option(2) })
        );
        sdk.End("hvg_session_selectChannelConnectOption", Result.SUCCESS);
        // This flag is what spares the player the question. The option is chosen without a dialog
        // and the sign-in follows as the SDK's last call.
        Account.IsNewUser = true;
        Link(HalvornChannelType.Facebook);
        AnswerChannel(ResultCode.eAUTH_NOT_EXIST_AUTH_INFO);
        Step(3 * Frame);
        Assert.StartsWith("hvg_session_signIn ", sdk.Calls[^1]);
        Assert.False(Dialogs.twoBtn_Dialog.Object.ActiveSelf);
    }

    /// <summary>The options wait for the answer before they take another click.</summary>
    [Theory]
    [InlineData(Result.NOT_AUTHENTICATED, 0, null)]
    [InlineData(Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID, 1, null)]
    [InlineData(Result.CONNECT_CHANNEL_OPTION_NEW_CHANNELID, 1, null)]
    [InlineData(Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID, 2, ResultCode.Invalid_Udid)]
    [InlineData(Result.CONNECT_CHANNEL_OPTION_USED_CHANNELID, 2, ResultCode.eAUTH_NOT_EXIST_AUTH_INFO)]
    public void A_link_that_comes_to_nothing_is_told_to_whoever_waits(int code, int option, ResultCode? fromServer)
    {
        sdk.End("hvg_session_connectToChannel", code, ("channelConnectOptionList", new List<object?> { Option(option) }));
        // Letting the channel go again is scripted to fail as well, so even then the one who waits
        // must hear of it.
        sdk.End("hvg_session_disconnectFromChannel", Result.SERVICE);
        Link(HalvornChannelType.Facebook);
        // Just the last two cases get as far as the server; the others end at the SDK or at a
        // dialog.
        if (fromServer is { } refusal)
            AnswerChannel(refusal);
        // Not every case opens the question, so it is cancelled only where it is shown.
        if (Dialogs.twoBtn_Dialog.Object.ActiveSelf)
            Dialogs.twoBtn_Dialog.cancelButton!.Click();
        Step(3 * Frame);
        // Exactly one refusal: a missing one would leave the caller waiting, a second would answer
        // twice.
        Assert.Equal([false], told);
    }

    [Fact]
    public void The_way_in_leads_over_terms_and_sign_in_to_the_game_server()
    {
        // The page reports itself closed straight away, so the terms don't hold up the sign-in.
        sdk.Answers["hvg_uiview_show"] = new JsonMap { ["uiviewState"] = (int)UIViewState.CLOSED };
        sdk.Answers["hvg_session_getConnectedChannelsByAuthServer"] = "{\"google\":{}}";
        sdk.End("hvg_session_signIn", Result.SUCCESS);
        Account.CheckTermsOfServiceOrSignIn();
        // The way has several steps with callbacks of their own, hence more frames than for a
        // single link.
        Step(6 * Frame);
        // Other entries may stand in the log, so it is narrowed to the check points and their last
        // seven. Joined to one text, they prove the order as well as the presence of each.
        Assert.Equal(
            "0 1 2 3 10 11 20",
            string.Join(
                ' ',
                GameEventLog.Events.Where(entry => entry.DetailId == 100).TakeLast(7).Select(entry => entry.Values["CheckPoint"])
            )
        );
        // The game server's answer is passed in by hand. Its channel list is what fills the linked
        // channels, and Google counts as 2.
        AWebClientModule.instance!.OnAuthenticated(
            new AuthRes { ChannelList = [new() { ChannelType = HalvornChannelType.GooglePlus, ChannelId = "g1" }] },
            ResultCode.Success
        );
        Assert.Equal(("2,", "g1"), (Account.GetChannelTypeToString(), Account.GetAlreadyChannelData().ChannelId));
    }

    [Fact]
    public void Young_players_tell_their_age_before_they_buy()
    {
        sdk.Answers["hvg_session_getRegion"] = "JAPAN";
        sdk.Answers["hvg_uiview_show"] = new JsonMap { ["uiviewState"] = (int)UIViewState.CLOSED };
        // As long as no level has been reported, the question isn't shown; the -1 below is what
        // calls for it.
        Assert.False(Account.IsShowBuyLimitUI());
        Answer(-1);
        Assert.True(Account.IsShowBuyLimitUI());
        var bought = 0;
        Account.ShowTermsOfServiceBuyLimit(() => bought++);
        Step(3 * Frame);
        // Closing the page without an answer doesn't let the purchase go on.
        Assert.Equal(0, bought);
        Answer(2);
        // A second level after the first must not buy again, so the waiting callback may be used
        // just once.
        Answer(3);
        Assert.Equal((1, false), (bought, Account.IsShowBuyLimitUI()));

        void Answer(int level)
        {
            // The listener's number is the second word of the recorded call. The call must have
            // been made by now, as a missing one would fail here.
            var listener = sdk.Calls.Find(call => call.StartsWith("hvg_terms_of_service_setTermsOfServiceListener"))!.Split(' ')[
                1
            ];
            // The level goes in as JSON through the scene object that receives the SDK's
            // callbacks, so the parsing is tested too.
            World
                .Find<HVGameObject>()!
                .Callback(
                    $"{{\"handlerNum\":{listener},\"responseType\":1,\"responseDictionary\":{{\"buyLimitLevel\":{level}}}}}"
                );
        }
    }

    [Fact]
    public void Reminders_are_ordered_for_every_stamina_and_cancelled_again()
    {
        // Each order gets the number 9 back, and that number must return in the cancellations.
        sdk.Answers["hvg_push_setLocalNotification"] = 9;
        Player.netPlayerData.userLevel = 1;
        // An empty stage stamina has yet to fill up, so there is a later moment to remind of.
        Player.playerWallet.SetStaminaCount(UGameDefine.EStaminaType.Stamina_Stage, 0);
        Player.LocalPushMgr.RegistLocalPush();
        var orders = sdk.Calls.Where(call => call.StartsWith("hvg_push_setLocalNotification")).ToList();
        Assert.Equal(3, orders.Count);
        Assert.Contains("sheep.mp3", orders[0]);
        Player.LocalPushMgr.CancelLocalPush();
        // The second call must find nothing left to cancel. If the numbers were kept, the count
        // below would be 6 instead of 3.
        Player.LocalPushMgr.CancelLocalPush();
        Assert.Equal(3, sdk.Calls.Count(call => call == "hvg_push_cancelLocalNotification 9"));
    }

    /// <summary>
    /// Capitals matter: KR leads to korea, but kr falls to global like an empty country.
    /// </summary>
    [Theory]
    [InlineData("GB", "america")]
    [InlineData("KR", "korea")]
    [InlineData("kr", "global")]
    [InlineData("", "global")]
    public void Countries_belong_to_a_server(string country, string region) =>
        Assert.Equal(region, ServerRegions.CountryToServer(country));

    [Fact]
    public void Pages_look_as_the_SDK_wants_and_change_only_what_they_have()
    {
        var coupon = new CouponViewConfiguration { UseDetailTitleBar = true, UseRotation = false };
        var notice = new NoticeViewConfiguration { UseRotation = true };
        // The notice page keeps its rotation off although true was assigned, while dimming is on
        // without being set.
        Assert.Equal((false, false, true), (coupon.UseRotation, notice.UseRotation, notice.UseDim));
        // A setting that the coupon page doesn't have is left out of its JSON, even when it was
        // assigned.
        Assert.DoesNotContain("useDetailTitleBar", coupon.ToJsonString());

        // The review page takes its defaults from the SDK's JSON. A key that is missing there,
        // like the title bar's, counts as false.
        sdk.Answers["hvg_review_getDefaultValue"] = """{"useDim":true}""";
        sdk.Answers["hvg_cs_getGmc2Rotation"] = true;
        var review = new ReviewViewConfiguration();
        Assert.Equal((true, false), (review.UseDim, review.UseTitleBar));
        // For customer support the SDK's answer wins over the assigned value.
        Assert.True(new CustomerSupportViewConfiguration { UseRotation = false }.UseRotation);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_screen_turns_while_a_page_that_wants_it_is_open(bool turns)
    {
        // Two allowed and two forbidden directions differ from both all and none, so a faulty
        // restoration would show.
        bool[] sideways = [true, true, false, false];
        // The device gets a copy, so that changes to its array can't alter what is expected.
        Device.AllowedOrientations = [.. sideways];
        sdk.Answers["hvg_coupon_get_location"] = 12;
        if (!turns)
            Coupon.SetViewConfiguration(new() { UseRotation = false });
        UIView.Show(Coupon.COUPON, _ => { });
        // The page's handler number is the last word of the call that has just been recorded.
        var handler = sdk.Calls[^1].Split(' ')[^1];

        Become(UIViewState.OPENED);
        Assert.Equal(turns, Device.AllowedOrientations.All(allowed => allowed));
        Become(UIViewState.CLOSED);
        // Closing brings back the earlier mixture and not some default, whether or not the page
        // turned the screen.
        Assert.Equal(sideways, Device.AllowedOrientations);

        void Become(UIViewState state) =>
            CallbackManager.HalvornGameObject.Callback($$"""{"handlerNum":{{handler}},"uiviewState":{{(int)state}}}""");
    }

    [Fact]
    public void The_log_tells_what_the_SDK_does_and_no_password()
    {
        sdk.Answers["hvg_coupon_VERSION"] = "2.0";
        sdk.End("hvg_session_issueOTP", Result.SUCCESS, ("otp", "Secret7"));
        sdk.End("hvg_push_sendPushNotification", Result.SUCCESS);
        // With logging off, the same calls must not leave the cipher's line behind.
        Use();
        Assert.DoesNotContain("[Cipher] Encrypt", Lines());

        sdk.Answers["hvg_configuration_getUseLog"] = true;
        // The switch is scripted after the constructor ran, so the SDK is handed over again and a
        // session made with it.
        Bridge.Use(sdk);
        Session.CreateSession();
        Use();
        // Running everything twice shows that the version is written the first time a feature is
        // used and not again, which Assert.Single checks below.
        Use();
        var lines = Lines();
        Assert.Single(lines, line => line == "[Coupon] HVG Version : 1.1.0.4000.1(2.0)");
        Assert.Contains("[Cipher] Encrypt", lines);
        Assert.Contains("[Push] SendPushNotification message:Hello", lines);
        Assert.Contains("[SessionCallback] IssueOTPCallback: ", lines);
        Assert.Contains(
            lines,
            line => line.StartsWith("[PushCallback] SendPushNotificationCallback: ") && line.Contains("HALVORNS_DOMAIN")
        );
        // The word was planted as password, key, encrypted text and token in a link with and
        // without a scheme. One line holding it would fail the test.
        Assert.DoesNotContain(lines, line => line.Contains("Secret7"));

        // Touches one feature after another, with the secret word wherever something confidential
        // is passed, and steps the world so that the callbacks write their lines too.
        void Use()
        {
            _ = Coupon.COUPON;
            new HalvornS.Cipher(CipherType.AES_128_CBC, "Secret7", "Secret7").Encrypt("Secret7");
            Session.GetInstance()!.IssueOTP((_, _, _) => { });
            Push.SendPushNotification("Hello", [], _ => { });
            Device.Open("https://example.org/login?gameToken=Secret7");
            Device.Open("example.org/login?gameToken=Secret7");
            Steps(3);
        }

        static List<string> Lines() => [.. Engine.Log.Lines.Select(line => line.Text)];
    }

    /// <summary>They are found by their names, so nothing else would miss one.</summary>
    [Fact]
    public void Each_feature_has_a_class_with_the_SDK_and_one_without()
    {
        // Collects the type argument of each non-public static field of type Feature`1. A new
        // feature is covered without a change here, as long as its field is declared that way.
        var features = typeof(Bridge)
            .Assembly.GetTypes()
            .SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.NonPublic))
            .Where(field => field.FieldType.Name == "Feature`1")
            .Select(field => field.FieldType.GenericTypeArguments[0])
            .ToList();
        // Guards against an empty list, with which Assert.All would pass without checking
        // anything.
        Assert.Contains(typeof(ISession), features);
        foreach (var present in (INativeSdk?[])[sdk, null])
        {
            Bridge.Use(present);
            // The class is looked up under the interface's name without its first letter: ISession
            // leads to Session.
            Assert.All(features, feature => Assert.IsAssignableFrom(feature, ClassLoader.GetTargetClass(feature.Name[1..])));
        }
        Assert.Null(ClassLoader.GetTargetClass("Nothing"));
    }

    [Fact]
    public void The_SDK_s_connection_has_one_listener()
    {
        var heard = new List<string>();
        TCPSessionDelegate.GetInstance().Connected = heard.Add;
        TCPSession.IsConnected();
        // Assert.Single also returns the call, so one line proves that there is one listener and
        // gives its number.
        var listener = Assert.Single(sdk.Calls, call => call.StartsWith("hvg_tcpsession_setTCPSessionListener")).Split(' ')[1];
        CallbackManager.HalvornGameObject.Callback(
            $$"""{"handlerNum":{{listener}},"ResponseType":"onConnected","sessionID":"s1"}"""
        );
        Assert.Equal(["s1"], heard);
    }

    [Fact]
    public void A_removed_handler_hears_nothing_and_its_number_is_not_used_again()
    {
        var removed = CallbackManager.AddHandler(_ => told.Add(false));
        var kept = CallbackManager.AddHandler(_ => told.Add(true));
        CallbackManager.RemoveHandler(removed);
        // This handler is added after the removal. If it were given the freed number, the first
        // callback below would reach it and put a false into the list.
        CallbackManager.AddHandler(_ => told.Add(false));
        foreach (var number in (int[])[removed, kept])
            CallbackManager.HalvornGameObject.Callback($$"""{"handlerNum":{{number}}}""");
        Assert.Equal([true], told);
    }

    [Fact]
    public void Scores_reach_the_Game_Center_from_its_link_until_the_player_leaves_it()
    {
        var services = new NoGameServices();
        Device.GameServices = services;
        // Score 1 comes before the link and score 3 after the logout, so 2 is the only one that
        // may arrive.
        SocialController.Instance.ReportScore(1);
        sdk.End("hvg_session_connectToChannel", Result.SUCCESS);
        Link(HalvornChannelType.AppleGameCenter);
        // The link alone isn't what the test relies on: the sign-in status is reported by hand, as
        // the SDK would do it.
        Account.OnObserveAuthStatus(GameCenterAuthStatus.Signed);
        SocialController.Instance.ReportScore(2);
        Account.OnObserveAuthStatus(GameCenterAuthStatus.Logout);
        SocialController.Instance.ReportScore(3);
        Assert.Equal(["score kestrin 2"], services.Reports);
    }

    [Theory]
    [InlineData("face.png", true)]
    [InlineData("missing.png", false)]
    [InlineData("other/face.png", false)]
    [InlineData("../face.png", false)]
    public void A_profile_s_picture_comes_from_the_cache_and_nowhere_else(string file, bool isFound)
    {
        // Both files are written, so other/face.png is refused for its path and not because it is
        // missing.
        foreach (var name in (string[])["face.png", "other/face.png"])
            Storage.Cache.Write(name, Picture.White.ToPng());
        // The callback also comes without a picture, so a refusal shows as false and not as
        // silence.
        var handler = GameCenterCallback.SetLoadProfileImageCallback((_, picture) => told.Add(picture != null));
        CallbackManager.HalvornGameObject.Callback($$"""{"handlerNum":{{handler}},"imageFileName":"{{file}}"}""");
        Assert.Equal([isFound], told);
    }

    [Fact]
    public void The_kits_say_together_what_they_need()
    {
        var folder = Directory.CreateTempSubdirectory("kestrin-kits-");
        // The path under the folder has to match what the kits are searched by, and the source
        // added below is limited to HalvornS.
        var kits = folder.CreateSubdirectory("HalvornS/Kits").FullName;
        File.WriteAllText(
            Path.Combine(kits, "both.hvplugin"),
            """
            {"A":{"Setting":"GoogleKitSetting","Android":{"rights":["net","camera"]},"iOS":{"UiView":{"a":1},"Frame":"x"}},
             "B":{"Setting":"Unknown","Android":{"rights":"files"},"iOS":{"UiView":{"b":2},"DeepLink":{"c":3}}}}
            """
        );
        Resources.Add(new FolderSource(folder.FullName, "HalvornS"));
        var setting = new HVGPlugin.Setting();
        setting.refreshKits();
        // The kits have been read by now, so the folder can go before the results are checked.
        folder.Delete(true);

        // B names a setting that doesn't exist and isn't listed as a kit, yet its Android and iOS
        // values still join the merged ones.
        Assert.Equal(["A"], setting.kits.Keys);
        // A single text is added to the list just as the members of a list are.
        Assert.Equal(["net", "camera", "files"], setting.pluginAndroid["rights"]);
        // UiView is merged key by key into one map. Other keys gather their values in a list, even
        // a single one, and numbers become text.
        Assert.Equal("""{"UiView":{"a":"1","b":"2"},"Frame":["x"],"DeepLink":[{"c":"3"}]}""", Json.Write(setting.pluginiOS));
    }

    [Fact]
    public void The_device_keeps_its_number()
    {
        var files = new MemoryFiles();
        Storage.Use(files, new MemoryFiles());
        UDID.DeleteUDID();
        Assert.False(UDID.IsAlreadyUDID);
        var number = UDID.GetValue();
        Assert.Matches("^[0-9a-f]{32}$", number);
        // The file is 4 bytes longer than the 32 characters of the number.
        Assert.Equal(36, files.SizeOf("UserID.dat"));
        Assert.True(UDID.IsAlreadyUDID);
        // The size stays right but the contents are blank, so the length alone doesn't make the
        // file count.
        files.Write("UserID.dat", new byte[36]);
        Assert.False(UDID.IsAlreadyUDID);
        // A spoilt file must not give the device a new identity: the same number comes back.
        Assert.Equal(number, UDID.GetValue());
    }

    [Fact]
    public void The_end_of_a_recording_takes_the_watermark_and_the_listener_away()
    {
        var phone = new NoNativeCalls { Answers = { ["isCaptureOverlayVisible"] = true, ["isCapturing"] = true } };
        Device.Native = phone;
        Account.OnCaptureStateChanged();
        Assert.Equal((true, false), (Account.isWaterMarkVisible, IsUnregistered()));
        // Without these answers the phone no longer reports a capture, which is how the end of the
        // recording is played.
        phone.Answers.Clear();
        Account.OnCaptureStateChanged();
        // The listener is removed only now. Had it gone at the start, the end of the recording
        // would not be noticed and the watermark would stay.
        Assert.Equal((false, true), (Account.isWaterMarkVisible, IsUnregistered()));

        bool IsUnregistered() => phone.Calls.Exists(call => call.Member == "unregisterCaptureStateChangedListener");
    }
}
