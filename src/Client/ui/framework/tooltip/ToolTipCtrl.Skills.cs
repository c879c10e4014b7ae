/*
 * Fills the tooltip's two skill layouts, the full card and the simple one, from a
 * ToolTipSkillData. Fill calls ShowSkill or ShowSimpleSkill once the layout is switched on and
 * before Arrange fits the box, so all texts must be written by the time they return. Both go from
 * the data to the skill, then through RowOf to the row of its level, and write from that. A null
 * at any step is passed on and ends as empty text.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>The card of a skill. What a missing row would say stays empty.</summary>
public sealed partial class ToolTipCtrl
{
    public Label skillNameLabel,
        skillLevelLabel,
        skillCoolTimeTitle,
        skillCoolTimeLabel,
        skillDragTypeLabel,
        skillDescLabel;
    public TextureWidget skillIconTexture;
    public Sprite skillDragTypeSprite,
        skillBreakPointSprite;

    /// <summary>Up to five effects: what stands for one, its picture and name, and what stands there without one.</summary>
    public SceneObject[] skillEffectActiveRoot;
    public SceneObject[] skillEffectInactiveRoot;
    public Sprite[] skillEffectSprite;
    public Label[] skillEffectNameLabel;

    public Label simpleSkillLevelAndNameLabel,
        simpleSkillDescLabel;

    void ShowSkill(ToolTipSkillData? data)
    {
        // Without an owner the unit ID is 0, and without data there is no skill.
        var skill = data?.SkillOf(data.UnitData?.unitTableID ?? 0);
        var row = RowOf(skill, data);
        var isChain = data?.currentType == ToolTipSkillData.SKILL_TYPE.ChainSkill;
        skillIconTexture.Picture = skill?.GetSkillTexture();
        Write(skillNameLabel, NameOf(row, data));
        // A skill can only have come from data, which is why data! holds here.
        Write(skillLevelLabel, skill == null || isChain ? "" : $"{data!.Level} / {UGameDefine.Const_MaxSkillLevel}");
        Write(skillDescLabel, row?.GetSkillDec() ?? "");
        Write(
            skillCoolTimeTitle,
            row == null ? "" : Tables.GetGameStringTableText(isChain ? EStrID.ChainSkillPointTitle : EStrID.SkillCoolTimeTitle)
        );
        // The cool time is stored in thousandths of a second: 12000 becomes 12 seconds. Chain
        // skills show their points instead.
        Write(
            skillCoolTimeLabel,
            row == null ? ""
                : isChain ? $"{row.chain_skill_point}"
                : MakeTimeStrFromSeconds(row.skill_cool_time1 * 0.001, true, true, true, true)
        );
        // Cleared first, because without a row nothing below would replace the picture of an
        // earlier skill.
        skillBreakPointSprite.SpriteName = "";
        if (row != null)
            UGameStatices.SetStackCountImg(row.break_point, skillBreakPointSprite);
        ShowCondition(row?.drag_icon ?? 0, skillDragTypeSprite, skillDragTypeLabel);
        // The active roots set the count, so the other three arrays need at least as many entries,
        // in the same order.
        for (var i = 0; i < skillEffectActiveRoot.Length; i++)
        {
            var isThere = ShowCondition(row?.GetConditionID(i) ?? 0, skillEffectSprite[i], skillEffectNameLabel[i]);
            skillEffectActiveRoot[i].SetActive(isThere);
            skillEffectInactiveRoot[i].SetActive(!isThere);
        }
    }

    void ShowSimpleSkill(ToolTipSkillData? data)
    {
        var row = RowOf(data?.SkillOf(data.SimpleSkillUnitTableID), data);
        Write(simpleSkillLevelAndNameLabel, NameOf(row, data));
        Write(simpleSkillDescLabel, row?.GetSkillDec() ?? "");
    }

    static UTable_RemoteSkillLevel? RowOf(UTable_RemoteSkill? skill, ToolTipSkillData? data) =>
        skill == null ? null : Tables.GetRemoteSkillLevelTable(skill.GetRemoteSkillLevelTableID(data!.Level));

    /// <summary>Chain skills have no level.</summary>
    static string NameOf(UTable_RemoteSkillLevel? row, ToolTipSkillData? data)
    {
        if (row == null)
            return "";
        var name = Tables.GetGameStringTableText(row.ui_string);
        // At level 3 this gives "Lv.3 " and the name.
        return data!.currentType == ToolTipSkillData.SKILL_TYPE.ChainSkill ? name : $"Lv.{data.Level} {name}";
    }

    /// <summary>False, and hidden, for what is unknown or has no picture.</summary>
    static bool ShowCondition(int id, Sprite? sprite, Label? name)
    {
        // The picture alone decides the result: a condition without one still has its name
        // written, but into a hidden label.
        var condition = Tables.GetConditionExpain(id);
        var image = Tables.GetGameImgTable(condition?.icon_id ?? 0);
        sprite.Alive()?.Object.SetActive(image != null);
        image?.SettingSpriteImg(sprite);
        name.Alive()?.Object.SetActive(image != null);
        Write(name, condition?.GetNameString() ?? "");
        return image != null;
    }
}
