/*
 * Runs the guild raid screen, which has two levels: the tabs with bosses, ranking and rewards, and
 * the page of a chosen boss with its team step. SetUp restores the way back after a battle,
 * borrows the hero list, and lets CommonMenuCtrl bind the tabs, which selects the boss tab and
 * sends the first request. UpdateContentsCategory switches between the levels and
 * UpdateStageInfoView between the steps of the second; RaidCtrl calls both as its answers arrive.
 * CommonMenuCtrl holds what stays in sight across the tabs, and RaidCtrl feeds it from the
 * server's list.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Client.Guild;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GuildRaid;

/// <summary>The guild raid: its bosses, ranking and boxes; then a boss with the bonuses, then the team.</summary>
public sealed class MainCtrl : UIScreenCtrl, IFollowsRefusals
{
    public enum ContentsType
    {
        Raid,
        Ranking,
        Reward,
    }

    public enum ContentsCategory
    {
        Raid,
        StageInfoAndTeamSetting,
    }

    /// <summary>By <see cref="ContentsType"/>.</summary>
    public SceneObject[] contentsRoot;

    /// <summary>By <see cref="ContentsCategory"/>.</summary>
    public SceneObject[] contentsCategoryRoot;
    public SceneObject stageInfoRoot,
        teamSettingRoot,
        tabsRoot,
        mainPanelBG;
    public CommonMenuCtrl commonMenuCtrl;
    public RaidCtrl raidCtrl;
    public RaidBossInfoCtrl bossInfoCtrl;
    public RaidInfoCtrl raidInfoCtrl;
    public UIGuildRaidTeamSettingManage teamCtrl;

    public ContentsCategory currentContentsCategory { get; private set; }
    public StageReadyType currentStageReadyType { get; private set; }

    protected internal override int TitleKey => TextKey.HeroStaticMsg_4;

    Action? IFollowsRefusals.Follow(ResultCode code) => GuildMainCtrl.AfterRefusal(code);

    public override void OnCreated()
    {
        teamCtrl.TeamShown += bossInfoCtrl.CompareLeader;
        base.OnCreated();
    }

    protected override IEnumerator SetUp()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        // This has to run before commonMenuCtrl.Init, because that selects the boss tab, which
        // takes the kept difficulty from the lobby data and clears it.
        RestoreWayBack();
        yield return ShowHeroList(teamCtrl.listPlace);
        // Without the hero list the set-up stops here, and neither the tabs nor the back button
        // are bound.
        if (HeroList is not { } list)
            yield break;
        list.DisableUnitScroll();
        teamCtrl.Init();
        teamCtrl.InitUnitScrollManage(list);
        mainPanelBG.SetActive(true);
        commonMenuCtrl.Init();
        // This also asks for the raid list, but Init has already done so through the boss tab.
        // While that request is open, RequestGuildRaidInfo ignores the second one.
        UpdateContentsCategory(ContentsCategory.Raid);
        TopBar?.SetBackBtnEvent(this, OnBtnGoBackEvent);
        // The first answer may open the result of the last season, so waiting messages are checked
        // after it has come or failed.
        yield return Wait.Until(() => !raidCtrl.IsRequesting);
        TopBar?.systemMessageManager.CheckMessageOtherScene();
    }

    protected override void Run()
    {
        base.Run();
        RestartTask(nameof(KeepUpWithSeasons));
    }

    /// <summary>The bosses ask for a new season themselves; without them the last one would stay in sight.</summary>
    IEnumerator KeepUpWithSeasons()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            if (raidCtrl.Object.ActiveInHierarchy)
                continue;
            // With the boss tab hidden, the answer renews the box, the tries and the season's time
            // in the common menu, and may open the season's result, but builds no bosses.
            raidCtrl.RequestGuildRaidInfo();
            yield return Wait.Until(() => !raidCtrl.IsRequesting);
            // The ranking is asked for after the raid answer has come, and just when its tab is in
            // sight; otherwise its own OnSelect does so when it is opened.
            if (commonMenuCtrl.rankingCtrl.Object.ActiveInHierarchy)
                commonMenuCtrl.rankingCtrl.OnSelect();
        }
    }

    /// <summary>A battle has emptied the back stack. The list opens at the boss that was fought.</summary>
    static void RestoreWayBack()
    {
        // Nothing is restored unless the player comes from a raid battle, by a retry or by
        // returning to the raid's theme group. The stack would otherwise get the same scenes
        // twice.
        if (
            Progress.stageReturnType != UPlayerSceneData.EReturnLobbyType.GuildRaidRetry
            && !Progress.IsReturningTo(STAGE_THEME_GROUP_ID.Guild_Raid)
        )
            return;
        // The return type is used up here, so that opening the screen later doesn't count as a
        // return again.
        Progress.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        // The order matters: Guild is added last and so is the first scene that the back button
        // leads to, with Lobby behind it.
        GetLobbyMenuData().AddSceneStack(nameof(SceneName.Lobby));
        GetLobbyMenuData().AddSceneStack(nameof(SceneName.Guild));
        // Grades start at 1 and DIFFICULTY indexes its toggles from 0, so a fought stage of grade
        // 3 is kept as the value 2. RaidCtrl.OnSelect picks it up.
        if (Tables.GetStageEnterTable(Progress.firstStageSceneTableID) is { } fought)
            GetLobbyMenuData().CurrentGuildRaidDifficulty = (DIFFICULTY)(fought.stage_grade - 1);
    }

    public void UpdateContentsView(ContentsType type)
    {
        ShowOnly(contentsRoot, (int)type);
        commonMenuCtrl.UpdateDesc(type);
    }

    public void UpdateContentsCategory(ContentsCategory type)
    {
        currentContentsCategory = type;
        ShowOnly(contentsCategoryRoot, (int)type);
        tabsRoot.SetActive(type == ContentsCategory.Raid);
        // The boss figures are switched on their own, apart from the category roots, and are shown
        // with the list alone.
        raidCtrl.UpdateBossModelingShow(type == ContentsCategory.Raid);
        if (type != ContentsCategory.Raid)
            return;
        HeroList?.DisableUnitScroll();
        // Coming back to the list asks for it anew, because health and fighting members may have
        // changed meanwhile. The answer rebuilds the slots and drops the chosen boss.
        raidCtrl.RequestGuildRaidInfo();
    }

    public void UpdateStageInfoView(StageReadyType type)
    {
        currentStageReadyType = type;
        stageInfoRoot.SetActive(type == StageReadyType.StageInfo);
        teamSettingRoot.SetActive(type == StageReadyType.TeamSetting);
        // Any other type, such as None, hides both pages and fills neither.
        if (type == StageReadyType.TeamSetting)
            InitUnitInfo();
        else if (type == StageReadyType.StageInfo)
        {
            HeroList?.DisableUnitScroll();
            bossInfoCtrl.SetBossInfo();
        }
        raidCtrl.UpdateNextBtn(type);
    }

    public void InitUnitInfo()
    {
        // The target hero and slot are taken before the team page is set up, as they are handed to
        // it at the end. Without a chosen boss the stage number and id are 0.
        var (target, slot) = GetLobbyMenuData().TakeTargetUnit();
        teamCtrl.Difficulty = raidCtrl.difficulty;
        teamCtrl.BossStageNo = raidCtrl.SelectBossInfoSlot?.ServerData.StageNo ?? 0;
        teamCtrl.StageID = raidCtrl.SelectBossInfoSlot?.StageEnterTable.id ?? 0;
        teamCtrl.InitTeamSettinManage(target, slot);
    }

    /// <summary>While the season is being counted there is nothing to show.</summary>
    public void SetRaidResultView()
    {
        // The index -1 matches no category, so both are hidden.
        ShowOnly(contentsCategoryRoot, -1);
        tabsRoot.SetActive(false);
        mainPanelBG.SetActive(false);
    }

    public void OnBtnGoBackEvent()
    {
        // Steps back one level at a time: from the team to the boss page, from there to the list,
        // and from the list out of the screen.
        if (currentContentsCategory == ContentsCategory.Raid)
            TopBar?.OnBtnBack();
        else if (currentStageReadyType == StageReadyType.TeamSetting)
            UpdateStageInfoView(StageReadyType.StageInfo);
        else if (currentStageReadyType == StageReadyType.StageInfo)
            UpdateContentsCategory(ContentsCategory.Raid);
    }
}

/// <summary>What all tabs share: the tabs themselves, tries, the season's time and the next box.</summary>
public sealed class CommonMenuCtrl : UIBaseCtrl
{
    /// <summary>The row of the define table with a season's seconds.</summary>
    const int SEASON_MAINTAIN_TIME_DEFINE_VALUE = 49;

    /// <summary>
    /// In the order of ContentsType, whose value is the index.
    /// </summary>
    static readonly int[] descriptions = [TextKey.GuildRaidDesc_0, TextKey.GuildRaidDesc_1, TextKey.GuildRaidDesc_2];

    public RaidCtrl raidCtrl;
    public RankingCtrl rankingCtrl;
    public RewardCtrl rewardCtrl;
    public HelpCtrl helpCtrl;

    /// <summary>By <see cref="MainCtrl.ContentsType"/>.</summary>
    public Toggle[] contentsToggle;
    public UICountdown leftTime;
    public ProgressBar rewardBoxBar;
    public Label tryCountLabel,
        rewardBoxCountLabel,
        rewardBoxNameLabel,
        bottomDescLabel;
    public Sprite rewardBoxSprite;
    public Button helpBtn;

    public void Init()
    {
        SetContentsToggleEvent();
        helpBtn.Clicked.Set(OnBtnHelp);
        UpdateTryCount();
    }

    /// <summary>The first tab is switched on before it is bound, so that it is selected once whatever was on before.</summary>
    public void SetContentsToggleEvent()
    {
        // The order must match contentsToggle and ContentsType, since a toggle's index picks its
        // action.
        Action[] tabs = [raidCtrl.OnSelect, rankingCtrl.OnSelect, rewardCtrl.OnSelect];
        foreach (var (tab, toggle) in contentsToggle.Index())
        {
            toggle.Changed.Clear();
            toggle.Value = tab == 0;
            toggle.Changed.Set(() =>
            {
                // Changed also comes when a tab goes off, and then nothing must be selected.
                if (toggle.Value)
                    tabs[tab]();
            });
        }
        // The handler was bound after the toggle was switched on and so hasn't run; the first tab
        // is therefore selected by hand.
        raidCtrl.OnSelect();
    }

    public void UpdateDesc(MainCtrl.ContentsType type) => bottomDescLabel.Text = Text(descriptions[(int)type]);

    public void UpdateRewardBox(int stars)
    {
        var boxes = Tables.GetGuildRaidRewardBoxTableList().OrderBy(row => row.id).ToList();
        // Takes the first box, by id, whose condition isn't passed yet. With conditions of 10, 20
        // and 30, 12 stars give the second box, (12/20) and a bar of 0.6, and exactly 20 stars
        // still give the second, now full. With 35 stars none is left and the last box stays, as
        // (35/30). This relies on conditions that rise with the id. An empty table changes
        // nothing.
        if ((boxes.Find(row => row.reward_condition >= stars) ?? boxes.LastOrDefault()) is not { } box)
            return;
        UGameStatices.SetImage(box.reward_icon_id, rewardBoxSprite);
        rewardBoxNameLabel.Text = $"Lv.{box.id} {Text(box.reward_string_id)}";
        rewardBoxCountLabel.Text = $"({stars}/{box.reward_condition})";
        rewardBoxBar.Value = (float)stars / Math.Max(1, box.reward_condition);
    }

    public void UpdateTryCount() =>
        tryCountLabel.Text = Text(
            TextKey.GuildRaidTryCountDesc,
            Player.playerWallet.GetStaminaCount(EStaminaType.GuildRaid),
            Tables.GetDefineTableValue(DEFINE_VALUE.GUILD_RAID_MAX_COUNT)
        );

    /// <summary>The tries are full again at midnight.</summary>
    public override void ReDrawRunningPlayerResource() => UpdateTryCount();

    public void UpdateEndTime(DateTime seasonEnd) =>
        leftTime.Begin(seasonEnd, Tables.GetDefineTableValue(SEASON_MAINTAIN_TIME_DEFINE_VALUE));

    public void OnBtnHelp() => helpCtrl.OpenWindow();
}
