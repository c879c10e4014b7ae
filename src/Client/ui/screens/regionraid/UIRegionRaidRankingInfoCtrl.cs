/*
 * Draws the first view of the raid lobby from lobby.RegionRaidLobbyRes, the season's answer that
 * its panels share. UIRegionRaidRankingInfoCtrl.Init ties each tab's toggle to the Make method of
 * its panel. Make first calls back to OnChangeView, which shows that panel's root and refreshes
 * the achievement alarm, and then fills the panel. OnUpdateCurrentView selects the ranking,
 * rebuilds it and refreshes the total damage. Without an answer the ranking is empty and the
 * damage figures are zero.
 */
using System.Collections;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.RegionRaid;

/// <summary>
/// The values index raidInfoViewRoot, toggleChangeInfo and the array of tabs in Init, so all four
/// must keep the same order.
/// </summary>
public enum REGION_RAID_INFO
{
    Ranking,
    RewardList,
    Achieve,
}

/// <summary>The lobby's first view: the boss beside the season's ranking, its rewards and the damage done.</summary>
public sealed class UIRegionRaidRankingInfoCtrl : UIBaseCtrl
{
    public MainCtrl lobby;
    public UIRegionRaidRankList rankList;
    public UIRegionRaidRewardList rewardList;
    public UIRegionRaidAchieveInfo achieveInfo;
    public Button raidAchievementBtn,
        goNextBtn,
        goStoreBtn;
    public SceneObject raidAchieveAlarm;
    public Label bossNameLabel,
        stageNameLabel;
    public FigureTexture bossFigure;

    /// <summary>By battle style.</summary>
    public SceneObject[] bossBattleType;

    /// <summary>By <see cref="REGION_RAID_INFO"/>.</summary>
    public SceneObject[] raidInfoViewRoot;
    public Toggle[] toggleChangeInfo;
    public Panel enterAlphaPanel;

    /// <summary>
    /// Goes from the raid's stage to its monster and on to the unit, anew on each read. A missing
    /// row passes 0 to the next lookup, so readers must cope with null.
    /// </summary>
    UTable_Unit? Boss =>
        Tables.GetUnitTable(Tables.GetMonsterTable(lobby.RaidBossStageEnterTable?.boss_mon_id ?? 0)?.unit_id ?? 0);

    public void Init()
    {
        raidAchievementBtn.Clicked.Set(OnBtnRaidAchievement);
        goNextBtn.Clicked.Set(OnNextBtn);
        goStoreBtn.Clicked.Set(OnStoreBtn);
        Action[] tabs = [rankList.Make, rewardList.Make, achieveInfo.Make];
        foreach (var (toggle, make) in toggleChangeInfo.Zip(tabs))
            toggle.Changed.Set(() =>
            {
                // A change to off must not make the panel, since Make also brings it into view.
                if (toggle.Value)
                    make();
            });
        // The menu starts invisible, at alpha 0, until SetFadeInMenu is called.
        SetFadeOutMenu(isForced: true);
        SetRaidInfo();
        OnUpdateCurrentView();
    }

    public void OnChangeView(REGION_RAID_INFO type)
    {
        ShowOnly(raidInfoViewRoot, (int)type);
        UpdateAchieveButtonAlarm();
    }

    /// <summary>New data always lead back to the ranking.</summary>
    public void OnUpdateCurrentView()
    {
        foreach (var (tab, toggle) in toggleChangeInfo.Index())
            toggle.Value = tab == (int)REGION_RAID_INFO.Ranking;
        rankList.Make();
        // Only the total is refreshed here: achieveInfo.Make would switch the view to its own tab.
        achieveInfo.UpdateTotalDamage();
    }

    public void UpdateAchieveButtonAlarm()
    {
        var goals = Player.achieveManager;
        // One goal with a reward ready is enough. An id without progress gives null, which never
        // equals the ready state, and so doesn't raise the alarm.
        raidAchieveAlarm.SetActive(
            goals.regionRaidAchieveIDs.Exists(id =>
                goals.progressIDToInfo.GetValueOrDefault(id)?.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD
            )
        );
    }

    public void SetRaidInfo()
    {
        SetBossTitle();
        SetBossBattleType();
        bossFigure.Show(Boss?.id ?? 0, Boss?.id ?? 0);
    }

