/*
 * Shows how the war stands and drives the sign-up and the way into the field. SetContent asks for
 * the lobby state; each accepted answer replaces serverData, refills the shared war data, redraws
 * the tab and restarts three tasks: the regular request, the check for the end and the countdown
 * to the start. CurrentOffer turns state and sign-up into one description that both the drawing
 * and the press of the button use, so the two agree. Entering the field sets hasEntered, which
 * shuts out late answers until SetContent runs again. JoinConfirmCtrl signs the guild up, sets
 * IsJoin and asks for a new state.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Lobby;

/// <summary>The tab with both guilds and the one button that signs up or sets out. It stands on the tab's root.</summary>
public sealed class InformationCtrl : UIBaseCtrl
{
    /// <summary>Seconds between two requests for the war's state.</summary>
    public const float CALL_STATE_DELAY_TIME = 10;

    /// <summary>
    /// Local positions of the winner mark. Only x differs between the two guilds.
    /// </summary>
    static readonly Vector3 overOwnGuild = new(-352, 147, 0),
        overEnemyGuild = new(0, 147, 0);

    /// <param name="Status">Stands in place of the button; none leaves the button.</param>
    /// <param name="Toast">What a press says that does nothing else.</param>
    readonly record struct Offer(int Caption = 0, int? Status = null, bool IsDisabled = false, int Toast = 0);

    public MainCtrl mainCtrl;
    public HelpPopupCtrl helpPopupCtrl;
    public SceneObject winnerRoot,
        emptyRoot,
        enemyInfoRoot,
        enterBtnDisableMark;
    public SceneObject[] onLineDescRoot;
    public LobbyGuildPanel playerPanel,
        enemyPanel;
    public Label playerSliderScoreLabel,
        enemySliderScoreLabel,
        enterBtnDescLabel,
        currentStateDescLabel,
        startRemainTimeLabel;
    public ProgressBar scoreSlider;
    public Button enterBtn,
        helpBtn;

    /// <summary>
    /// Each accepted answer replaces it whole. The empty record lets the state be read before the
    /// first one.
    /// </summary>
    GuildDominationLobbyRes serverData = new();

    /// <summary>The field is opening.</summary>
    bool hasEntered;

    /// <summary>Set at once by a sign-up; the next answer confirms it.</summary>
    public bool IsJoin
    {
        get => serverData.IsJoin;
        set => serverData.IsJoin = value;
    }

    static UPlayerGuildDominionData War => Player.playerGuildDominionData;
    static UGameProtocol Server => UGameProtocol.instance;

    /// <summary>
    /// The war can be settled while State is still Battle, so this is checked apart from the state.
    /// </summary>
    bool IsDecided => serverData.IsCurrentState is eGuildDominationCurrentState.FastWin or eGuildDominationCurrentState.FastLose;

    /// <summary>
    /// The first matching arm wins, so the guarded arms of a state must stand before its plain one.
    /// In Battle, a guild that signed up, has an enemy and is undecided falls through to the plain
    /// arm: a caption with no status and no toast, which leaves the button visible and lets a press
    /// enter the field. With an unearned win and a decided state together, the unearned win gives
    /// the text.
    /// </summary>
    Offer CurrentOffer =>
        serverData.State switch
        {
            eGuildDominationState.None => new(TextKey.GuildDominion_None, Status: 0, IsDisabled: true),
            eGuildDominationState.Apply when !IsJoin => new(TextKey.GuildDominion_Apply),
            eGuildDominationState.Apply => Closed(TextKey.GuildDominion_Apply_Is_Done, TextKey.GuildDominion_Join),
            eGuildDominationState.Battle when !IsJoin => Closed(TextKey.GuildDominion_Enter_Fail_Not_Apply),
            eGuildDominationState.Battle when serverData.IsUnearnedWin => Closed(TextKey.GuildDominion_Enter_Unearned_Win),
            eGuildDominationState.Battle when IsDecided => Closed(TextKey.GuildDominion_Enter_Fail_End),
            eGuildDominationState.Battle => new(TextKey.GuildDominion_Join),
            eGuildDominationState.Match => Closed(TextKey.GuildDominion_Enter_Fail_In_Matching, TextKey.GuildDominion_Join),
            eGuildDominationState.DailyCalculate => new(
                Status: TextKey.GuildDominion_Calculate,
                Toast: TextKey.GuildDominion_Calculate
            ),
            eGuildDominationState.SeasonCalculate => new(Status: 0, Toast: TextKey.To_Be_Opened),
            eGuildDominationState.SeasonEnd => new(TextKey.GuildDominion_End, Status: 0, IsDisabled: true, TextKey.To_Be_Opened),
            _ => new(),
        };

    /// <summary>
    /// The one reason serves both as the line in place of the button and as the toast of a press.
    /// </summary>
    static Offer Closed(int reason, int caption = TextKey.GuildDominion_End) => new(caption, reason, IsDisabled: true, reason);

    /// <summary>
    /// Clearing hasEntered lets answers in again. The tasks stop here and are started only by an
    /// accepted answer, so after a refusal nothing polls until a later request succeeds.
    /// </summary>
    public void SetContent()
    {
        StopAllTasks();
        hasEntered = false;
        InitComponent();
        // InitComponent leaves this label alone, because it also runs at every redraw and would
        // make the countdown blink.
        startRemainTimeLabel.Text = "";
        Server.Req_GuildDominationLobby(Res_GuildDominationLobby_Success, _ => mainCtrl.AskAgainAtNextTouch());
    }

    /// <summary>Brings what is shown up to date. The player hasn't asked for it, so it takes no touches.</summary>
    public IKeepWaiting Refresh() => Server.Req_GuildDominationLobby(Res_GuildDominationLobby_Success, null, indicator: false);

    public void Res_GuildDominationLobby_Success(object inRes)
    {
        // An answer that comes after the screen was left, or while the field opens, must not clear the field's data.
        if (inRes is not GuildDominationLobbyRes answer || hasEntered || !mainCtrl.IsActiveScene())
            return;
        serverData = answer;
        // Other parts of the lobby read this shared data, such as the history slots for the own
        // guild, so each accepted answer fills it anew.
        War.Clear();
        War.playerGuildInfo = answer.GuildInfo;
        War.enemyGuildInfo = answer.EnemyGuildInfo;
        War.endTime = answer.endTime;
        mainCtrl.SetSeason(answer.SeasonNumber);
        UpdateContent();
        // The daily refresh also comes while another tab is shown. Data and season are then
        // brought up to date, but no task is started on the hidden tab.
        if (!Object.ActiveInHierarchy)
            return;
        RestartTask(nameof(Cor_CheckEndTime));
        // This also happens while CallState itself is waiting for Refresh. The new loop takes
        // over, so the ten seconds count from the latest answer.
        RestartTask(nameof(CallState));
        RestartTask(nameof(StartRemainTime));
    }

    // --- drawing ---

    public void UpdateContent()
    {
        // Everything is blanked first because SetInfo returns early without an enemy and relies on
        // the enemy's side being empty already.
        InitComponent();
        SetInfo();
        SetBtn();
        SetOneLineView();
        CheckFirstTutorial();
    }

    void InitComponent()
    {
        foreach (var hidden in (SceneObject[])[winnerRoot, emptyRoot, enemyInfoRoot, enterBtnDisableMark, enterBtn.Object])
            hidden.SetActive(false);
        playerPanel.Clear();
        enemyPanel.Clear();
        foreach (var label in (Label[])[playerSliderScoreLabel, enemySliderScoreLabel, enterBtnDescLabel, currentStateDescLabel])
            label.Text = "";
        // The middle stands for a war without scores.
        scoreSlider.Value = 0.5f;
        // OnDisabled takes this handler off, so every drawing puts it back.
        enterBtn.Clicked.Set(OnBtnEnter);
        helpBtn.Clicked.Set(OnBtnHelp);
    }

    void SetInfo()
    {
        playerPanel.Show(serverData.GuildInfo, serverData.CurrentEnterUser);
        // Before the battle, or without a sign-up, there is neither a winner nor an enemy to show,
        // whatever else the answer holds.
        var isAtWar = serverData.State == eGuildDominationState.Battle && IsJoin;
        var hasEnemy = isAtWar && !serverData.IsUnearnedWin;
        // An unearned win shows the mark at once, and otherwise it waits until the war is decided.
        // It moves over the enemy only for FastLose with a real enemy; in all other cases it
        // stands over the own guild.
        winnerRoot.SetActive(isAtWar && (IsDecided || !hasEnemy));
        winnerRoot.Transform.LocalPosition =
            hasEnemy && serverData.IsCurrentState == eGuildDominationCurrentState.FastLose ? overEnemyGuild : overOwnGuild;
        emptyRoot.SetActive(!hasEnemy);
        enemyInfoRoot.SetActive(hasEnemy);
        if (!hasEnemy)
            return;
        enemyPanel.Show(serverData.EnemyGuildInfo, serverData.CurrentEnemyUser);
        SetScore(serverData.GuildInfo.NowGameScore, serverData.EnemyGuildInfo.NowGameScore);
    }

    /// <summary>
    /// The bar shows our share of both scores: 300 to 100 gives 0.75. At 0 to 0 there is no share
    /// to divide, so it stays in the middle.
    /// </summary>
    void SetScore(int ours, int theirs)
    {
        playerSliderScoreLabel.Text = $"{ours:N0}";
        enemySliderScoreLabel.Text = $"{theirs:N0}";
        scoreSlider.Value = ours + theirs == 0 ? 0.5f : (float)ours / (ours + theirs);
    }

    /// <summary>
    /// Status has three meanings. Null shows the button, 0 hides the button and leaves the line
    /// empty, and any other number is the text key of the line.
    /// </summary>
    void SetBtn()
    {
        var offer = CurrentOffer;
        currentStateDescLabel.Object.SetActive(offer.Status != null);
        currentStateDescLabel.Text = offer.Status is int status and not 0 ? Text(status) : "";
        enterBtn.Object.SetActive(offer.Status == null);
        enterBtnDescLabel.Text = offer.Caption == 0 ? "" : Text(offer.Caption);
        enterBtnDisableMark.SetActive(offer.IsDisabled);
    }

    void SetOneLineView()
    {
        foreach (var line in onLineDescRoot)
            line.SetActive(serverData.State is not (eGuildDominationState.Apply or eGuildDominationState.Match));
    }

    /// <summary>
    /// Every redraw comes through here, also those of the regular requests. The saved flag keeps
    /// the help from opening by itself again.
    /// </summary>
    void CheckFirstTutorial()
    {
        if (Settings.guildWarTutorialFinish)
            return;
        helpPopupCtrl.Open();
        Settings.guildWarTutorialFinish = true;
        UClientGameDataUtil.SaveClientData();
    }

    // --- buttons ---

    public void OnBtnHelp() => helpPopupCtrl.Open();

    /// <summary>
    /// The toast is tested first, which sorts out every closed offer, so the Battle branch is
    /// reached only when the field can be entered. In the state None there is no toast, and the
    /// press ends at the third test without effect. What remains is an open sign-up, which only the
    /// master and the deputy may confirm.
    /// </summary>
    public void OnBtnEnter()
    {
        if (CurrentOffer.Toast is not 0 and var reason)
            UISystemDialog.ShowSlideMessage(reason);
        else if (serverData.State == eGuildDominationState.Battle)
            Req_GuildDominationEnter();
        else if (serverData.State != eGuildDominationState.Apply)
            return;
        else if (mainCtrl.PlayerGuildMemberInfo?.Position is eGuildPosition.Master or eGuildPosition.DeputyMaster)
            mainCtrl.popupCtrl.OpenWindow(PopupCtrl.TYPE.JoinConfirm);
        else
            UISystemDialog.ShowSlideMessage(TextKey.GuildDominion_Apply_Fail_Has_Not_Permission);
    }

    public void Req_GuildDominationEnter() => Server.Req_GuildDominationEnter(Res_GuildDominationEnter_Success, null);

    public void Res_GuildDominationEnter_Success(object inRes)
    {
        if (inRes is not GuildDominationEnterRes entry)
            return;
        // Set before the war data is filled, because a lobby request may still be under way and
        // its answer would clear the user and the map key stored below.
        hasEntered = true;
        StopAllTasks();
        War.userInfo = entry.dominationUser;
        War.mapKey = entry.mapKey;
        AGuildDominionModule.instance?.SetServerInfo(entry.dominationServer);
        KestrinLogAPI.DominionStart(serverData.GuildInfo.GuildName, serverData.GuildInfo.GuildNo, entry.mapKey);
        ChangeScene(
            ESceneModeType.Scene_GuildDominionField,
            nameof(SceneName.GuildDominionField),
            nameof(SceneName.GuildDominionLobby)
        );
    }

    /// <summary>
    /// Runs from the notice that the war has ended, so the shared war data is dropped before the
    /// scene changes.
    /// </summary>
    public void GoToGuild()
    {
        War.Clear();
        ChangeScene(ESceneModeType.Scene_Guild, nameof(SceneName.Guild), nameof(SceneName.Lobby), isAllStackRemove: true);
    }

    // --- as time passes ---

    static double SecondsUntil(DateTime serverTime) =>
        (Player.GetServerUtcTimeToNow(serverTime) - Player.GetNowTime()).TotalSeconds;

    /// <summary>
    /// It waits before asking because it starts right after an answer. An accepted answer replaces
    /// this loop with a new one; after a failed request the loop goes on and tries again ten
    /// seconds later.
    /// </summary>
    IEnumerator CallState()
    {
        while (true)
        {
            yield return Wait.Seconds(CALL_STATE_DELAY_TIME);
            yield return Refresh();
        }
    }

    /// <summary>
    /// Stops only the regular requests; the checks for start and end are separate tasks.
    /// </summary>
    public void StopCallState() => StopTask(nameof(CallState));

    /// <summary>
    /// Looks at the clock once a second. An end time that has already passed gives the notice
    /// without any wait.
    /// </summary>
    IEnumerator Cor_CheckEndTime()
    {
        while (SecondsUntil(serverData.endTime) > 0)
            yield return Wait.Seconds(1);
        Notify(TextKey.Confirm, TextKey.Go_To_Guild_GuildDominion_End, GoToGuild);
    }

    IEnumerator StartRemainTime()
    {
        // A restarted task begins with false. If the refresh at zero brings an answer whose start
        // has passed, the new task therefore doesn't ask again, which would otherwise go round
        // without end.
        var wasCounting = false;
        while (true)
        {
            // Rounded up, so 0.2 seconds still count as 1 and the label goes only when the start
            // has been reached.
            var left = (int)Math.Ceiling(SecondsUntil(serverData.startTime));
            startRemainTimeLabel.Text =
                left > 0 ? $"{Text(TextKey.GuildWarMsg_01)} :{MakeTimeStrFromSeconds(left, true, true, true, true)}" : "";
            // The button comes with the war, not up to ten seconds after it.
            if (wasCounting && left <= 0)
                yield return Refresh();
            wasCounting = left > 0;
            yield return Wait.Seconds(1);
        }
    }

    public override void OnDisabled() => enterBtn.Clicked.Clear();
}

/// <summary>One of the two guilds of a war.</summary>
public sealed class LobbyGuildPanel : Component
{
    public GuildCrest crest;
    public Sprite leagueIconSprite,
        leagueNumberSprite;
    public Label leagueLabel,
        guildNameLabel,
        guildMasterNameLabel,
        rankLabel,
        winCountLabel,
        joinCountLabel;

    public void Clear()
    {
        crest.Clear();
        leagueIconSprite.Object.SetActive(false);
        leagueNumberSprite.Object.SetActive(false);
        foreach (
            var label in (Label[])[leagueLabel, guildNameLabel, guildMasterNameLabel, rankLabel, winCountLabel, joinCountLabel]
        )
            label.Text = "";
    }

    public void Show(_Guild_Domination_Lobby_Info guild, int entered)
    {
        UGameStatices.SetGuildDominionLeagueMark((int)guild.League, leagueLabel, leagueIconSprite, leagueNumberSprite);
        crest.Show(guild.EmblemId);
        guildNameLabel.Text = $"Lv.{guild.GuildLevel:N0} {guild.GuildName}";
        guildMasterNameLabel.Text = $"Lv.{guild.GuildMasterLevel:N0} {guild.GuildMasterName}";
        // A rank of 0 means the guild has none yet and is shown as two dashes.
        rankLabel.Text = Text(TextKey.Rank_And_Score, guild.GuildRank == 0 ? "--" : $"{guild.GuildRank:N0}", $"{guild.Score:N0}");
        // Only wins and losses count as games: 3 wins and 1 loss give 75.0. The test for no games
        // avoids dividing by zero, and the cast to float keeps the fraction.
        var games = guild.WinCnt + guild.LoseCnt;
        var rate = games == 0 ? 0 : (float)guild.WinCnt / games * 100;
        winCountLabel.Text = Text(TextKey.Win_Count, $"{rate:N1}", $"{guild.WinCnt:N0}");
        joinCountLabel.Text = $"{entered:N0}{Text(TextKey.People)}";
    }
}

/// <summary>Asks an officer once more before the guild signs up.</summary>
public sealed class JoinConfirmCtrl : UIPopupCtrl
{
    public Button closeBtn,
        confirmBtn;
    public MainCtrl mainCtrl;

    /// <summary>
    /// True from the request until either answer, so a second press can't send a second sign-up.
    /// </summary>
    bool isJoining;

    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    public void OpenWindow()
    {
        Open();
        SetContent();
    }

    /// <summary>
    /// OnDisabled takes both handlers off, so each opening sets them again.
    /// </summary>
    public void SetContent()
    {
        closeBtn.Clicked.Set(OnBtnClose);
        confirmBtn.Clicked.Set(OnBtnConfirm);
    }

    public void OnBtnClose() => CloseWindow();

    public void OnBtnConfirm() => Req_GuildDominationJoin();

    public void Req_GuildDominationJoin()
    {
        // Another officer was quicker.
        if (mainCtrl.informationCtrl.IsJoin)
            CloseWindow();
        // After closing the popup the method must still stop here. A press during a pending
        // request ends here too, but leaves the popup open.
        if (isJoining || mainCtrl.informationCtrl.IsJoin)
            return;
        isJoining = true;
        // The balance is noted before the request, since the log needs it next to the one after
        // payment.
        var rubies = Rubies;
        UGameProtocol.instance.Req_GuildDominationJoin(
            answer => Res_GuildDominationJoin_Success(answer, rubies),
            Res_GuildDominationJoin_Fail
        );
    }

    /// <summary>The officer can try again, unless another one has signed up at the same moment.</summary>
    public void Res_GuildDominationJoin_Fail(object inResultCode)
    {
        isJoining = false;
        if (inResultCode is ResultCode.eDOMINATION_ENTER_OVERLAP)
            CloseWindow();
    }

    void Res_GuildDominationJoin_Success(object inRes, int oldRubies)
    {
        // Reset before the type of the answer is checked, so that an unexpected one doesn't block
        // further presses.
        isJoining = false;
        if (inRes is not GuildDominationJoinRes)
            return;
        var information = mainCtrl.informationCtrl;
        // Marked and redrawn here without waiting for the server, so the offer to sign up is gone
        // before the refresh returns.
        information.IsJoin = true;
        information.UpdateContent();
        CloseWindow();
        // With 1000 rubies before and 700 now, the log gets 300, 1000 and 700.
        if (Player.playerGuildDominionData.playerGuildInfo is { } guild)
            KestrinLogAPI.DominionRegister(guild.GuildName, guild.GuildNo, oldRubies - Rubies, oldRubies, Rubies);
        // Only the server knows when the war begins.
        information.Refresh();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        closeBtn.Clicked.Clear();
        confirmBtn.Clicked.Clear();
    }
}
