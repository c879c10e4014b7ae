using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.TeamSetting;

/// <summary>What a leader or tag hero does for the team, or that it does nothing.</summary>
public sealed class UILeaderSkillView : UIBaseCtrl
{
    /// <summary>Without a hero, without a skill, with one.</summary>
    public SceneObject emptyObject,
        noneObject,
        skillObject;
    public Sprite iconSprite;
    public Label nameLabel,
        descLabel;

    /// <summary>Plays when another hero takes the slot.</summary>
    public ClipPlayer dragEndEffect;

    /// <summary>Whose skill it is; stands before its name.</summary>
    public string ownerText = "";

    /// <param name="leader">Beside a tag hero: the leader, whose skill can make this one useless.</param>
    public void Show(UNetworkUnitData? hero, UNetworkUnitData? leader = null)
    {
        var skill = SkillOf(hero);
        emptyObject.SetActive(hero == null);
        noneObject.SetActive(hero != null && skill == null);
        skillObject.SetActive(skill != null);
        if (skill == null)
            return;
        skill.SetLeaderSkillIcon(iconSprite);
        nameLabel.Text = $"{ownerText}: {skill.GetLeaderSkillName()}";
        descLabel.Text = skill.CountsBeside(SkillOf(leader))
            ? skill.GetLeaderSkillDec()
            : Tables.GetGameStringTableText(TextKey.SameAsLeaderSkill);
    }

    static UTable_PassiveSkill? SkillOf(UNetworkUnitData? hero) =>
        hero == null ? null : Tables.GetPassiveSkillTable(Tables.GetRemoteStatTable(hero.unitTableID)?.leader_skill_id ?? 0);
}
