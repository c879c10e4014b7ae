using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Explains a hero's skill, or a leader skill.</summary>
public sealed class UIPopupSkillInfo : UIBaseCtrl
{
    public Label skillTitleLabel,
        skillDecLabel;

    /// <param name="inSkillTableID">Of a skill's level, or of a leader skill.</param>
    public void SetSkillInform(int inSkillTableID, int inSkillLevel, ESkillType inSkillType)
    {
        var tables = Tables;
        if (inSkillType == ESkillType.Leader)
        {
            var leader = tables.GetPassiveSkillTable(inSkillTableID);
            Write(skillTitleLabel, leader?.GetLeaderSkillName() ?? "");
            Write(skillDecLabel, leader?.GetLeaderSkillDec() ?? "");
        }
        else
        {
            var skill = tables.GetRemoteSkillLevelTable(inSkillTableID);
            Write(skillTitleLabel, $"Lv.{inSkillLevel} {tables.GetGameStringTableText(skill?.ui_string ?? 0)}");
            Write(skillDecLabel, skill?.GetSkillDec() ?? "");
        }
        Below<ToolTipBox>()?.Fit();
    }
}
