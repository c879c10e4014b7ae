using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipSkillData;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.SkillLevelUp;

/// <summary>Asks before a skill is trained, sends the request and handles its answer.</summary>
public sealed class LevelUpConfirmCtrl : UIBaseCtrl, ITakesAnswer<SkillLevelUpRes>
{
    public ConfirmCtrl confirmCtrl;
    public TextureWidget iconTexture;
    public Label nameLabel;
    public LevelUpResultCtrl levelUpResultCtrl;

    /// <summary>The skill before the training, and what the request consumes.</summary>
    sealed record Sent(HeroSkill Skill, int OldLevel, Consumption Materials);

    Sent? sent;

    public void OpenWindow(HeroSkill skill, int cost, List<long> unitNoList)
    {
        List<UNetworkUnitData> materials = [.. unitNoList.Select(Player.netPlayerData.FindUnitData).OfType<UNetworkUnitData>()];
        iconTexture.Picture = skill.Icon;
        nameLabel.Text = skill.Title;
        confirmCtrl.OpenWindow(materials, cost, () => OnBtnLevelUp(skill, materials));
        TutorialCheck();
    }

    /// <summary>A refusal needs no handler: the request layer shows it, and the materials stay in their slots.</summary>
    void OnBtnLevelUp(HeroSkill skill, List<UNetworkUnitData> materials)
    {
        sent = new Sent(skill, skill.Level, new Consumption(materials));
        UGameProtocol.instance.Req_SkillLevelUpReq(
            _ => SuccessConnectServer_SkillUp(),
            null,
            skill.Hero.unitNo,
            sent.Materials.UnitNos,
            skill.Type == SKILL_TYPE.Sub
        );
        confirmCtrl.CloseWindow();
    }

    void ITakesAnswer<SkillLevelUpRes>.Take(SkillLevelUpRes answer) => SuccessConnectServer_SkillUp();

    void SuccessConnectServer_SkillUp()
    {
        UGameStatices.Play2DSound(ESoundID.UI_Skill_Enhance);
        RunningSceneInPlayerResourceUpdate();
        if (sent != null && Player.netPlayerData.FindUnitData(sent.Skill.Hero.unitNo) is { } hero)
        {
            var trained = sent.Skill with { Hero = hero };
            levelUpResultCtrl.OpenWindow(trained);
            sent.Materials.LeaveSavedTeams();
            GrowthLog.SkillTrained(hero, trained.ID, sent.OldLevel, trained.Level, sent.Materials);
        }
        sent = null;
        TutorialCheck();
    }
}

/// <summary>The result of a training: the hero, and the skill at its new level.</summary>
public sealed class LevelUpResultCtrl : GrowthResultCtrl
{
    public TextureWidget iconTexture;
    public Label nameLabel;
    public InfoSlot newLevel;

    public void OpenWindow(HeroSkill skill)
    {
        Open(skill.Hero, RunningSceneInPlayerResourceUpdate, cheersAtOnce: true);
        SetSkillInfo(skill);
    }

    void SetSkillInfo(HeroSkill skill)
    {
        iconTexture.Picture = skill.Icon;
        nameLabel.Text = skill.Title;
        newLevel.MakeContent(skill, skill.Level);
    }
}

/// <summary>All levels of a skill, one below the other.</summary>
public sealed class LevelUpInfoCtrl : UIPopupCtrl
{
    public Label titleLabel;
    public ScrollView scrollView;

    /// <summary>From level 1 on.</summary>
    public InfoSlot[] slotList;

    public void OpenWindows(HeroSkill skill)
    {
        Open();
        titleLabel.Text = skill.Title;
        foreach (var (i, slot) in slotList.Index())
            slot.MakeContent(skill, i + 1);
        scrollView.ResetPosition();
    }
}
