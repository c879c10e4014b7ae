using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipSkillData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>The hero's skills, with what their tooltips need.</summary>
public partial class UICharacterStatInform
{
    /// <summary>Places of skill tooltips in the tooltip table.</summary>
    const int MainSkillPlace = 4000,
        OtherSkillPlace = 4001;

    public Sprite? characterLeaderSkillImg;
    public TextureWidget? characterSkillTexture_1,
        characterSkillTexture_2,
        characterSkillTexture_ChainSkill;
    public Label? leaderSkillNameLabel,
        skillNameLabel_1,
        skillNameLabel_2,
        skillNameLabel_ChainSkill;
    public Label? characterSkillLevel_1,
        characterSkillLevel_2;

    /// <summary>How many guard points a skill takes.</summary>
    public Sprite? characterSkillStack_1,
        characterSkillStack_2;
    public ToolTipSender? toolTipSenderMain,
        toolTipSenderSub,
        toolTipSenderChainSkill,
        toolTipSenderLeaderSkill,
        toolTipSenderBattleType;

    void ShowSkills(UNetworkUnitData hero, UTable_Unit unit)
    {
        var stat = Tables.GetRemoteStatTable(unit.id);
        ShowLeaderSkill(unit.id, Tables.GetPassiveSkillTable(stat?.leader_skill_id ?? 0));
        Show(
            hero,
            SKILL_TYPE.Main,
            stat?.main_skill_id,
            characterSkillTexture_1,
            skillNameLabel_1,
            characterSkillLevel_1,
            characterSkillStack_1,
            toolTipSenderMain
        );
        Show(
            hero,
            SKILL_TYPE.Sub,
            stat?.sub_skill_id,
            characterSkillTexture_2,
            skillNameLabel_2,
            characterSkillLevel_2,
            characterSkillStack_2,
            toolTipSenderSub
        );
        Show(
            hero,
            SKILL_TYPE.ChainSkill,
            stat?.chain_skill_id,
            characterSkillTexture_ChainSkill,
            skillNameLabel_ChainSkill,
            null,
            null,
            toolTipSenderChainSkill
        );
        if (!toolTipSenderBattleType.Lives())
            return;
        toolTipSenderBattleType.toolTipID = (EUnitBattleStyleType)unit.battle_type switch
        {
            EUnitBattleStyleType.Defence => 18,
            EUnitBattleStyleType.Attack => 17,
            EUnitBattleStyleType.Support => 16,
            _ => toolTipSenderBattleType.toolTipID,
        };
        toolTipSenderBattleType.toolTipBtn.Clicked.Set(toolTipSenderBattleType.OnBtnToolTip);
    }

    void ShowLeaderSkill(int unit, UTable_PassiveSkill? skill)
    {
        Show(leaderSkillNameLabel, skill?.GetLeaderSkillName() ?? "");
        characterLeaderSkillImg.Alive()?.Object.SetActive(skill != null);
        skill?.SetLeaderSkillIcon(characterLeaderSkillImg.Alive());
        if (!toolTipSenderLeaderSkill.Lives())
            return;
        toolTipSenderLeaderSkill.toolTipID = unit;
        toolTipSenderLeaderSkill.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.LeaderSkill;
        toolTipSenderLeaderSkill.showType = ToolTipCtrl.SHOW_TYPE.TitleAndDesc;
        if (skill != null)
            toolTipSenderLeaderSkill.toolTipBtn.Clicked.Set(toolTipSenderLeaderSkill.OnBtnToolTip);
        else
            toolTipSenderLeaderSkill.toolTipBtn.Clicked.Clear();
    }

    void Show(
        UNetworkUnitData hero,
        SKILL_TYPE type,
        int? id,
        TextureWidget? icon,
        Label? name,
        Label? level,
        Sprite? stack,
        ToolTipSender? tip
    )
    {
        var skill = Tables.GetRemoteSkillTable(id ?? 0);
        var learned = hero.skillLevels[(int)type];
        var row = skill == null ? null : Tables.GetRemoteSkillLevelTable(skill.GetRemoteSkillLevelTableID(learned));
        if (icon.Lives())
            icon.Picture = skill?.GetSkillTexture();
        Show(name, row == null ? "" : Tables.GetGameStringTableText(row.ui_string));
        Show(level, row == null ? "" : $"Lv.{learned}");
        stack.Alive()?.Object.SetActive(row != null);
        if (stack.Lives() && row != null)
            UGameStatices.SetStackCountImg(row.break_point, stack);
        if (!tip.Lives() || tip.skillData.Alive() is not { } data)
            return;
        data.currentType = type;
        data.UnitData = hero;
        data.SimpleSkillUnitTableID = hero.unitTableID;
        tip.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.Skill;
        tip.showType = ToolTipCtrl.SHOW_TYPE.SkillInfo;
        tip.tablePositionID = type == SKILL_TYPE.Main ? MainSkillPlace : OtherSkillPlace;
        tip.toolTipBtn.Clicked.Set(tip.OnBtnToolTip);
    }
}
