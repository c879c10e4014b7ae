/*
 * Fills the skill panel of a hero in the book. SetUnitSkillData stores the hero's stat row, from
 * which the three skill rows are looked up anew at each use, and opens the main skill at level 1.
 * The buttons that PostAwake binds go through Choose or Step, which test the request. Both end in
 * Show, the one place that changes the selected type and level and redraws what depends on them.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroBook;

/// <summary>A hero's main, sub and leader skill; the player steps through the levels of the first two.</summary>
public sealed class UIUnitCollectSkillInform : Component
{
    const int NoSubSkillImage = 6000;

    public TextureWidget mainSkillIcon,
        subSkillIcon;
    public Sprite leaderSkillIcon;
    public Label skillName,
        skillLevelLabel,
        skillCoolTimeLabel,
        skillDec;
    public Button mainSkillButton,
        subSkillButton,
        leaderSkillButton,
        skillLevelUpButton,
        skillLevelDownButton;
    public SceneObject skillLevelUpDisableMark,
        skillLevelDownDisableMark,
        skillSelectMark;

    UTable_RemoteStat? tableRemoteStat;

    /// <summary>None stands for the leader skill.</summary>
    ESkillEnumType skillType;

    /// <summary>From 1.</summary>
    int skillLevel;

    /// <summary>
    /// With no stat row the lookup runs with id 0. A null row means that the hero lacks the skill,
    /// and Choose then ignores its button.
    /// </summary>
    UTable_RemoteSkill? MainSkill => Tables.GetRemoteSkillTable(tableRemoteStat?.main_skill_id ?? 0);
    UTable_RemoteSkill? SubSkill => Tables.GetRemoteSkillTable(tableRemoteStat?.sub_skill_id ?? 0);
    UTable_PassiveSkill? LeaderSkill => Tables.GetPassiveSkillTable(tableRemoteStat?.leader_skill_id ?? 0);

    public void PostAwake()
    {
        mainSkillButton.Clicked.Set(OnMainSkillBtn);
        subSkillButton.Clicked.Set(OnSubSkillBtn);
        leaderSkillButton.Clicked.Set(OnLeaderSkillBtn);
        skillLevelUpButton.Clicked.Set(OnSkillLevelUpBtn);
        skillLevelDownButton.Clicked.Set(OnSkillLevelDownBtn);
    }

    public void SetUnitSkillData(UNetworkUnitData hero)
    {
        tableRemoteStat = Tables.GetRemoteStatTable(hero.unitTableID);
        mainSkillIcon.Picture = MainSkill?.GetSkillTexture();
        // Only the sub skill has a substitute picture; a missing main skill sets the picture to
        // null.
        subSkillIcon.Picture = SubSkill?.GetSkillTexture() ?? Tables.GetGameImgTable(NoSubSkillImage)?.GetImgTexture();
        UICharacterStatInform.ShowLeaderIcon(leaderSkillIcon, LeaderSkill);
        Show(ESkillEnumType.Main, 1);
    }

    public void OnMainSkillBtn() => Choose(ESkillEnumType.Main, MainSkill != null);

    public void OnSubSkillBtn() => Choose(ESkillEnumType.Sub, SubSkill != null);

    public void OnLeaderSkillBtn() => Choose(ESkillEnumType.None, LeaderSkill != null);

    void Choose(ESkillEnumType type, bool exists)
    {
        // A press on the skill already shown does nothing, so it can't throw the chosen level back
        // to 1.
        if (exists && type != skillType)
            Show(type, 1);
    }

    public void OnSkillLevelUpBtn() => Step(1);

    public void OnSkillLevelDownBtn() => Step(-1);

    /// <summary>
    /// The leader skill has no levels, so both directions are closed. For the others the target
    /// level is tested: from level 1 a step of -1 gives 0 and is refused.
    /// </summary>
    bool CanStep(int by) => skillType != ESkillEnumType.None && skillLevel + by is >= 1 and <= Const_MaxSkillLevel;

    void Step(int by)
    {
        if (CanStep(by))
            Show(skillType, skillLevel + by);
    }

    void Show(ESkillEnumType type, int level)
    {
        // Both fields are set first, because CanStep and SetSkillDescription read them further
        // down.
        skillType = type;
        skillLevel = level;
        var isLeader = type == ESkillEnumType.None;
        var button =
            isLeader ? leaderSkillButton
            : type == ESkillEnumType.Main ? mainSkillButton
            : subSkillButton;
        // Copying a local position puts the mark on the button only while both share the same
        // parent space.
        skillSelectMark.Transform.LocalPosition = button.Transform.LocalPosition;
        skillLevelUpDisableMark.SetActive(!CanStep(1));
        skillLevelDownDisableMark.SetActive(!CanStep(-1));
        skillLevelLabel.Text = isLeader ? "" : $"Lv.{level}";
        skillCoolTimeLabel.Object.SetActive(!isLeader);
        if (isLeader)
            SetLeaderSkillDescription();
        else
            SetSkillDescription(type == ESkillEnumType.Main ? MainSkill : SubSkill);
    }

    void SetSkillDescription(UTable_RemoteSkill? skill)
    {
        var row = Tables.GetRemoteSkillLevelTable(skill?.GetRemoteSkillLevelTableID(skillLevel) ?? 0);
        skillName.Text = Tables.GetGameStringTableText(row?.ui_string ?? 0);
        skillDec.Text = row?.GetSkillDec() ?? "";
        // Dividing by a double keeps the fraction, so 1500 gives 1.5. Without a row the quotient
        // is null and the text empty.
        skillCoolTimeLabel.Text = $"{row?.skill_cool_time1 / 1000.0}";
    }

    void SetLeaderSkillDescription()
    {
        skillName.Text = LeaderSkill?.GetLeaderSkillName() ?? "";
        skillDec.Text = LeaderSkill?.GetLeaderSkillDec() ?? "";
    }
}
