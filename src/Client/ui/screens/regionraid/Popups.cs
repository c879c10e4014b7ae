/*
 * Holds the raid's popups: achievements with their rewards, a guide to the boss, the team of a
 * ranked player, and the opening and result of a season. Each is filled by its OpenWindow from
 * static tables, a server entry or the player's own records. Three of them keep a reference to the
 * lobby, which gives them the stage, fresh data or the view to remember. Claiming a reward goes to
 * the server and comes back through Claimed and Refresh, while closing the season's result redraws
 * the islands on the map.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.Missions;
using Kestrin.Client.Preview;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;
using RaidLobby = Kestrin.Client.RegionRaid.MainCtrl;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>The raid's achievements of this season.</summary>
public sealed class UIRegionRaidAchievementPopupCtrl : UIPopupCtrl
{
    public RaidLobby lobby;
    public SceneObject copyAchieveSlot;

    /// <summary>A place for each achievement before the final one.</summary>
    public Widget[] achieveAttachedZone;
    public SequenceMissionSlot completeAchievement;
    public AchievePopupMenu rewardPopup;

    /// <summary>
    /// Slots made so far, in the order of their places, so that later calls of MakeSlot reuse them.
    /// </summary>
    readonly List<SequenceMissionSlot> attachedList = [];

    public void OpenWindow()
    {
        Open();
        MakeSlot(inCreatedValue: true);
    }

    public void MakeSlot(bool inCreatedValue)
    {
        var rows = Tables.GetAchieveTableList().Where(row => row.achieve_group_id == (int)eAchieveGroupType.DRAGON_RAID);
        // Takes one row more than there are places, and that last row goes to completeAchievement.
        // With 4 places, rows 0 to 3 fill the places and row 4 is the final one; with only 3 rows
        // the final slot isn't touched.
        foreach (var (place, row) in rows.Take(achieveAttachedZone.Length + 1).Index())
        {
            var slot =
                place == achieveAttachedZone.Length
                    ? completeAchievement
                    : attachedList.ElementAtOrDefault(place) ?? attachedList.AddSlot(achieveAttachedZone[place], copyAchieveSlot);
            // An achievement without a record yields the default here, and the slot is still made
            // from its table row.
            var record = Player.achieveManager.progressIDToInfo.GetValueOrDefault(row.id);
            slot.MakeSlotFromRegionRaid(place + 1, record, row, inCreatedValue);
            // The slot variable is declared inside the loop, so each handler keeps its own slot.
            slot.rewardBtn.Clicked.Set(() => OnBtnReward(slot));
        }
    }

    /// <summary>
    /// A disabled slot only explains itself with a message. Otherwise a claim is sent just when the
    /// record is ready for its reward; a missing record or any other state does nothing.
    /// </summary>
    public void OnBtnReward(SequenceMissionSlot slot)
    {
        if (slot.disableObj.ActiveSelf)
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_No_AchieveCount);
        else if (slot.AchieveInfo is { progressType: (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD } record)
        {
            var report = new ClaimReport();
            /// <summary>
            /// The last callback reloads the lobby first, and Refresh follows only if that request
            /// is sent and succeeds.
            /// </summary>
            UGameProtocol.instance.Req_AchieveReward(
                [record.achieveId],
                answer => Claimed((AchieveRewardRes)answer, report),
                () => lobby.RefreshRegionRaidLobbyInfo(Refresh)
            );
        }
    }

    void Claimed(AchieveRewardRes answer, ClaimReport report)
    {
        report.Send(answer);
        Refresh();
        // The answer may arrive after the player has closed this popup, so the rewards are shown
        // only while it is still open.
        if (IsActivePopup())
            rewardPopup.ShowPopupMenu(answer.listRewardAchieve);
    }

    /// <summary>
    /// The slots are redrawn only in an open popup, but the lobby's alarm mark is brought up to
    /// date either way.
    /// </summary>
    void Refresh()
    {
        if (IsActivePopup())
            MakeSlot(inCreatedValue: false);
        lobby.rankingInfoCtrl.UpdateAchieveButtonAlarm();
    }
}

/// <summary>How to fight the raid's boss: advice, weak points, what it withstands, and heroes that suit.</summary>
public sealed class UIRegionRaidBossGuidePopupCtrl : UIPopupCtrl
{
    public RaidLobby lobby;
    public Label mainGuideInfoLabel;
    public Sprite guideStackIcon;

    /// <summary>By the battle style that is advised.</summary>
    public SceneObject[] battleTypeIcon;
    public SceneObject[] activeWeakPointRoot,
        inactiveWeakPointRoot;
    public Sprite[] activeWeakPointIcon;
    public Label[] activeWeakPointLabel;
    public Grid bossResistGrid;
    public SceneObject bossResistStun,
        bossResistAerial,
        bossResistDown,
        bossResistKnockBack,
        bossResistPosition,
        noneResist;
    public UICharacterStatInform[] recommandUnitSlot;
    public Button[] recommandUnitPreviewBtn;

    public void OpenWindow()
    {
        Open();
        // The lobby must have a stage and the tip table a row for it. Otherwise the popup opens
        // without being filled by the lines below.
        if (
            lobby.RaidBossStageEnterTable is not { } stage
            || Tables.GetRegionRaidBossTipList().Find(row => row.stage_id == stage.id) is not { } tip
        )
            return;
        mainGuideInfoLabel.Text = Text(tip.desc_ui_string);
        UGameStatices.SetStackCountImg(tip.brake_point, guideStackIcon);
        ShowOnly(battleTypeIcon, tip.recommend_type);
        ShowWeakPoints(tip);
        ShowHeroes(tip.GetRecommendUnitList());
        BossPanel.ShowResistances(
            stage,
            [bossResistStun, bossResistAerial, bossResistDown, bossResistKnockBack, bossResistPosition],
            noneResist
        );
        bossResistGrid.Reposition();
    }

    void ShowWeakPoints(UTable_RegionRaidBossTip tip)
    {
        foreach (var (i, root) in activeWeakPointRoot.Index())
        {
            // An image id of 0 means no weak point, and places beyond the end of the list also
            // read as 0. With 2 images and 3 places, the third shows its inactive picture.
            var image = tip.GetWeakPointVisualIDList().ElementAtOrDefault(i);
            root.SetActive(image != 0);
            inactiveWeakPointRoot[i].SetActive(image == 0);
            if (image == 0)
                continue;
            UGameStatices.SetImage(image, activeWeakPointIcon[i]);
            // The texts are read by the same index without a default, so a weak point with an
            // image needs a text at its place too.
            activeWeakPointLabel[i].Text = Text(tip.GetWeakPointUIStringList()[i]);
        }
    }

    void ShowHeroes(int[] recommendUnitSlotTableIDs)
    {
        foreach (var (i, card) in recommandUnitSlot.Index())
        {
            // Places beyond the advised heroes look up id 0. A card whose hero isn't found is
            // hidden and given null.
            var hero = Tables.GetUnitTable(recommendUnitSlotTableIDs.ElementAtOrDefault(i));
            card.Object.SetActive(hero != null);
            card.SetCharacterStatByData(hero == null ? null : DisplayUnit(hero));
            // The handler passes the card, not the hero, so a click previews whatever unit the
            // card holds at that moment. Cards and buttons are paired by index.
            recommandUnitPreviewBtn[i].Clicked.Set(() => OnRecommendUnitPreview(card));
        }
    }

    public static void OnRecommendUnitPreview(UICharacterStatInform card)
    {
        if (card.UnitTable is { } hero)
            UIPreviewPopupManager.instance?.OpenWindowUnitPreview(hero.id);
    }
}

/// <summary>The team of a player in the ranking.</summary>
public sealed class UIRegionRaidRankerTeamInfoCtrl : UIPopupCtrl
{
    public RaidLobby lobby;
    public UIRankMedal rank;
    public Label nickName,
        damageScore;
    public Button visitBtn;
    public UICharacterStatInform[] unitInfo;

    _DRAGON_RAID_RANK serverData = new();

    /// <summary>
    /// Compares user numbers, so the answer depends on serverData and is valid only after
    /// OpenWindow has stored the entry.
    /// </summary>
    bool IsOwn => serverData.UserNo == Player.netPlayerData.userNo;

    public void OpenWindow(_DRAGON_RAID_RANK entry)
    {
        Open();
        // Must come before the visit button is switched, because IsOwn reads it.
        serverData = entry;
        visitBtn.Clicked.Set(OnBtnVisit);
        visitBtn.Object.SetActive(!IsOwn);
        rank.Show(entry.Rank);
        nickName.Text = $"Lv.{entry.UserLevel} {entry.UserName}";
        damageScore.Text = $"{entry.Score:N0}";
        foreach (var (i, card) in unitInfo.Index())
        {
            // Cards beyond the end of the team get null and are hidden; a team of 3 on 4 cards
            // hides the last.
            var hero = entry.ListTeam.ElementAtOrDefault(i);
            card.Object.SetActive(hero != null);
            if (hero != null)
                card.SetCharacterStatByData(
                    new(0, hero.UnitId, hero.UnitGrade, hero.UltimateGrade, 0) { unitLevel = hero.UnitLevel }
                );
        }
    }

    public void OnBtnVisit()
    {
        // Checks again that the player isn't visiting their own lobby. RememberView runs before
        // leaving, so the raid can come back on the same view.
        if (!IsOwn)
            VisitLobby(serverData.UserNo, nameof(SceneName.WorldMap), beforeLeaving: lobby.RememberView);
    }
}

/// <summary>Introduces the boss of a new season.</summary>
public sealed class UIRegionRaidSessionOpenCtrl : UIPopupCtrl
{
    public Button confirmButton;
    public ClipPlayer mainAnimation;

    /// <summary>The bosses' stages, and a picture for each.</summary>
    public int[] stageTableID;
    public SceneObject?[] bossIconObject;

    /// <summary>
    /// Opens for a stage that has a picture, and closes otherwise.
    /// </summary>
    public void OpenWindow(int inStageTableID)
    {
        var boss = Array.IndexOf(stageTableID, inStageTableID);
        // IndexOf gives -1 for a stage that isn't listed. The second test covers a list of stages
        // longer than that of pictures: index 2 with 2 pictures is refused.
        if (boss < 0 || boss >= bossIconObject.Length)
        {
            CloseWindow();
            return;
        }
        Open();
        confirmButton.Clicked.Set(CloseWindow);
        ShowOnly(bossIconObject, boss);
        mainAnimation.Stop();
        mainAnimation.Play();
    }
}

/// <summary>The player's place in the season that has ended, and what it brings.</summary>
public sealed class UIRegionRaidSessionResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public Label monsterName,
        rankLabel,
        reward1CountLabel,
        reward2CountLabel;
    public Sprite reward1IconSprite,
        reward2IconSprite;
    public Button closeBtn;

    /// <summary>The bosses' stages, and a picture for each.</summary>
    public int[] stageTableID;
    public SceneObject?[] bossIconObject;

    public void OpenWindow(StageDragonRaidRewardRes result)
    {
        Open();
        closeBtn.Clicked.Set(CloseWindow);
        ShowOnly(bossIconObject, Array.IndexOf(stageTableID, result.Dragon.Id));
        // The result names the boss by stage id. Without a schedule row the stage is looked up as
        // 0, and the name stays empty if no row is found.
        var schedule = Tables.GetRegionRaidBossScheduleTableToStageID(result.Dragon.Id);
        monsterName.Text = Tables.GetStageEnterTable(schedule?.stage_id ?? 0) is { } stage ? Text(stage.boss_ui_string) : "";
        rankLabel.Text = UIRankMedal.Words(result.History.Rank);
        // Shows at most two rewards; a missing one comes through as null.
        Show(result.Rewards.ElementAtOrDefault(0), reward1IconSprite, reward1CountLabel);
        Show(result.Rewards.ElementAtOrDefault(1), reward2IconSprite, reward2CountLabel);
    }

    /// <summary>
    /// Without a reward the icon is hidden and the count emptied, so nothing of an earlier result
    /// stays in view. A quantity of 50 reads x50.
    /// </summary>
    static void Show(_REWARD_ITEM? reward, Sprite icon, Label count)
    {
        icon.Object.SetActive(reward != null);
        count.Text = reward == null ? "" : $"x{reward.ItemQty:N0}";
        Tables.GetItemTable(reward?.ItemID ?? 0)?.SetItemIcon(icon);
    }

    public override void CloseWindow()
    {
        // Read before the base call, which closes the popup. The map is redrawn only if the popup
        // was really open, not on a closing call that changes nothing.
        var isOpen = IsActivePopup();
        base.CloseWindow();
        if (isOpen)
            Map.RegionRaidWorld?.MakeContents();
    }
}
