using System.Globalization;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipSkillData;

namespace Kestrin.Client.SkillLevelUp;

/// <summary>A hero's main or sub skill, with what the tables say about it.</summary>
public sealed record HeroSkill(UNetworkUnitData Hero, SKILL_TYPE Type)
{
    public int ID =>
        Tables.GetRemoteStatTable(Hero.unitTableID) is not { } stat ? 0
        : Type == SKILL_TYPE.Sub ? stat.sub_skill_id
        : stat.main_skill_id;

    /// <summary>Nothing for a hero without such a skill.</summary>
    public UTable_RemoteSkill? Row => Tables.GetRemoteSkillTable(ID);
    public int Level => Hero.skillLevels[(int)Type];
    public bool IsAtMaxLevel => Level >= UGameDefine.Const_MaxSkillLevel;
    public Picture? Icon => Row?.GetSkillTexture();
    public string Title => At(Level) is { } row ? $"Lv.{Level} {Tables.GetGameStringTableText(row.ui_string)}" : "";

    /// <summary>What the next level takes. Without a row it is free.</summary>
    public UTable_UnitSKillLvUp? NextStep => StepFrom(Hero.unitTableID, Level);

    public static UTable_UnitSKillLvUp? StepFrom(int unitTableID, int level) =>
        Tables.GetUnitTable(unitTableID) is { } kind ? GrowthRules.SkillStep(Tables, kind, level) : null;

    public UTable_RemoteSkillLevel? At(int level) => Tables.GetRemoteSkillLevelTable(Row?.GetRemoteSkillLevelTableID(level) ?? 0);
}

/// <summary>One level of a skill: its cool time, description and break points.</summary>
public sealed class InfoSlot : UIBaseCtrl
{
    public Label levelLabel,
        coolTimeLabel,
        descLabel,
        breakPointTitleLabel;
    public Sprite breakPointSprite;

    /// <summary>Points to the next level's row.</summary>
    public SceneObject? arrowObj;

    /// <summary>Shown at the level that the skill has.</summary>
    public SceneObject? currentMark;

    /// <summary>What differs from the level before is in another colour.</summary>
    public bool marksChanges = true;

    /// <summary>A level that the tables lack stays empty.</summary>
    public void MakeContent(HeroSkill skill, int level)
    {
        var row = skill.At(level);
        var before = marksChanges ? skill.At(level - 1) : null;
        levelLabel.Text = row == null ? "" : $"Lv.{level}";
        coolTimeLabel.Text = row == null ? "" : CoolTime(row, before);
        descLabel.Text =
            (before == null ? row?.GetSkillDec() : row?.GetSkillDescWithDifferentColor(before, Palette.BrassLight.Code)) ?? "";
        breakPointTitleLabel.Color = before != null && before.break_point != row?.break_point ? Palette.BrassLight : Palette.Note;
        breakPointSprite.Object.SetActive(row != null);
        if (row != null)
            UGameStatices.SetStackCountImg(row.break_point, breakPointSprite);
        arrowObj?.SetActive(level < UGameDefine.Const_MaxSkillLevel);
        currentMark?.SetActive(level == skill.Level);
    }

    static string CoolTime(UTable_RemoteSkillLevel row, UTable_RemoteSkillLevel? before)
    {
        var seconds = (row.skill_cool_time1 / 1000f).ToString(CultureInfo.InvariantCulture);
        var isChanged = before != null && before.skill_cool_time1 != row.skill_cool_time1;
        return (isChanged ? Palette.BrassLight.Paint(seconds) : seconds) + Tables.GetGameStringTableText(TextKey.Second);
    }
}
