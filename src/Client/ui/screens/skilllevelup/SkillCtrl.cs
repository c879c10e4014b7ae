using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ToolTipSkillData;

namespace Kestrin.Client.SkillLevelUp;

/// <summary>The choice between the main and the sub skill, and the chosen one at its present and its next level.</summary>
public sealed class SkillCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;

    /// <summary>Main skill, sub skill.</summary>
    public Button[] skillBtn;
    public TextureWidget[] skillTexture;
    public Label[] skillNameLabel;

    /// <summary>The frame of the chosen skill's button.</summary>
    public ClipPlayer[] btnSelectAnimation;

    /// <summary>Stands between the two buttons and points at the main skill, unless it is turned over.</summary>
    public SceneObject skillSelectLine;

    public InfoSlot current,
        next;

    /// <summary>In place of the next level when there is none.</summary>
    public SceneObject maxRoot;
    public ConditionChip dragType;
    public ConditionChip[] conditions;
    public LevelUpInfoCtrl levelUpInfoCtrl;

    public SKILL_TYPE selectSkillType { get; private set; } = SKILL_TYPE.Main;

    /// <summary>The choice stays while the screen is shown.</summary>
    public void Init()
    {
        MakeSkillInfo();
        Choose(selectSkillType);
    }

    void MakeSkillInfo()
    {
        foreach (var (i, button) in skillBtn.Index())
        {
            var skill = new HeroSkill(mainCtrl.UnitData, (SKILL_TYPE)i);
            // A skill that the hero lacks can't be chosen: training it would consume heroes for nothing.
            button.Object.SetActive(skill.Row != null);
            skillTexture[i].Picture = skill.Icon;
            skillNameLabel[i].Text = skill.Title;
        }
    }

    public void OnBtnMainSkill() => Choose(SKILL_TYPE.Main);

    public void OnBtnSubSkill() => Choose(SKILL_TYPE.Sub);

    void Choose(SKILL_TYPE type)
    {
        selectSkillType = type;
        var skill = mainCtrl.Skill;
        SetCurrentLevelInfo(skill);
        SetNextLevelInfo(skill);
        SetDragType(skill.At(skill.Level));
        SetConditionType(skill.At(skill.Level));
        mainCtrl.unitCtrl.MakeMaterialList();
        skillSelectLine.Transform.LocalRotation = type == SKILL_TYPE.Main ? Quaternion.Identity : Angles.Turn(0, 180, 180);
        foreach (var (i, frame) in btnSelectAnimation.Index())
            frame.Object.SetActive(i == (int)type);
        btnSelectAnimation[(int)type].Stop();
        btnSelectAnimation[(int)type].Play("UI_Animation_SkillLevelup_Motion");
    }

    void SetCurrentLevelInfo(HeroSkill skill) => current.MakeContent(skill, skill.Level);

    void SetNextLevelInfo(HeroSkill skill)
    {
        maxRoot.SetActive(skill.IsAtMaxLevel);
        next.Object.SetActive(!skill.IsAtMaxLevel);
        if (!skill.IsAtMaxLevel)
            next.MakeContent(skill, skill.Level + 1);
    }

    void SetDragType(UTable_RemoteSkillLevel? level) => dragType.Show(level?.drag_icon ?? 0);

    void SetConditionType(UTable_RemoteSkillLevel? level)
    {
        foreach (var (i, chip) in conditions.Index())
            chip.Show(level?.GetConditionID(i) ?? 0);
    }

    public void OnBtnLevelUpInfo() => levelUpInfoCtrl.OpenWindows(mainCtrl.Skill);

    public override void OnDisabled() => selectSkillType = SKILL_TYPE.Main;
}

/// <summary>How a skill is aimed, or one of its effects. A click explains it.</summary>
public sealed class ConditionChip : UIBaseCtrl
{
    public Sprite conditionSprite;
    public Label conditionLabel;
    public ToolTipSender toolTipSender;

    /// <summary>Shown in place of the chip when there is nothing to explain.</summary>
    public SceneObject conditionInactiveRoot;

    public void Show(int conditionID)
    {
        var row = Tables.GetConditionExpain(conditionID);
        var image = Tables.GetGameImgTable(row?.icon_id ?? 0);
        toolTipSender.Object.SetActive(image != null);
        conditionInactiveRoot.SetActive(image == null);
        if (row == null || image == null)
            return;
        image.SettingSpriteImg(conditionSprite);
        conditionLabel.Text = Tables.GetGameStringTableText(row.name_string);
        toolTipSender.toolTipID = row.id;
    }
}
