/*
 * Fills a box with the title and description of one skill. SetSkillInform looks up the row, from
 * the leader or the ordinary skill table according to the type, and the two writers then read it
 * from the fields.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Explains a hero's skill, or a leader skill.</summary>
public sealed class UIPopupSkillInfo : UIBaseCtrl
{
    public Label skillTitleLabel,
        skillDecLabel;

    /// <summary>
    /// At most one of these two is set. Both writers try skillTable first, so a row left from an
    /// earlier skill would hide the leader skill.
    /// </summary>
    UTable_RemoteSkillLevel? skillTable;
    UTable_PassiveSkill? leaderSkillTable;
    int skillLevel;

    /// <param name="inSkillTableID">Of a skill's level, or of a leader skill.</param>
    public void SetSkillInform(int inSkillTableID, int inSkillLevel, ESkillType inSkillType)
    {
        var isLeader = inSkillType == ESkillType.Leader;
        leaderSkillTable = isLeader ? Tables.GetPassiveSkillTable(inSkillTableID) : null;
        skillTable = isLeader ? null : Tables.GetRemoteSkillLevelTable(inSkillTableID);
        skillLevel = inSkillLevel;
        SetSkillTitle();
        SetSkillDesc();
        // Has to come last, since the box measures the texts just written.
        Below<ToolTipBox>()?.Fit();
    }

    /// <summary>Leader skills have no level.</summary>
    void SetSkillTitle() =>
        Write(
            skillTitleLabel,
            skillTable == null
                ? leaderSkillTable?.GetLeaderSkillName() ?? ""
                : $"Lv.{skillLevel} {Tables.GetGameStringTableText(skillTable.ui_string)}"
        );

    void SetSkillDesc() => Write(skillDecLabel, skillTable?.GetSkillDec() ?? leaderSkillTable?.GetLeaderSkillDec() ?? "");
}
