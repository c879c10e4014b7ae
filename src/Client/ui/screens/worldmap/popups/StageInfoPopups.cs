/*
 * Four popups opened from the stage screens, each filled by its own OpenWindow with the stage,
 * step or table row it is given. The one with logic of its own is FightimgPowerDetailCtrl: it
 * rates the leader's battle style against the boss and the team's power against the stage's, then
 * uses each verdict as an index into an array of marks or colours. Its MarkOf and RecommendOf are
 * public, static and free of window state, so the same verdicts can be had without opening the
 * popup. The arrays must therefore keep the order of the enums that index them.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.WorldMapStageInterMission;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.Popup;

/// <summary>How to beat a stage's boss.</summary>
public sealed class BossClearGuideCtrl : UIPopupCtrl
{
    public Label descLabel;

    public void OpenWindow(StageInfoBase inSlot)
    {
        // A stage without an enter row falls back to text 0 instead of failing.
        descLabel.Text = Text(inSlot.StageEnterTable?.boss_guide_string ?? 0);
        Open();
    }
}

/// <summary>All that a stage may give.</summary>
public sealed class RewardInfoCtrl : UIPopupCtrl
{
    const int InSight = 4;

    public SceneObject noRewardRoot,
        preSlot;

    /// <summary>Tells that there are more rewards than the window shows.</summary>
    public SceneObject arrow;
    public Grid grid;
    public ScrollView scrollView;

    readonly List<StageListInSlotInRewardItemSlot> slotList = [];

    public void OpenWindow(StageInfoBase inSlot)
    {
        Open();
        // Cells from the last opening go first, because slotList.Count decides below about both
        // the empty notice and the arrow.
        slotList.DestroyCells();
        StageListInSlotInRewardItemSlot.Fill(slotList, grid, preSlot, inSlot);
        noRewardRoot.SetActive(slotList.Count == 0);
        SetArrow();
        grid.Reposition();
        scrollView.ResetPosition();
    }

    /// <summary>
    /// Four rewards fit and show no arrow; the fifth brings it up.
    /// </summary>
    void SetArrow() => arrow.SetActive(slotList.Count > InSight);
}

/// <summary>Why a stage counts as easy or hard: the leader's battle style and the team's power against the boss.</summary>
public sealed class FightimgPowerDetailCtrl : UIPopupCtrl
{
    /// <summary>Each battle style has the advantage over the next.</summary>
    const int Styles = (int)EUnitBattleStyleType.Max;

    /// <summary>By <see cref="PLAY_LEVEL_RECOMMEND"/>.</summary>
    static readonly Color[] powerColors = [Palette.Loss, Palette.BrassLight, Palette.Gain, Palette.Gain];

    /// <summary>By <see cref="PLAY_LEVEL_MARK"/>.</summary>
    public SceneObject[] playLevelMarkRoot;

    /// <summary>By battle style.</summary>
    public SceneObject[] playLevelMarkRecommendRoot;

    /// <summary>By <see cref="PLAY_LEVEL_RECOMMEND"/>; the last two share one.</summary>
    public SceneObject[] playLevelRecommendRoot;
    public Label bossRecommendFightingPowerLabel;

    /// <summary>
    /// Without a shown stage the popup stays shut, so it cannot present the marks of an earlier
    /// stage.
    /// </summary>
    public void OpenWindow(WorldMapStageInterMission step)
    {
        if (step.ShownStage is not { } stage)
            return;
        SetPlayLevelMark(step.leaderUnitData, stage);
        SetLeaderRecommend(stage);
        SetFightingPowerRecommend(step.ShownTeam, stage);
        Open();
    }

    /// <summary>
    /// Gives -1 when the boss has no row or no battle type, a value outside the cycle of styles.
    /// </summary>
    static int BossStyle(UTable_StageEnter stage) => (int?)Tables.GetMonsterTable(stage.boss_mon_id)?.mon_battle_type ?? -1;

    /// <summary>
    /// Style s beats (s + 1) % Styles, so the last style beats style 0. A leader whose style is
    /// unknown or outside the cycle counts as Advantageous. A boss of unknown style is -1, which
    /// equals neither a valid leader style nor its successor, so a leader with a valid style then
    /// gets Handicap.
    /// </summary>
    public static PLAY_LEVEL_MARK MarkOf(UNetworkUnitData leader, UTable_StageEnter stage)
    {
        var style = Tables.GetUnitTable(leader.unitTableID)?.battle_type ?? -1;
        if (style is < 0 or >= Styles || BossStyle(stage) == (style + 1) % Styles)
            return PLAY_LEVEL_MARK.Advantageous;
        return BossStyle(stage) == style ? PLAY_LEVEL_MARK.Equal : PLAY_LEVEL_MARK.Handicap;
    }

    /// <summary>
    /// Max and Min are shares of the wanted power, and each limit is cut to a whole number. With
    /// 1000 wanted and both shares at 0.25, more than 1250 is MaxAdvantageous, 1001 to 1250
    /// Advantageous, 751 to 1000 Equal, and 750 or less Handicap. Meeting the wanted power exactly
    /// is thus only Equal.
    /// </summary>
    public static PLAY_LEVEL_RECOMMEND RecommendOf(int teamPower, int wanted)
    {
        if (teamPower > (int)(wanted + Tables.GetClientDataToFloat(EClientGameDataID.Max) * wanted))
            return PLAY_LEVEL_RECOMMEND.MaxAdvantageous;
        if (teamPower > wanted)
            return PLAY_LEVEL_RECOMMEND.Advantageous;
        return teamPower > (int)(wanted - Tables.GetClientDataToFloat(EClientGameDataID.Min) * wanted)
            ? PLAY_LEVEL_RECOMMEND.Equal
            : PLAY_LEVEL_RECOMMEND.Handicap;
    }

    public void SetPlayLevelMark(UNetworkUnitData? leader, UTable_StageEnter stage) =>
        ShowOnly(playLevelMarkRoot, leader == null ? -1 : (int)MarkOf(leader, stage));

    /// <summary>
    /// Steps one back in the cycle, to the style that beats the boss. Adding Styles first keeps the
    /// sum from going negative: for boss style 0 the result is Styles - 1.
    /// </summary>
    public void SetLeaderRecommend(UTable_StageEnter stage) =>
        ShowOnly(playLevelMarkRecommendRoot, (BossStyle(stage) + Styles - 1) % Styles);

    public void SetFightingPowerRecommend(IReadOnlyList<UNetworkUnitData?> team, UTable_StageEnter stage)
    {
        var verdict = (int)RecommendOf(GetUpdatedTeamFightingPower(team), stage.fighting_power);
        bossRecommendFightingPowerLabel.Text = $"{stage.fighting_power:N0}";
        bossRecommendFightingPowerLabel.Color = powerColors[verdict];
        // The colour uses the full verdict, but the roots have no place of their own for
        // MaxAdvantageous, so the index is capped at Advantageous.
        ShowOnly(playLevelRecommendRoot, Math.Min(verdict, (int)PLAY_LEVEL_RECOMMEND.Advantageous));
    }
}

/// <summary>Presents a realm's gift.</summary>
public sealed class LastStageClearRewardResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public UIPreviewRewardSlot icon;
    public Label itemDescLabel,
        descLabel;

    public void OpenWindow(UTable_LastStageClearReward table)
    {
        Open();
        // The icon must be set before the next line, which reads the reward's name from it.
        icon.SetPreviewSlot((UIPreviewRewardSlot.EItemType)table.reward_type, table.reward_id);
        itemDescLabel.Text = $"{icon.RewardName} x{table.reward_count}";
        descLabel.Text = Text(table.reward_string);
    }
}