    public void SetBossTitle()
    {
        bossNameLabel.Text = Boss?.GetUnitName() ?? "";
        stageNameLabel.Text = Boss is { } boss ? Text(boss.note_ui_string) : "";
    }

    public void SetBossBattleType() => ShowOnly(bossBattleType, (int?)Boss?.battle_type ?? -1);

    public void SetFadeInMenu(bool isForced) => Fade(1, isForced);

    public void SetFadeOutMenu(bool isForced) => Fade(0, isForced);

    void Fade(float alpha, bool isForced)
    {
        // A running fade must end first, or it would go on changing the alpha after a forced
        // value.
        StopTask(nameof(Cor_FadeMenu));
        if (isForced)
            enterAlphaPanel.Alpha = alpha;
        else
            RestartTask(nameof(Cor_FadeMenu), alpha);
    }

    /// <summary>
    /// Moves the alpha by the seconds passed, so a whole fade takes about one second. The clamp
    /// lets it land exactly on 0 or 1: from 0.95 a step of 0.1 gives 1.05, cut to 1, and the loop
    /// ends. With a goal between them the exact comparison could miss it and never end.
    /// </summary>
    IEnumerator Cor_FadeMenu(float goal)
    {
        while (enterAlphaPanel.Alpha != goal)
        {
            yield return null;
            enterAlphaPanel.Alpha = Math.Clamp(
                enterAlphaPanel.Alpha + (goal == 0 ? -(float)Clock.Delta : (float)Clock.Delta),
                0,
                1
            );
        }
    }

    public void OnBtnRaidAchievement()
    {
        if (lobby.IsSeasonCalculateTime)
            UISystemDialog.ShowSlideMessage(TextKey.ErrorDragonRaidSeasonCalculateTime);
        else
            lobby.achievementPopup.OpenWindow();
    }

    public void OnNextBtn() => lobby.SwapView(REGION_RAID_VIEW.TeamSetting);

    public static void OnStoreBtn()
    {
        GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.RegionRaid;
        Menus.GoTo(SceneName.Shop, backTo: SceneName.Lobby);
    }
}

/// <summary>The season's best, and the player wherever that is.</summary>
public sealed class UIRegionRaidRankList : UIBaseCtrl
{
    public MainCtrl lobby;
    public Grid grid;
    public SceneObject copyRankSlot,
        inactiveRankInfoNotice;

    readonly List<UIRegionRaidRankSlot> attachedList = [];

    public void Make()
    {
        lobby.rankingInfoCtrl.OnChangeView(REGION_RAID_INFO.Ranking);
        MakeSlot();
    }

    public void MakeSlot()
    {
        attachedList.DestroyCells();
        // A rank below 1 counts as none and goes to the end: ranks 3, 0, 1 are listed as 1, 3, 0.
        foreach (var entry in Entries().OrderBy(entry => entry.Rank < 1 ? int.MaxValue : entry.Rank))
        {
            var slot = attachedList.AddSlot(grid, copyRankSlot);
            slot.Make(entry);
            slot.row.selectBtn.Clicked.Set(() => OnBtnSelectSlot(slot));
        }
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
        // Also shown while the season is being calculated, when Entries gives nothing.
        inactiveRankInfoNotice.SetActive(attachedList.Count == 0);
    }

    List<_DRAGON_RAID_RANK> Entries()
    {
        if (lobby.IsSeasonCalculateTime || lobby.RegionRaidLobbyRes is not { } season)
            return [];
        var own = Player.netPlayerData.userNo;
        // The player's own entry is added only if it bears the player's number and the list lacks
        // it, so the player isn't listed twice.
        var lacksPlayer = season.SlayerRank.UserNo == own && !season.Rank.Exists(entry => entry.UserNo == own);
        return lacksPlayer ? [.. season.Rank, season.SlayerRank] : season.Rank;
    }

    public void OnBtnSelectSlot(UIRegionRaidRankSlot slot) => lobby.rankerPopup.OpenWindow(slot.RankSeverData);
}

/// <summary>What each place brings when the season ends.</summary>
public sealed class UIRegionRaidRewardList : UIBaseCtrl
{
    public MainCtrl lobby;
    public Grid grid;
    public SceneObject copyRewardSlot;

    readonly List<UIRegionRaidRankRewardSlot> attachedList = [];

