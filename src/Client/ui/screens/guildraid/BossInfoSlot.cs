/*
 * Shows one guild raid boss in the list and keeps the server and table rows that belong to it.
 * MakeSlot must come first: it stores the rows that the Update methods read, fills the labels, and
 * starts the figure and the countdown. Renew later swaps in fresher server data for the same boss
 * and redraws what depends on it. RaidCtrl creates the slots and reads ServerData and
 * StageEnterTable from the chosen one.
 */
using Kestrin.Client.Preview;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.GuildRaid;

/// <summary>A boss of the list: its health, time and stars, and who fights it.</summary>
public sealed class BossInfoSlot : UIBaseCtrl
{
    /// <summary>At this share of health and below, the bar changes its colour.</summary>
    const float LowHealth = 0.3f;

    public SceneObject playRoot;
    public Label playUserNameLabel,
        hpLabel,
        nameLabel,
        rewardBoxCountLabel;
    public ProgressBar hpFullBar,
        hpShortBar;
    public Sprite battleTypeSprite;
    public UICountdown leftTime;

    /// <summary>By the stage's grade, from 1.</summary>
    public SceneObject[] difficultyRoot;
    public Button selectBtn;

    UTable_GuildRaidStage raidStageTable = null!;
    UTable_Monster monsterTable = null!;

    public _GUILD_RAID_STAGE_INFO ServerData { get; private set; } = new();
    public UTable_StageEnter StageEnterTable { get; private set; } = null!;

    public void MakeSlot(_GUILD_RAID_STAGE_INFO serverData, UTable_GuildRaidStage row, FigureTexture figure, RaidCtrl raidCtrl)
    {
        ServerData = serverData;
        raidStageTable = row;
        // The row must have a stage row; RaidCtrl skips bosses without one before it makes a slot.
        StageEnterTable = row.GetStageEnterTable()!;
        monsterTable = Tables.GetMonsterTable(row.suppression_boss_id)!;
        UpdateBossHP(hpLabel, hpFullBar, hpShortBar);
        UpdateBossName();
        UpdateRewardBox();
        UpdateBattleType();
        UpdateDifficulty();
        UpdatePlayMark();
        UpdatePlayUserName();
        figure.Show(monsterTable.unit_id, monsterTable.unit_id);
        // When the time is up the whole list is asked for again, and its answer replaces this
        // slot.
        leftTime.Begin(serverData.EndDateTime, onEnded: raidCtrl.RequestGuildRaidInfo);
    }

    public void Renew(_GUILD_RAID_STAGE_INFO serverData)
    {
        // Health and the fighting member are redrawn; the table rows, the figure and the running
        // countdown stay as MakeSlot left them.
        ServerData = serverData;
        UpdateBossHP(hpLabel, hpFullBar, hpShortBar);
        UpdatePlayMark();
        UpdatePlayUserName();
    }

    public void UpdateBossHP(Label label, ProgressBar fullBar, ProgressBar shortBar)
    {
        // With 300 of 1,000 health the share is 0.3, which already counts as low and shows the
        // short bar; with 301 the full bar is shown. Math.Max keeps a table health of 0 from being
        // the divisor.
        var share = (float)ServerData.BossHP / Math.Max(1, monsterTable.health);
        fullBar.Object.SetActive(share > LowHealth);
        shortBar.Object.SetActive(share <= LowHealth);
        fullBar.Value = share;
        shortBar.Value = share;
        label.Text = $"{ServerData.BossHP:N0} / {monsterTable.health:N0}";
    }

    /// <summary>
    /// Grades start at 1 and the array at 0, so grade 1 shows the first root.
    /// </summary>
    public void UpdateDifficulty() => ShowOnly(difficultyRoot, StageEnterTable.stage_grade - 1);

    public void UpdateBossName() =>
        nameLabel.Text = $"Lv.{StageEnterTable.boss_lv} {Tables.GetUnitTable(monsterTable.unit_id)?.GetUnitName()}";

    public void UpdateRewardBox() => rewardBoxCountLabel.Text = $"x{raidStageTable.suppression_clear_stars}";

    public void UpdateBattleType() => battleTypeSprite.Source = BossPanel.StyleOf(monsterTable);

    /// <summary>
    /// An empty name stands for a boss that nobody is fighting.
    /// </summary>
    public void UpdatePlayMark() => playRoot.SetActive(ServerData.PlayingUserName != "");

    public void UpdatePlayUserName() => playUserNameLabel.Text = ServerData.PlayingUserName;
}
