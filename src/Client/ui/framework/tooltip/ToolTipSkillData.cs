using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The skill that a tooltip shows.</summary>
public sealed class ToolTipSkillData : Component
{
    public enum SKILL_TYPE
    {
        Main,
        Sub,
        ChainSkill,
    }

    public SKILL_TYPE currentType;

    /// <summary>The skill's owner, which gives its level.</summary>
    public UNetworkUnitData? UnitData { get; set; }

    /// <summary>For the simple card, which needs no owned hero: a skill without an owner is at level 1.</summary>
    public int SimpleSkillUnitTableID { get; set; }

    public int Level => UnitData?.skillLevels[(int)currentType] ?? 1;

    public UTable_RemoteSkill? SkillOf(int unitTableID) =>
        Tables is var tables && tables.GetRemoteStatTable(unitTableID) is { } stat
            ? tables.GetRemoteSkillTable(
                currentType switch
                {
                    SKILL_TYPE.Main => stat.main_skill_id,
                    SKILL_TYPE.Sub => stat.sub_skill_id,
                    _ => stat.chain_skill_id,
                }
            )
            : null;
}