    public void Make()
    {
        lobby.rankingInfoCtrl.OnChangeView(REGION_RAID_INFO.RewardList);
        MakeSlot();
    }

    public void MakeSlot()
    {
        // Slots are built on the first call and kept, since the rewards come from a table and only
        // the player's mark changes.
        if (attachedList.Count == 0)
            foreach (var row in Tables.GetRegionRaidRankRewardList().OrderBy(row => row.id))
            {
                var slot = attachedList.AddSlot(grid, copyRewardSlot);
                slot.Make(row);
                slot.toolTipSenderRuby.toolTipBtn.Clicked.Set(() => OnBtnToolTipRuby(slot));
                slot.toolTipSenderOrb.toolTipBtn.Clicked.Set(() => OnBtnToolTipOrb(slot));
            }
        // The map outlives battles, which change the player's place.
        foreach (var slot in attachedList)
            slot.SetMyRankMark(lobby.RegionRaidLobbyRes?.SlayerRank);
        grid.Reposition();
    }

    public static void OnBtnToolTipRuby(UIRegionRaidRankRewardSlot slot) => Explain(slot.toolTipSenderRuby);

    public static void OnBtnToolTipOrb(UIRegionRaidRankRewardSlot slot) => Explain(slot.toolTipSenderOrb);

    static void Explain(ToolTipSender sender)
    {
        sender.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.ItemTable;
        sender.OnBtnToolTip();
    }
}

/// <summary>The damage of the best, of the player, and of everybody against the boss's goal.</summary>
public sealed class UIRegionRaidAchieveInfo : UIBaseCtrl
{
    public MainCtrl lobby;
    public UIRegionRaidUserAchieveSlot[] topRankerInfo;
    public Label myDamageScore,
        totalDamageScore,
        percentLabel;
    public ProgressBar totalDamageProgressBar;

    /// <summary>What each third of the goal adds to the rewards.</summary>
    public Label[] boostLabels;
    public SceneObject inactiveRankInfoNotice;

    public void Make()
    {
        lobby.rankingInfoCtrl.OnChangeView(REGION_RAID_INFO.Achieve);
        MakeSlot();
        UpdateMyScore();
        UpdateTotalDamage();
    }

    public void MakeSlot()
    {
        var best = lobby.RegionRaidLobbyRes?.ListTopPerformer ?? [];
        foreach (var (place, slot) in topRankerInfo.Index())
        {
            // The slots are fixed in number: those without a performer are hidden, and performers
            // beyond the last slot are not shown.
            slot.Object.SetActive(place < best.Count);
            if (place >= best.Count)
                continue;
            slot.Make(best[place]);
            // The place comes from the position in the list, which must therefore begin with the
            // best.
            slot.row.rank.Show(place + 1);
        }
        inactiveRankInfoNotice.SetActive(best.Count == 0);
    }

    public void UpdateMyScore() => myDamageScore.Text = $"{lobby.RegionRaidLobbyRes?.Slayer.TotalDamage ?? 0:N0}";

    public void UpdateTotalDamage()
    {
        var dragon = lobby.RegionRaidLobbyRes?.Dragon ?? new();
        var boss = Tables.GetRegionRaidBossScheduleTableToStageID(dragon.Id);
        // The pattern rules out a missing boss and a goal of 0 before the division. Damage beyond
        // the goal stays at 1.
        var share = boss is { max_damage: > 0 } ? Math.Clamp((float)dragon.TotalDamage / boss.max_damage, 0, 1) : 0;
        // The goal itself; the damage done appears as the bar and the percentage.
        totalDamageScore.Text = $"{boss?.max_damage ?? 0:N0}";
        totalDamageProgressBar.Value = share;
        percentLabel.Text = boss == null ? "0%" : $"{share * 100:N2}%";
        int?[] boosts = [boss?.reward_boost_1, boss?.reward_boost_2, boss?.reward_boost_3];
        // boosts has three entries, so there may be at most three labels.
        foreach (var (third, label) in boostLabels.Index())
        {
            label.Text = boss == null ? "" : $"+{boosts[third]}%";
            // Multiplying by 3 counts the thirds reached: a share of 0.45 gives 1.35, so the first
            // label is lit and the second, which needs 2, is not.
            label.Color = share * boosts.Length >= third + 1 ? Palette.Gain : Palette.Note;
        }
    }
}
